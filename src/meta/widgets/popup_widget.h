#pragma once

#include "ui/dialogs/input_observer.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A small panel over a screen that closes when the player touches something else. It starts hidden, and is shown and
// hidden by its WidgetVisualizer.
class PopupWidget : public ui::AWidget, public ui::IPopup {
public:
    static void Describe(engine::Description<PopupWidget>& d);

    // `newAnchor` is what the popup is opened for, such as a button. Does nothing if the popup is already shown for it.
    void Show(const engine::Living* newAnchor);
    void Show(const engine::Living* newAnchor, engine::Vector2 anchorPosition);  // in world coordinates
    void Hide(bool instant) override;
    bool IsVisible() const override { return isVisible; }

protected:
    void InitializeWidget() override { Hide(true); }  // an override must call it

private:
    void OnInput(const ui::InputEvent& event);

    bool checkBoundaries = false;  // if set, touches on the popup itself leave it open

    engine::LifeToken anchor;
    int showInputVersion = 0;
    bool isVisible = false, startedOnPopup = false;
};

}
