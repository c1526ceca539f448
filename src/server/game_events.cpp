/*
 * Scores players' actions in timed events, limits them by lives or tries, and pays rewards from a
 * journey of levels. A player's part in a round is stored in account.gameEvents under the round's
 * uid, and events for teams also keep his points in the table event_scores. PlayedEvent wraps that
 * stored part for a single operation; building it from a Round first creates or refreshes the
 * entry through EnterRound. Actions come in through ScoreAction. While a round is visible its
 * rewards are collected by request, and once it has gone EventMessages offers what is still open
 * and PayEventMessage pays it.
 */
#include "server/game_events.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "meta/events/event_scorers.h"
#include "meta/events/game_event_definition.h"
#include "meta/events/game_event_state.h"
#include "meta/events/string_pair_storage.h"
#include "player/reward_definitions.h"
#include "server/economy.h"
#include "server/events.h"
#include "server/map.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using meta::EEventRewardState;
using meta::ETeamType;
using meta::GameEventDefinition;
using meta::GameEventState;
using meta::SerializedGameEventState;
using player::EGameActionType;
using player::GameAction;

namespace {

using Entry = ScheduleDefinition::Entry;

constexpr int maxActionCount = 1000;  // for each kind of spell, in one report
constexpr std::size_t maxReportIdLength = 32;
// The furthest back that ScoreAction lets an action lie; older or unknown times are moved up to
// this limit.
constexpr int lateActionSeconds = daySeconds;
// The first limits the rows that Members reads, before it skips the player himself and banned
// players, so the list can be shorter. The second is how many rounds back DropOldScores deletes.
constexpr std::int64_t listedMembers = 50, keptRounds = 52;

// An entry without the parameter gives 0, which FindPlayed also reads as an id that was not stored
// yet.
int DefinitionIdOf(const Entry& entry) { return meta::StringPairStorage(entry.parameters).Get("definitionId", 0); }

// Null if there is none, or if it is incomplete.
const GameEventDefinition* FindDefinition(const player::GameDatabase& database, int id) {
    // The other functions dereference the limitation and the reward journey without a check, so a
    // definition that lacks a part has to count as missing here.
    const auto* const definition = database.gameEventDatabase ? database.gameEventDatabase->GetDefinition(id) : nullptr;
    const bool isComplete = definition && definition->appearance && definition->limitation && definition->rewardJourney;
    return isComplete ? definition : nullptr;
}

// For entries of the current schedule, where a missing definition is an error. FindPlayed uses
// FindDefinition instead, because a stored round may outlive its definition.
const GameEventDefinition& DefinitionOf(const player::GameDatabase& database, const Entry& entry) {
    const int id = DefinitionIdOf(entry);
    if (const auto* const definition = FindDefinition(database, id)) return *definition;
    throw engine::DataError("There is no complete game event " + std::to_string(id));
}

// In an event for friends, everybody is a team of his own, and a player's total adds up the teams of his friends.
std::string TeamOf(const Account& account, ETeamType type) {
    // All players share one team in a global event. A player without a clan falls through to his
    // account's id in the last line, as do players in events of the types PLAYER and FRIENDS.
    if (type == ETeamType::GLOBAL) return "";
    if (type == ETeamType::LOCAL) return account.identity.country;
    return type == ETeamType::CLAN && !account.clan.tag.empty() ? account.clan.tag : account.id;
}

// One player's participation in one round of a game event.
class PlayedEvent {
public:
    PlayedEvent(Call& call, Account& account, const Round& round);
    // Also for a round that the schedule no longer has.
    PlayedEvent(Call& call, Account& account, const std::string& uid, const GameEventDefinition& definition);

    // Built anew at each call. In events for teams this queries the database through TeamScore, so
    // callers that check many rewards keep the result, as OpenRewards does.
    GameEventState State() const { return {journey, *definition.limitation, Progress()}; }
    SerializedGameEventState Progress() const;  // without the members of the team
    std::vector<SerializedGameEventState::Member> Members() const;

    bool CanScore(const GameAction& action, Moment happenedAt) const;
    void AddScore(int score);
    bool TakesLife(const GameAction& action) const;  // or a try
    // Expects a time that is not in the future, because it becomes lastLossAt and the start of the
    // wait for the next life.
    void ReduceLimitation(Moment happenedAt);
    void EnterTeam(const std::string& team);

    Call& call;
    Account& account;
    const std::string uid;
    const GameEventDefinition& definition;
    // Refers into account.gameEvents, so changes are stored in the account at once, and the entry
    // must not be erased while this object is in use.
    EventProgress& progress;
    // Has to be declared after definition and progress: members are initialised in the order of
    // their declaration, and the journey is built from both.
    const std::shared_ptr<const meta::RewardJourney> journey;

private:
    void RegenerateLives();
    std::string ScoringTeams() const;
    int TeamScore() const;
};

// The account must already have progress for this uid, otherwise at() throws. EnterRound sees to
// that for the other constructor, FindPlayed's callers by checking or iterating over the stored
// entries.
PlayedEvent::PlayedEvent(Call& call, Account& account, const std::string& uid, const GameEventDefinition& definition)
    : call(call),
      account(account),
      uid(uid),
      definition(definition),
      progress(account.gameEvents.at(uid)),
      journey(definition.rewardJourney->BuildJourney(progress.tier)) {
    // The team is taken from the account only once. A later change of clan has no effect here
    // until ChangeEventTeams calls EnterTeam.
    if (progress.team.empty()) progress.team = TeamOf(account, definition.teamType);
    // Lives are restored whenever the progress is looked at, so no timer has to run for them, and
    // every method can rely on progress.left being current.
    RegenerateLives();
}

// Returns the event's rules. The tier is fixed at the first call, so that prices and rewards don't change during the
// event. What the schedule says is stored anew at each call, because it may change while the round is running, and may
// later lack it.
const GameEventDefinition& EnterRound(const Call& call, Account& account, const Round& round) {
    // Comes before the entry is created, so that an incomplete definition throws without leaving
    // empty progress in the account.
    const GameEventDefinition& definition = DefinitionOf(call.database, *round.entry);
    // Leaves an existing entry as it is; isNew tells whether the tier and the full number of lives
    // or tries still have to be set.
    const auto [found, isNew] = account.gameEvents.try_emplace(round.uid);
    EventProgress& progress = found->second;
    if (isNew) {
        progress = {.eventId = round.entry->eventId,
                    .tier = AreaOf(call, account).areaIndex,
                    .left = definition.limitation->maxCount};
    }
    progress.definitionId = definition.Id();
    progress.endsAt = round.endsAt;
    // The round is in the schedule, so an earlier verdict about the pass is void. EventMessages
    // decides again once the round has gone.
    progress.isSettled = false;
    return definition;
}

// EnterRound runs while the arguments are evaluated, so the entry exists before the other
// constructor looks it up.
PlayedEvent::PlayedEvent(Call& call, Account& account, const Round& round)
    : PlayedEvent(call, account, round.uid, EnterRound(call, account, round)) {}

// If the clock was ahead when a life was lost, the stored times may be too far in the future.
void PlayedEvent::RegenerateLives() {
    // CanScore compares times with lastLossAt; if that stayed in the future, actions would score
    // although no life is left.
    progress.lastLossAt = std::min(progress.lastLossAt, call.now);
    auto& next = progress.nextLifeAt;
    // At least one second, so that each pass of the loop below moves the time forward.
    const int duration = std::max(definition.limitation->regenDurationInSeconds, 1);
    if (next) next = std::min(*next, call.now + duration + earlySeconds);
    // Restores a life for each full duration that has passed, and counts on from the old time
    // instead of from now, so that a partly elapsed wait isn't lost. With 2 of 5 lives, 600
    // seconds per life and a time 700 seconds ago, two lives return and the next is due in 500
    // seconds.
    while (next && IsOver(call, *next)) {
        *next += duration;
        // With all lives back there is nothing to wait for. Clearing the time also ends the loop,
        // and lets ReduceLimitation start a new wait at the next loss.
        if (++progress.left >= definition.limitation->maxCount) next.reset();
    }
}

// The game reports spells after the match, which may have taken the player's last life. A victory may even be reported
// after a later match that took it.
bool PlayedEvent::CanScore(const GameAction& action, Moment happenedAt) const {
    // Events without a counted limitation, players with something left and spells need no look at
    // the time.
    if (!definition.limitation->IsCounted() || progress.left > 0 || action.type == EGameActionType::CLIENT) return true;
    // If the last life went at 1000, a victory at 900 still scores and one at 1000 doesn't. An
    // action that happens now can't pass, because lastLossAt is never later than now.
    return happenedAt < progress.lastLossAt && !TakesLife(action);
}

// The player's own progress gets the points in any case. Except in events for single players, they
// are also added to his row for his present team, which is what the others see.
void PlayedEvent::AddScore(int score) {
    progress.score = rules::Sum(progress.score, score);
    if (definition.teamType == ETeamType::PLAYER) return;
    // The first points create the row and later ones are added to it, so the table holds sums and
    // not single actions.
    call.store.Run(
        "INSERT INTO event_scores (event, team, account, score) VALUES (?, ?, ?, ?)"
        " ON CONFLICT DO UPDATE SET score = score + excluded.score",
        {uid, progress.team, account.id, score});
}

void PlayedEvent::EnterTeam(const std::string& team) {
    // Must be read before the team changes, because TeamScore looks at progress.team. It fixes
    // what the old team has reached: whoever leaves at 500 and scores 30 for a team that then has
    // 230 goes on with 530.
    progress.score = TeamScore();
    const std::string former = std::exchange(progress.team, team);
    // Points stay with a former clan. Only a player who was a team of his own takes them along,
    // and only into another team: with the same team on both sides, the statements below would
    // delete his score.
    if (former != account.id || team == account.id) return;
    // The player may have scored for this clan before. With 40 points there and 10 gained alone,
    // the row then has 50.
    call.store.Run(
        "INSERT INTO event_scores (event, team, account, score)"
        " SELECT event, ?, account, score FROM event_scores WHERE event = ? AND team = ?"
        " ON CONFLICT DO UPDATE SET score = score + excluded.score",
        {team, uid, former});
    // Only after the copy, which reads these rows. Otherwise the points gained alone would be
    // listed under both teams.
    call.store.Run("DELETE FROM event_scores WHERE event = ? AND team = ?", {uid, former});
}

bool PlayedEvent::TakesLife(const GameAction& action) const {
    // Without a limitationDecrease, no action costs anything.
    return definition.limitationDecrease && definition.limitationDecrease->IsMetBy(action);
}

void PlayedEvent::ReduceLimitation(Moment happenedAt) {
    const auto& limitation = *definition.limitation;
    // With nothing left there is nothing to take, and lastLossAt keeps the time of the loss that
    // counted.
    if (!limitation.IsCounted() || progress.left == 0) return;
    --progress.left;
    // Reports can arrive out of order, so an older loss must not move the time back.
    progress.lastLossAt = std::max(progress.lastLossAt, happenedAt);
    const bool comesBack = limitation.limitationType == meta::EEventLimitationType::LIVES;
    // A further loss doesn't restart a wait that is already running. The wait counts from when the
    // life was lost, not from the report: after 100 of 600 seconds, 500 are left. Tries don't come
    // back.
    if (comesBack && !progress.nextLifeAt) progress.nextLifeAt = happenedAt + limitation.regenDurationInSeconds;
}

SerializedGameEventState PlayedEvent::Progress() const {
    SerializedGameEventState state{.score = TeamScore(), .collectedRewards = progress.collectedRewards};
    // Compares whole days, so a new day begins at a multiple of daySeconds and not 24 hours after
    // the last login.
    const bool hasPlayedToday = progress.lastLoginAt / daySeconds == call.now / daySeconds;
    // At 80,000 seconds into a day of 86,400, this gives 6,400.
    const int untilTomorrow = static_cast<int>(daySeconds - call.now % daySeconds);
    const bool isDaily = definition.limitation->limitationType == meta::EEventLimitationType::DAILY;
    // The time left means something different for each type: in a daily event the wait until
    // tomorrow, if the player has already logged in today, otherwise the wait for the next life,
    // or 0 if none is pending.
    state.limitation =
        meta::EventLimitationState{definition.limitation->limitationType, progress.left,
                                   isDaily ? (hasPlayedToday ? untilTomorrow : 0)
                                           : (progress.nextLifeAt ? TimeLeft(call, *progress.nextLifeAt) : 0)}
            .CollectParameters();
    return state;
}

// A JSON list of the teams whose scores the player sees.
std::string PlayedEvent::ScoringTeams() const {
    // Whoever becomes a friend after the end of the round adds nothing to it.
    const bool withFriends = definition.teamType == ETeamType::FRIENDS;
    // Friends are stored by tag but teams by account id, hence the join. A JSON list lets the
    // callers pass any number of teams as one SQL parameter.
    return call.store.Text(
        "SELECT json_group_array(team) FROM (SELECT ?1 AS team UNION ALL"
        " SELECT id FROM friends JOIN accounts ON tag = friend WHERE player = ?2 AND added_at < ?3)",
        {progress.team, withFriends ? account.tag : "", progress.endsAt});
}

int PlayedEvent::TeamScore() const {
    if (definition.teamType == ETeamType::PLAYER) return progress.score;
    // A sum without GROUP BY gives one row even when no score matches, so there is always a
    // total[0].
    const auto total = call.store.Run(
        "SELECT sum(score) FROM event_scores WHERE event = ? AND team IN (SELECT value FROM json_each(?))",
        {uid, ScoringTeams()});
    // What the player has once reached stays, even if he has changed teams, friends have parted or
    // the rows were deleted. Sums in the database can exceed an int, hence Saturated.
    return std::max(progress.score, rules::Saturated(total[0].Number(0)));
}

// The best ones and the player himself, with his rank.
std::vector<SerializedGameEventState::Member> PlayedEvent::Members() const {
    const std::string& name = account.identity.name;
    if (definition.teamType == ETeamType::PLAYER) {
        // A player without points isn't listed, just as he has no row in an event for teams.
        if (progress.score == 0) return {};
        return {{account.tag, name, progress.score}};
    }
    const std::string teams = ScoringTeams();
    std::vector<SerializedGameEventState::Member> members;
    int banned = 0;  // banned players score for the team, but are not listed
    // The limit applies before the join, so banned players take up places among the rows read.
    // Equal scores are ordered by account, which keeps the order stable between calls.
    for (const Store::Row& row :
         call.store.Run("SELECT tag, json_extract(document, '$.identity.name'), best.score, is_banned FROM"
                        " (SELECT account, score FROM event_scores"
                        " WHERE event = ? AND team IN (SELECT value FROM json_each(?))"
                        " ORDER BY score DESC, account LIMIT ?) AS best JOIN accounts ON id = account",
                        {uid, teams, listedMembers})) {
        // He is added below from a query of his own, which also finds him when he is not among the
        // best.
        if (row.Text(0) == account.tag) continue;
        if (row.Number(3))
            ++banned;
        else
            members.push_back({row.Text(0), row.Text(1), rules::Saturated(row.Number(2))});
    }
    // Counts the rows ahead of the player in the same order as the list above. The comparison
    // includes his own row, so the count starts at 1. If he hasn't scored for his present team
    // there is no row, and he isn't added.
    for (const Store::Row& own :
         call.store.Run("SELECT score, (SELECT count(*) FROM event_scores"
                        " WHERE event = own.event AND team IN (SELECT value FROM json_each(?))"
                        " AND (score > own.score OR (score = own.score AND account <= own.account)))"
                        " FROM event_scores AS own WHERE event = ? AND team = ? AND account = ?",
                        {teams, uid, progress.team, account.id})) {
        const int rank = static_cast<int>(own.Number(1)) - banned;
        members.push_back({account.tag, name, rules::Saturated(own.Number(0)), rank});
    }
    return members;
}

// Other kinds of events and events hidden from the player give nothing, so callers can pass every
// entry of the schedule.
std::optional<Round> FindGameEvent(const Call& call, const Account& account, const Entry& entry) {
    if (entry.eventType != "GameEvent" || !SeesEvent(call, account, entry)) return std::nullopt;
    return FindRound(entry, call.now);
}

// Team scores are kept for some rounds, so that players can still collect their rewards.
void DropOldScores(Call& call, const Round& round) {
    // Deletes a single round: points in round 60 remove the scores of round 8. ScoreAction calls
    // this whenever it has added points.
    call.store.Run("DELETE FROM event_scores WHERE event = ?", {RoundUid(*round.entry, round.number - keptRounds)});
}

// Refuses the request unless the event has started and is still visible.
Round RequireStarted(const Call& call, const std::string& eventId) {
    const Entry* const entry = FindEntry(eventId);
    Require(entry, EBackendErrorCode::NotExisting);
    const auto round = FindGameEvent(call, call.Caller(), *entry);
    // The schedule can also yield a round that is still to come, so the start is checked too. An
    // event hidden from the player is refused with the same code as one that is over.
    Require(round && round->startsAt <= call.now, EBackendErrorCode::TimedOut);
    return *round;
}

decltype(routes.buyGameEventLevel)::Answer BuyLevel(Call& call, const StringIntPair& body) {
    Account& account = call.Caller();
    const Round round = RequireStarted(call, body.valueOne);
    PlayedEvent event(call, account, round);
    // The journey decides separately whether levels are for sale during the round and in the time
    // between its end and its disappearance.
    Require(round.IsRunning(call.now) ? event.journey->purchasableWhileRunning
                                      : event.journey->purchasableWhileFinished);
    const GameEventState state = event.State();
    const auto* const upcoming = state.GetUpcomingLevel(false);
    // The request names the level it wants, and only the next one is accepted. A request that is
    // sent twice therefore can't buy two levels.
    Require(upcoming && upcoming->definition->index == body.valueTwo);
    Spend(account, player::ERewardType::HARD_CURRENCY, upcoming->definition->purchasePrice);
    // Adds just the missing points: with 240 of 300 reached, 60. In an event for teams they also
    // count for the team.
    event.AddScore(upcoming->definition->totalRequiredScore - state.ReachedScore());
    return {ToBackendUser(call, account), ToGameEvent(call, account, round)};
}

bool HasPass(const Call& call, const Account& account) { return account.wallet.eventPassEndsAt > call.now; }

decltype(routes.collectGameEventReward)::Answer CollectReward(
    Call& call, const decltype(routes.collectGameEventReward)::Body& body) {
    Account& account = call.Caller();
    const Round round = RequireStarted(call, body.valueOne);
    const player::RewardId id{body.valueTwo, body.valueThree};
    PlayedEvent event(call, account, round);
    // Must come before the reward is dereferenced and paid. It covers both the score and whether
    // the reward was collected before.
    Require(event.State().GetRewardState(id) == EEventRewardState::Collectable);
    const meta::EventReward& reward = *event.journey->GetReward(id);
    // Here the pass must be valid now. For rounds that have gone, HadPassAtEnd looks at the end of
    // the round instead.
    Require(!reward.requiresPass || HasPass(call, account));
    // The next State() includes this id, which keeps the same reward from being paid again.
    event.progress.collectedRewards.push_back(id);
    auto result = Grant(call, account, *reward.reward);
    return {ToGameEvent(call, account, round), std::move(result)};
}

// Only accepts spells, because the server counts all other actions itself. The body has the oldest reports that the
// game has had no answer to, and never more than `NoteOnce` remembers.
BackendEventList CaptureActions(Call& call, const BackendGameActionList& body) {
    Account& account = call.Caller();
    // A copy from before this request. Several records may share a report's id, one for each kind
    // of spell; checked against the live list, all but the first would be dropped.
    const std::vector<std::string> counted = account.playing.spellReports;
    for (const BackendGameAction& record : body.value) {
        Require(record.type == engine::EnumName(EGameActionType::CLIENT));
        Require(record.actionCount > 0 && record.actionCount <= maxActionCount);
        Require(record.reportId.size() <= maxReportIdLength);
        // The report was counted before, but the game didn't get the answer and has sent it again.
        if (std::ranges::count(counted, record.reportId)) continue;
        // Records without an id can't be recognised later, so they count each time they arrive.
        if (!record.reportId.empty()) NoteOnce(account.playing.spellReports, record.reportId);
        GameAction action{EGameActionType::CLIENT, record.actionCount};
        for (const auto& [key, value] : record.parameters) action.parameters[key] = value;
        // ScoreAction moves the time 0 to a day ago, so spells also count for a visible round that
        // ended within the last day.
        ScoreAction(call, account, action, 0);  // the game does not tell when it happened
    }
    return {RunningEvents(call, {"GameEvent"})};
}

// The pass may have run out since. An event that has left the schedule early ends now.
bool HadPassAtEnd(const PlayedEvent& event) {
    const Moment end = std::min(event.progress.endsAt, event.call.now);
    // A pass bought after the round would also reach beyond its end. EventMessages therefore sets
    // isSettled once it finds no valid pass, and from then on the answer stays no.
    return event.account.wallet.eventPassEndsAt > end && !event.progress.isSettled;
}

// The pointers lead into the event's journey, so the event must outlive them.
std::vector<const meta::EventReward*> OpenRewards(const PlayedEvent& event) {
    const GameEventState state = event.State();
    const bool hasPass = HadPassAtEnd(event);
    std::vector<const meta::EventReward*> open;
    for (const auto& level : event.journey->levels) {
        for (const meta::EventReward& reward : level.rewards) {
            const bool isOpen = state.GetRewardState(reward.id) == EEventRewardState::Collectable;
            if (isOpen && (!reward.requiresPass || hasPass)) open.push_back(&reward);
        }
    }
    return open;
}

// A later round of the same event has another uid, so the earlier one counts as gone. During the
// time a finished round is still visible, this is false and rewards are collected by request.
bool HasGone(const Call& call, const std::string& eventId, const std::string& uid) {
    const auto round = FindRound(eventId, call.now);
    return !round || round->uid != uid;
}

// A schedule may lack or shorten an event for a while, and a clock may be wrong. The same round then goes on, and must
// not pay its rewards again. So an account keeps the last two past rounds of each event.
bool IsOld(const Call& call, const Account& account, const EventProgress& progress) {
    // Counts the finished rounds of the same event that ended later than this one. Of the rounds
    // 1, 2 and 3, all over, only round 1 has two of them.
    return std::ranges::count_if(account.gameEvents, [&](const auto& entry) {
               const EventProgress& other = entry.second;
               return other.eventId == progress.eventId && other.endsAt > progress.endsAt && other.endsAt <= call.now;
           }) >= 2;
}

// Also finds the progress in rounds that the schedule no longer has. Empty if the rules of the event are unknown, until
// a schedule or a version has them again.
std::optional<PlayedEvent> FindPlayed(Call& call, Account& account, const std::string& uid) {
    EventProgress& progress = account.gameEvents.at(uid);
    // Fills in once what newer entries store from the start. If the schedule lacks the event,
    // nothing is changed and the next call tries again.
    if (progress.definitionId == 0) {  // stored by a version that always asked the schedule
        const Entry* const entry = FindEntry(progress.eventId);
        if (!entry) return std::nullopt;
        progress.definitionId = DefinitionIdOf(*entry);
        progress.endsAt = EndOf(*entry, uid);
    }
    const GameEventDefinition* const definition = FindDefinition(call.database, progress.definitionId);
    if (!definition) return std::nullopt;
    // This constructor neither needs the schedule nor changes tier, end or verdict, unlike the one
    // that takes a Round.
    return PlayedEvent(call, account, uid, *definition);
}

}

bool SeesEvent(const Call& call, const Account& account, const Entry& entry) {
    // The feature only locks game events. Other types depend on the player's area alone.
    const bool isUnlocked = entry.eventType != "GameEvent" || HasFeature(call, account, app::EFeatures::EVENTS);
    return isUnlocked && AreaOf(call, account).areaIndex >= entry.firstArea;
}

BackendEvent ToGameEvent(Call& call, Account& account, const Round& round) {
    // Building this enters the round, so merely showing an event to a player already fixes his
    // tier and his team.
    const PlayedEvent event(call, account, round);
    const auto until = [&](Moment moment) { return static_cast<float>(std::max<Moment>(moment - call.now, 0)); };
    BackendEvent record{.uid = round.uid,
                        .eventId = round.entry->eventId,
                        .eventType = round.entry->eventType,
                        .leftRunningTime = until(round.endsAt),
                        .leftScheduleTime = until(round.startsAt),
                        .leftFinishTime = until(round.goneAt),
                        .hasLifetime = true};
    for (const auto& [key, value] : round.entry->parameters) record.customParams.push_back({key, value});
    record.customParams.push_back({"tier", std::to_string(event.progress.tier)});
    // The members cost further queries, so Progress leaves them out and they are added only for
    // the answer to the game.
    SerializedGameEventState state = event.Progress();
    state.members = event.Members();
    record.customParams.push_back({"state", engine::ToJson(state)});
    return record;
}

void ScoreAction(Call& call, Account& account, const GameAction& action, Moment happenedAt) {
    // Has to be read before the next line, which turns 0 into a time that looks like a real one.
    const bool isTimeKnown = happenedAt > 0;  // not for spells, nor in reports of earlier versions
    // justNow becomes now, and 0 becomes a day ago.
    happenedAt = std::clamp(happenedAt, call.now - lateActionSeconds, call.now);
    for (const Entry& entry : Schedule().entries) {
        const auto round = FindGameEvent(call, account, entry);
        // Compares the end with the time of the action, not with now, so a late report still
        // counts if the action happened before the round ended.
        if (!round || round->startsAt > call.now || round->endsAt <= happenedAt) continue;
        PlayedEvent event(call, account, *round);
        if (action.type == EGameActionType::LOGIN) {
            // A login counts once a day in each event. The time is stored even if the login
            // doesn't score, because Progress derives the daily wait from it.
            const Moment last = std::exchange(event.progress.lastLoginAt, call.now);
            if (last / daySeconds == call.now / daySeconds) continue;
        }
        // Stands before ReduceLimitation, so an action that takes the last life can still score.
        // Skipping the rest loses nothing, because there is no life left to take.
        if (!event.CanScore(action, happenedAt)) continue;
        int score = 0;
        // The points of all scorers that the action meets are added up.
        for (const auto* scorer : event.definition.scorers) {
            if (scorer->IsMetBy(action))
                score = rules::Sum(score, rules::EventScore(scorer->scoreIncrease, action.actionCount));
        }
        if (score > 0) {
            event.AddScore(score);
            DropOldScores(call, *round);
        }
        // An unknown time was moved a day back; as the time of a loss it would make the wait for
        // the life look long over.
        if (event.TakesLife(action)) event.ReduceLimitation(isTimeKnown ? happenedAt : call.now);
    }
}

bool PayEventMessage(Call& call, Account& account, const std::string& uid, BackendRewardResult& result) {
    // False means that this account has no such round, as opposed to a refused request.
    if (!account.gameEvents.contains(uid)) return false;
    const auto event = FindPlayed(call, account, uid);
    // While the round is visible, its rewards are collected by request and not by message.
    Require(event && HasGone(call, event->progress.eventId, uid));
    const auto open = OpenRewards(*event);
    // Also the answer when the message was already paid, because its rewards are then recorded as
    // collected.
    Require(!open.empty(), EBackendErrorCode::NotExisting);
    for (const meta::EventReward* reward : open) {
        event->progress.collectedRewards.push_back(reward->id);
        Grant(call, account, *reward->reward, result);
    }
    return true;
}

std::vector<BackendUserMessage> EventMessages(Call& call, Account& account) {
    std::vector<BackendUserMessage> messages;
    std::vector<std::string> done;
    for (const auto& [uid, progress] : account.gameEvents) {
        if (!HasGone(call, progress.eventId, uid)) continue;
        const auto event = FindPlayed(call, account, uid);
        if (!event) continue;
        // Must be stored at the first look after the round has gone, before the player can buy a
        // pass that would seem to cover it.
        event->progress.isSettled = !HadPassAtEnd(*event);
        if (!OpenRewards(*event).empty()) {
            // FindPlayed may only just have filled in the definition's id, so it is read after
            // that call.
            messages.push_back({.messageId = uid,
                                .messageType = "GameEventReward",
                                .customParams = {{"definitionId", std::to_string(progress.definitionId)}}});
        } else if (IsOld(call, account, progress)) {
            // Reached only when no reward is open, so a round with something to collect is kept
            // however old it is.
            done.push_back(uid);
        }
    }
    // Erasing inside the loop would invalidate its iterator and change what IsOld counts.
    for (const std::string& uid : done) account.gameEvents.erase(uid);
    return messages;
}

void ChangeEventTeams(Call& call, Account& account, ETeamType type, const std::string& newTeam) {
    // A player who has not started the game since an event was announced has no progress in it yet.
    for (const Entry& entry : Schedule().entries) {
        const auto round = FindGameEvent(call, account, entry);
        // Only creates the entry. FindPlayed below then takes the team from the account, which
        // still names the old one.
        if (round && DefinitionOf(call.database, entry).teamType == type) EnterRound(call, account, *round);
    }
    for (const auto& [uid, progress] : account.gameEvents) {
        auto event = FindPlayed(call, account, uid);
        if (!event || event->definition.teamType != type) continue;
        // Teams stay as they were at the end of the round, but the scores of friends who part are no longer found.
        const bool isOver = progress.endsAt <= call.now;
        if (!isOver || type == ETeamType::FRIENDS) event->EnterTeam(newTeam);
    }
}

BackendEvent RaiseEventScore(Call& call, const std::string& eventId, int score) {
    const Round round = RequireStarted(call, eventId);
    // The temporary writes through to the account, so the answer below, which builds its own
    // PlayedEvent, has the new score.
    PlayedEvent(call, call.Caller(), round).AddScore(score);
    return ToGameEvent(call, call.Caller(), round);
}

BackendEvent LoseInEvent(Call& call, const std::string& eventId) {
    const Round round = RequireStarted(call, eventId);
    PlayedEvent(call, call.Caller(), round).ReduceLimitation(call.now);
    return ToGameEvent(call, call.Caller(), round);
}

void ResetEventRewards(Call& call, const std::string& eventId) {
    const Round round = RequireStarted(call, eventId);
    // Rewards whose score is reached can then be collected again.
    PlayedEvent(call, call.Caller(), round).progress.collectedRewards.clear();
}

void ForgetGameEvents(Call& call, Account& account) {
    account.gameEvents.clear();
    // Covers every team he has scored for, so former clans lose these points as well.
    call.store.Run("DELETE FROM event_scores WHERE account = ?", {account.id});
}

std::shared_ptr<const meta::RewardJourney> CheckGameEvent(const player::GameDatabase& database,
                                                          const player::AreaDefinition& area, const Entry& entry) {
    const GameEventDefinition& definition = DefinitionOf(database, entry);
    // Uses the area's index as the tier, as EnterRound does, so this checks the journey that a
    // player of this area would get.
    const auto journey = definition.rewardJourney->BuildJourney(area.areaIndex);
    if (journey->levels.empty()) throw engine::DataError("Its reward journey has no level");
    for (const auto& level : journey->levels) {
        if (level.requiredScore <= 0) throw engine::DataError("Each level needs a requiredScore");
        for (const auto& reward : level.rewards) {
            // Collecting dereferences this pointer without a check, so a gap has to be found here.
            if (!reward.reward) throw engine::DataError("A tier of its rewards has none");
            if (reward.reward->conditionType != player::EConditionType::GAME_EVENT)
                throw engine::DataError("Its rewards need the conditionType GAME_EVENT");
        }
    }
    return journey;
}

void BindGameEvents(Handlers& handlers) {
    handlers.Bind(routes.buyGameEventLevel, BuyLevel);
    handlers.Bind(routes.collectGameEventReward, CollectReward);
    handlers.Bind(routes.captureGameAction, CaptureActions);
}

}
