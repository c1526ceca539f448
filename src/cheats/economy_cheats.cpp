/*
 * Registers the developer cheats for currencies, rewards and achievements. Most entries just pair
 * a label with a backend call and its arguments, and the shared cheat helpers do the work. The
 * reward cheat has its own flow: the keyboard asks for an id, the text is parsed, the reward is
 * requested, and the answer opens a dialog. Those steps are linked by callbacks and share no
 * state, so each gets what it needs as a parameter.
 */
#include "app/services/game_options_service.h"
#include "app/services/input_service.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/progress_cheats.h"
#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/ui/input/input_field.h"
#include "meta/rewards/rewards_dialog.h"

namespace quintara::cheats {

// The context takes a promise, not a reward, so it is resolved at once with the reward that has
// already arrived, before the dialog opens.
static void ShowReward(const std::shared_ptr<player::Reward>& reward) {
    const auto context = std::make_shared<meta::RewardsDialogContext>();
    context->rewardPromise.Resolve(reward);
    context->introFactory = std::make_shared<meta::SimpleRewardIntroFactory>(meta::ERewardIntroType::Default);
    context->presentationFinishedCallback = [] { engine::Log::Message("PResentation finished"); };
    ui::OpenDialog(context);
}

// A cancelled input ends without a message, while text that isn't a whole number gives a toast. No
// request is sent in either case.
static void OnRewardChosen(bool isConfirmed, const std::string& text) {
    if (!isConfirmed) return;
    const auto definitionId = app::ParseOptionText<int>(text);
    // Tests for a missing value, not for zero, so an entered 0 is still requested.
    if (!definitionId) return ShowCheatToast("A reward's id is a whole number");
    // The answer comes later, so success and failure are handled by callbacks. A failure is only
    // logged and opens no dialog.
    RequestReward(*definitionId, player::EConditionType::MESSAGE).Done(&ShowReward, [](const std::exception& failure) {
        core::Logger<GameCheater>().LogWarning("Cheat failed: {0}", failure.what());
    });
}

static Cheat CreateGetRewardCheat() {
    return DelegatedCheat("Get reward from backend", [] {
        // Five characters allow ids up to 99999, which fits an int.
        core::GlobalContext::GetService<app::InputService>()->GetKeyboardInput(
            &OnRewardChosen, {.kind = engine::ETextKind::Decimal, .characterLimit = 5});
    });
}

void RegisterEconomyCheats(GameCheater& cheater) {
    using enum player::EAccountLevels;
    cheater.RegisterCheats(CheatCategories::Currencies, DEVELOPER,
                           {
                               SimpleBackendCheat("Hard Currency", "getHardCurrency"),
                               SimpleBackendCheat("Soft Currency", "getSoftCurrency"),
                               SimpleBackendCheat("Credits", "getCredits"),
                               SimpleBackendCheat("Unlock Tokens", "getUnlockTokens"),
                               PremiumizeCheat("Premiumize me", 1000),
                               PremiumizeCheat("Depremiumize me", 0),
                               SimpleBackendCheat("Add renaming token", "addRenamingTokens"),
                           });
    // Both cooldown entries send the same call. The first argument tells them apart, 0 for the
    // label with 1x and 1 for 2x, and the second is the 10 of the label.
    cheater.RegisterCheats(CheatCategories::Rewards, DEVELOPER,
                           {
                               CreateGetRewardCheat(),
                               SimpleBackendCheat("Reset keys", "resetFreeKeysPackage"),
                               SimpleBackendCheat("Reset idle reward", "resetFreeSpellbookPackage"),
                               SimpleBackendCheat("10s idle reward cd (1x)", "setIdleRewardCooldown", {0, 10}),
                               SimpleBackendCheat("10s idle reward cd (2x)", "setIdleRewardCooldown", {1, 10}),
                               SimpleBackendCheat("Reset ad timer", "resetAdTimer"),
                               SimpleBackendCheat("Unlock Friend Bonus", "unlockFriendBonus"),
                               SimpleBackendCheat("Reset win count", "resetWinCountReward"),
                               SimpleBackendCheat("Finish win count", "finishWinCountReward"),
                               SimpleBackendCheat("Reset spell sharing", "resetSpellSharing"),
                               ResetSpellRequestCheat(),
                               SimpleBackendCheat("Add Friend Score", "addFriendBonusScore"),
                           });
    cheater.RegisterCheats(CheatCategories::Economy, DEVELOPER,
                           {
                               UpdateAchievementsCheat("Complete achievements", 1000, 0),
                               UpdateAchievementsCheat("Reset achievements", 0, 0),
                           });
}

}
