#pragma once

#include <map>
#include <memory>
#include <string>

#include "app/services/timer_service.h"
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "player/currency.h"
#include "player/map_slots.h"
#include "ui/localization/localized_text_component.h"
#include "ui/sound/audio_definitions.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

class AsyncHeroAnchor2D;

// The reward in a map slot. There is a subclass for each condition type of the rewards.
class SlotRewardWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SlotRewardWidget>& d);

    virtual player::EConditionType RewardConditionType() const = 0;
    // forceUpdate: shows the reward at once, without an animation.
    virtual void SetReward(std::shared_ptr<player::MapReward> value, bool forceUpdate) = 0;
    virtual void Spawn() = 0;
    virtual void Collect() = 0;

protected:
    engine::Ref<engine::Animator> animator;
    std::shared_ptr<player::MapReward> reward;
};

// A chest that opens with a tap.
class InstantSlotRewardWidget : public SlotRewardWidget {
public:
    static void Describe(engine::Description<InstantSlotRewardWidget>& d);

    player::EConditionType RewardConditionType() const override { return player::EConditionType::NONE; }
    void SetReward(std::shared_ptr<player::MapReward> value, bool forceUpdate) override;
    void Spawn() override { animator->SetTrigger("Unlock"); }
    void Collect() override;

private:
    struct Pictures {
        static void Describe(engine::Description<Pictures>& d);
        engine::Sprite closed, open;
    };

    const ui::AAudioProvider* collectAudio = nullptr;
    engine::Ref<engine::Image> chest, openChest;
    std::map<std::string, Pictures> chestsByTitle;  // for other titles the pictures don't change
};

// A chest that opens after the player has watched an ad.
class AdChestSlotRewardWidget : public engine::WithoutFields<AdChestSlotRewardWidget, InstantSlotRewardWidget> {
public:
    player::EConditionType RewardConditionType() const override { return player::EConditionType::AD_REWARD_CHEST; }
};

// The reward chest at the end of a season. Each kind of chest has its own template.
class SeasonEndSlotRewardWidget : public SlotRewardWidget {
public:
    static void Describe(engine::Description<SeasonEndSlotRewardWidget>& d);

    player::EConditionType RewardConditionType() const override { return player::EConditionType::SEASON_END_REWARD; }
    void SetReward(std::shared_ptr<player::MapReward> value, bool forceUpdate) override;
    void Spawn() override { animator->SetTrigger("Show"); }
    void Collect() override;

private:
    const ui::AAudioProvider* collectAudio = nullptr;
    engine::Ref<engine::SceneObject> chestContainer;
    engine::Ref<engine::SceneObject> chestInstance;
};

// A quest: its description until it starts, then its first hero and the time left.
class QuestSlotRewardWidget : public SlotRewardWidget {
public:
    static void Describe(engine::Description<QuestSlotRewardWidget>& d);

    player::EConditionType RewardConditionType() const override { return player::EConditionType::QUEST; }
    void SetReward(std::shared_ptr<player::MapReward> value, bool forceUpdate) override;
    void Spawn() override { animator->SetTrigger("Spawn"); }
    void Collect() override { animator->SetTrigger("Collect"); }

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    void UpdateState(bool instant);
    void UpdateHeroSkin();
    void UpdateQuestTimer();
    void OnMapSlotUpdated(const player::MapSlot& slot);
    void OnHeroChanged(const player::Hero&) { UpdateHeroSkin(); }

    engine::Ref<ui::LocalizedTextComponent> notStartedTxt, timerTxt;
    engine::Ref<AsyncHeroAnchor2D> heroAnchor;
    engine::Ref<engine::Image> icon;

    engine::Ref<app::TimerService> timers;
    app::TimerHandle timerHandle;
};

}
