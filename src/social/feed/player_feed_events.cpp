/*
 * Answers questions about a run of matches and a season's collected results, such as who leads and
 * how far a time is from the run. Both events sort their lists on insertion, and the time methods
 * rely on this by reading just the first and last match.
 */
#include "social/feed/player_feed_events.h"

#include "backend/shared/room_events.h"
#include "engine/time.h"
#include "engine/world.h"
#include "social/feed/player_feed_message.h"

namespace quintara::social {

using engine::DateTime;
using engine::TimeSpan;

void MatchBatchPlayerFeedEvent::Add(const player::MatchData& match) {
    matches.push_back(match);
    // Keeps `front` the start of the run and `back` its end, even if an older match is reported
    // late.
    std::ranges::stable_sort(matches, player::SortOldestFirst);
}

static const player::MatchPlayerData* FindPlayer(const player::MatchData& match, std::string_view tag) {
    const auto found = std::ranges::find(match.players, tag, &player::MatchPlayerData::playerTag);
    return found == match.players.end() ? nullptr : &*found;
}

bool MatchBatchPlayerFeedEvent::HasPlayer(std::string_view tag) const {
    // The first match stands for all, because the batcher joins only matches with the same
    // players.
    return !matches.empty() && FindPlayer(matches.front(), tag);
}

bool MatchBatchPlayerFeedEvent::ContainsDuel(std::string_view matchId) const {
    return std::ranges::any_of(
        matches, [&](const player::MatchData& match) { return backend::AreOfSameDuel(match.id, matchId); });
}

int MatchBatchPlayerFeedEvent::GetResultCount(std::string_view tag, match::EMatchResults result) const {
    return static_cast<int>(std::ranges::count_if(matches, [&](const player::MatchData& match) {
        const player::MatchPlayerData* const player = FindPlayer(match, tag);
        return player && player->result == result;
    }));
}

int MatchBatchPlayerFeedEvent::GetScore(std::string_view tag) const {
    // A draw is a point for both: two wins and a draw make 3, against 1 for the opponent.
    return GetResultCount(tag, match::EMatchResults::Victory) + GetResultCount(tag, match::EMatchResults::Draw);
}

const player::MatchPlayerData* MatchBatchPlayerFeedEvent::GetLeadingPlayer() const {
    if (matches.empty() || matches.front().players.empty()) return nullptr;
    // The first of several equal scores is returned, so in a tie the player listed first leads.
    return &*std::ranges::max_element(matches.front().players, {},
                                      [&](const auto& player) { return GetScore(player.playerTag); });
}

DateTime MatchBatchPlayerFeedEvent::StartMatchTimestamp() const {
    // An empty run counts as happening now, which avoids reading a match that isn't there.
    return matches.empty() ? engine::The<engine::Clock>().UtcNow() : matches.front().startTimeUTC;
}

DateTime MatchBatchPlayerFeedEvent::LastMatchTimestamp() const {
    return matches.empty() ? engine::The<engine::Clock>().UtcNow() : matches.back().startTimeUTC;
}

TimeSpan MatchBatchPlayerFeedEvent::GetTimeDifferenceToEvent(engine::DateTime time) const {
    // The result is never negative: for a run from 10:00 to 10:20, 9:50 gives ten minutes, 10:10
    // zero and 10:25 five.
    if (time < StartMatchTimestamp()) return StartMatchTimestamp() - time;
    if (time > LastMatchTimestamp()) return time - LastMatchTimestamp();
    return {};
}

bool MatchBatchPlayerFeedEvent::IsInEventRange(engine::DateTime time) const {
    // Also true shortly before the run, and the limit itself is included.
    return GetTimeDifferenceToEvent(time) <= MaxTimeBetweenMatches;
}

void SeasonResultBatchPlayerFeedEvent::AddResult(std::shared_ptr<const PlayerFeedMessage> message) {
    results.push_back(std::move(message));
    // Lowest rank number first, and equal ranks keep the order in which they came. A message
    // without a season result counts as 0.
    std::ranges::stable_sort(results, {}, [](const auto& result) {
        const auto* const event = result->template GetEvent<SeasonResultPlayerFeedEvent>();
        return event ? event->rank : 0;
    });
}

bool SeasonResultBatchPlayerFeedEvent::ContainsResult(std::string_view playerTag) const {
    return std::ranges::any_of(results, [&](const auto& result) { return result->senderTag == playerTag; });
}

}
