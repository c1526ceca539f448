/*
 * Turns the raw progress of a game event into states for its levels and rewards. The constructor
 * does the whole calculation in one pass over the journey, and the getters then only search the
 * finished lists. These lists run parallel to the journey's, so an index into one is valid in the
 * other.
 */
#include "meta/events/game_event_state.h"

#include <algorithm>
#include <tuple>

namespace quintara::meta {

void SerializedGameEventState::Member::Describe(engine::Description<Member>& d) {
    d.Field<&Member::tag>("tag").Field<&Member::name>("name").Field<&Member::score>("score").Field<&Member::rank>(
        "rank");
}

void SerializedGameEventState::Describe(engine::Description<SerializedGameEventState>& d) {
    using D = SerializedGameEventState;
    // These names are the keys of the serialized form, so a changed name would no longer fit
    // progress that was stored before.
    d.Field<&D::score>("score")
        .Field<&D::limitation>("limitation")
        .Field<&D::members>("members")
        .Field<&D::collectedRewards>("collectedRewards")
        .Field<&D::memberTags>("memberTags");
}

bool HasCollectableReward(const EventLevelState& level) {
    return std::ranges::count(level.rewards, EEventRewardState::Collectable) > 0;
}

GameEventState::GameEventState(std::shared_ptr<const RewardJourney> journey,
                               const EventLimitationDefinition& limitation, SerializedGameEventState given)
    : journey(std::move(journey)),
      progress(std::move(given)),
      limitationState(limitation.BuildState(progress.limitation)) {
    // Highest score first; equal scores are ordered by tag, so the order does not depend on how
    // the members arrived.
    std::ranges::sort(progress.members, {}, [](const auto& member) { return std::tuple(-member.score, member.tag); });

    // For levels that need 100, 200 and 300 points, a score of 150 gives 100 to the first
    // (Finished), 50 to the second (Upcoming) and 0 to the third (Locked).
    int left = progress.score;
    bool isPreviousFinished = true;
    // The member is meant here, since the parameter of the same name has been moved from. Each
    // state points into this journey, which the shared pointer keeps alive.
    for (const RewardJourneyLevel& level : this->journey->levels) {
        const bool isFinished = progress.score >= level.totalRequiredScore;
        EventLevelState& state = levels.emplace_back(&level);
        state.reachedScore = this->journey->IsLastLevel(level.index) ? left : std::min(left, level.requiredScore);
        left -= state.reachedScore;
        using enum ERewardJourneyLevelState;
        state.state = isFinished ? Finished : isPreviousFinished ? Upcoming : Locked;
        isPreviousFinished = isFinished;
        for (const EventReward& reward : level.rewards) {
            // A collected reward stays Collected whatever the score is; the score only decides
            // between Collectable and Locked.
            const bool isCollected = std::ranges::count(progress.collectedRewards, reward.id) > 0;
            state.rewards.push_back(isCollected  ? EEventRewardState::Collected
                                    : isFinished ? EEventRewardState::Collectable
                                                 : EEventRewardState::Locked);
        }
    }
}

bool GameEventState::HasFinishedEvent() const {
    // A journey without levels counts as finished.
    return levels.empty() || levels.back().state == ERewardJourneyLevelState::Finished;
}

const EventLevelState* GameEventState::GetUpcomingLevel(bool returnLastLevelIfFinished) const {
    const auto found = std::ranges::find(levels, ERewardJourneyLevelState::Upcoming, &EventLevelState::state);
    if (found != levels.end()) return &*found;
    return returnLastLevelIfFinished && !levels.empty() ? &levels.back() : nullptr;
}

const EventLevelState* GameEventState::GetReachedLevel() const {
    // Finds the first level that is not finished and steps back by one. If all are finished, that
    // is the last level; if the first is still open or there are no levels, the result is null.
    const auto open = std::ranges::find_if(
        levels, [](const auto& level) { return level.state != ERewardJourneyLevelState::Finished; });
    return open == levels.begin() ? nullptr : &*std::prev(open);
}

int GameEventState::GetPlayerScore(const std::string& tag) const {
    const auto member = std::ranges::find(progress.members, tag, &SerializedGameEventState::Member::tag);
    // A member who is not in the list gives 0, just like one without points.
    return member == progress.members.end() ? 0 : member->score;
}

EEventRewardState GameEventState::GetRewardState(player::RewardId id) const {
    // The journey checks both indices first, so the direct access below stays in range.
    return journey->GetReward(id) ? levels[id.levelIndex].rewards[id.rewardIndex] : EEventRewardState::Locked;
}

int GameEventState::GetCollectableRewardCount(bool hasPass) const {
    int count = 0;
    for (const EventLevelState& level : levels) {
        for (const EventReward& reward : level.definition->rewards) {
            const bool isOpen = level.rewards[reward.id.rewardIndex] == EEventRewardState::Collectable;
            if (isOpen && (hasPass || !reward.requiresPass)) ++count;
        }
    }
    return count;
}

}
