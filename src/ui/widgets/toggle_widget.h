#pragma once

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// A switch for the player. Only he raises the event.
class ToggleWidget : public AWidget {
public:
    static void Describe(engine::Description<ToggleWidget>& d) {
        using D = ToggleWidget;
        d.Base<AWidget>()
            .Fields<&D::animator>()
            .Field<&D::OnChanged>("onChanged")
            .Call<&D::UserActionToggle>("UserActionToggle");
    }

    bool IsActivated() const { return isActivated; }
    void SetState(bool value) { Show(value, true); }
    void UserActionToggle() {
        Show(!isActivated, false);
        OnChanged(isActivated);
    }

    engine::Event<bool> OnChanged;

private:
    void Show(bool value, bool instant) {
        isActivated = value;
        animator->SetBool("Instant", instant);
        animator->SetBool("IsActivated", value);
    }

    engine::Ref<engine::Animator> animator;
    bool isActivated = false;
};

}
