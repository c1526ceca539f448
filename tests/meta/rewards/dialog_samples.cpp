#include "ui/dialog_samples.h"

#include "engine/frame.h"
#include "match/engine/match_signals.h"
#include "meta/rewards/match_result_dialog.h"
#include "meta/rewards/sample_rewards.h"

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

// Without `make` the reward never comes.
ui::DialogSample ResultSample(std::string name, match::EMatchResults result, std::shared_ptr<Reward> (*make)()) {
    const auto makeContext = [=] {
        const auto context = std::make_shared<MatchResultDialogContext>();
        context->matchResult = result;
        if (make)
            core::GlobalContext::GetSignal<match::MatchCompletedSignal>().Dispatch(
                {}, std::make_shared<MatchReward>(make()));
        return context;
    };
    return ui::Sample<MatchResultDialog>(std::move(name), makeContext,
                                         [](MatchResultDialog&) { PassSampleSeconds(8); });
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
    ResultSample("Defeat", match::EMatchResults::Defeat, [] { return std::shared_ptr<Reward>(); }),
    ResultSample("OverdueDraw", match::EMatchResults::Draw, nullptr),
};

}
}
