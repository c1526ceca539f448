/*
 * Derives an achievement's state from two numbers: a score that never falls below the definition's
 * initial value, and the count of collected rewards. That count doubles as the index of the next
 * milestone, so rewards are collected in list order, one for each successful CollectReward. Score
 * checks and progress use NextMilestone, while the task text and gem count use ShownMilestone,
 * which stays on the last entry once all are collected.
 */
#include "player/shared/player_stat.h"

#include <algorithm>

#include "player/reward_definitions.h"

namespace quintara::player {

PlayerStat::PlayerStat(const PlayerStatDefinition& definition, bool isLocalPlayer)
    : isLocalPlayer(isLocalPlayer),
      definition(definition) {
    Update(0, 0);
}

void PlayerStat::Update(int counter, int newCollectedRewards) {
    score = std::max(counter, definition.initValue);
    collectedRewards = newCollectedRewards;
}

void PlayerStat::CollectReward() {
    if (IsRewardCollectable()) ++collectedRewards;
}

const PlayerStat::Milestone* PlayerStat::NextMilestone() const {
    return collectedRewards < 0 || Completed() ? nullptr : &Milestones()[collectedRewards];
}

const PlayerStat::Milestone* PlayerStat::ShownMilestone() const {
    // Without milestones the upper bound would be -1, below the lower one, which std::clamp does
    // not allow. With three milestones and three collected, index 3 becomes 2.
    return HasMilestones() ? &Milestones()[std::clamp(collectedRewards, 0, MaxLevel() - 1)] : nullptr;
}

int PlayerStat::RequiredScore() const { return NextMilestone() ? NextMilestone()->requiredCounter : 0; }
bool PlayerStat::IsRewardCollectable() const { return NextMilestone() && score >= RequiredScore(); }
const RewardDefinition* PlayerStat::Reward() const { return NextMilestone() ? NextMilestone()->reward : nullptr; }

float PlayerStat::LevelProgress() const {
    // Also keeps zero out of the division below.
    if (RequiredScore() <= 0) return 1;
    return std::clamp(static_cast<float>(score) / static_cast<float>(RequiredScore()), 0.0f, 1.0f);
}

int PlayerStat::GemReward() const {
    const Milestone* const milestone = ShownMilestone();
    if (!milestone || !milestone->reward) return 0;
    int gems = 0;
    for (const auto& pair : milestone->reward->rewardList) {
        if (pair.rewardType == ERewardType::HARD_CURRENCY) gems += static_cast<int>(pair.maxValue);
    }
    return gems;
}

ui::LocalizedText PlayerStat::Task() const {
    return HasMilestones() ? GetAchievementText(*ShownMilestone()) : ui::LocalizedText();
}

ui::LocalizedText PlayerStat::GetAchievementText(const Milestone& milestone) {
    return ui::LocalizedText(milestone.mileStoneDescription, ui::LocalizedNumber(milestone.requiredCounter));
}

int PlayerStat::GetMilestoneLevel(const Milestone& milestone) const {
    for (int i = 0; i < MaxLevel(); ++i) {
        // Compares addresses, not contents, so a copy of a milestone gives 0.
        if (&Milestones()[i] == &milestone) return i + 1;
    }
    return 0;
}

}
