#pragma once

#include <memory>
#include <string>

namespace quintara::match {
class GameModeDefinition;
}
namespace quintara::player {
struct EventAppearanceDefinition;
class Clan;
}

// Each function opens the matchmaking dialog, which searches for the opponent and starts the match.
namespace quintara::pvp {

void SearchRankedMatch();  // a bot at rank 1
void SearchBossMatch();
void SearchFriend(const std::string& friendTag);                                              // empty: any friend
void SearchClanMate(std::shared_ptr<const player::Clan> clan, const std::string& memberTag);  // empty: any member
// Opponents have a similar level of the event.
void SearchEventMatch(const match::GameModeDefinition& mode, const player::EventAppearanceDefinition& appearance,
                      int eventLevel, const std::string& eventId);

}
