#pragma once

#include "core/common/anchored_bool.h"
#include "engine/ref.h"
#include "engine/ui/canvas.h"

namespace quintara::ui {

// Lets the player use a part of a screen unless some code has locked it. Each caller has to remove its own lock.
class InteractionController : public virtual engine::Living {
public:
    explicit InteractionController(engine::CanvasGroup& canvasGroup) : canvasGroup(&canvasGroup) { Update(); }

    bool IsInteractable() const { return interactable; }
    void SetInteractable(const engine::Living& caller, bool isInteractable);

private:
    void Update();

    engine::Ref<engine::CanvasGroup> canvasGroup;
    core::AnchoredBool interactable{true};
};

}
