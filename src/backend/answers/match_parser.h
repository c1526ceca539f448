#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <vector>

#include "backend/shared/match_records.h"
#include "player/match_data.h"

namespace quintara::match {
struct BotConfig;
}

namespace quintara::backend {

// A match record that cannot be read.
class ParseReplayException : public std::runtime_error {
public:
    ParseReplayException(const BackendMatch& record, const std::exception& failure);
};

// Converts matches, their players and their decks between backend records and the game's classes.
namespace NetworkParser {

// Logs and throws a ParseReplayException for a broken record. The replay is only read if the match was played with this
// version of the game.
std::shared_ptr<player::MatchData> ParseBackendMatch(const BackendMatch& record);
// After a failure, logs it and returns null.
std::shared_ptr<player::MatchData> TryParseBackendMatch(const BackendMatch& record);
player::MatchPlayerData ParseBackendMatchPlayer(const BackendMatchPlayer& record,
                                                match::EMatchResults result = match::EMatchResults::Draw);
// Maps player numbers to players; throws a DataError if a number is used twice.
std::map<int, player::MatchPlayerData> ParseBackendMatchUserData(const BackendMatchUserData& record);
match::SpellCardDeck ParseBackendSpellDeck(const std::vector<BackendSpellCard>& cards);
player::EmoteDeck ParseBackendEmoteDeck(const std::vector<int>& emoteIds);

// Data of the local player with the active hero. Each call makes a new seed.
player::MatchPlayerData PlayerProfileToMatchPlayerProfile(const player::User& user);
BackendMatchPlayer ParseMatchPlayerProfile(const player::User& user);

BackendMatchPlayer ParseMatchPlayerProfile(const player::MatchPlayerData& player);  // without its emotes
BackendMatchPlayer ParseMatchPlayerData(const player::MatchPlayerData& player);     // without its Elo
BackendMatchPlayer ParseMatchBotInfo(const match::BotConfig& bot);
BackendMatch ParseMatchData(const player::MatchData& match);  // needs two players
std::vector<BackendSpellCard> ParseSpellDeck(const match::SpellCardDeck& deck);

}

}
