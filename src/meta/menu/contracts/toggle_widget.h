/*
 * Keeps an on/off value and mirrors it in the animator, with a silent, instant path for code and
 * an animated one for the player that raises the event.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "ui/contracts/awidget.h"

namespace quintara::meta {

// A switch for the player. Only he raises the event.
class ToggleWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ToggleWidget>& d) {
        d.Base<AWidget>()
            .Field<&ToggleWidget::animator>("animator")
            .Field<&ToggleWidget::OnChanged>("onChanged")
            .Call<&ToggleWidget::UserActionToggle>("UserActionToggle");
    }

    bool IsActivated() const { return isActivated; }
    void SetState(bool value) { Show(value, true); }
    void UserActionToggle() {
        Show(!isActivated, false);
        // Raised after Show, so a listener that asks IsActivated gets the new value.
        OnChanged(isActivated);
    }

    engine::Event<bool> OnChanged;

private:
    void Show(bool value, bool instant) {
        isActivated = value;
        // Set before the value, so the animator knows how to switch when that changes.
        animator->SetBool("Instant", instant);
        animator->SetBool("IsActivated", value);
    }

    engine::Ref<engine::Animator> animator;
    bool isActivated = false;
};

}
