#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "match/engine/match_result.h"
#include "match/modes/game_mode.h"
#include "server/call.h"

// The room server opens a match and enters each player's report. Each player is then paid once, by that player's own
// report, when the game asks for the reward, leaves the match or logs in again.
namespace quintara::server {

// How a match ended for the player who says so.
struct Report {
    static void Describe(engine::Description<Report>& d);

    match::EMatchResults result = match::EMatchResults::Defeat;
    float winnerHealth = 1;  // as a share of the maximum
};

struct Seat {
    static void Describe(engine::Description<Seat>& d);

    std::string accountId;  // empty for a bot
    backend::BackendMatchPlayer player;
    std::optional<Report> report;
    bool hasPlayed = false;  // at least one turn; from then on leaving is a defeat
    bool isSettled = false;  // for this player, who has been paid
};

struct Match {
    static void Describe(engine::Description<Match>& d);

    match::EMatchTypes type = match::EMatchTypes::PvPMatch;
    std::array<Seat, 2> seats;
    int gameModeId = -1;
};

// The account's side of a match, with one of its heroes and one of that hero's decks. The seed is the room's to set.
backend::BackendMatchPlayer ToMatchPlayer(const Call& call, const Account& account, backend::BackendHero hero,
                                          int deckIndex = 0);
backend::BackendMatchPlayer ToMatchPlayer(const Call& call, const Account& account);  // with the active hero

// Gives the id of the new match. It ends each player's open match without an outcome, unless that has a report. A boss
// that the player has not reached is refused.
//
// A match whose bot has the seed of the opponent in the player's open match is that match: it goes on without the
// opponent, perhaps in another room. It gets the player's old seed, by which its replay is known, and a related id.
std::string OpenMatch(Call& call, Match& match);
void EnterDeck(Call& call, const std::string& matchId, const Account& account,
               const std::vector<backend::BackendSpellCard>& deck);
void NoteTurnPlayed(Call& call, const std::string& matchId, const Account& account);

// Only a player's first report counts.
void EnterReport(Call& call, const std::string& matchId, const Account& account, const Report& report);

// What a game tells when it could not tell the room. It counts for the account's open match, and also only once.
void EnterLateReport(Call& call, const Account& account, const std::optional<backend::BackendMatchResult>& told);

// What the main menu tells a player whose match was settled at the login. The numbers are those of lastMatchState.
enum class EMatchNotice { None = 0, Left = 1, Rewarded = 2 };
EMatchNotice SettleOpenMatch(Call& call, Account& account);

int DaysSinceOfflineMatch(const Call& call, const Account& account);  // calendar days in UTC
int OfflineTicketsLeft(const Call& call, const Account& account);

}
