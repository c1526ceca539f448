/*
 * Plays plain, rewarded and quest bonus ads on demand, and steers the mock ad service through its
 * shared `Switches`. The operations read the component's fields at the moment of the call, so an
 * edited field has no effect until the next one. The two ads that use `placementId` also share
 * `hideDelay`, which holds back either the closing of the ad or the delivery of the reward.
 * Outcomes, and the reasons for not starting, go to the log.
 */
#include "cheats/debug/ad_debugger.h"

#include "backend/requests/settings_requests.h"
#include "backend/requests/user_updates.h"
#include "core/logging/log_manager.h"
#include "meta/progression/quests/quest_ad_bonus.h"
#include "meta/shop/ads/ad_reward_presenter.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"

namespace quintara::cheats {

static auto& DebuggerLog() { return core::Logger<AdDebugger>(); }

void AdDebugger::Describe(engine::Description<AdDebugger>& d) {
    using D = AdDebugger;
    d.Base<Component>()
        .Fields<&D::placementId, &D::hideDelay, &D::animatedHide, &D::adsAvailable, &D::adsRewarded, &D::premiumScore,
                &D::errorCode>()
        .Call<&D::PlayAd>("PlayAd")
        .Call<&D::PlayRewardedAd>("PlayRewardedAd")
        .Call<&D::PlayQuestAdBonus>("PlayQuestAdBonus")
        .Call<&D::ApplyAvailability>("ApplyAvailability")
        .Call<&D::ThrowError>("ThrowError")
        .Call<&D::SetPremiumScore>("SetPremiumScore")
        .Call<&D::UpdateUser>("UpdateUser");
}

// The timer's callback holds its own handle to the promise, so the promise can still be resolved
// after this method has returned. With the default of 1, callbacks chained to the result run about
// a second later.
engine::Promise<> AdDebugger::HideDelay() const {
    const engine::Promise<> isOver;
    app::TimerService::Instance()->AddTimer([isOver] { isOver.Resolve(); }, hideDelay);
    return isOver;
}

void AdDebugger::PlayAd() {
    const auto ad = std::make_shared<meta::AdPresenter>(placementId);
    ad->animatedHide = animatedHide;
    // The callback below is stored in the presenter itself. A shared pointer in it would make the
    // presenter keep itself alive forever.
    const std::weak_ptr<meta::AdPresenter> shown = ad;
    ad->OnPlaybackFinished.Add(engine::Bind(this, [this, shown](meta::EAdResults result) {
        DebuggerLog().LogInfo("Ad finished: {0}", result);
        HideDelay().Done([shown] {
            // The presenter may be gone by the end of the delay, and then there is nothing left to
            // hide.
            if (const auto presenter = shown.lock()) presenter->RequestHide();
        });
    }));
    ad->StartPresentation();
}

void AdDebugger::PlayRewardedAd() {
    const auto& offers = player::LocalUser().adOffers.Offers();
    // The check for an empty list must come first, because `front` needs at least one offer.
    if (offers.empty() || !offers.front().reward) return DebuggerLog().LogWarning("NO AD OFFER!");
    // The delay starts here, when the callback is created, and not when the presenter calls it.
    // The reward's id is copied, so the callback doesn't depend on the list of offers later.
    const auto getReward = [delay = HideDelay(), id = offers.front().reward->Id()] {
        // The handle is registered before the request goes out, and the answer is later handled
        // under that same handle.
        const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
        return backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>("getReward", {id})
            .Then([handle, delay](const backend::BackendRewardResult& answer) {
                const auto reward = backend::BackendResponseHandler::HandleBackendReward(
                    handle, player::EConditionType::AD_OFFER, answer, {});
                // The reward is passed on when both the answer and the delay are there. With a
                // delay of 1 second, an answer after 0.3 seconds waits for the remaining 0.7, and
                // one after 3 seconds passes at once.
                return delay.Then([reward] { return reward; });
            });
    };
    const auto ad = std::make_shared<meta::AdRewardPresenter>(placementId, getReward);
    ad->OnDone.Add(
        [](meta::EAdResults result, const auto&) { DebuggerLog().LogInfo("Rewarded ad finished: {0}", result); });
    ad->Start();
}

void AdDebugger::PlayQuestAdBonus() {
    // A slot may have no active reward, so this is tested before the definition is read.
    const auto isQuest = [](const auto& slot) {
        const auto& reward = slot->activeMapReward;
        return reward && reward->rewardDefinition->conditionType == player::EConditionType::QUEST;
    };
    const auto& slots = player::LocalUser().mapSlots;
    const auto slot = std::ranges::find_if(slots, isQuest);
    if (slot == slots.end()) return DebuggerLog().LogWarning("NO QUEST!");
    const auto bonus = std::make_shared<meta::QuestAdBonusPresenter>((*slot)->activeMapReward);
    bonus->OnFinished.Add([](bool isApplied) { DebuggerLog().LogInfo("Quest ad bonus applied: {0}", isApplied); });
    bonus->Start();
}

// Copies both flags together. Changing the fields alone leaves the mock service as it was.
void AdDebugger::ApplyAvailability() {
    auto& switches = engine::The<meta::IronSourceSdkMockService::Switches>();
    switches.AreAdsAvailable = adsAvailable;
    switches.AreAdsRewarded = adsRewarded;
}

void AdDebugger::ThrowError() {
    engine::The<meta::IronSourceSdkMockService::Switches>().ThrowErrorSignal.Dispatch(errorCode);
}

void AdDebugger::SetPremiumScore() { player::LocalUser().premiumScore.SetValue(premiumScore); }

// Announces the local user without changing it, which makes the listeners react as they do to an
// update.
void AdDebugger::UpdateUser() {
    core::GlobalContext::GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
}

}
