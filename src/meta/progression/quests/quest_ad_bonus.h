#pragma once

#include <memory>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/callback_list.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::player {
struct MapReward;
}

namespace quintara::meta {

class AdPresenter;
class CooldownWidget;
class QuestSupportBonusWidget;
enum class EAdResults;

// Shows an ad. If the player watches it to the end, the backend raises the bonus of the quest. The callbacks of the ad
// keep this object alive until OnFinished.
class QuestAdBonusPresenter : public virtual engine::Living,
                              public std::enable_shared_from_this<QuestAdBonusPresenter> {
public:
    explicit QuestAdBonusPresenter(std::shared_ptr<player::MapReward> quest) : quest(std::move(quest)) {}

    void Start();

    engine::CallbackList<bool> OnFinished;  // whether the quest has received its bonus

private:
    void OnPlaybackFinished(const std::shared_ptr<AdPresenter>& ad, EAdResults result);
    void OnDone(EAdResults result);

    const std::shared_ptr<player::MapReward> quest;
    bool isBonusApplied = false;
};

// Offers a higher bonus for the quest if the player watches an ad. The animator has the int "State" and a state for
// each of EStates. The clip of "Applied" calls Event_ApplyBonus to start counting the bonus up.
class QuestAdBonusWidget : public ui::AWidget {
public:
    enum class EStates { Applyable, OnCooldown, Applied };

    static void Describe(engine::Description<QuestAdBonusWidget>& d);

    void SetQuest(std::shared_ptr<player::MapReward> value);
    void StopAnimation();
    void Event_ApplyBonus();

protected:
    void InitializeWidget() override;
    void OnEnabled() override { StopAnimation(); }

private:
    static EStates GetState(const player::MapReward& quest);
    void SetState(EStates state, bool isInstant);
    void OnCooldownFinished();
    void OnClick();
    void OnAdFinished(bool isBonusApplied);

    engine::Ref<engine::Animator> animator;
    std::vector<engine::Ref<ui::LocalizedTextComponent>> bonusTxts;
    engine::Ref<CooldownWidget> cooldownWidget;
    engine::Ref<ui::BaseButton> button;
    engine::Ref<QuestSupportBonusWidget> bonusWidget;

    std::shared_ptr<player::MapReward> quest;
};

}
