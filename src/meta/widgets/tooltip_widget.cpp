/*
 * Opens a tooltip at a point and closes it when a later touch ends. Show sets the visible flag and
 * adds the input listener; StopListening, which runs on Hide and when the component is disabled,
 * reverts both. The animator gets its triggers separately from that flag.
 */
#include "meta/widgets/tooltip_widget.h"

#include "engine/world.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::meta {

void TooltipWidget::Describe(engine::Description<TooltipWidget>& d) {
    d.Base<Component>().Fields<&TooltipWidget::anchor, &TooltipWidget::animator>();
}

void TooltipWidget::Show(engine::Vector2 anchorPosition) {
    // A repeated call for the same point must not start the animation over.
    if (isVisible && currentAnchorPosition == anchorPosition) return;
    currentAnchorPosition = anchorPosition;
    isVisible = true;
    GetTransform().SetPosition({GetTransform().Position().x, anchorPosition.y, 0});
    animator->Rebind();
    // Comes after the move above, which would carry along a pointer that sits below this object.
    anchor->SetPosition(anchorPosition);
    animator->SetTrigger("Show");
    auto& observer = engine::The<ui::InputObserver>();
    showInputVersion = observer.GetInputVersion();
    observer.AddListener(engine::Bind<&TooltipWidget::OnInput>(this));
}

void TooltipWidget::Hide(bool instant) {
    animator->SetTrigger(instant ? "HideInstant" : "Hide");
    StopListening();
}

void TooltipWidget::StopListening() {
    // Cleared as soon as hiding starts, so Show works again for the same point during the fade.
    isVisible = false;
    engine::The<ui::InputObserver>().RemoveListener(engine::Bind<&TooltipWidget::OnInput>(this));
}

void TooltipWidget::OnInput(const ui::InputEvent& event) {
    // The touch that was current in Show is skipped, or its end would close the tooltip at once.
    if (event.phase == ui::EInputPhases::Finished && event.inputVersion != showInputVersion) Hide(false);
}

void DynamicTooltipWidget::Describe(engine::Description<DynamicTooltipWidget>& d) {
    d.Base<TooltipWidget>().Fields<&DynamicTooltipWidget::container>();
}

void DynamicTooltipWidget::SetContent(engine::Transform& content) {
    content.Object().SetParent(&Object(), false);  // keeps it alive if it is already in the container
    toolbox::DestroyChildren(container->Object());
    content.Object().SetParent(&container->Object(), false);
    content.SetPivot({0.5f, 0.5f});
    content.FillParent();
}

}
