/*
 * Follows a match from its opening to its payment. OpenMatch stores it and notes its id in the
 * account of each player; that id is what marks the match as unpaid. Reports come from the room,
 * or late from the game, and the first one for a seat stays. Settle then closes the player's side,
 * scores it for events and lets PayMatch pay it, which also happens when the next match begins or
 * the player logs in. Matches that the server doesn't have open are paid by OfflineMatchReward,
 * within a daily limit. The document of a match is read and written as a whole, so a copy held
 * during a call that saves it is outdated afterwards.
 */
#include "server/matches.h"

#include <algorithm>

#include "backend/shared/room_events.h"
#include "backend/shared/rules.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/secrets.h"
#include "match/records/match_replay.h"
#include "match/spells/spell_tree.h"
#include "replays/check_replay.h"
#include "server/clans.h"
#include "server/game_events.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/match_rewards.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using match::EMatchResults;
using match::EMatchTypes;

namespace {

// NaN fails both comparisons and is refused as well.
bool IsShare(float value) { return value >= 0 && value <= 1; }

// A stored match from the view of one of its players.
struct OwnMatch {
    // Refuses the request if the match is unknown, or if the account didn't take part.
    OwnMatch(Call& call, std::string id, const Account& account);

    Seat& Own() { return match.seats[ownSeat]; }
    Seat& Opponent() { return match.seats[1 - ownSeat]; }

    // The order of these three members matters: the constructor loads the match by the id, and
    // finds the seat in the match.
    std::string id;
    Match match;
    int ownSeat = 0;
};

// An unknown id gives no document and refuses the request.
Match LoadMatch(Call& call, const std::string& id) {
    const std::string document = call.store.Text("SELECT document FROM matches WHERE id = ?", {id});
    Require(!document.empty(), EBackendErrorCode::NotExisting);
    Match match;
    engine::FromJson(match, document);
    return match;
}

// Replaces the whole document, including what others have saved since it was loaded. Load the
// match again after a call to EnterReport or NoteTurnPlayed.
void SaveMatch(Call& call, const std::string& id, const Match& match) {
    call.store.Run("UPDATE matches SET document = ? WHERE id = ?", {engine::ToJson(match), id});
}

// The members are set in the order of their declaration, so `id` here is the stored one; the
// parameter has been moved from. Seat 0 is assumed if seat 1 doesn't fit, and the check below then
// refuses strangers.
OwnMatch::OwnMatch(Call& call, std::string matchId, const Account& account)
    : id(std::move(matchId)),
      match(LoadMatch(call, id)),
      ownSeat(match.seats[1].accountId == account.id ? 1 : 0) {
    Require(Own().accountId == account.id, EBackendErrorCode::NotExisting);
}

// Empty if the account has no open match. DeleteOldMatches spares matches with an unsettled seat,
// so the noted id still leads to a row.
std::optional<OwnMatch> FindOpenMatch(Call& call, const Account& account) {
    if (account.playing.openMatchId.empty()) return std::nullopt;
    return OwnMatch(call, account.playing.openMatchId, account);
}

void SetReport(Call& call, OwnMatch& open, const Report& report) {
    // The first report stays, so leaving a match that has been won doesn't turn it into a defeat.
    if (open.Own().report) return;
    open.Own().report = report;
    // A late report keeps the time that the game told; others get the time of the server.
    if (!report.isLate) open.Own().report->endedAt = call.now;
    SaveMatch(call, open.id, open.match);
    // The first report of either player sets the end of the match, and the second doesn't move it.
    call.store.Run("UPDATE matches SET ended_at = ? WHERE id = ? AND ended_at IS NULL", {call.now, open.id});
}

// A match also counts as a login, because a game may stay open over midnight.
void ScoreMatch(Call& call, Account& account, int gameModeId, const Seat& own) {
    if (!own.report) return;
    ScoreAction(call, account, {player::EGameActionType::LOGIN, 1});
    // Scored for the time when the match ended, which for a late report may be well before now.
    ScoreAction(call, account, player::GameAction::Match(gameModeId, own.report->result, own.player.heroDefinitionId),
                own.report->endedAt);
}

// Returns false if the duel was noted before. An empty id is that of no duel.
bool NoteDuel(Account& account, EMatchTypes type, std::string_view matchId) {
    // Only the beginning of the id is compared. It is the same for all matches of one duel, so a
    // match that went on under a new id isn't counted again.
    const std::string duel(matchId.substr(0, duelIdLength));
    return duel.empty() || NoteOnce(HasRewards(type) ? account.playing.lateDuels : account.playing.friendlyDuels, duel);
}

// Closes the account's open match, so each match is paid only once. Without a report there is no result.
BackendMatchReward Settle(Call& call, Account& account, OwnMatch& open) {
    // Cleared first, so that a repeated request finds no open match and pays nothing.
    account.playing.openMatchId.clear();
    open.Own().isSettled = true;
    SaveMatch(call, open.id, open.match);
    // A friendly duel is reported by the room and by the game.
    if (open.Own().report && !HasRewards(open.match.type)) NoteDuel(account, open.match.type, open.id);
    // A seat without an account has nobody to settle it. The match gets its closing time only when
    // both sides are done, and DeleteOldMatches waits for that.
    const auto isSettled = [](const Seat& seat) { return seat.accountId.empty() || seat.isSettled; };
    if (std::ranges::all_of(open.match.seats, isSettled))
        call.store.Run("UPDATE matches SET closed_at = ? WHERE id = ?", {call.now, open.id});
    ScoreMatch(call, account, open.match.gameModeId, open.Own());
    // Comes last, because the answer contains the user as he is at this moment. Without a report,
    // PayMatch pays and charges nothing.
    return PayMatch(call, account, open.match.type, open.Own(), open.Opponent());
}

void MakeWayForNewMatch(Call& call, Account& account) {
    if (auto open = FindOpenMatch(call, account)) Settle(call, account, *open);
}

Report ReportFrom(const Account& account, const BackendMatchResult& told) {
    using enum EMatchResults;
    // No winner means a draw, and anybody else than the account, such as "Bot", means a defeat.
    const auto result = told.winnerId.empty() ? Draw : told.winnerId == account.id ? Victory : Defeat;
    return {.result = result, .winnerHealth = told.winnerHp, .isLate = true, .endedAt = told.endedAt};
}

// The account's open match, if it belongs to the same duel as the given one. The game may not have heard that the match
// went on under a new id.
std::optional<OwnMatch> FindOpenMatch(Call& call, const Account& account, std::string_view matchId) {
    auto open = FindOpenMatch(call, account);
    return open && AreOfSameDuel(open->id, matchId) ? std::move(open) : std::nullopt;
}

// Stores a report that the game could not send to the room. Ignores one of another match, and invalid ones, because
// they must not prevent the login.
void EnterLateReport(Call& call, Account& account, const std::optional<BackendMatchResult>& told) {
    if (!told || !IsShare(told->winnerHp)) return;
    auto open = FindOpenMatch(call, account, told->matchId);
    // A report that the seat already has, such as one from the room, takes precedence over what
    // the game tells now.
    if (!open || open->Own().report) return;
    // The game was closed during the match. With a turn noted, SettleOpenMatch treats the match as
    // left and counts a defeat.
    if (told->isRunning) return NoteTurnPlayed(call, open->id, account);
    // A duel that was already paid as an offline match is not reported again.
    if (!NoteDuel(account, open->match.type, told->matchId)) return;
    // Loads and saves the match itself, so `open` is outdated from here on, and the callers look
    // for the open match again.
    EnterReport(call, open->id, account, ReportFrom(account, *told));
}

BackendMatchReward MatchReward(Call& call, const BackendMatchRewardRequestData& body) {
    Account& account = call.Caller();
    // Must come before the settlement, which pays by the report stored at that time.
    EnterLateReport(call, account, body.result);
    // Refuses ids of unknown matches and of those between other players. A match that was settled
    // before gets past this and is answered without a reward.
    const OwnMatch asked(call, body.value, account);
    auto open = FindOpenMatch(call, account, asked.id);
    return open ? Settle(call, account, *open) : NoMatchReward(call, account);
}

// The next match may have begun, and closed this one, before the game could report how it ended.
bool HasBegunOnline(Call& call, const Account& account, const std::string& matchId) try {
    // Once the seat has a report, an offline result under the same id no longer passes as begun
    // online and needs a ticket.
    return !OwnMatch(call, matchId, account).Own().report;
} catch (const Refusal&) {  // the server does not know the match
    return false;
}

EMatchTypes OfflineMatchType(const Call& call, const BackendOfflineMatchResult& body) {
    const match::GameModeDatabase& modes = *call.database.gameModeDatabase;
    const match::GameModeDefinition* const mode = modes.GetGameModeDefinition(body.gameModeId);
    // An unknown game mode or kind of opponent refuses the request.
    Require(mode && (body.opponentType == "Bot" || body.opponentType == "AreaBoss"));
    // Tested before the modes, so a fight against the boss is one in every mode.
    if (body.opponentType == "AreaBoss") return EMatchTypes::BossMatch;
    if (mode == modes.friendGameMode) return EMatchTypes::FriendMatch;
    return mode == modes.clanGameMode ? EMatchTypes::ClanTrainingMatch : EMatchTypes::Offline;
}

// Only the player's game knows the result, so the number of paid matches per day is limited by tickets, except for
// those that began online. Of these, friendly ones only count for events. The game repeats a report until it gets an
// answer.
BackendMatchReward OfflineMatchReward(Call& call, const BackendOfflineMatchResult& body) {
    Account& account = call.Caller();
    const EMatchTypes type = OfflineMatchType(call, body);
    const std::string& winner = body.matchResult.winnerId;
    Require(winner.empty() || winner == "Bot" || winner == account.id);
    Require(IsShare(body.matchResult.winnerHp) && body.opponentInfo.heroLevel >= 0);

    const std::string& matchId = body.matchResult.matchId;
    // If the match is still open on the server, the told result becomes its report and it is
    // settled like any other, without a ticket.
    EnterLateReport(call, account, body.matchResult);
    if (auto begunOnline = FindOpenMatch(call, account, matchId)) return Settle(call, account, *begunOnline);
    const bool needsTicket = !HasBegunOnline(call, account, matchId);
    // Matches that began online count in any case. Others need a type with rewards and a ticket
    // left for today.
    const bool counts = !needsTicket || (HasRewards(type) && OfflineTicketsLeft(call, account) > 0);
    // The duel is noted only if the match counts. A repeated report of a noted duel ends here,
    // before it takes another ticket.
    if (!counts || !NoteDuel(account, type, matchId)) return NoMatchReward(call, account);
    if (needsTicket) {
        Playing& playing = account.playing;
        // The first match of a day starts the count at 1. This must be done before the time below
        // is set, since that is what the day is compared with.
        playing.offlineMatches = DaysSinceOfflineMatch(call, account) > 0 ? 1 : playing.offlineMatches + 1;
        playing.lastOfflineMatchAt = call.now;
    }

    // The player may have chosen another hero since.
    const BackendHero* const hero = FindUnlockedHero(account, body.heroDefinitionId);
    Seat own{account.id, ToMatchPlayer(call, account, hero ? *hero : ActiveHero(account)),
             ReportFrom(account, body.matchResult)};
    // The area where the fight took place, as the game tells it. PayMatch compares it with the
    // present one, so a boss already beaten isn't paid again in the next area.
    if (type == EMatchTypes::BossMatch) own.player.areaDefinitionId = body.opponentInfo.areaDefinitionId;
    ScoreMatch(call, account, body.gameModeId, own);
    // The opponent has no account, so he counts as a bot with equal Elo. His level decides about
    // the reward for the opponent.
    return PayMatch(call, account, type, own, {.player = {.heroLevel = body.opponentInfo.heroLevel}});
}

BackendUser LeaveMatch(Call& call) {
    Account& account = call.Caller();
    if (auto open = FindOpenMatch(call, account)) {
        // Does nothing if there already is a report, which is then settled as it stands.
        SetReport(call, *open, {EMatchResults::Defeat});
        Settle(call, account, *open);
    }
    return ToBackendUser(call, account);
}

// After the first turn, aborting would be a way to avoid a defeat.
void AbortMatch(Call& call) {
    auto open = FindOpenMatch(call, call.Caller());
    // Without a report, this closes the match with neither payment nor loss.
    if (open && !open->Own().hasPlayed) Settle(call, call.Caller(), *open);
}

// Damage only counts if the server has settled a fight against the boss.
void UpdateBossDamage(Call& call, const BackendGenericValue<float>& body) {
    Require(IsShare(body.value) && IsReadyForBoss(call, call.Caller()));
    Progress& progress = call.Caller().progress;
    if (progress.bossAttacks == 0) return;
    // The damage can only grow here, and what the game tells is capped at maxBossDamage.
    progress.bossDamage = std::max(progress.bossDamage, std::min(body.value, rules::maxBossDamage));
}

// Ignores levels, because some modes change them.
bool IsSamePlayer(const match::ReplayPlayerProfile& recorded, const BackendMatchPlayer& player) {
    // The decks must have the same spells in the same order.
    const auto spellOf = [](const auto& card) { return card->SpellDefinition()->Id(); };
    return recorded.playerTag == player.playerTag && recorded.playerName == player.playerName &&
           recorded.seed == player.seed && recorded.characterDefinitionId == player.heroDefinitionId &&
           std::ranges::equal(recorded.deck, player.spellDeck, {}, spellOf, &BackendSpellCard::spellDefinitionId);
}

// Whether the text can be the replay of this match. The players' actions are not checked.
bool IsReplayOf(const Match& match, const std::string& text) try {
    // Text that can't be read or fails the check throws, and is answered with false below.
    const auto replay = match::MatchReplay::Deserialize(text);
    replays::CheckReplay(replay);
    // Each player with an account must be among the participants, in any order. Seats without one
    // are not compared.
    const auto isRecorded = [&](const Seat& seat) {
        const auto isHim = [&](const auto& recorded) { return IsSamePlayer(recorded, seat.player); };
        return seat.accountId.empty() || std::ranges::any_of(replay.participants, isHim);
    };
    return replay.IsPlayable() && std::ranges::all_of(match.seats, isRecorded);
} catch (const std::exception&) {
    return false;
}

// Both players upload the replay, and the first one is kept. It is checked, so that a forged one can't block the real
// one.
void UploadReplay(Call& call, const BackendStringPair& body) {
    const OwnMatch played(call, body.valueOne, call.Caller());
    Require(!body.valueTwo.empty(), EBackendErrorCode::Empty);
    Require(IsReplayOf(played.match, body.valueTwo));
    // If neither player has reported, the upload sets the end, which the lists need for their
    // order and DeleteOldMatches for the age. A second replay changes nothing.
    call.store.Run("UPDATE matches SET replay = ?, ended_at = coalesce(ended_at, ?) WHERE id = ? AND replay IS NULL",
                   {body.valueTwo, call.now, played.id});
}

}

// The names are the keys in the stored documents, so renaming one would cut off the matches
// already in the table.
void Report::Describe(engine::Description<Report>& d) {
    using D = Report;
    d.Field<&D::result>("result")
        .Field<&D::winnerHealth>("winnerHealth")
        .Field<&D::isLate>("isLate")
        .Field<&D::endedAt>("endedAt");
}

void Seat::Describe(engine::Description<Seat>& d) {
    d.Field<&Seat::accountId>("accountId")
        .Field<&Seat::player>("player")
        .Field<&Seat::report>("report")
        .Field<&Seat::hasPlayed>("hasPlayed")
        .Field<&Seat::isSettled>("isSettled");
}

void Match::Describe(engine::Description<Match>& d) {
    // The version, the views, the replay and the end of the match are not in the document but in
    // columns of their own, where queries can filter and sort by them.
    d.Field<&Match::type>("type").Field<&Match::seats>("seats").Field<&Match::gameModeId>("gameModeId");
}

BackendMatchPlayer ToMatchPlayer(const Call& call, const Account& account) {
    return ToMatchPlayer(call, account, ActiveHero(account));
}

BackendMatchPlayer ToMatchPlayer(const Call& call, const Account& account, BackendHero hero, int deckIndex) {
    // Refuses a deck that the hero doesn't have.
    Require(deckIndex >= 0 && deckIndex < std::ssize(hero.spellTree.spellDecks));
    BackendMatchPlayer player{.emoteDeckIds = hero.deckEmoteIds,
                              .areaDefinitionId = account.progress.areaId,
                              .playerName = account.identity.name,
                              .playerTag = account.tag,
                              .heroDefinitionId = hero.heroDefinitionId,
                              .skinDefinitionId = hero.skinDefinitionId,
                              .heroLevel = hero.level,
                              .heroElo = hero.elo};
    if (const auto clan = ClanOf(call, account)) {
        player.clanName = clan->name;
        player.clanIcon = clan->icon;
    }
    // A slot that is missing in the hero's spell tree, or whose spell the player doesn't have, is
    // left out, so the deck can be shorter than the list of slots.
    for (const int slotId : hero.spellTree.spellDecks[deckIndex].spellSlotDefinitionIds) {
        const match::SpellTreeSpell* const slot = CharacterOf(call, hero).spellTree->GetSpellSlot(slotId);
        const BackendSpell* const spell = FindSpell(hero, slotId);
        if (slot && spell) player.spellDeck.push_back({slot->spell->Id(), spell->level});
    }
    return player;
}

// Replays are uploaded right after the match, or at the player's next start, so after a day a closed match without one
// is no longer needed. The lists show only the latest matches, so old replays are hardly ever requested.
static void DeleteOldMatches(Call& call) {
    constexpr int daysToWatch = 90;
    // An open match has no closing time, and a comparison with null is not true, so it stays
    // however old it is.
    call.store.Run("DELETE FROM matches WHERE replay IS NULL AND closed_at < ?", {call.now - daySeconds});
    // Needs both: the match ended more than 90 days ago, and both sides are settled. The ids are
    // returned to remove the viewers too. The deletion above needs no such step, because only
    // matches with a replay get viewers.
    const auto old = call.store.Run(
        "DELETE FROM matches WHERE replay IS NOT NULL AND closed_at IS NOT NULL AND ended_at < ? RETURNING id",
        {call.now - daysToWatch * daySeconds});
    for (const Store::Row& row : old) call.store.Run("DELETE FROM viewers WHERE match = ?", {row.Text(0)});
}

static std::optional<OwnMatch> FindContinuedMatch(Call& call, const Match& match) {
    // Only a match against an opponent without an account can be a continued one.
    if (!match.seats[1].accountId.empty()) return std::nullopt;
    auto open = FindOpenMatch(call, *call.FindById(match.seats[0].accountId));
    // The same mode and the same seed of the opponent show that the player's open match goes on.
    const bool isContinued = open && open->match.gameModeId == match.gameModeId &&
                             open->Opponent().player.seed == match.seats[1].player.seed;
    return isContinued ? std::move(open) : std::nullopt;
}

std::string OpenMatch(Call& call, Match& match) {
    std::string id = engine::RandomHex(32);
    // Must come before the loop below, which settles the old match and takes it off the account.
    if (auto continued = FindContinuedMatch(call, match)) {
        match.seats[0].player.seed = continued->Own().player.seed;
        // Taken over, so that a player who has made a turn can't abort the duel after it went on
        // under a new id.
        match.seats[0].hasPlayed |= continued->Own().hasPlayed;
        // The shared beginning marks both matches as one duel; the rest of the id stays random and
        // keeps them apart.
        id.replace(0, duelIdLength, continued->id, 0, duelIdLength);
    }
    for (const Seat& seat : match.seats) {
        if (seat.accountId.empty()) continue;
        Account* const account = call.FindById(seat.accountId);
        // The id is new, so the account can have it only if it was in the other seat already.
        // Nobody plays against himself.
        Require(account && account->playing.openMatchId != id, EBackendErrorCode::NotExisting);
        // Must come before the new id is set, because settling clears the open match. It can also
        // move the player on the map, so the boss is checked after it.
        MakeWayForNewMatch(call, *account);
        Require(match.type != EMatchTypes::BossMatch || IsReadyForBoss(call, *account));
        account->playing.openMatchId = id;
    }
    // The end, the closing time and the replay are not set yet; the lists skip the match until it
    // has a replay.
    call.store.Run("INSERT INTO matches (id, player_one, player_two, version, document) VALUES (?, ?, ?, ?, ?)",
                   {id, match.seats[0].accountId, match.seats[1].accountId,
                    engine::The<engine::Application>().Version(), engine::ToJson(match)});
    DeleteOldMatches(call);
    return id;
}

void EnterDeck(Call& call, const std::string& matchId, const Account& account,
               const std::vector<BackendSpellCard>& deck) {
    OwnMatch played(call, matchId, account);
    // IsSamePlayer compares a replay with this deck, so it must be the one that is really played.
    played.Own().player.spellDeck = deck;
    SaveMatch(call, matchId, played.match);
}

void NoteTurnPlayed(Call& call, const std::string& matchId, const Account& account) {
    OwnMatch played(call, matchId, account);
    // From now on the match can't be aborted, and without a report the next login counts it as a
    // defeat.
    played.Own().hasPlayed = true;
    SaveMatch(call, matchId, played.match);
}

void EnterReport(Call& call, const std::string& matchId, const Account& account, const Report& report) {
    Require(IsShare(report.winnerHealth));
    OwnMatch played(call, matchId, account);
    // Repeated reports are ignored without an error.
    if (played.Own().report) return;
    SetReport(call, played, report);
    const auto& other = played.Opponent().report;
    using enum EMatchResults;
    // What the opponent should have said: my victory is his defeat, and a draw is one for both.
    const EMatchResults matching = report.result == Draw ? Draw : report.result == Victory ? Defeat : Victory;
    // A contradiction is only logged. Both reports stay, each player is paid by his own, and
    // ResultName decides what viewers see.
    if (other && other->result != matching) {
        engine::Log::Warning("The reports of match {0} disagree: {1} says {2}, {3} says {4}", matchId, account.tag,
                             engine::EnumName(report.result), played.Opponent().player.playerTag,
                             engine::EnumName(other->result));
    }
}

static EMatchNotice SettleOpenMatch(Call& call, Account& account) {
    auto open = FindOpenMatch(call, account);
    if (!open) return EMatchNotice::None;
    // Must be read before the defeat is entered. A match without a turn or a report is closed
    // without a result.
    const bool hasLeft = !open->Own().report && open->Own().hasPlayed;
    if (hasLeft) SetReport(call, *open, {EMatchResults::Defeat});
    Settle(call, account, *open);
    // The player is told nothing about matches without a result or without rewards.
    if (!open->Own().report || !HasRewards(open->match.type)) return EMatchNotice::None;
    if (hasLeft) return EMatchNotice::Left;
    return open->Own().report->result == EMatchResults::Victory ? EMatchNotice::Rewarded : EMatchNotice::None;
}

EMatchNotice SettleAtLogin(Call& call, Account& account, const std::optional<BackendMatchResult>& told) {
    Playing& playing = account.playing;
    std::string& device = account.identity.device;
    EMatchNotice notice = EMatchNotice::None;
    if (device != call.device) {
        auto open = FindOpenMatch(call, account);
        // The game on the other device may still know how the match ended. The match is set aside
        // under that device instead of being settled, and comes back when the player logs in there
        // again. Meanwhile its seat stays unsettled, so it isn't deleted.
        if (open && !open->Own().report && !device.empty())
            playing.openElsewhere[device] = std::exchange(playing.openMatchId, "");
        notice = SettleOpenMatch(call, account);
        device = call.device;
        // By now the open match has been set aside or settled, so nothing is overwritten.
        if (const auto own = playing.openElsewhere.extract(device)) playing.openMatchId = own.mapped();
    }
    // Must follow the change of device, so that the result told by this game meets the match that
    // was begun on it.
    EnterLateReport(call, account, told);
    // If both settlements have something to tell, the notice with the higher enum value wins.
    return std::max(notice, SettleOpenMatch(call, account));
}

int DaysSinceOfflineMatch(const Call& call, const Account& account) {
    // Counts the day boundaries in between, not spans of 24 hours: two matches a minute apart,
    // just before and after the boundary, are one day apart. A time in the future gives 0.
    return std::max(rules::Saturated(call.now / daySeconds - account.playing.lastOfflineMatchAt / daySeconds), 0);
}

int OfflineTicketsLeft(const Call& call, const Account& account) {
    // The stored count may be from an earlier day, because it starts anew only with the next
    // match. With 5 tickets and 3 matches today, 2 are left; tomorrow it is 5 again.
    const int used = DaysSinceOfflineMatch(call, account) > 0 ? 0 : account.playing.offlineMatches;
    // Never below 0, even if the player has come to an area with fewer tickets than he has used
    // today.
    return std::max(AreaOf(call, account).offlineMatchTickets - used, 0);
}

void BindMatches(Handlers& handlers) {
    handlers.Bind(routes.matchReward, MatchReward);
    handlers.Bind(routes.offlineMatchReward, OfflineMatchReward);
    handlers.Bind(routes.matchLeft, LeaveMatch);
    handlers.Bind(routes.abortMatch, AbortMatch);
    handlers.Bind(routes.updateBossDamage, UpdateBossDamage);
    handlers.Bind(routes.uploadReplay, UploadReplay);
}

}
