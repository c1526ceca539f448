#pragma once

#include <vector>

#include "player/progress_definitions.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

// A statistic of a player, and how many rewards of its milestones have been collected. With milestones it is an
// achievement.
class PlayerStat {
public:
    using Milestone = player::PlayerStatMilestoneDefinition;

    PlayerStat(const player::PlayerStatDefinition& definition, bool isLocalPlayer);

    void Update(int counter, int newCollectedRewards);
    void OverrideCounter(int counter) { Update(counter, collectedRewards); }
    void CollectReward();  // does nothing unless the reward is collectable

    EPlayerStatTypes Type() const { return definition.type; }
    const std::vector<Milestone>& Milestones() const { return definition.playerMileStones; }
    int MaxLevel() const { return static_cast<int>(Milestones().size()); }
    bool HasMilestones() const { return MaxLevel() > 0; }
    int Score() const { return score; }
    int CollectedRewards() const { return collectedRewards; }
    int Level() const { return Completed() ? MaxLevel() : collectedRewards + 1; }
    bool Completed() const { return collectedRewards >= MaxLevel(); }

    // Of the next milestone to collect.
    int RequiredScore() const;    // 0 when there is none
    float LevelProgress() const;  // 1 when there is none
    bool IsRewardCollectable() const;
    const player::RewardDefinition* Reward() const;  // or null
    int GemReward() const;                           // that of the last milestone once all are collected

    ui::LocalizedText Name() const { return ui::LocalizedText(definition.statName); }
    ui::LocalizedText Description() const { return ui::LocalizedText(definition.statInfo, RequiredScore()); }
    ui::LocalizedText Task() const;  // that of the last milestone once all are collected
    static ui::LocalizedText GetAchievementText(const Milestone& milestone);
    int GetMilestoneLevel(const Milestone& milestone) const;  // from 1; 0 for one of another statistic

    const bool isLocalPlayer;

private:
    const Milestone* NextMilestone() const;
    const Milestone* ShownMilestone() const;

    const player::PlayerStatDefinition& definition;
    int score = 0;
    int collectedRewards = 0;
};

}
