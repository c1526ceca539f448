/*
 * Shows the unlock tokens that a conversion of spells yields. SetConversionRequest starts the
 * request, and ShowRewards displays the waiting visuals as long as it runs. The answer fills
 * `rewards` and, if the page is already showing, calls ShowRewards a second time to present them.
 * A tap during the wait leaves the page without cancelling the request.
 */
#include "meta/rewards/pages/unlock_token_reward_widget.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/progression/spell_conversion_service.h"
#include "player/game_state.h"

namespace quintara::meta {

void UnlockTokenRewardWidget::Describe(engine::Description<UnlockTokenRewardWidget>& d) {
    using D = UnlockTokenRewardWidget;
    d.Base<CurrenciesRewardWidget>().Fields<&D::waitingVisuals, &D::minPresentationTime>();
}

void UnlockTokenRewardWidget::SetConversionRequest(const player::SpellConversionRequest& request) {
    // Set before the callbacks are attached, so that it can't overwrite the false that they store.
    isWaiting = true;
    conversion = core::GlobalContext::GetService<SpellConversionService>()->ConvertSpells(request, false);
    conversion.Done(engine::Bind<&UnlockTokenRewardWidget::OnConverted>(this),
                    engine::Bind<&UnlockTokenRewardWidget::OnConversionFailed>(this));
}

void UnlockTokenRewardWidget::OnConverted(const std::shared_ptr<player::Reward>& answer) {
    const auto tokens = answer->GetReward<player::SimpleValueReward>(player::ERewardType::UNLOCK_TOKENS);
    if (!tokens) return OnConversionFailed(engine::Error("The answer holds no unlock tokens."));
    core::Logger<UnlockTokenRewardWidget>().LogDebug("Received {0} unlock tokens!", tokens->value);
    reward->rewards.push_back(tokens);
    // Keeps the profile state in step with the reward list: 40 tokens before and 15 received give
    // 55.
    reward->newProfileState.unlockTokens += tokens->value;
    rewards = {tokens};
    isWaiting = false;
    // If the answer comes before the page is shown, the later ShowRewards finds isWaiting false
    // and presents the tokens directly.
    if (IsShowing()) ShowRewards();
}

void UnlockTokenRewardWidget::OnConversionFailed(const std::exception& failure) {
    // The request has already shown the error to the player.
    core::Logger<UnlockTokenRewardWidget>().LogWarning("Error while converting spells to tokens: {0}", failure.what());
    isWaiting = false;
    Finish();
}

void UnlockTokenRewardWidget::ShowRewards() {
    waitingVisuals->SetActive(isWaiting);
    if (isWaiting) return;
    // Reached with an empty list if no conversion was requested, since SetRewards drops the items
    // it is given.
    if (rewards.empty()) return Finish();
    shownAt = engine::The<engine::Clock>().GameTime();
    CurrenciesRewardWidget::ShowRewards();
}

// The player gets the tokens even if he doesn't wait for them. This page may be gone by then, so nobody counts them up.
void UnlockTokenRewardWidget::LeaveWaitingPage() {
    // Captures nothing of the widget, and reads the amount only when it runs, so it also works
    // after the page has gone.
    const auto showTokens = [] {
        core::GlobalContext::GetSignal<UpdateCurrencySignal>().Dispatch(player::ERewardType::UNLOCK_TOKENS,
                                                                        player::LocalUser().unlockTokens.Amount());
    };
    conversion.Done(showTokens, [](const std::exception&) {});
    Finish();
}

void UnlockTokenRewardWidget::Step() {
    if (isWaiting) return LeaveWaitingPage();
    // With the default of 1 second and shownAt at 12.0, a tap at 12.6 is ignored and one at 13.0
    // is passed on.
    if (engine::The<engine::Clock>().GameTime() >= shownAt + minPresentationTime) CurrenciesRewardWidget::Step();
}

}
