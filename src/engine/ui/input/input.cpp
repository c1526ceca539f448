/*
 * Turns window events into calls on the components under a pointer. Add queues the events, and
 * once a frame Deliver filters them and hands each to the Take for its type. A pointer that is
 * down has a Press: Begin looks up its takers, Move updates what it is over and may start a drag,
 * and Finish tells them about the release and a click. Hooks can disable or destroy other
 * components, so Tell and End check each taker right before its call.
 */
#include "engine/ui/input/input.h"

#include <algorithm>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/ui/input/clipboard.h"
#include "engine/ui/input/input_field.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"

namespace quintara::engine {

namespace {

// Logs an exception in a listener, so that the others are still called.
template<class F> void Guard(std::string_view who, const F& call) {
    try {
        call();
    } catch (const std::exception& exception) {
        Log::Exception(exception, who);
    }
}

SceneObject* HitAt(Vector2 position) {
    std::vector<Graphic*> hit;
    // If a filter throws, the list stays empty and the pointer counts as touching nothing.
    Guard("hit test", [&] { hit = The<Stage>().HitTest(position); });  // calls touch filters of the game
    return hit.empty() ? nullptr : &hit.front()->Object();
}

// Compares lists from NearestTakers, which hold takers of a single object, so the first ones are
// enough.
template<class T> bool IsSameObject(const T& a, const T& b) {
    return a.empty() || b.empty() ? a.empty() == b.empty() : a.front().object == b.front().object;
}

}

template<class I> Input::Takers<I> Input::TakersOn(const SceneObject& object) {
    Takers<I> found;
    for (const auto& component : object.Components()) {
        if (!component->IsActiveAndEnabled()) continue;
        // The hook is a plain pointer and may be used only after the reference beside it was
        // checked. The id still allows comparisons when the component is gone.
        if (auto* const hook = dynamic_cast<I*>(component.get())) found.push_back({component.get(), object.Id(), hook});
    }
    return found;
}

template<class I> Input::Takers<I> Input::NearestTakers(const SceneObject* object) {
    for (; object; object = object->Parent()) {
        if (auto found = TakersOn<I>(*object); !found.empty()) return found;
    }
    return {};
}

template<class I, class... A, class... B>
void Input::Tell(const Takers<I>& takers, void (I::*hook)(A...), B&&... arguments) {
    for (const auto& taker : takers) {
        const Component* const component = taker.component.Get();
        if (!component || component->IsLeaving() || !component->IsActiveAndEnabled()) continue;
        // The arguments are not forwarded, because every taker gets the same ones.
        Guard(component->Object().name, [&] { (taker.hook->*hook)(arguments...); });
    }
}

// Also tells components that were disabled meanwhile, so that they need no hook to clean up.
template<class I>
void Input::End(Takers<I>& takers, void (I::*hook)(const Pointer&), const Pointer& pointer, bool onlyDisabled) {
    const auto isMeant = [&](const Taker<I>& taker) {
        return !onlyDisabled || !taker.component || !taker.component->IsActiveAndEnabled();
    };
    // The takers leave the list before their hooks run, so a later End on the same list cannot
    // tell them twice.
    const auto kept = std::stable_partition(takers.begin(), takers.end(), [&](auto& each) { return !isMeant(each); });
    const Takers<I> ended(kept, takers.end());
    takers.erase(kept, takers.end());
    for (const auto& taker : ended) {
        const Component* const component = taker.component.Get();
        if (!component || component->IsLeaving()) continue;
        Guard(component->Object().name, [&] { (taker.hook->*hook)(pointer); });
    }
}

void Input::Add(WindowEvent event) { waiting.push_back(std::move(event)); }

void Input::Deliver() {
    events.clear();
    // The time of a click is set again in the next frame, so that a slow frame after it does not
    // use up the time for a double tap. If the click came at 10.0 and this frame starts at 10.5, a
    // tap at 10.7 is only 0.2 seconds late.
    if (std::exchange(lastClick.isNew, false)) lastClick.time = The<Clock>().SecondsSinceStart();
    // Empties the queue first; what hooks add during the delivery waits for the next frame.
    for (auto& event : std::exchange(waiting, {})) {
        const auto* const pointer = std::get_if<PointerEvent>(&event);
        // Ignored pointer events are missing from Events() as well.
        if (!pointer || IsFollowed(*pointer)) events.push_back(std::move(event));
    }
    // Components disabled since the last frame get their closing calls before any new event.
    for (auto& [id, press] : presses) {
        End(press.over, &IPointerOver::OnPointerExit, press.pointer, true);
        End(press.pressed, &IPointerPress::OnPointerUp, press.pointer, true);
        End(press.dragged, &IPointerDrag::OnEndDrag, press.pointer, true);
    }
    for (const auto& event : events) {
        Guard("input", [&] { std::visit([this](const auto& each) { Take(each); }, event); });
    }
}

bool Input::IsFollowed(const PointerEvent& event) {
    const auto found = std::ranges::find(followed, event.id);
    const bool isDown = found != followed.end();
    if (event.phase == EPointerPhase::Down) {
        // Without multi-touch a second finger never enters the list, so its moves and its release
        // are ignored too. It stays ignored after the first finger is lifted, until it comes down
        // again.
        if (isDown || (!hasMultiTouch && !followed.empty())) return false;
        followed.push_back(event.id);
        return true;
    }
    if (isDown && event.phase != EPointerPhase::Move) followed.erase(found);
    return isDown;
}

void Input::Take(const PointerEvent& event) {
    // Creates the press when the pointer comes down. Other phases pass IsFollowed only after that.
    Press& press = presses[event.id];
    if (event.phase == EPointerPhase::Down) return Begin(press, event);
    if (event.phase != EPointerPhase::Cancel) Move(press, event.position);
    if (event.phase == EPointerPhase::Move) return;
    // Taken out before the hooks run, so that IsAnythingHeld no longer counts this press in them.
    auto ended = presses.extract(event.id);
    Finish(std::move(ended.mapped()), event.phase == EPointerPhase::Cancel);
}

void Input::Begin(Press& press, const PointerEvent& event) {
    SceneObject* const object = HitAt(event.position);
    const Pointer& pointer = press.pointer = {event.id, event.position, event.position, object, object};
    press.over = NearestTakers<IPointerOver>(object);
    press.pressed = NearestTakers<IPointerPress>(object);
    press.clicked = NearestTakers<IPointerClick>(object);
    if (!press.clicked.empty()) {
        const SceneObject& control = press.clicked.front().component->Object();
        const Transform& transform = control.GetTransform();
        const Vector3 middle = transform.LocalToWorld().Point(transform.LocalRect().Center());
        press.control = {control.name, ViewOf(control).ToScreen(middle)};
    }
    const bool isStray = IsMeantForLastControl(press);
    // A stray tap loses only its click. It can still show a press or begin a drag.
    if (isStray) press.clicked.clear();
    for (const SceneObject* each = object; each; each = each->Parent()) {
        std::ranges::copy(TakersOn<IPointerDrag>(*each), std::back_inserter(press.draggable));
    }
    Guard("OnPressed", [&] { OnPressed(pointer); });
    // Listeners of OnPressed still see the old text field. A stray tap does not deselect it.
    if (!isStray && textField && !(object && object->IsBelow(textField->Object()))) SetTextField(nullptr);
    Tell(press.over, &IPointerOver::OnPointerEnter, pointer);
    Tell(press.pressed, &IPointerPress::OnPointerDown, pointer);
    Tell(press.draggable, &IPointerDrag::OnDragPossible, pointer);
}

// A click can replace the control under the finger, for instance by opening a dialog. The second tap of a double tap
// then must not click the new control, because the player has not even seen it.
bool Input::IsMeantForLastControl(const Press& press) const {
    constexpr double doubleTapSeconds = 0.35;
    const auto threshold = static_cast<float>(DragThreshold());
    const auto isNear = [](Vector2 a, Vector2 b, float distance) { return (a - b).Length() < distance; };
    // With a threshold of 10 pixels, a tap 0.2 seconds after the last click and 25 pixels away is
    // stray, unless its control has the same name and a middle less than 10 pixels from the old
    // one. Quick taps on one button therefore all count.
    return !press.clicked.empty() && The<Clock>().SecondsSinceStart() - lastClick.time < doubleTapSeconds &&
           isNear(press.pointer.position, lastClick.position, 3 * threshold) &&
           !(press.control.name == lastClick.control.name &&
             isNear(press.control.middle, lastClick.control.middle, threshold));
}

void Input::Move(Press& press, Vector2 position) {
    Pointer& pointer = press.pointer;
    if (position == pointer.position) return;
    pointer.position = position;
    // During a drag the hit object and the takers in `over` stay as they are.
    if (press.dragged.empty()) {
        pointer.hit = HitAt(position);
        auto over = NearestTakers<IPointerOver>(pointer.hit.Get());
        if (!IsSameObject(over, press.over)) {
            End(press.over, &IPointerOver::OnPointerExit, pointer);
            press.over = std::move(over);
            Tell(press.over, &IPointerOver::OnPointerEnter, pointer);
        }
        const float distance = (position - pointer.pressPosition).Length();
        if (press.mayBecomeDrag && distance >= static_cast<float>(DragThreshold())) BeginDrag(press);
    }
    // The move that starts a drag is also its first OnDrag, right after OnBeginDrag.
    Tell(press.dragged, &IPointerDrag::OnDrag, pointer);
}

void Input::BeginDrag(Press& press) {
    press.mayBecomeDrag = false;
    const Pointer& pointer = press.pointer;
    const Vector2 way = pointer.position - pointer.pressPosition;
    auto& all = press.draggable;
    // AcceptsDrag is called below without the checks of Tell, so takers that are gone or disabled
    // must be removed before.
    std::erase_if(all, [](const auto& taker) { return !taker.component || !taker.component->IsActiveAndEnabled(); });
    for (auto first = all.begin(); first != all.end();) {
        // The takers of one object lie next to each other, and an object accepts only if all of
        // them do. The nearest object is kept in case nobody accepts. If an inner list declines a
        // vertical way and the outer one accepts it, the outer one replaces it.
        const auto end = std::find_if(first, all.end(), [&](auto& each) { return each.object != first->object; });
        const bool isAccepted = std::all_of(first, end, [&](auto& each) { return each.hook->AcceptsDrag(way); });
        if (isAccepted || press.dragged.empty()) press.dragged = {first, end};
        if (isAccepted) break;
        first = end;
    }
    if (press.dragged.empty()) return;
    press.clicked.clear();
    // A control that is dragged itself stays pressed. Any other is left and released, so a button
    // under a scrolling finger returns to its normal look.
    if (press.pressed.empty() || press.pressed.front().object != press.dragged.front().object) {
        End(press.over, &IPointerOver::OnPointerExit, pointer);
        End(press.pressed, &IPointerPress::OnPointerUp, pointer);
    }
    Tell(press.dragged, &IPointerDrag::OnBeginDrag, pointer);
}

void Input::Finish(Press press, bool isCancelled) {
    Pointer& pointer = press.pointer;
    // Looked up again, since a drag does not update it.
    pointer.hit = HitAt(pointer.position);
    // A click must end on the object where it began. This is decided before any hook can change
    // the scene.
    const bool isClick = !isCancelled && !press.clicked.empty() &&
                         IsSameObject(press.clicked, NearestTakers<IPointerClick>(pointer.hit.Get()));
    Guard("OnReleased", [&] { OnReleased(pointer); });
    // After a cancel the exit comes before the release, so a Selectable is no longer pressed by
    // then. The End at the bottom finds the list empty in that case.
    if (isCancelled) End(press.over, &IPointerOver::OnPointerExit, pointer);
    End(press.pressed, &IPointerPress::OnPointerUp, pointer);
    if (isClick) {
        lastClick = {press.control, pointer.position, The<Clock>().SecondsSinceStart(), true};
        Tell(press.clicked, &IPointerClick::OnPointerClick, pointer);
    }
    End(press.dragged, &IPointerDrag::OnEndDrag, pointer);
    End(press.over, &IPointerOver::OnPointerExit, pointer);
}

int Input::DragThreshold() const {
    constexpr int smallest = 10;
    // At 320 dots per inch and a density of 160 this gives 20 pixels; at 96 it would be 6, so 10
    // is used.
    return std::max(smallest, static_cast<int>(The<Screen>().DotsPerInch() * smallest / dragDensity));
}

void Input::Take(const WheelEvent& event) {
    Tell(NearestTakers<IPointerWheel>(HitAt(event.position)), &IPointerWheel::OnWheel, event.steps);
}

void Input::Take(const KeyEvent& event) {
    // Removes the name first, so that a repeated key is not listed twice.
    std::erase(heldKeys, event.name);
    if (event.isDown) heldKeys.push_back(event.name);
    if (!event.isDown) return;
    // A selected text field gets every key, including back and Ctrl+V.
    if (textField) {
        textField->OnKey(event);
    } else if (event.isBack && !event.isRepeat) {
        auto& application = The<Application>();
        if (application.OnBackKey.Size() == 0) application.Quit();
        application.OnBackKey();
    } else if (event.hasControl && event.name == "V" && !event.isRepeat) {
        OnPasted(The<Clipboard>().Text());
    }
}

void Input::Take(const TextEvent& event) {
    if (textField) textField->Insert(event.text);
}

void Input::Take(const TextEditingEvent& event) {
    if (textField) textField->SetComposition(event.text);
}

void Input::Take(const FocusEvent& event) {
    if (!event.hasFocus) heldKeys.clear();  // their key-up events will not arrive here
}

bool Input::WasPressed(std::string_view keys) const {
    return std::ranges::any_of(events, [&](const WindowEvent& event) {
        const auto* const key = std::get_if<KeyEvent>(&event);
        if (!key || !key->isDown || key->isRepeat) return false;
        // The modifiers must match exactly: "R" is not found while Ctrl is held, and Ctrl is
        // written before Shift.
        return (key->hasControl ? "Ctrl+" : "") + std::string(key->hasShift ? "Shift+" : "") + key->name == keys;
    });
}

void Input::SetTextField(InputField* field) {
    if (field == textField.Get()) return;
    // The new field is in place before the old one is told, so OnDeselected already sees it in
    // TextField().
    const Ref<InputField> before = std::exchange(textField, field);
    if (before) Guard("text field", [&] { before->OnDeselected(); });
}

std::optional<Rect> Input::TextArea() const {
    if (!textField) return std::nullopt;
    const View view = ViewOf(textField->Object());
    const auto corners = textField->GetTransform().WorldCorners();
    const Vector2 low = view.ToScreen(corners[0]), high = view.ToScreen(corners[2]);
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}
