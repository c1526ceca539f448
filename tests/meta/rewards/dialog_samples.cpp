#include "ui/dialog_samples.h"

#include "app/context/application_signals.h"
#include "engine/frame.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "meta/rewards/match_result_dialog.h"
#include "meta/rewards/sample_rewards.h"
#include "player/game_database.h"
#include "player/hero.h"

namespace quintara::meta {
namespace {

using enum player::ERewardType;

void PassSampleSeconds(int seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) engine::RunFrame(0.1);
}

std::shared_ptr<Reward> EveryKindOfItem() {
    const auto reward = SampleReward(
        {{SOFT_CURRENCY, 125000}, {HARD_CURRENCY, 80}, {CREDITS, 5}, {UNLOCK_TOKENS, 4}, {STAGE_POINTS, 12}});
    reward->rewards.insert(
        reward->rewards.end(),
        {std::make_shared<HeroKeysReward>(), std::make_shared<HeroRunesReward>(), std::make_shared<SpellPointsReward>(),
         std::make_shared<SkinFragmentReward>(), std::make_shared<EmoteReward>(), std::make_shared<EventPassReward>(),
         std::make_shared<MapSlotReward>()});
    return reward;
}

ui::DialogSample RewardSample(std::string name, std::shared_ptr<Reward> (*make)()) {
    return ui::Sample<RewardsDialog>(
        std::move(name), [=] { return ContextWith(make()); }, [](RewardsDialog&) { PassSampleSeconds(8); });
}

struct ResultSampleContext : MatchResultDialogContext {
    std::unique_ptr<player::Hero> ownHero;
};

// Without `make` the reward never comes.
ui::DialogSample ResultSample(std::string name, match::EMatchResults result, std::shared_ptr<Reward> (*make)(),
                              bool isBossFight = false) {
    const auto makeContext = [=] {
        const auto context = std::make_shared<ResultSampleContext>();
        context->matchResult = result;
        context->ownHero =
            std::make_unique<player::Hero>("", player::Database().characterDatabase.GetCharacters().front());
        context->hero = context->ownHero.get();
        if (isBossFight) {
            context->gameMode = match::GameModeBuilder(4, match::EMatchTypes::BossMatch)
                                    .With(*player::Database().gameModeDatabase->bossGameMode)
                                    .Build();
        }
        if (make)
            core::GlobalContext::GetSignal<match::MatchCompletedSignal>().Dispatch(
                {}, std::make_shared<MatchReward>(make()));
        return context;
    };
    return ui::Sample<MatchResultDialog>(std::move(name), makeContext,
                                         [](MatchResultDialog&) { PassSampleSeconds(8); });
}

std::shared_ptr<Reward> LostPointsAndRank() {
    const auto loss = std::make_shared<Reward>();
    loss->previousProfileState.worldState.stagePoints = 120;
    loss->previousProfileState.hero = {.rank = 12};
    loss->newProfileState.hero = {.rank = 11};
    return loss;
}

// The page of a victory that comes after so many taps. Its reward is large, so that its numbers are long.
ui::DialogSample VictoryPageSample(std::string name, int taps, int keys) {
    auto sample = ResultSample(std::move(name), match::EMatchResults::Victory, [] {
        return SampleReward({{SOFT_CURRENCY, 12345}, {HARD_CURRENCY, 1200}, {STAGE_POINTS, 1240}});
    });
    sample.makeContext = [=, makeContext = sample.makeContext] {
        const auto context = makeContext();
        dynamic_cast<ResultSampleContext&>(*context).ownHero->keys = keys;
        return context;
    };
    sample.whenOpen = [=](ui::ADialog&) {
        for (int tap = 0; tap < taps; ++tap) {
            PassSampleSeconds(6);
            core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
        }
        PassSampleSeconds(6);
    };
    return sample;
}

const ui::DialogSamples rewardSamples = {
    RewardSample("Gold",
                 [] {
                     return SampleReward({{SOFT_CURRENCY, 250}});
                 }),
    RewardSample("Everything", EveryKindOfItem),
    RewardSample("Overdue", [] { return std::shared_ptr<Reward>(); }),
    ResultSample("Victory", match::EMatchResults::Victory,
                 [] {
                     return SampleReward({{SOFT_CURRENCY, 32}, {STAGE_POINTS, 3}});
                 }),
    VictoryPageSample("VictoryProgress", 1, 0),
    VictoryPageSample("VictoryChest", 2, 3),
    VictoryPageSample("VictoryWithoutKey", 2, 0),
    ResultSample("Defeat", match::EMatchResults::Defeat, LostPointsAndRank),
    ResultSample("Draw", match::EMatchResults::Draw, [] { return std::shared_ptr<Reward>(); }),
    ResultSample("OverdueDefeat", match::EMatchResults::Defeat, nullptr),
    ResultSample(
        "BossVictory", match::EMatchResults::Victory,
        [] {
            return SampleReward({{HARD_CURRENCY, 1200}});
        },
        true),
    ResultSample(
        "BossDefeat", match::EMatchResults::Defeat, [] { return std::shared_ptr<Reward>(); }, true),
};

}
}
