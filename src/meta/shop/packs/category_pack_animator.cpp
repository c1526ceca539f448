/*
 * Keeps a loop of pack animations running. StartNextAnimation plays one at random, its end
 * schedules a pause, and the timer then calls StartNextAnimation again. The loop goes on until
 * StopAnimations cancels the timer and stops the animations of the slots.
 */
#include "meta/shop/packs/category_pack_animator.h"

#include "core/collections/list_tools.h"
#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "meta/shop/packs/pack_animation.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

static ShopPackAnimationWidget* AnimationOf(const ShopSlotWidget& slot) {
    // Null for a slot without an element and for an element without an animator.
    return slot.Element() ? slot.Element()->GetAnimator() : nullptr;
}

void ShopCategoryPackAnimator::Describe(engine::Description<ShopCategoryPackAnimator>& d) {
    using D = ShopCategoryPackAnimator;
    d.Base<Component>().Fields<&D::startAnimationDelay, &D::animationDelay>();
}

void ShopCategoryPackAnimator::Register(ShopSlotWidget& slot) {
    // A slot that was listed twice would be drawn twice as often.
    if (std::ranges::find(slots, &slot, &engine::Ref<ShopSlotWidget>::Get) == slots.end()) slots.push_back(&slot);
}

void ShopCategoryPackAnimator::StartAnimation(bool forceRestart, bool startWithDelay) {
    if (isPlaying && !forceRestart) return;
    // Ends the old loop first, as a forced restart would otherwise leave its timer running beside
    // the new one.
    StopAnimations();
    isPlaying = true;
    startWithDelay ? ScheduleNextAnimation(startAnimationDelay) : StartNextAnimation();
}

void ShopCategoryPackAnimator::StopAnimations() {
    if (!std::exchange(isPlaying, false)) return;
    GetService<app::TimerService>()->RemoveTimer(std::exchange(timer, {}));
    for (const auto& slot : slots) {
        auto* const animation = slot ? AnimationOf(*slot) : nullptr;
        if (animation) animation->StopAnimation();
    }
}

void ShopCategoryPackAnimator::ScheduleNextAnimation(Seconds delay) {
    // Picks a new random pause each time, with the default range between 1 and 3 seconds after an
    // animation.
    timer = GetService<app::TimerService>()->AddTimer(engine::Bind<&ShopCategoryPackAnimator::StartNextAnimation>(this),
                                                      engine::The<engine::Random>().Float(delay.from, delay.to));
}

// Skips packages without an animation, since these would never report its end.
void ShopCategoryPackAnimator::StartNextAnimation() {
    std::vector<ShopPackAnimationWidget*> animations;
    for (const auto& slot : slots) {
        if (auto* const animation = AnimationOf(*slot)) animations.push_back(animation);
    }
    // Tries again after a pause instead of ending the loop, so a package that gets its animation
    // later is still picked up.
    if (animations.empty()) return ScheduleNextAnimation(animationDelay);
    const auto next = engine::Bind(this, [this] { ScheduleNextAnimation(animationDelay); });
    core::SelectRandomEntry(animations)->PlayAnimation(next);
}

}
