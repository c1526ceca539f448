/*
 * Carries rewards from their arrival to the dialogs, signals and map animations that follow from
 * them. One service lines up rewards dialogs, opening the next when the last has closed, and holds
 * purchases back while a reward is overdue. Another pairs each finished match with the payment
 * that may come much later. The commands at the end turn a reward into unlock signals and map
 * transitions, comparing the profile before and after it.
 */
#include "meta/rewards/reward_service.h"

#include "core/logging/log_manager.h"
#include "match/engine/match_signals.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/currency_service.h"
#include "meta/world/map_transition.h"
#include "player/hero.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using player::ERewardType;

RewardService::RewardService() {
    GetSignal<ui::DialogClosedSignal>().AddListener(engine::Bind<&RewardService::OnDialogClosed>(this));
}

// Without a dialog controller, no dialog counts as open.
static bool IsRewardsDialogOpen() {
    const ui::DialogController* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    return dialogs && dialogs->IsDialogOpen<RewardsDialog>();
}

void RewardService::ShowReward(std::shared_ptr<RewardsDialogContext> context) {
    if (IsRewardsDialogOpen()) return openRewards.push_back(std::move(context));
    ui::OpenDialog(std::move(context));
}

// An earlier listener may have reopened the dialog, so its state is checked again.
void RewardService::OnDialogClosed(engine::TypeKey dialogType) {
    // One context is taken for each closed dialog. The rest wait until that one closes in turn, so
    // the order of arrival is kept.
    if (dialogType != engine::TypeKey::Of<RewardsDialog>() || openRewards.empty() || IsRewardsDialogOpen()) return;
    const auto next = std::move(openRewards.front());
    // The entry leaves the queue before the dialog opens, so code that runs during the opening
    // finds the queue already up to date.
    openRewards.pop_front();
    ui::OpenDialog(next);
}

bool RewardService::IsRewardOverdue() {
    // Settled promises are dropped here, when somebody asks, and not when they settle. The toast
    // appears at each call that finds a pending one.
    std::erase_if(overdueRewards, [](const RewardPromise& reward) { return !reward.IsPending(); });
    if (overdueRewards.empty()) return false;
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText("label_stillOverdue_rewards")));
    return true;
}

ui::LocalizedText RewardService::GetRewardName(ERewardType type) {
    // A currency's own definition comes first. The table below covers the types without one, and a
    // type in neither gets the default name.
    if (const player::CurrencyDefinition* currency = GetService<CurrencyService>()->GetCurrencyDefinition(type)) {
        return ui::LocalizedText(currency->currencyName);
    }
    constexpr std::pair<ERewardType, const char*> names[] = {
        {ERewardType::HERO_RUNES, "label_heroRunes_rewardName"},
        {ERewardType::SPELL_POINTS, "label_spellPoints_rewardName"},
        {ERewardType::STAGE_POINTS, "label_stagePoints_rewardName"},
        {ERewardType::HERO_KEYS, "label_heroKeys_rewardName"},
        {ERewardType::SKIN_FRAGMENT, "label_skinFragment_rewardName"},
        {ERewardType::EMOTE, "label_emote_rewardName"},
    };
    for (const auto& [namedType, key] : names) {
        if (namedType == type) return ui::LocalizedText(key);
    }
    return ui::LocalizedText("label_default_rewardName");
}

// This service is created before any match, so it clears the old reward before the result dialog opens.
MatchRewardService::MatchRewardService() {
    const auto onFinished = [this](const match::MatchResultVO& result) {
        // A fresh promise replaces the last one, so that the result dialog can't pick up the
        // reward of an earlier match.
        reward = {};
        // The store's address serves as a key and is never dereferenced here. An entry left over
        // under the same address is replaced.
        openRewards.insert_or_assign(result.store.get(), reward);
    };
    const auto onCompleted = [this](const match::MatchResultVO& result,
                                    const std::shared_ptr<player::MatchReward>& paid) {
        // Taking the entry out means that a second completion of the same match finds nothing and
        // is ignored. If match A ends, then match B, and A is paid last, A's promise is resolved
        // while LastReward still returns B's.
        if (const auto open = openRewards.extract(result.store.get())) open.mapped().Resolve(paid);
    };
    GetSignal<match::MatchFinishedSignal>().AddListener(engine::Bind(this, onFinished));
    GetSignal<match::MatchCompletedSignal>().AddListener(engine::Bind(this, onCompleted));
}

// Looks at each item and reports what it has unlocked, so a reward with several unlocks sends
// several signals. Runes, spell points and fragments must have completed an unlock, while an emote
// is reported whenever it is set.
void CheckUnlocksOfRewardCommand(const std::shared_ptr<player::Reward>& reward) {
    for (const auto& item : player::RewardItems(reward->rewards)) {
        if (const auto* runes = dynamic_cast<player::HeroRunesReward*>(item.get()); runes && runes->UnlockedHero()) {
            GetSignal<player::HeroUnlockedSignal>().Dispatch(*runes->hero);
        }
        if (const auto* points = dynamic_cast<player::SpellPointsReward*>(item.get());
            points && points->unlockedSpell && points->spell) {
            GetSignal<player::SpellUnlockedSignal>().Dispatch(*points->spell);
        }
        if (const auto* fragments = dynamic_cast<player::SkinFragmentReward*>(item.get());
            fragments && fragments->UnlockedSkin()) {
            GetSignal<player::SkinUnlockedSignal>().Dispatch(*fragments->skin);
        }
        if (const auto* emote = dynamic_cast<player::EmoteReward*>(item.get()); emote && emote->emote) {
            GetSignal<player::EmoteUnlockedSignal>().Dispatch(*emote->emote);
        }
    }
}

void ScheduleRewardMapTransitionCommand(const std::shared_ptr<player::Reward>& reward) {
    using enum player::EConditionType;
    core::Logger<ScheduleRewardMapTransitionSignal>().LogDebug("Scheduling transition for reward of type '{0}'",
                                                               engine::EnumName(reward->conditionType));
    // Rewards for a match or an opponent make the map scroll to their source, wait for the world
    // to load and start after a delay of 2. Others start at once where the player is looking.
    const bool followsMatch = reward->conditionType == MATCH_REWARD || reward->conditionType == OPPONENT_REWARD;
    // A late reward comes after the match's result, which otherwise shows the achievements.
    if (followsMatch) {
        using enum player::EPlayerStatTypes;
        GetService<GlobalAchievementService>()->ForceAchievementUpdate({MatchWon, HeroRankReached});
    }
    GetSignal<ScheduleMapTransitionSignal>().Dispatch({.previousState = reward->previousProfileState,
                                                       .newState = reward->newProfileState,
                                                       .positionGetter = RewardPositionGetter(*reward),
                                                       .scrollToSource = followsMatch,
                                                       .awaitWorldLoading = followsMatch,
                                                       .startDelay = followsMatch ? 2.0f : 0});
}

void ScheduleMapTransitionCommand(const MapTransition& transition) {
    auto& state = core::GlobalContext::GetModel<app::RuntimeStateModel>()->GetRuntimeState<MapTabRuntimeState>();
    // Stored before the signal is sent, so a listener that reads the runtime state already finds
    // the new transition there.
    state.scheduledTransitions.push_back(transition);
    GetSignal<MapTransitionScheduledSignal>().Dispatch(transition);
}

}
