#pragma once

#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

enum class EChestAnimatorEvents { SpawnChest };

// A chest that is moved onto a screen and off it again. Its animator has the parameter "IsVisible" and the states
// "Show" and "Hide".
class ChestResultAnimator : public toolbox::AnimatorEventSender<EChestAnimatorEvents> {
public:
    static void Describe(engine::Description<ChestResultAnimator>& d);

    void Show() { animator->SetBool("IsVisible", true); }
    void Hide() { animator->SetBool("IsVisible", false); }
    engine::Animator& Animator() const { return *animator; }

    engine::CallbackList<> OnShown, OnHidden;

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Animator> animator;
};

}
