#pragma once

#include "app/services/timer_service.h"
#include "engine/particles/particle_system.h"
#include "meta/shop/shop_slot_widget.h"

namespace quintara::meta {

// Animates the packages of a category to draw attention to them: one at a time, in random order, with pauses.
class ShopCategoryPackAnimator : public engine::Component {
public:
    static void Describe(engine::Description<ShopCategoryPackAnimator>& d);

    void Register(ShopSlotWidget& slot);
    void StartAnimation(bool forceRestart, bool startWithDelay);
    void StopAnimations();
    bool IsPlaying() const { return isPlaying; }

protected:
    void OnDisabled() override { StopAnimations(); }

private:
    using Seconds = engine::Range<float>;

    void ScheduleNextAnimation(Seconds delay);
    void StartNextAnimation();

    Seconds startAnimationDelay{0.5f, 1}, animationDelay{1, 3};

    std::vector<engine::Ref<ShopSlotWidget>> slots;
    app::TimerHandle timer;
    bool isPlaying = false;
};

}
