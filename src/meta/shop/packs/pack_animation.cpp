/*
 * Turns the end of an animator state into a callback that runs once: `PlayAnimation` stores it,
 * `OnShowFinished` hands it out and `StopAnimation` drops it.
 */
#include "meta/shop/packs/pack_animation.h"

#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void ShopPackAnimationWidget::Describe(engine::Description<ShopPackAnimationWidget>& d) {
    d.Base<Component>().OptionalFields<&ShopPackAnimationWidget::animator>();
}

void ShopPackAnimationWidget::OnStarted() {
    if (!HasAnimation()) return;
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Show",
                              engine::Bind<&ShopPackAnimationWidget::OnShowFinished>(this));
}

void ShopPackAnimationWidget::PlayAnimation(engine::Callback<> callback) {
    if (!IsReady()) return callback();
    finishedCallback = std::move(callback);
    // Clears a "Stop" that is still pending, which could end the animation that starts here.
    animator->ResetTrigger("Stop");
    animator->SetTrigger("Play");
}

void ShopPackAnimationWidget::StopAnimation() {
    finishedCallback = {};
    if (!IsReady()) return;
    animator->ResetTrigger("Play");
    animator->SetTrigger("Stop");
}

// Empties the field before the call, so a callback that starts the animation again keeps the new
// one it stores.
void ShopPackAnimationWidget::OnShowFinished() { std::exchange(finishedCallback, {})(); }

}
