#pragma once

#include <map>
#include <memory>

#include "engine/animation/animator.h"
#include "engine/routine.h"
#include "engine/ui/image.h"
#include "player/shared/reward.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// A tile that shows one item of a reward. Its amount counts up from 0, and a bonus may be added afterwards. The
// animator has the states "Hidden", "Show" and "Idle" and the bool "IsBonus".
class RewardCell : public engine::Component {
public:
    static void Describe(engine::Description<RewardCell>& d);

    engine::RoutineHandle ShowReward(std::shared_ptr<player::IReward> item, bool isBonus);
    void ShowInstant(const player::IReward& item, bool withBonus);
    engine::RoutineHandle ShowBonus(int bonusAmount) {
        return StartRoutine(CountUp(true, amount, amount + bonusAmount));
    }
    void ShowBonusInstant(int bonusAmount);
    void Hide() { animator->Play("Hidden"); }

protected:
    virtual void SetupShow(const player::IReward&) {}
    virtual void SetAmount(int) {}

private:
    engine::Routine Reveal(std::shared_ptr<player::IReward> item, bool isBonus);
    engine::Routine CountUp(bool isBonus, int from, int to);

    engine::Ref<engine::Animator> animator;
    float countUpDuration = 0.5f, countUpDelay = 0.2f;  // in seconds

    int amount = 0;  // amount of the item without the bonus
};

// For all types with a CurrencyDefinition.
class CurrencyRewardCell : public RewardCell {
public:
    static void Describe(engine::Description<CurrencyRewardCell>& d);

protected:
    void SetupShow(const player::IReward& item) override;
    void SetAmount(int value) override;

private:
    void Event_PlayAudio();

    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> amountTxt;

    std::shared_ptr<ui::LocalizedRewardAmount> amountText = std::make_shared<ui::LocalizedRewardAmount>(0);
    const ui::AAudioProvider* audioProvider = nullptr;
};

// The keys of one hero, with his picture. The animator has the bool "IsVisible" and the state "Idle".
class HeroKeyRewardCell : public engine::Component {
public:
    static void Describe(engine::Description<HeroKeyRewardCell>& d);

    void SetReward(const player::HeroKeysReward& item);
    void SetVisible(bool isVisible) { animator->SetBool("IsVisible", isVisible); }
    void ShowInstantly();

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> keysTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
};

// Creates the cell for each type of reward.
class RewardCellFactory : public engine::Component {
public:
    static void Describe(engine::Description<RewardCellFactory>& d);

    bool SupportsReward(player::ERewardType type) const { return rendererPrefabs.contains(type); }
    RewardCell* CreateCell(player::ERewardType type,
                           engine::SceneObject* parent) const;  // null if the type has no template

private:
    std::map<player::ERewardType, engine::Ref<RewardCell>> rendererPrefabs;
};

}
