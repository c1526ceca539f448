/*
 * Defines what a feed message can say: a plain struct for each kind of event, joined in one
 * variant. Each struct carries its kind as a constant, so the kind follows from the stored
 * alternative and cannot disagree with it. One Transfer template serves both directions: a writer
 * sends the listed fields and a reader fills them, so the order in that list is the format that
 * both games must share. Events hold ids instead of localized names, and the game that shows them
 * looks the names up in its own data.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "meta/progression/decks/shared_spell_deck.h"
#include "player/match_data.h"
#include "player/shared/player_stat_types.h"
#include "toolbox/scene/list_access.h"

// The events that players publish in the feed. They come from other players' games: ids may be unknown here, lists may
// be empty or contain duplicates, and a match may have any number of players.
namespace quintara::social {

// Only declared here, because a message holds a PlayerFeedEvent by value and its header therefore
// includes this one. A shared pointer to the incomplete type is enough for the season batch below;
// including the message header would make a cycle.
struct PlayerFeedMessage;

// The kind is written before an event's own fields and decides how the receiving game reads the
// rest. It also picks the cell template in the list. A new kind needs a struct in the variant, a
// sentence in the text visitor and a template, and it must not reuse a value, since reading takes
// the first struct that matches.
enum class EPlayerFeedEvents {
    NameChange = 0,
    AchievementCompleted = 1,
    FriendAdded = 2,
    HeroUnlock = 10,
    SkinUnlock = 11,
    SpellUnlock = 12,
    AreaUnlock = 13,
    HeroLevelUp = 14,
    SpellLevelReached = 16,
    HeroRankReached = 17,
    EmoteUnlock = 18,
    Match = 20,
    MatchBatch = 21,
    HighLevelOpponentMatch = 22,
    ClanJoin = 30,
    ClanLeft = 31,
    ClanCreated = 32,
    ShareReplay = 40,
    ShareDeck = 41,
    SeasonResult = 50,
    SeasonResultBatch = 51
};

// Appends the items that the list does not contain yet.
template<class T> void AddMissing(std::vector<T>& list, const std::vector<T>& items) {
    // Items are added one at a time, so a value that occurs twice in the new items is caught too:
    // {1, 2} with {2, 3, 3} becomes {1, 2, 3}.
    for (const T& item : items) toolbox::AddIfNotIncluded(list, item);
}

// Both names travel with the event because the text for other players shows the old and the new
// one. The sender's own text needs only the new name.
struct NameChangePlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::NameChange;
    static void Transfer(auto& bytes, auto& event) { bytes(event.previousName, event.newName); }

    std::string previousName, newName;
};

// The stat is sent as a type, so each game can name it in its own language. If the type has no
// definition there, the text falls back to general news.
struct AchievementPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::AchievementCompleted;
    static void Transfer(auto& bytes, auto& event) { bytes(event.playerStatType, event.milestone); }

    player::EPlayerStatTypes playerStatType{};
    int milestone = 0;  // the level that was reached
};

// The tag identifies the added player, while the name is only shown. A receiving game compares the
// tag with that of its own user to address that user directly instead of naming a third player.
struct FriendAddedPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::FriendAdded;
    static void Transfer(auto& bytes, auto& event) { bytes(event.playerTag, event.playerName); }

    std::string playerTag, playerName;
};

struct HeroUnlockPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::HeroUnlock;
    static void Transfer(auto& bytes, auto& event) { bytes(event.heroDefinitionId); }

    int heroDefinitionId = 0;
};

// Both ids are needed because a skin is looked up through its hero.
struct SkinUnlockPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::SkinUnlock;
    static void Transfer(auto& bytes, auto& event) { bytes(event.heroDefinitionId, event.skinDefinitionId); }

    int heroDefinitionId = 0, skinDefinitionId = 0;
};

// The length of the list chooses the text: exactly one spell gets the singular sentence, any other
// number the sentence with a count.
struct SpellUnlockPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::SpellUnlock;
    static void Transfer(auto& bytes, auto& event) { bytes(event.heroDefinitionId, event.spells); }

    int heroDefinitionId = 0;
    std::vector<int> spells;
};

struct AreaUnlockPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::AreaUnlock;
    static void Transfer(auto& bytes, auto& event) { bytes(event.areaDefinitionId); }

    int areaDefinitionId = 0;
};

struct HeroLevelUpPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::HeroLevelUp;
    static void Transfer(auto& bytes, auto& event) { bytes(event.heroDefinitionId, event.newLevel); }

    int heroDefinitionId = 0, newLevel = 0;
};

// A spell has reached its highest level.
struct SpellLevelPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::SpellLevelReached;
    static void Transfer(auto& bytes, auto& event) {
        bytes(event.heroDefinitionId, event.spellDefinitionId, event.level);
    }

    int heroDefinitionId = 0, spellDefinitionId = 0, level = 0;
};

struct HeroRankPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::HeroRankReached;
    static void Transfer(auto& bytes, auto& event) { bytes(event.heroDefinitionId, event.previousRank, event.rank); }

    int heroDefinitionId = 0, previousRank = 0, rank = 0;
};

struct EmoteUnlockPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::EmoteUnlock;
    static void Transfer(auto& bytes, auto& event) { bytes(event.emoteIds); }

    std::vector<int> emoteIds;
};

// Holds the match with its players, because the text must find the sender among them to know
// whether the sender won or lost.
struct MatchPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::Match;
    static void Transfer(auto& bytes, auto& event) { bytes(event.match); }

    player::MatchData match;  // against a friend
};

// Several matches in a row between the same players.
struct MatchBatchPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::MatchBatch;
    static constexpr engine::TimeSpan MaxTimeBetweenMatches = engine::TimeSpan::FromMinutes(15);
    static void Transfer(auto& bytes, auto& event) { bytes(event.matches); }

    void Add(const player::MatchData& match);
    bool HasPlayer(std::string_view tag) const;
    bool ContainsDuel(std::string_view matchId) const;
    int GetResultCount(std::string_view tag, match::EMatchResults result) const;
    int GetScore(std::string_view tag) const;                 // number of victories and draws
    const player::MatchPlayerData* GetLeadingPlayer() const;  // the first one if tied; null without players
    engine::DateTime StartMatchTimestamp() const;             // the current time if there is no match
    engine::DateTime LastMatchTimestamp() const;
    engine::TimeSpan GetTimeDifferenceToEvent(engine::DateTime time) const;  // 0 during the event
    bool IsInEventRange(engine::DateTime time) const;  // true if a match at that time would join this batch

    std::vector<player::MatchData> matches;  // oldest first
};

// This game publishes one match per event, but the list may hold more; from two matches on, the
// text gives their number.
struct HighLevelOpponentMatchPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::HighLevelOpponentMatch;
    static void Transfer(auto& bytes, auto& event) { bytes(event.matches); }

    std::vector<player::MatchData> matches;
};

// The clan events have the same fields but must be different types: the variant is read, visited
// and queried by type, and std::get_if does not compile for a type that occurs in it twice.
template<EPlayerFeedEvents eventType> struct ClanPlayerFeedEvent {
    static constexpr auto type = eventType;
    static void Transfer(auto& bytes, auto& event) { bytes(event.clanTag, event.clanName); }

    std::string clanTag, clanName;
};
using ClanJoinedPlayerFeedEvent = ClanPlayerFeedEvent<EPlayerFeedEvents::ClanJoin>;
using ClanLeftPlayerFeedEvent = ClanPlayerFeedEvent<EPlayerFeedEvents::ClanLeft>;
using ClanCreatedPlayerFeedEvent = ClanPlayerFeedEvent<EPlayerFeedEvents::ClanCreated>;

struct ReplaySharePlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::ShareReplay;
    static void Transfer(auto& bytes, auto& event) { bytes(event.matches); }

    std::vector<player::MatchData> matches;
};

struct DeckSharePlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::ShareDeck;
    static void Transfer(auto& bytes, auto& event) { bytes(event.deck); }

    meta::SharedSpellDeck deck;
};

// A month from 1 to 12 has a name. Any other value, such as the default 0, leads to the general
// text.
struct SeasonResultPlayerFeedEvent {
    static constexpr auto type = EPlayerFeedEvents::SeasonResult;
    static void Transfer(auto& bytes, auto& event) { bytes(event.seasonId, event.month, event.rank); }

    std::string seasonId;
    int month = 0, rank = 0;
};

// The season results of several players. The receiving game creates it; it is never sent.
struct SeasonResultBatchPlayerFeedEvent {
    // HasBytes excludes this kind from writing and reading, so the struct can do without Transfer.
    // An attempt to send a batch throws.
    static constexpr auto type = EPlayerFeedEvents::SeasonResultBatch;

    void AddResult(std::shared_ptr<const PlayerFeedMessage> message);  // must contain a season result
    bool ContainsResult(std::string_view playerTag) const;

    std::string seasonId;
    int month = 0;
    // The shared pointers keep each message alive as long as the batch refers to it, and with it
    // the sender of each result.
    std::vector<std::shared_ptr<const PlayerFeedMessage>> results;  // best rank first
};

using PlayerFeedEvent =
    std::variant<NameChangePlayerFeedEvent, AchievementPlayerFeedEvent, FriendAddedPlayerFeedEvent,
                 HeroUnlockPlayerFeedEvent, SkinUnlockPlayerFeedEvent, SpellUnlockPlayerFeedEvent,
                 AreaUnlockPlayerFeedEvent, HeroLevelUpPlayerFeedEvent, SpellLevelPlayerFeedEvent,
                 HeroRankPlayerFeedEvent, EmoteUnlockPlayerFeedEvent, MatchPlayerFeedEvent, MatchBatchPlayerFeedEvent,
                 HighLevelOpponentMatchPlayerFeedEvent, ClanJoinedPlayerFeedEvent, ClanLeftPlayerFeedEvent,
                 ClanCreatedPlayerFeedEvent, ReplaySharePlayerFeedEvent, DeckSharePlayerFeedEvent,
                 SeasonResultPlayerFeedEvent, SeasonResultBatchPlayerFeedEvent>;

}
