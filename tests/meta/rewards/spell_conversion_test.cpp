/*
 * Converts the spell points of a book into unlock tokens against the test server and compares what
 * the dialog shows with what the player really gets. GetBook fetches a reward through a backend
 * request, SelectCards opens it, taps on to the selection page and marks the convertible cards,
 * and the test then presses the button. The network delay is set after the selection, so that it
 * slows the conversion and not the way there.
 */
#include "meta/menu/currency_bar_signals.h"
#include "meta/profile/dialog_devices.h"
#include "meta/progression/spell_conversion_service.h"
#include "meta/rewards/pages/spell_point_reward_summary_widget.h"
#include "meta/rewards/sample_rewards.h"
#include "player/reward_definitions.h"
#include "server/call.h"

namespace quintara::meta {
namespace {

using player::ERewardType;

struct BurningCards : DialogDevices {
    // What a book of the server gives.
    std::shared_ptr<player::Reward> GetBook() {
        const auto isBook = [](const player::RewardDefinition* reward) {
            return reward->spellpointRewardDetails && reward->spellpointRewardDetails->conversionAllowed;
        };
        const int id = (*std::ranges::find_if(player::Database().rewardDefinitions, isBook))->Id();
        server->SetAccountLevel(player::LocalUser().playerTag, "DEVELOPER");
        // The handle is registered before the request is sent and is handed over together with the
        // answer.
        const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
        const auto answer =
            Await(backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>("getReward", {id}));
        return backend::BackendResponseHandler::HandleBackendReward(handle, player::EConditionType::QUEST, answer);
    }

    void TapUntil(const std::function<bool()>& isDone) {
        RunUntil([&] {
            // The condition is tested before each tap, so no tap follows once it holds and the
            // page that was reached stays in front.
            if (!isDone()) core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
            return isDone();
        });
    }

    static RewardsDialog& Rewards() { return dynamic_cast<RewardsDialog&>(Front()); }

    // Shows the reward, and selects all of its cards that can be burnt. Returns the tokens that they are worth.
    int SelectCards(const std::shared_ptr<player::Reward>& reward) {
        ui::OpenDialog(ContextWith(reward));
        TapUntil([] { return Rewards().PresentationState() == ERewardPresentationStates::SpellConversionSelection; });
        // Mirrors the clicks below with the same spells and points, so the service can work out
        // the expected tokens and the test needs no fixed number.
        player::SpellConversionRequest request(reward->definitionId);
        for (const auto& cell : Rewards().TryGetWidget<SpellPointRewardSummaryWidget>()->GetCells(
                 &SpellPointRewardSummaryCell::IsConvertible)) {
            cell->ConversionAnchor().Object().Get<engine::Button>()->OnClick();
            request.AddSpell(cell->Spell(), cell->Reward().spellPoints);
        }
        return core::GlobalContext::GetService<SpellConversionService>()->GetUnlockTokens(request);
    }
};

TEST_F(BurningCards, OnlyWhatTheServerPaidIsShown) {
    const struct {
        bool isRefused;
        double delay;
    } cases[] = {{false, 0}, {false, 4}, {true, 0}, {true, 4}};
    for (const auto& [isRefused, delay] : cases) {
        SCOPED_TRACE((isRefused ? "refused after " : "paid after ") + std::to_string(delay));
        const auto reward = GetBook();
        const int expected = SelectCards(reward);
        // Balances are compared as differences, because the user and the reward may hold tokens
        // before the conversion.
        const int before = player::LocalUser().unlockTokens.Amount();
        const int earlier = reward->GetRewardAmount(ERewardType::UNLOCK_TOKENS);
        // With nothing to convert, a paid and a refused request would look the same.
        ASSERT_GT(expected, 0);

        if (isRefused) {
            // The points vanish on the server alone. The client still believes in them and sends
            // the request, which the server then has to refuse.
            server->WithAccount(player::LocalUser().playerId.id,
                                [](server::Call& call) { call.Caller().wallet.convertiblePoints.clear(); });
        }
        Current().network->delay = delay;
        Frames(20);
        Press("Convert");
        bool wereTokensShown = false;
        // Waits for either outcome: the tokens appear, or the dialog closes without them as it
        // must after a refusal.
        RunUntil([&] {
            if (!IsOpen<RewardsDialog>()) return true;
            // The flag collects hits over all texts, so a later text that differs does not clear
            // it.
            for (const auto& text : TextsBelow(Front().Object())) wereTokensShown |= text == "New seals!";
            return wereTokensShown;
        });
        EXPECT_EQ(wereTokensShown, !isRefused);
        EXPECT_EQ(player::LocalUser().unlockTokens.Amount() - before, isRefused ? 0 : expected);
        EXPECT_EQ(reward->GetRewardAmount(ERewardType::UNLOCK_TOKENS) - earlier, isRefused ? 0 : expected);
        // The rows share one network, and the next book should come without delay.
        Current().network->delay = 0;
        if (IsOpen<RewardsDialog>()) TapUntil([] { return !IsOpen<RewardsDialog>(); });
        Frames(60);
    }
}

TEST_F(BurningCards, PointsThatThePlayerHasUsedMeanwhileAreNotOffered) {
    const auto reward = GetBook();
    const auto service = core::GlobalContext::GetService<SpellConversionService>();
    EXPECT_TRUE(service->HasConvertibleReward(*reward));
    for (const auto& item : reward->GetRewards<player::SpellPointsReward>()) {
        // Leaves the player one point short of what the reward gave: of 5 points received, 4
        // remain. The reward is then no longer covered and must not be offered.
        item->spell->spellPoints = item->spellPoints - 1;
    }
    EXPECT_FALSE(service->HasConvertibleReward(*reward));
}

TEST_F(BurningCards, TokensForWhichThePlayerDoesNotWaitAreShownWhenTheyCome) {
    int shown = 0;
    core::GlobalContext::GetSignal<UpdateCurrencySignal>().AddListener(
        [&](ERewardType, int amount) { shown = amount; });
    // The signal carries the whole balance and not the gain, so the present amount is added to the
    // value of the cards.
    const int expected = player::LocalUser().unlockTokens.Amount() + SelectCards(GetBook());
    Current().network->delay = 8;
    Frames(20);
    Press("Convert");
    TapUntil([] { return !IsOpen<RewardsDialog>(); });
    // The dialog is gone but the answer is still under way, so nothing may have been announced
    // yet.
    EXPECT_EQ(shown, 0);
    // Lets the delayed answer arrive, although no dialog waits for it any more.
    Settle();
    EXPECT_EQ(shown, expected);
}

}
}
