/*
 * Translates match records in both directions. On the way in, ParseBackendMatch lets ReadMatch
 * build the match and turns its failures into a logged ParseReplayException; ReadMatch converts
 * both sides with ParseBackendMatchPlayer, which looks up spells and emotes in the game database.
 * On the way out, ToMatchPlayer fills the fields that players and bots have in common, and its
 * callers then adjust the emotes or the Elo. Both directions rely on the order of the players:
 * index 0 is PlayerOne and index 1 is PlayerTwo.
 */
#include "backend/answers/match_parser.h"

#include "app/services/date_time_utility.h"
#include "app/services/random_generator.h"
#include "backend/answers/parse_list.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_participants.h"
#include "match/modes/game_mode.h"
#include "match/records/match_replay.h"
#include "player/game_database.h"

namespace quintara::backend {

namespace {

// These names are the text in the record's matchResult, read by RequireName and written by
// ParseMatchData, so renaming one changes the format.
enum class EMatchInfoResults { Draw, PlayerOne, PlayerTwo, Cancelled };

template<class E> E RequireName(const std::string& name, const std::string& what) {
    if (const auto value = engine::EnumFromName<E>(name)) return *value;
    throw engine::DataError(what + " not defined: " + name);
}

// A replay can have a megabyte, so only the start of the record is logged.
std::string ShortJson(const BackendMatch& record) {
    // Counted in bytes of JSON: a record of 5000 bytes is logged as its first 2000 and three dots.
    constexpr std::size_t limit = 2000;
    const std::string json = engine::ToJson(record);
    return json.size() > limit ? json.substr(0, limit) + "..." : json;
}

std::shared_ptr<player::MatchData> ReadMatch(const BackendMatch& record) {
    using enum match::EMatchResults;
    if (record.id.empty()) throw engine::DataError("Id is null");
    auto match = std::make_shared<player::MatchData>();
    match->id = record.id;
    match->version = record.version;
    match->matchType = RequireName<match::EMatchTypes>(record.matchType, "MatchType");
    const std::int64_t now = app::DateTimeUtility::DateTimeToMillis(engine::The<engine::Clock>().UtcNow());
    // The record holds an age in milliseconds instead of a date, so the start is counted back from
    // the device's clock. An age of 60000 gives one minute ago; a negative age is taken as 0, so
    // that no match starts in the future.
    match->startTimeUTC = app::DateTimeUtility::MillisToDateTime(now - std::max<std::int64_t>(record.timeSince, 0));
    match->viewCount = record.viewCount;

    const auto outcome = RequireName<EMatchInfoResults>(record.matchResult, "MatchResult");
    const auto addPlayer = [&](const BackendMatchPlayer& player, EMatchInfoResults side) {
        // A hero id of 0 is taken as a side that the record lacks, and makes the whole match
        // unreadable.
        if (player.heroDefinitionId == 0) throw engine::DataError(engine::EnumName(side) + " is not defined");
        // Both results come from the one outcome. With PlayerOne, the first player gets Victory
        // and the second Defeat; with Draw, both get Draw; with Cancelled, neither side matches,
        // so both get Defeat.
        const auto result = outcome == side ? Victory : outcome == EMatchInfoResults::Draw ? Draw : Defeat;
        match->players.push_back(NetworkParser::ParseBackendMatchPlayer(player, result));
    };
    addPlayer(record.playerOne, EMatchInfoResults::PlayerOne);
    addPlayer(record.playerTwo, EMatchInfoResults::PlayerTwo);

    // Needs the version that was set above. If the check fails or the record has no replay,
    // match->replay stays null, and the rest of the match can still be used.
    if (match->IsVersionSupported() && !record.replay.empty()) {
        match->replay = std::make_shared<match::MatchReplay>(match::MatchReplay::Deserialize(record.replay));
        match->replay->id = record.id;
    }
    return match;
}

// The seed is a parameter of its own because the common profile record is not where it is read
// from: players and bots each pass their own.
BackendMatchPlayer ToMatchPlayer(const player::PlayerProfileRecord& profile, int seed) {
    BackendMatchPlayer record{.spellDeck = NetworkParser::ParseSpellDeck(profile.deck),
                              .emoteDeckIds = profile.emoteDeck.GetIds(),
                              .areaDefinitionId = profile.areaId,
                              .seed = seed,
                              .playerName = profile.playerName,
                              .playerTag = profile.playerTag,
                              .heroDefinitionId = profile.characterDefinitionId,
                              .skinDefinitionId = profile.skinId,
                              .heroLevel = profile.characterLevel,
                              .heroElo = profile.elo};
    // Without a clan the name stays empty, which is how ParseBackendMatchPlayer later recognizes a
    // player without one.
    if (!profile.clanInfo.hasClan) return record;
    record.clanName = profile.clanInfo.name;
    record.clanIcon = profile.clanInfo.icon.ToBackendData();
    return record;
}

}

ParseReplayException::ParseReplayException(const BackendMatch& record, const std::exception& failure)
    : runtime_error(engine::Format("'{0}': {1}; Data: {2}", record.id, failure.what(), ShortJson(record))) {}

namespace NetworkParser {

std::shared_ptr<player::MatchData> ParseBackendMatch(const BackendMatch& record) {
    try {
        return ReadMatch(record);
    } catch (const std::exception& failure) {
        // Wraps whatever went wrong, such as an unknown name or a replay that cannot be read, so
        // that callers have one type to catch and the log shows the record's id and data.
        const ParseReplayException described(record, failure);
        core::Logger<"NetworkParser">().LogException("Replay Parsing Exception", described);
        throw described;
    }
}

std::shared_ptr<player::MatchData> TryParseBackendMatch(const BackendMatch& record) {
    try {
        return ParseBackendMatch(record);
    } catch (const ParseReplayException&) {
        // ParseBackendMatch has already logged the failure, so nothing is reported here.
        return nullptr;
    }
}

player::MatchPlayerData ParseBackendMatchPlayer(const BackendMatchPlayer& record, match::EMatchResults result) {
    player::MatchPlayerData data;
    data.playerName = record.playerName;
    data.playerTag = record.playerTag;
    // Bots have no flag in the record; they are told from people by this exact tag.
    data.playerType = record.playerTag == "Bot" ? match::EPlayerTypes::Bot : match::EPlayerTypes::Human;
    data.clanInfo.hasClan = !record.clanName.empty();
    data.clanInfo.name = record.clanName;
    // A clan may come without an icon, and then the icon keeps its initial value.
    if (data.clanInfo.hasClan && record.clanIcon) data.clanInfo.icon.Update(*record.clanIcon);
    data.areaId = record.areaDefinitionId;
    data.characterDefinitionId = record.heroDefinitionId;
    data.skinId = record.skinDefinitionId;
    data.characterLevel = record.heroLevel;
    data.elo = record.heroElo;
    data.deck = ParseBackendSpellDeck(record.spellDeck);
    data.emoteDeck = ParseBackendEmoteDeck(record.emoteDeckIds);
    data.seed = record.seed;
    data.result = result;
    return data;
}

std::map<int, player::MatchPlayerData> ParseBackendMatchUserData(const BackendMatchUserData& record) {
    std::map<int, player::MatchPlayerData> players;
    for (const auto& [number, player] : record.matchPlayerList) {
        // emplace keeps the first player under a number and reports false for a second one, so a
        // duplicate is noticed instead of silently replacing or losing a player.
        const bool isNew = players.emplace(number, ParseBackendMatchPlayer(player)).second;
        if (!isNew) throw engine::DataError(engine::Format("The player {0} is listed twice.", number));
    }
    return players;
}

match::SpellCardDeck ParseBackendSpellDeck(const std::vector<BackendSpellCard>& cards) {
    match::SpellCardDeck deck;
    // The record lists the id before the level, as ParseSpellDeck writes them, while Add takes the
    // level first.
    for (const auto& [spellId, level] : cards) deck.Add(level, player::Database().spellDatabase.GetSpell(spellId));
    return deck;
}

player::EmoteDeck ParseBackendEmoteDeck(const std::vector<int>& emoteIds) {
    // The deck is created with as many places as there are ids, so its size follows the record.
    player::EmoteDeck deck(static_cast<int>(emoteIds.size()));
    deck.SetEmotes(ParseList(emoteIds, [](int id) { return player::Database().emoteDatabase.GetEmote(id); }));
    return deck;
}

player::MatchPlayerData PlayerProfileToMatchPlayerProfile(const player::User& user) {
    const int seed = core::GlobalContext::GetService<app::RandomGenerator>()->GenerateSeed();
    // No match has been played yet, so Draw only fills the place of the result.
    return {player::UserProfile(user), seed, match::EMatchResults::Draw};
}

BackendMatchPlayer ParseMatchPlayerProfile(const player::User& user) {
    // Passes through the overload above, so this record also gets a new seed with each call. Code
    // that needs the same seed twice must keep the result.
    return ParseMatchPlayerProfile(PlayerProfileToMatchPlayerProfile(user));
}

BackendMatchPlayer ParseMatchPlayerProfile(const player::MatchPlayerData& player) {
    BackendMatchPlayer record = ToMatchPlayer(player, player.seed);
    record.emoteDeckIds.clear();
    return record;
}

BackendMatchPlayer ParseMatchPlayerData(const player::MatchPlayerData& player) {
    BackendMatchPlayer record = ToMatchPlayer(player, player.seed);
    record.heroElo = 0;
    return record;
}

BackendMatchPlayer ParseMatchBotInfo(const match::BotConfig& bot) {
    BackendMatchPlayer record = ToMatchPlayer(bot, bot.seed);
    // Replaces the Elo that ToMatchPlayer copied from the bot's profile with the bot's power.
    record.heroElo = bot.botPowerElo;
    return record;
}

BackendMatch ParseMatchData(const player::MatchData& match) {
    // at() throws std::out_of_range if there are fewer than two players; further players are not
    // written.
    const player::MatchPlayerData &first = match.players.at(0), &second = match.players.at(1);
    // Only the first player's result is looked at: Victory gives PlayerOne, Defeat gives
    // PlayerTwo, and anything else gives Draw. The second player's result is expected to mirror
    // it.
    const auto outcome = first.result == match::EMatchResults::Victory  ? EMatchInfoResults::PlayerOne
                         : first.result == match::EMatchResults::Defeat ? EMatchInfoResults::PlayerTwo
                                                                        : EMatchInfoResults::Draw;
    return {.id = match.id,
            .playerOne = ParseMatchPlayerData(first),
            .playerTwo = ParseMatchPlayerData(second),
            .matchType = engine::EnumName(match.matchType),
            .matchResult = engine::EnumName(outcome),
            .replay = match.replay ? match::MatchReplay::Serialize(*match.replay) : ""};
}

std::vector<BackendSpellCard> ParseSpellDeck(const match::SpellCardDeck& deck) {
    return ParseList(deck, [](const auto& card) {
        // A card without a definition is written with the id -1 instead of being left out, so the
        // list keeps the length and order of the deck.
        return BackendSpellCard{card->SpellDefinition() ? card->SpellDefinition()->Id() : -1, card->Level()};
    });
}

}

}
