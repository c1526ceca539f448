/*
 * Requests a reward, optionally shows it, and then trades its spell points for unlock tokens. The
 * steps are chained by callbacks: the answer to the request leads to BurnSpells, directly or once
 * the dialog closes, and BurnSpells compares the tokens received with the predicted number.
 */
#include "cheats/debug/unlock_feature_debugger.h"

#include "cheats/cheat_kinds.h"
#include "core/logging/log_manager.h"
#include "meta/progression/spell_conversion_service.h"
#include "meta/rewards/rewards_dialog.h"

namespace quintara::cheats {

void UnlockFeatureDebugger::Describe(engine::Description<UnlockFeatureDebugger>& d) {
    using D = UnlockFeatureDebugger;
    d.Base<Component>().Fields<&D::rewardDefinitionId, &D::showRewards>().Call<&D::ConvertPoints>("ConvertPoints");
}

static auto& ConversionLog() { return core::Logger<UnlockFeatureDebugger>(); }
static void LogFailure(const std::exception& failure) { ConversionLog().LogError("{0}", failure.what()); }

void UnlockFeatureDebugger::ConvertPoints() {
    if (rewardDefinitionId < 0) return ConversionLog().LogWarning("No reward definition assigned!");
    // Copies the flag instead of capturing the component, so the answer can still be handled after
    // the component is gone, and changing the flag meanwhile has no effect on this request.
    const auto convert = [isShown = showRewards](const std::shared_ptr<player::Reward>& received) {
        if (!isShown) return BurnSpells(received);
        const auto context = std::make_shared<meta::RewardsDialogContext>();
        // Resolved before the dialog opens, so the reward is already there when it is asked for.
        // The callback below keeps the reward alive until the dialog closes.
        context->rewardPromise.Resolve(received);
        context->dialogClosedCallback = [received] { BurnSpells(received); };
        ui::OpenDialog(context);
    };
    RequestReward(rewardDefinitionId, player::EConditionType::NONE).Done(convert, &LogFailure);
}

void UnlockFeatureDebugger::BurnSpells(const std::shared_ptr<player::Reward>& reward) {
    const auto service = core::GlobalContext::GetService<meta::SpellConversionService>();
    player::SpellConversionRequest request(reward->definitionId);
    for (const auto& item : reward->GetRewards<player::SpellPointsReward>(player::ERewardType::SPELL_POINTS)) {
        // Takes only points for a known spell, and leaves out items that carry an unlocked spell.
        if (item->spell && !item->unlockedSpell) request.AddSpell(item->spell, item->spellPoints);
    }
    // Predicted from the same request before it is sent, so the log can set the actual gain
    // against it.
    const int expected = service->GetUnlockTokens(request);
    const auto logGain = [expected](const std::shared_ptr<player::Reward>& tokens) {
        ConversionLog().LogInfo("Tokens gained: {0} of {1} (expected)",
                                tokens->GetRewardAmount(player::ERewardType::UNLOCK_TOKENS), expected);
    };
    service->ConvertSpells(request, true).Done(logGain, &LogFailure);
}

}
