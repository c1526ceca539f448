#pragma once

#include "engine/animation/animator.h"

namespace quintara::meta {

// Animates the picture of a package to draw attention to it. Its animator has the triggers "Play" and "Stop", and the
// state "Show"; the animation has finished when this state ends, or when the widget is disabled. Without an animator it
// finishes at once.
class ShopPackAnimationWidget : public engine::Component {
public:
    static void Describe(engine::Description<ShopPackAnimationWidget>& d);

    bool HasAnimation() const { return animator && animator->GetGraph(); }
    void PlayAnimation(engine::Callback<> callback = {});
    void StopAnimation();  // does not call the callback

protected:
    void OnStarted() override;
    void OnDisabled() override { OnShowFinished(); }

private:
    bool IsReady() const { return HasAnimation() && animator->IsInitialized(); }
    void OnShowFinished();

    engine::Ref<engine::Animator> animator;
    engine::Callback<> finishedCallback;
};

}
