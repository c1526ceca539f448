/*
 * Shows a button that scrolls a list back to its origin once the list has moved far enough away
 * from it. Scrolling, a changed entry count and the global entries signal all lead to
 * UpdateVisibility, which also drives the optional notifier. SetScroller moves the subscriptions
 * from one list to another.
 */
#include "meta/widgets/list_origin_button.h"

#include "core/messaging/global_context.h"
#include "ui/lists/dynamic_list_signals.h"

namespace quintara::meta {

using engine::Bind;

void ListOriginButtonNotifier::Describe(engine::Description<ListOriginButtonNotifier>& d) {
    d.Base<AWidget>().Fields<&ListOriginButtonNotifier::notificationContainer>();
}

// Any difference counts, so removed entries raise the notification as well as added ones.
void ListOriginButtonNotifier::UpdateListCount(int count) { notificationContainer->SetActive(count != seenCount); }

void ListOriginButtonNotifier::ClearNotification(int count) {
    seenCount = count;
    notificationContainer->SetActive(false);
}

void ListOriginButton::Describe(engine::Description<ListOriginButton>& d) {
    using D = ListOriginButton;
    d.Base<AWidget>()
        .Fields<&D::button, &D::originPosition, &D::iconTransform, &D::minimalRequiredOffset, &D::scrollTime,
                &D::minEntries>()
        .OptionalFields<&D::scroller, &D::notifier>();
}

void ListOriginButton::InitializeWidget() {
    button->AddListener(Bind<&ListOriginButton::OnClick>(this));
    core::GlobalContext::GetSignal<ui::DynamicListEntriesChangedSignal>().AddListener(
        Bind<&ListOriginButton::OnEntriesChanged>(this));
    // Runs the authored scroller through the setter to subscribe to it and set the first direction
    // and visibility.
    SetScroller(scroller.Get());
}

void ListOriginButton::SetScroller(ui::DynamicListScroller* newScroller) {
    if (scroller) {
        scroller->ScrollRect().OnValueChanged.Remove(Bind<&ListOriginButton::OnScrolled>(this));
        scroller->EntryCountChanged.Remove(Bind<&ListOriginButton::OnEntryCountChanged>(this));
    }
    scroller = newScroller;
    // Null only detaches from the former list.
    if (!scroller) return;
    scroller->ScrollRect().OnValueChanged.Add(Bind<&ListOriginButton::OnScrolled>(this));
    scroller->EntryCountChanged.Add(Bind<&ListOriginButton::OnEntryCountChanged>(this));
    UpdateDirection();
    UpdateVisibility();
}

float ListOriginButton::AlongList(engine::Vector2 position) const {
    return scroller->ScrollRect().IsHorizontal() ? position.x : position.y;
}

// Returns 0 at the origin and up to 1 at the far end. With an origin of 1, a normalized position
// of 0.8 gives 0.2, and overscrolling to 1.1 gives -0.1, clamped to 0. Content that fits in the
// view has nothing to scroll and counts as being at the origin.
float ListOriginButton::OffsetFromOrigin() const {
    const engine::ScrollView& view = scroller->ScrollRect();
    const bool fitsInView = AlongList(view.Content().Size()) <= AlongList(view.Viewport().Size());
    if (fitsInView) return 0;
    const float position = AlongList(view.NormalizedPosition());
    return engine::Clamp01(AlongList(originPosition) > 0.5f ? 1 - position : position);
}

void ListOriginButton::UpdateDirection() {
    // The angle is 0 or 180 degrees for a horizontal list and 90 or 270 for a vertical one,
    // depending on which half the origin lies in.
    const float towardsOne = scroller->ScrollRect().IsHorizontal() ? 0 : 90;
    const float angle = AlongList(originPosition) > 0.5f ? towardsOne : towardsOne + 180;
    iconTransform->SetLocalRotation(engine::Quaternion::FromAngles({0, 0, angle}));
}

void ListOriginButton::UpdateVisibility() {
    if (!scroller) return;
    // Counts the objects present in the content, which can differ from the number of models, so
    // both must reach minEntries.
    const int rendererCount = static_cast<int>(scroller->ScrollRect().Content().Object().Children().size());
    const int cellModelCount = scroller->CellModelCount();
    const bool isShown =
        OffsetFromOrigin() > minimalRequiredOffset && rendererCount >= minEntries && cellModelCount >= minEntries;
    button->SetVisible(isShown);
    // While the button is hidden, the current count is taken as seen. If 12 were seen and a 13th
    // entry arrives while the button shows, the notification appears; returning to the origin
    // hides the button and stores 13.
    if (notifier) isShown ? notifier->UpdateListCount(cellModelCount) : notifier->ClearNotification(cellModelCount);
}

void ListOriginButton::OnClick() {
    if (scroller) scroller->ScrollToPosition(originPosition, {.duration = scrollTime, .ease = engine::Ease::Linear});
}

void ListOriginButton::OnEntriesChanged(const ui::DynamicListScroller* changed) {
    // The signal is shared by all lists, so changes of other scrollers are ignored.
    if (scroller == changed) UpdateVisibility();
}

}
