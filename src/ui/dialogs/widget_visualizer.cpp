/*
 * Implements three ways to show and hide a widget: by activating its object, by setting bools on
 * an animator, and as a popup tied to an anchor. The animated version stores the requested state
 * at once, while the animator follows and reports the states it enters. The popup version also
 * listens to input and remembers the version of the press it used last, so that one press does not
 * both open and close it.
 */
#include "ui/dialogs/widget_visualizer.h"

#include <limits>

namespace quintara::ui {

using engine::The;

void WidgetVisualizer::Describe(engine::Description<WidgetVisualizer>& d) { d.Base<Component>(); }

bool WidgetVisualizer::IsVisible() const { return Object().IsActive(); }
void WidgetVisualizer::Show(bool) { Object().SetActive(true); }
void WidgetVisualizer::Hide(bool) { Object().SetActive(false); }

void WidgetVisualizer::HideAndAnimateShow() {
    Hide(true);
    Show(false);
}

WidgetVisualizer& GetWidgetVisualier(AWidget& widget) { return widget.Object().GetOrAdd<WidgetVisualizer>(); }

void AnimatedWidgetVisualizer::Describe(engine::Description<AnimatedWidgetVisualizer>& d) {
    d.Base<WidgetVisualizer>().Fields<&AnimatedWidgetVisualizer::animator>();
}

engine::Animator& AnimatedWidgetVisualizer::GetAnimator() {
    // A reference set in the scene wins; otherwise the object itself must have an animator,
    // because the result is dereferenced.
    if (!animator) animator = Object().Get<engine::Animator>();
    return *animator;
}

bool AnimatedWidgetVisualizer::IsCompletelyVisible() {
    // Asks the animator, so this is still false during the show animation, when IsVisible is
    // already true.
    return GetAnimator().CurrentStateHash() == engine::StateHash("Visible");
}

void AnimatedWidgetVisualizer::SetVisible(bool value, bool instant) {
    isVisible = value;
    // Set before IsVisible, so that the animator already knows whether to animate when the visible
    // state changes.
    GetAnimator().SetBool("Animate", !instant);
    GetAnimator().SetBool("IsVisible", value);
}

void AnimatedWidgetVisualizer::HideNow(bool instant) {
    Hide(instant);
    // For float, min() is the smallest positive normal number, not a negative one. The animator is
    // updated with practically no time passing.
    GetAnimator().Advance(std::numeric_limits<float>::min());
}

void AnimatedWidgetVisualizer::HideAndAnimateShow() {
    // Without the update in HideNow, Show would set IsVisible back to true before the animator had
    // seen it false.
    HideNow(true);
    Show(false);
}

void AnimatedWidgetVisualizer::OnStateEventOccured(toolbox::EAnimatorStateEventTypes eventType, int stateHash) {
    if (eventType != toolbox::EAnimatorStateEventTypes::StateEntered) return;
    if (stateHash == engine::StateHash("Visible")) OnShowFinished();
    if (stateHash == engine::StateHash("Hidden")) OnHideFinished();
}

void PopupWidgetVisualizer::Describe(engine::Description<PopupWidgetVisualizer>& d) {
    using D = PopupWidgetVisualizer;
    d.Base<AnimatedWidgetVisualizer>()
        .Fields<&D::OnClosePopup, &D::closeInputPhase, &D::closeAlways, &D::instantPopUpHide, &D::startClosed>();
}

void PopupWidgetVisualizer::OnCreated() {
    AnimatedWidgetVisualizer::OnCreated();
    // The base class has just marked it as visible, so this has to come second.
    if (startClosed) HideNow(true);
}

void PopupWidgetVisualizer::OnStarted() {
    The<InputObserver>().AddListener(engine::Bind<&PopupWidgetVisualizer::OnInput>(this));
}

void PopupWidgetVisualizer::OnDestroyed() {
    The<InputObserver>().RemoveListener(engine::Bind<&PopupWidgetVisualizer::OnInput>(this));
}

void PopupWidgetVisualizer::OnInput(const InputEvent& event) {
    if (!IsVisible() || DisableListening || event.phase != closeInputPhase) return;
    // If press 7 opened the popup, the end of press 7 is ignored here and press 8 can close it.
    // Show then refuses press 8 as well, so a button under that touch does not open it again.
    if (event.inputVersion == lastUsedInputVersion) return;
    if (!closeAlways && event.IsOver(Object())) return;
    lastUsedInputVersion = event.inputVersion;
    Hide(instantPopUpHide);
}

void PopupWidgetVisualizer::Show(const engine::Living* newAnchor, bool instant) {
    const engine::LifeToken life = newAnchor ? newAnchor->GetLife() : nullptr;
    if (anchor && anchor == life) return Hide(false);
    const int version = The<InputObserver>().GetInputVersion();
    if (IsVisible() || version == lastUsedInputVersion) return;
    lastUsedInputVersion = version;
    Show(instant);
    anchor = life;
}

void PopupWidgetVisualizer::Toggle(const engine::Living* newAnchor) {
    // Without a current or a new anchor, the call counts as one for another anchor.
    const bool isForOther = !anchor || !newAnchor || anchor != newAnchor->GetLife();
    if (IsCompletelyVisible() || !isForOther) return Hide(instantPopUpHide);
    // Clears the requested state, because Show does nothing while IsVisible is true.
    HideNow(instantPopUpHide);
    Show(newAnchor);
}

void PopupWidgetVisualizer::Hide(bool instant) {
    anchor = nullptr;
    AnimatedWidgetVisualizer::Hide(instant);
}

void PopupWidgetVisualizer::OnHideFinished() {
    // Reached when the animator enters "Hidden", which can be well after the call of Hide.
    anchor = nullptr;
    OnClosePopup();
}

}
