#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/shared/wire_holders.h"
#include "meta/events/event_limitation.h"
#include "meta/events/reward_journey.h"

namespace quintara::meta {

enum class ERewardJourneyLevelState { Locked, Upcoming, Finished };
enum class EEventRewardState { Locked, Collectable, Collected };

// The progress of a game event, as the backend sends it and as the game stores the last state that the player has seen.
struct SerializedGameEventState {
    struct Member {
        static void Describe(engine::Description<Member>& d);
        std::string tag, name;
        int score = 0;
        int rank = 0;  // only set for the local player, who may rank below the listed members
    };
    static void Describe(engine::Description<SerializedGameEventState>& d);

    int score = 0;
    std::vector<backend::BackendStringPair> limitation;
    std::vector<Member> members;  // the best of the team, and the player once he has scored
    std::vector<player::RewardId> collectedRewards;
    std::vector<std::string> memberTags;  // the whole team
};

struct EventLevelState {
    const RewardJourneyLevel* definition = nullptr;
    ERewardJourneyLevelState state = ERewardJourneyLevelState::Locked;
    int reachedScore = 0;  // the part of the score that counts for this level; the last level also gets any excess
    std::vector<EEventRewardState> rewards;
};
bool HasCollectableReward(const EventLevelState& level);

// An immutable snapshot of a game event's progress. The states of levels and rewards are computed from the score and
// the collected rewards.
class GameEventState {
public:
    GameEventState(std::shared_ptr<const RewardJourney> journey, const EventLimitationDefinition& limitation,
                   SerializedGameEventState progress);

    const SerializedGameEventState& Progress() const { return progress; }
    int ReachedScore() const { return progress.score; }
    const EventLimitationState& LimitationState() const { return limitationState; }
    const std::vector<EventLevelState>& GetLevels() const { return levels; }
    const std::vector<SerializedGameEventState::Member>& GetTeamMembers() const { return progress.members; }  // by rank

    bool HasFinishedEvent() const;
    const EventLevelState* GetUpcomingLevel(bool returnLastLevelIfFinished) const;  // or null
    const EventLevelState* GetReachedLevel() const;                                 // the last finished one, or null
    int GetPlayerScore(const std::string& tag) const;
    EEventRewardState GetRewardState(player::RewardId id) const;  // Locked for an unknown id
    int GetCollectableRewardCount(bool hasPass) const;

private:
    std::shared_ptr<const RewardJourney> journey;
    SerializedGameEventState progress;
    EventLimitationState limitationState;
    std::vector<EventLevelState> levels;
};

}
