#pragma once

#include "engine/animation/animator.h"

namespace quintara::meta {

// Lets the picture of one package draw attention to itself. Its animator has the triggers "Play" and "Stop", and the
// state "Show", at whose end the animation has finished. Without an animator it finishes at once.
class ShopPackAnimationWidget : public engine::Component {
public:
    static void Describe(engine::Description<ShopPackAnimationWidget>& d);

    bool HasAnimation() const { return animator && animator->GetGraph(); }
    void PlayAnimation(engine::Callback<> callback = {});
    void StopAnimation();  // the callback is not called

protected:
    void OnStarted() override;
    void OnDestroyed() override { finishedCallback = {}; }

private:
    bool IsReady() const { return HasAnimation() && animator->IsInitialized(); }
    void OnShowFinished();

    engine::Ref<engine::Animator> animator;
    engine::Callback<> finishedCallback;
};

}
