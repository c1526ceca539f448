#pragma once

#include "engine/animation/animator.h"
#include "ui/dialogs/input_observer.h"

namespace quintara::meta {

// A hint that points at a position of the screen and closes with the next touch. It only moves vertically, so that it
// never leaves the screen at a side; its pointer moves to the exact position.
class TooltipWidget : public engine::Component {
public:
    static void Describe(engine::Description<TooltipWidget>& d);

    void Show(engine::Vector2 anchorPosition);  // in world coordinates
    void Hide(bool instant);
    bool IsVisible() const { return isVisible; }

protected:
    void OnDisabled() override { StopListening(); }  // the inactive animator returns to its hidden state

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
