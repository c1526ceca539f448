#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "match/engine/match_result.h"
#include "match/modes/game_mode.h"
#include "server/call.h"

// The room server opens matches and stores the report of each player. Each player is paid once, according to his own
// report, when he requests the reward, leaves the match or logs in again.
namespace quintara::server {

// A player's report on the end of his match.
struct Report {
    static void Describe(engine::Description<Report>& d);

    match::EMatchResults result = match::EMatchResults::Defeat;
    float winnerHealth = 1;  // as a share of the maximum
    bool isLate = false;     // not from the room: the player may have gone on without his opponent
    Moment endedAt = 0;      // when the match ended; 0 if an earlier version has reported or stored it
};

struct Seat {
    static void Describe(engine::Description<Seat>& d);

    std::string accountId;  // empty for a bot
    backend::BackendMatchPlayer player;
    std::optional<Report> report;
    bool hasPlayed = false;  // at least one turn; from then on, leaving counts as a defeat
    bool isSettled = false;  // whether this player has been paid
};

struct Match {
    static void Describe(engine::Description<Match>& d);

    match::EMatchTypes type = match::EMatchTypes::PvPMatch;
    std::array<Seat, 2> seats;
    int gameModeId = -1;
};

// The record of a player in a match, with one of his heroes and one of that hero's decks. The room sets the seed.
backend::BackendMatchPlayer ToMatchPlayer(const Call& call, const Account& account, backend::BackendHero hero,
                                          int deckIndex = 0);
backend::BackendMatchPlayer ToMatchPlayer(const Call& call, const Account& account);  // with the active hero

// Returns the id of the new match. The players' open matches are settled first; without a report, they have no result.
// Refuses a boss that the player has not reached.
//
// A match whose bot has the seed of the opponent in the player's open match is that match: it goes on without the
// opponent, perhaps in another room. It gets the player's old seed, by which its replay is known, and a related id.
std::string OpenMatch(Call& call, Match& match);
void EnterDeck(Call& call, const std::string& matchId, const Account& account,
               const std::vector<backend::BackendSpellCard>& deck);
void NoteTurnPlayed(Call& call, const std::string& matchId, const Account& account);

// Stores a player's first report; later ones are ignored.
void EnterReport(Call& call, const std::string& matchId, const Account& account, const Report& report);

// What the main menu tells a player whose match was settled at login. The values are those of `lastMatchState`.
enum class EMatchNotice { None = 0, Left = 1, Rewarded = 2 };

// Makes the calling device the one that plays the account, and settles its open match. `told` is the last result that
// this device knows, in case the room never heard it. The open match of another device waits for that device's next
// login, because only that device knows how the match has ended.
EMatchNotice SettleAtLogin(Call& call, Account& account, const std::optional<backend::BackendMatchResult>& told);

int DaysSinceOfflineMatch(const Call& call, const Account& account);  // calendar days in UTC
int OfflineTicketsLeft(const Call& call, const Account& account);

}
