#pragma once

#include <vector>

#include "player/progress_definitions.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {

// A statistic of a player, and the number of milestone rewards that he has collected for it. A statistic with
// milestones is shown as an achievement.
class PlayerStat {
public:
    using Milestone = PlayerStatMilestoneDefinition;

    PlayerStat(const PlayerStatDefinition& definition, bool isLocalPlayer);

    void Update(int counter, int newCollectedRewards);
    void OverrideCounter(int counter) { Update(counter, collectedRewards); }
    void CollectReward();  // ignored if no reward is collectable

    EPlayerStatTypes Type() const { return definition.type; }
    const std::vector<Milestone>& Milestones() const { return definition.playerMileStones; }
    int MaxLevel() const { return static_cast<int>(Milestones().size()); }
    bool HasMilestones() const { return MaxLevel() > 0; }
    int Score() const { return score; }
    int CollectedRewards() const { return collectedRewards; }
    int Level() const { return Completed() ? MaxLevel() : collectedRewards + 1; }
    bool Completed() const { return collectedRewards >= MaxLevel(); }

    // These describe the next milestone whose reward was not collected yet.
    int RequiredScore() const;    // 0 if all are collected
    float LevelProgress() const;  // 1 if all are collected
    bool IsRewardCollectable() const;
    const RewardDefinition* Reward() const;  // or null
    int GemReward() const;                   // of the last milestone if all are collected

    ui::LocalizedText Name() const { return ui::LocalizedText(definition.statName); }
    ui::LocalizedText Description() const { return ui::LocalizedText(definition.statInfo, RequiredScore()); }
    ui::LocalizedText Task() const;  // of the last milestone if all are collected
    static ui::LocalizedText GetAchievementText(const Milestone& milestone);
    int GetMilestoneLevel(const Milestone& milestone) const;  // from 1; 0 for other statistics

    const bool isLocalPlayer;

private:
    const Milestone* NextMilestone() const;
    const Milestone* ShownMilestone() const;

    const PlayerStatDefinition& definition;
    int score = 0;
    int collectedRewards = 0;
};

}
