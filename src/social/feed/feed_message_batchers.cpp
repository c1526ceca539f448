/*
 * Shortens the feed by joining a new message with one that is already there. A batcher returns
 * false if the message is of another kind or nothing in the feed fits it, and true if it needs no
 * entry of its own, because it was merged or the feed already tells the same. Merging takes the
 * earlier message out and adds a combined one, so the list changes under the code that searched
 * it. The functions therefore hold their own pointers to what they remove. RemoveOpponentsReport
 * works the other way and can split a run into single matches.
 */
#include "social/feed/feed_message_batchers.h"

#include <optional>

#include "backend/shared/room_events.h"

namespace quintara::social {

namespace {

using engine::TimeSpan;

constexpr std::size_t maxBatchSize = 100;  // a friend may send any number of messages

// Has no sign, because a message can arrive after one with a later timestamp and must be measured
// the same way.
TimeSpan Distance(engine::DateTime a, engine::DateTime b) { return a < b ? b - a : a - b; }

// Replaces an earlier message by the merged event. The new message goes through all batchers again.
void Replace(Feed& feed, const SharedFeedMessage& earlier, const PlayerFeedMessage& message, PlayerFeedEvent merged) {
    const engine::DateTime time = std::max(earlier->timestamp, message.timestamp);
    PlayerFeedMessage replacement{time, message.senderName, message.senderTag, std::move(merged)};
    // The earlier message goes first: if it were still in the feed, the batchers could match the
    // merged one with it and merge again. `earlier` must not be a reference into the feed's own
    // list, since that entry disappears here.
    feed.RemoveMessage(earlier);
    feed.AddMessage(std::make_shared<PlayerFeedMessage>(std::move(replacement)));
}

bool Contains(const auto& list, const auto& items) {
    // True for empty `items`, so an unlock message that lists nothing counts as already known.
    return std::ranges::all_of(items, [&](const auto& item) { return std::ranges::find(list, item) != list.end(); });
}

// Finds an earlier message of the same kind and player to which the new one belongs, and merges the two. `merge`
// returns nothing if the new message adds nothing.
template<class E, class F> bool MergeSameSender(Feed& feed, const PlayerFeedMessage& message, TimeSpan maxBatchDuration,
                                                bool (*belongsTo)(const E& earlier, const E& event), F merge) {
    const E* const event = message.GetEvent<E>();
    if (!event) return false;
    const auto found = std::ranges::find_if(feed.Messages(), [&](const SharedFeedMessage& other) {
        const E* const earlier = other->GetEvent<E>();
        // The limit itself still counts: with three minutes allowed, a message exactly three
        // minutes away is merged.
        return earlier && other->senderTag == message.senderTag &&
               Distance(other->timestamp, message.timestamp) <= maxBatchDuration && belongsTo(*earlier, *event);
    });
    if (found == feed.Messages().end()) return false;
    const SharedFeedMessage earlier = *found;
    // An empty result leaves the earlier message and its timestamp as they are. The caller still
    // gets true, since the new message needs no entry.
    if (std::optional<E> merged = merge(*earlier, *earlier->GetEvent<E>(), *event)) {
        Replace(feed, earlier, message, *std::move(merged));
    }
    return true;
}

template<class E> bool IsSameHero(const E& a, const E& b) { return a.heroDefinitionId == b.heroDefinitionId; }
template<class E> bool IsAny(const E&, const E&) { return true; }

// Returns the earlier event, with the new event's items added to its list.
template<auto list, class E> std::optional<E> MergeLists(const PlayerFeedMessage&, E earlier, const E& event) {
    // `earlier` is a copy, so the message in the feed isn't changed. What exceeds the limit is cut
    // from the end: 98 items and 5 new ones make 103, and the last three go.
    AddMissing(earlier.*list, event.*list);
    if ((earlier.*list).size() > maxBatchSize) (earlier.*list).resize(maxBatchSize);
    return earlier;
}
template<auto list, class E>
std::optional<E> MergeNewItems(const PlayerFeedMessage& message, const E& earlier, const E& event) {
    if (Contains(earlier.*list, event.*list)) return std::nullopt;
    return MergeLists<list, E>(message, earlier, event);
}

// Needs the same players in any order, so a match listed as A, B fits one listed as B, A.
// Comparing the sizes keeps a match of two players from fitting one of three that includes both.
bool CanBeBatched(const player::MatchData& match, const player::MatchData& other, TimeSpan timeDifference) {
    return timeDifference < MatchBatchPlayerFeedEvent::MaxTimeBetweenMatches && match.matchType == other.matchType &&
           match.players.size() == other.players.size() &&
           std::ranges::all_of(match.players, [&](const player::MatchPlayerData& player) {
               return std::ranges::find(other.players, player.playerTag, &player::MatchPlayerData::playerTag) !=
                      other.players.end();
           });
}

}

bool SpellUnlockFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    using E = SpellUnlockPlayerFeedEvent;
    // A merge moves the entry's timestamp on, so the window slides: unlocks of one hero at minutes
    // 0, 2 and 4 end up together, because the third is compared with minute 2.
    return MergeSameSender<E>(feed, message, TimeSpan::FromMinutes(3), IsSameHero<E>, MergeNewItems<&E::spells, E>);
}

bool EmoteUnlockFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    using E = EmoteUnlockPlayerFeedEvent;
    return MergeSameSender<E>(feed, message, TimeSpan::FromHours(1), IsAny<E>, MergeNewItems<&E::emoteIds, E>);
}

bool HeroRankFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    using E = HeroRankPlayerFeedEvent;
    const auto merge = [](const PlayerFeedMessage&, const E& earlier, const E& event) -> std::optional<E> {
        // Spans both changes, whichever arrives first: 3 to 4 and 4 to 5 give 3 to 5.
        return E{event.heroDefinitionId, std::min(earlier.previousRank, event.previousRank),
                 std::max(earlier.rank, event.rank)};
    };
    return MergeSameSender<E>(feed, message, TimeSpan::FromHours(1), IsSameHero<E>, merge);
}

bool HighLevelOpponentFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    using E = HighLevelOpponentMatchPlayerFeedEvent;
    // Without the check in MergeNewItems, a message with no new match still replaces the earlier
    // one and brings its time forward if it is later.
    return MergeSameSender<E>(feed, message, TimeSpan::FromMinutes(5), IsAny<E>, MergeLists<&E::matches, E>);
}

bool ReplayFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    using E = ReplaySharePlayerFeedEvent;
    const auto merge = [&](const PlayerFeedMessage& other, const E& earlier, const E& event) {
        // The older message supplies the base list and the newer one is added to it, even if they
        // arrive in the wrong order.
        const bool isLater = message.timestamp > other.timestamp;
        return MergeLists<&E::matches, E>(other, isLater ? earlier : event, isLater ? event : earlier);
    };
    return MergeSameSender<E>(feed, message, TimeSpan::FromHours(1), IsAny<E>, merge);
}

bool MatchFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    const auto* const event = message.GetEvent<MatchPlayerFeedEvent>();
    if (!event) return false;
    const player::MatchData& match = event->match;

    SharedFeedMessage single, batch;
    // Goes on after a fit, since a later entry may already hold this duel, and then nothing may be
    // added.
    for (const SharedFeedMessage& other : feed.Messages()) {
        if (const auto* const otherMatch = other->GetEvent<MatchPlayerFeedEvent>()) {
            if (backend::AreOfSameDuel(otherMatch->match.id, match.id)) return true;
            if (CanBeBatched(match, otherMatch->match, Distance(other->timestamp, message.timestamp))) single = other;
        } else if (const auto* const run = other->GetEvent<MatchBatchPlayerFeedEvent>()) {
            if (run->ContainsDuel(match.id)) return true;
            // `back` below needs at least one match. A run of 100 matches takes no more, so the
            // next match has to find another entry or stand alone.
            if (run->matches.empty() || run->matches.size() >= maxBatchSize) continue;
            // Measures from the nearer end of the run and gives zero for a match inside it, so a
            // late report can still fill a gap.
            if (CanBeBatched(match, run->matches.back(), run->GetTimeDifferenceToEvent(match.startTimeUTC))) {
                batch = other;
            }
        }
    }
    // A run wins over a single match, so it grows instead of a second run being started beside it.
    const SharedFeedMessage& earlier = batch ? batch : single;
    if (!earlier) return false;

    PlayerFeedMessage merged = *earlier;
    MatchBatchPlayerFeedEvent matches;
    if (batch)
        matches = *batch->GetEvent<MatchBatchPlayerFeedEvent>();
    else
        matches.Add(single->GetEvent<MatchPlayerFeedEvent>()->match);
    matches.Add(match);
    merged.timestamp = batch ? matches.LastMatchTimestamp() : message.timestamp;
    merged.event = std::move(matches);
    // `earlier` refers to a local pointer, so it outlives the removal. The merged message has
    // another event type, so this batcher returns false when the feed passes it through again.
    feed.RemoveMessage(earlier);
    feed.AddMessage(std::make_shared<PlayerFeedMessage>(std::move(merged)));
    return true;
}

void RemoveOpponentsReport(Feed& feed, const PlayerFeedMessage& own) {
    const auto* const event = own.GetEvent<MatchPlayerFeedEvent>();
    if (!event) return;
    const auto isSameDuel = [&](const player::MatchData& match) {
        return backend::AreOfSameDuel(match.id, event->match.id);
    };
    // Walks over a copy because the loop removes and adds messages. The copied pointers also keep
    // `run` valid after its message has left the feed.
    for (const SharedFeedMessage& other : std::vector(feed.Messages())) {
        if (const auto* const single = other->GetEvent<MatchPlayerFeedEvent>()) {
            if (isSameDuel(single->match) && other->senderTag != own.senderTag) feed.RemoveMessage(other);
            continue;
        }
        const auto* const run = other->GetEvent<MatchBatchPlayerFeedEvent>();
        if (!run || Contains(run->matches, std::vector{event->match})) continue;
        if (std::ranges::none_of(run->matches, isSameDuel)) continue;
        // Splits the run: of three matches with one from this duel, the other two return as single
        // messages at their start times, and the batchers can join them again.
        feed.RemoveMessage(other);
        for (const player::MatchData& match : run->matches) {
            if (isSameDuel(match)) continue;
            feed.AddMessage(std::make_shared<PlayerFeedMessage>(PlayerFeedMessage{
                match.startTimeUTC, other->senderName, other->senderTag, MatchPlayerFeedEvent{match}}));
        }
    }
}

bool SeasonResultFeedMessageBatcher(Feed& feed, const PlayerFeedMessage& message) {
    const auto* const event = message.GetEvent<SeasonResultPlayerFeedEvent>();
    if (!event) return false;
    for (const SharedFeedMessage& other : feed.Messages()) {
        // Stays without results for messages of other kinds, which the check below then skips.
        SeasonResultBatchPlayerFeedEvent merged;
        if (const auto* const batch = other->GetEvent<SeasonResultBatchPlayerFeedEvent>()) {
            merged = *batch;
        } else if (const auto* const single = other->GetEvent<SeasonResultPlayerFeedEvent>()) {
            merged = {single->seasonId, single->month, {}};
            merged.AddResult(other);
        }
        if (merged.results.empty() || merged.seasonId != event->seasonId) continue;
        // A second result of the same player for the season adds nothing, and the first is kept.
        if (merged.ContainsResult(message.senderTag)) return true;
        merged.AddResult(std::make_shared<PlayerFeedMessage>(message));
        // Passes a copied pointer because `other` refers to an entry of the list that Replace
        // changes. For the same reason the loop must end right after it.
        Replace(feed, SharedFeedMessage(other), message, std::move(merged));
        return true;
    }
    return false;
}

}
