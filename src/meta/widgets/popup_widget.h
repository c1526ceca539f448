#pragma once

#include "ui/dialogs/input_observer.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A small panel over a screen that closes when the player touches something else. It starts hidden, and is shown and
// hidden by its WidgetVisualizer.
class PopupWidget : public ui::AWidget, public ui::IPopup {
public:
    static void Describe(engine::Description<PopupWidget>& d);

    // The anchor is whatever the popup is opened for; showing it for the same one again changes nothing.
    void Show(const engine::Living* newAnchor);
    void Show(const engine::Living* newAnchor, engine::Vector2 anchorPosition);  // in the world
    void Hide(bool instant) override;
    bool IsVisible() const override { return isVisible; }

protected:
    void InitializeWidget() override { Hide(true); }  // a class that overrides it calls it, too

private:
    void OnInput(const ui::InputEvent& event);

    bool checkBoundaries = false;  // touches on the popup itself leave it open

    engine::LifeToken anchor;
    int showInputVersion = 0;
    bool isVisible = false, startedOnPopup = false;
};

}
