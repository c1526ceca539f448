/*
 * Shows the popup for an anchor and listens to input until it is hidden. Show remembers the input
 * version of that moment, and OnInput compares later events with it to decide whether to close.
 */
#include "meta/widgets/popup_widget.h"

#include "engine/world.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

void PopupWidget::Describe(engine::Description<PopupWidget>& d) {
    d.Base<AWidget>().Fields<&PopupWidget::checkBoundaries>();
}

void PopupWidget::Show(const engine::Living* newAnchor) {
    Show(newAnchor, static_cast<engine::Vector2>(GetTransform().Position()));
}

void PopupWidget::Show(const engine::Living* newAnchor, engine::Vector2 anchorPosition) {
    Initialize();  // otherwise the later initialization would hide the popup again
    const engine::LifeToken life = newAnchor ? newAnchor->GetLife() : nullptr;
    // A repeated call for the same anchor also leaves the position unchanged.
    if (isVisible && anchor == life) return;
    isVisible = true;
    anchor = life;
    startedOnPopup = false;
    GetTransform().SetPosition(anchorPosition);
    ui::Show(*this, false);
    auto& observer = engine::The<ui::InputObserver>();
    showInputVersion = observer.GetInputVersion();
    observer.AddListener(engine::Bind<&PopupWidget::OnInput>(this));
}

void PopupWidget::Hide(bool instant) {
    anchor = nullptr;
    isVisible = false;
    ui::Hide(*this, instant);
    engine::The<ui::InputObserver>().RemoveListener(engine::Bind<&PopupWidget::OnInput>(this));
}

void PopupWidget::OnInput(const ui::InputEvent& event) {
    const bool isOnPopup = checkBoundaries && event.IsOver(Object());
    if (event.phase == ui::EInputPhases::Started) {
        // Remembered until the input goes on, so that a drag which begins on the popup and ends
        // outside does not close it.
        startedOnPopup = isOnPopup;
        return;
    }
    // Events with the version from the time of showing are ignored, so the touch that opened the
    // popup cannot close it at once.
    if (event.inputVersion != showInputVersion && !isOnPopup && !startedOnPopup) Hide(false);
}

}
