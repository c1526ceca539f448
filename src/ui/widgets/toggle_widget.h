#pragma once

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// An on/off switch. Its animator has the bools "IsActivated" and "Instant".
class ToggleWidget : public AWidget {
public:
    static void Describe(engine::Description<ToggleWidget>& d);

    bool IsActivated() const { return isActivated; }
    void SetState(bool value);  // for code: without an animation and without raising OnChanged

    // For input of the player: a change is animated and raises OnChanged.
    void UserActionToggle() { UpdateState(!isActivated); }
    void UserActionActivate() { UpdateState(true); }
    void UserActionDeactivate() { UpdateState(false); }
    void UpdateState(bool value);

    void SetIsActivated(bool value, bool instant);  // changes only the look

    engine::Event<bool> OnChanged;

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Animator> animator;
    bool isActivated = false;
};

}
