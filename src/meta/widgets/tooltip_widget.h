#pragma once

#include "engine/animation/animator.h"
#include "ui/dialogs/input_observer.h"

namespace quintara::meta {

// A hint that points at a place of the screen, and closes with the next touch. It keeps its own x, so that it never
// leaves the screen at a side; only its pointer goes to the place.
class TooltipWidget : public engine::Component {
public:
    static void Describe(engine::Description<TooltipWidget>& d);

    void Show(engine::Vector2 anchorPosition);  // in the world
    void Hide(bool instant);
    bool IsVisible() const { return isVisible; }

protected:
    void OnDisabled() override { StopListening(); }  // its animator goes back to the hidden state

private:
    void OnInput(const ui::InputEvent& event);
    void StopListening();

    engine::Ref<engine::Transform> anchor;   // the pointer
    engine::Ref<engine::Animator> animator;  // with the triggers "Show", "Hide" and "HideInstant"

    engine::Vector2 currentAnchorPosition;
    int showInputVersion = 0;
    bool isVisible = false;
};

// A tooltip whose content is made at run time.
class DynamicTooltipWidget : public TooltipWidget {
public:
    static void Describe(engine::Description<DynamicTooltipWidget>& d);
    void SetContent(engine::Transform& content);  // destroys the previous content

private:
    engine::Ref<engine::Transform> container;
};

}
