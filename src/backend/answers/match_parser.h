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

// Converts matches, their players and their decks between the wire and the model.
namespace NetworkParser {

// Logs and throws a ParseReplayException. Only a match of this game's version gets its replay.
std::shared_ptr<player::MatchData> ParseBackendMatch(const BackendMatch& record);
std::shared_ptr<player::MatchData> TryParseBackendMatch(const BackendMatch& record);  // logs and gives null
player::MatchPlayerData ParseBackendMatchPlayer(const BackendMatchPlayer& record,
                                                match::EMatchResults result = match::EMatchResults::Draw);
// By player number; throws a DataError when a number comes twice.
std::map<int, player::MatchPlayerData> ParseBackendMatchUserData(const BackendMatchUserData& record);
match::SpellCardDeck ParseBackendSpellDeck(const std::vector<BackendSpellCard>& cards);
player::EmoteDeck ParseBackendEmoteDeck(const std::vector<int>& emoteIds);

// The local player with the active hero, and with a new seed each time.
player::MatchPlayerData PlayerProfileToMatchPlayerProfile(const player::User& user);
BackendMatchPlayer ParseMatchPlayerProfile(const player::User& user);

BackendMatchPlayer ParseMatchPlayerProfile(const player::MatchPlayerData& player);  // without its emotes
BackendMatchPlayer ParseMatchPlayerData(const player::MatchPlayerData& player);     // without its Elo
BackendMatchPlayer ParseMatchBotInfo(const match::BotConfig& bot);
BackendMatch ParseMatchData(const player::MatchData& match);  // needs two players
std::vector<BackendSpellCard> ParseSpellDeck(const match::SpellCardDeck& deck);

}

}
