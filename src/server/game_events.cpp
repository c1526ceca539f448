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
#include "server/offers.h"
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

constexpr int maxActionCount = 1000;        // for each kind of spell, in one report
constexpr int lateActionSeconds = 10 * 60;  // accepts spells from matches that began before the end of the event
constexpr std::int64_t listedMembers = 50, keptRounds = 52;

const GameEventDefinition& DefinitionOf(const player::GameDatabase& database, const Entry& entry) {
    const int id = meta::StringPairStorage(entry.parameters).Get("definitionId", 0);
    const auto* const definition = database.gameEventDatabase ? database.gameEventDatabase->GetDefinition(id) : nullptr;
    if (!definition || !definition->appearance || !definition->limitation || !definition->rewardJourney) {
        throw engine::DataError("There is no complete game event " + std::to_string(id));
    }
    return *definition;
}

// The name under which `event_scores` has what a team keeps from its former members. Empty for teams that keep nothing.
std::string TeamOf(const Account& account, ETeamType type) {
    if (type == ETeamType::CLAN) return account.clan.tag;
    return type == ETeamType::LOCAL ? account.identity.country : "";
}

// One player's participation in one round of a game event.
class PlayedEvent {
public:
    PlayedEvent(Call& call, Account& account, const Entry& entry, const std::string& uid)
        : call(call),
          account(account),
          entry(entry),
          uid(uid),
          definition(DefinitionOf(call.database, entry)),
          progress(FindOrAddProgress()),
          journey(definition.rewardJourney->BuildJourney(progress.tier)) {}

    GameEventState State() const { return {journey, *definition.limitation, Progress()}; }
    SerializedGameEventState Progress() const;

    bool CanScore() const { return !definition.limitation->IsCounted() || progress.left > 0; }
    void AddScore(int score);
    void ReduceLimitation();

    Call& call;
    Account& account;
    const Entry& entry;
    const std::string uid;
    const GameEventDefinition& definition;
    EventProgress& progress;
    const std::shared_ptr<const meta::RewardJourney> journey;

private:
    EventProgress& FindOrAddProgress();
    void WriteTeam(SerializedGameEventState& state) const;
};

// The tier is fixed at the first call, so that prices and rewards don't change during the event.
EventProgress& PlayedEvent::FindOrAddProgress() {
    const auto [found, isNew] = account.gameEvents.try_emplace(uid);
    if (isNew) {
        found->second = {
            .eventId = entry.eventId, .tier = AreaOf(call, account).areaIndex, .left = definition.limitation->maxCount};
    }
    EventProgress& own = found->second;
    const auto& limitation = *definition.limitation;
    while (own.nextLifeAt && IsOver(call, *own.nextLifeAt)) {
        *own.nextLifeAt += std::max(limitation.regenDurationInSeconds, 1);
        if (++own.left >= limitation.maxCount) own.nextLifeAt.reset();
    }
    return own;
}

void PlayedEvent::AddScore(int score) {
    progress.score = rules::Sum(progress.score, score);
    if (definition.teamType == ETeamType::PLAYER) return;
    call.store.Run(
        "INSERT INTO event_scores (event, account, score) VALUES (?, ?, ?)"
        " ON CONFLICT DO UPDATE SET score = score + excluded.score",
        {uid, account.id, score});
}

void PlayedEvent::ReduceLimitation() {
    const auto& limitation = *definition.limitation;
    if (!limitation.IsCounted() || progress.left == 0) return;
    --progress.left;
    const bool comesBack = limitation.limitationType == meta::EEventLimitationType::LIVES;
    if (comesBack && !progress.nextLifeAt) progress.nextLifeAt = call.now + limitation.regenDurationInSeconds;
}

SerializedGameEventState PlayedEvent::Progress() const {
    SerializedGameEventState state{.score = progress.score, .collectedRewards = progress.collectedRewards};
    const bool hasPlayedToday = progress.lastLoginAt / daySeconds == call.now / daySeconds;
    const int untilTomorrow = static_cast<int>(daySeconds - call.now % daySeconds);
    const bool isDaily = definition.limitation->limitationType == meta::EEventLimitationType::DAILY;
    state.limitation =
        meta::EventLimitationState{definition.limitation->limitationType, progress.left,
                                   isDaily ? (hasPlayedToday ? untilTomorrow : 0)
                                           : (progress.nextLifeAt ? TimeLeft(call, *progress.nextLifeAt) : 0)}
            .CollectParameters();
    if (definition.teamType != ETeamType::PLAYER)
        WriteTeam(state);
    else if (progress.score > 0)
        state.members = {{account.tag, account.identity.name, progress.score}};
    return state;
}

void PlayedEvent::WriteTeam(SerializedGameEventState& state) const {
    const std::int64_t left =
        call.store
            .Run("SELECT coalesce(sum(score), 0) FROM event_scores WHERE event = ? AND account = ?",
                 {uid, TeamOf(account, definition.teamType)})[0]
            .Number(0);
    std::int64_t total = left;
    int ownScore = 0, ownRank = 0, banned = 0;  // banned players score for the team, but are not listed
    for (const Store::Row& row :
         call.store.Run("SELECT tag, json_extract(document, '$.identity.name'), place.score, total, rank,"
                        " document ->> '$.identity.isBanned' FROM"
                        " (SELECT account, event_scores.score, sum(event_scores.score) OVER () AS total,"
                        " row_number() OVER (ORDER BY event_scores.score DESC, tag) AS rank"
                        " FROM event_scores JOIN accounts ON id = account"
                        " WHERE event = ?1 AND (tag = ?2 OR ?3 = 'GLOBAL' OR (?3 = 'LOCAL' AND country = ?6)"
                        " OR (?3 = 'CLAN' AND clan = ?4 AND clan != '')"
                        " OR (?3 = 'FRIENDS' AND tag IN (SELECT friend FROM friends WHERE player = ?2)))) AS place"
                        " JOIN accounts ON id = account WHERE rank <= ?5 OR tag = ?2",
                        {uid, account.tag, engine::EnumName(definition.teamType), account.clan.tag, listedMembers,
                         account.identity.country})) {
        total = left + row.Number(3);
        if (row.Text(0) == account.tag) {
            ownScore = rules::Saturated(row.Number(2));
            ownRank = static_cast<int>(row.Number(4));
        } else if (row.Number(5)) {
            ++banned;
        } else {
            state.members.push_back({row.Text(0), row.Text(1), rules::Saturated(row.Number(2))});
        }
    }
    if (ownScore > 0) state.members.push_back({account.tag, account.identity.name, ownScore, ownRank - banned});
    state.score = std::max(progress.score, rules::Saturated(total));
}

std::optional<Round> FindGameEvent(const Call& call, const Account& account, const Entry& entry) {
    if (entry.eventType != "GameEvent" || !SeesEvent(call, account, entry)) return std::nullopt;
    return FindRound(entry, call.now);
}

// Team scores are kept for some rounds, so that players can still collect their rewards.
void DropOldScores(Call& call, const Round& round) {
    call.store.Run("DELETE FROM event_scores WHERE event = ?", {RoundUid(*round.entry, round.number - keptRounds)});
}

// Refuses the request unless the event has started and is still visible.
Round RequireStarted(const Call& call, const std::string& eventId) {
    const Entry* const entry = FindEntry(eventId);
    Require(entry, EBackendErrorCode::NotExisting);
    const auto round = FindGameEvent(call, call.Caller(), *entry);
    Require(round && round->startsAt <= call.now, EBackendErrorCode::TimedOut);
    return *round;
}

decltype(routes.buyGameEventLevel)::Answer BuyLevel(Call& call, const StringIntPair& body) {
    Account& account = call.Caller();
    const Round round = RequireStarted(call, body.valueOne);
    PlayedEvent event(call, account, *round.entry, round.uid);
    Require(round.IsRunning(call.now) ? event.journey->purchasableWhileRunning
                                      : event.journey->purchasableWhileFinished);
    const GameEventState state = event.State();
    const auto* const upcoming = state.GetUpcomingLevel(false);
    Require(upcoming && upcoming->definition->index == body.valueTwo);
    Spend(account, player::ERewardType::HARD_CURRENCY, upcoming->definition->purchasePrice);
    event.AddScore(upcoming->definition->totalRequiredScore - state.ReachedScore());
    return {ToBackendUser(call, account), ToGameEvent(call, account, round)};
}

bool HasPass(const Call& call, const Account& account) { return account.wallet.eventPassEndsAt > call.now; }

decltype(routes.collectGameEventReward)::Answer CollectReward(
    Call& call, const decltype(routes.collectGameEventReward)::Body& body) {
    Account& account = call.Caller();
    const Round round = RequireStarted(call, body.valueOne);
    const player::RewardId id{body.valueTwo, body.valueThree};
    PlayedEvent event(call, account, *round.entry, round.uid);
    Require(event.State().GetRewardState(id) == EEventRewardState::Collectable);
    const meta::EventReward& reward = *event.journey->GetReward(id);
    Require(!reward.requiresPass || HasPass(call, account));
    event.progress.collectedRewards.push_back(id);
    auto result = Grant(call, account, *reward.reward);
    return {ToGameEvent(call, account, round), std::move(result)};
}

// Only accepts spells, because the server counts all other actions itself.
BackendEventList CaptureActions(Call& call, const BackendGameActionList& body) {
    for (const BackendGameAction& record : body.value) {
        Require(record.type == engine::EnumName(EGameActionType::CLIENT));
        Require(record.actionCount > 0 && record.actionCount <= maxActionCount);
        GameAction action{EGameActionType::CLIENT, record.actionCount};
        for (const auto& [key, value] : record.parameters) action.parameters[key] = value;
        ScoreAction(call, call.Caller(), action);
    }
    return {RunningEvents(call, {"GameEvent"})};
}

std::vector<const meta::EventReward*> OpenRewards(const PlayedEvent& event) {
    const GameEventState state = event.State();
    std::vector<const meta::EventReward*> open;
    for (const auto& level : event.journey->levels) {
        for (const meta::EventReward& reward : level.rewards) {
            const bool isOpen = state.GetRewardState(reward.id) == EEventRewardState::Collectable;
            if (isOpen && (!reward.requiresPass || HasPass(event.call, event.account))) open.push_back(&reward);
        }
    }
    return open;
}

bool HasGone(const Call& call, const Entry& entry, const std::string& uid) {
    const auto round = FindRound(entry, call.now);
    return !round || round->uid != uid;
}

}

bool SeesEvent(const Call& call, const Account& account, const Entry& entry) {
    return AreaOf(call, account).areaIndex >= entry.firstArea;
}

BackendEvent ToGameEvent(Call& call, Account& account, const Round& round) {
    const PlayedEvent event(call, account, *round.entry, round.uid);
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
    record.customParams.push_back({"state", engine::ToJson(event.Progress())});
    return record;
}

// The game reports spells after the match, when the event may have ended, or the player may have lost his last life.
void ScoreAction(Call& call, Account& account, const GameAction& action) {
    const bool mayBeLate = action.type == EGameActionType::CLIENT;
    for (const Entry& entry : Schedule().entries) {
        const auto round = FindGameEvent(call, account, entry);
        if (!round || !(round->IsRunning(call.now) || (mayBeLate && round->IsRunning(call.now - lateActionSeconds))))
            continue;
        PlayedEvent event(call, account, entry, round->uid);
        if (action.type == EGameActionType::LOGIN) {
            const Moment last = std::exchange(event.progress.lastLoginAt, call.now);
            if (last / daySeconds == call.now / daySeconds) continue;
        }
        if (!mayBeLate && !event.CanScore()) continue;
        int score = 0;
        for (const auto* scorer : event.definition.scorers) {
            if (scorer->IsMetBy(action))
                score = rules::Sum(score, rules::EventScore(scorer->scoreIncrease, action.actionCount));
        }
        if (score > 0) {
            event.AddScore(score);
            DropOldScores(call, *round);
        }
        const auto* const decrease = event.definition.limitationDecrease;
        if (decrease && decrease->IsMetBy(action)) event.ReduceLimitation();
    }
}

bool PayEventMessage(Call& call, Account& account, const std::string& uid, BackendRewardResult& result) {
    const auto progress = account.gameEvents.find(uid);
    if (progress == account.gameEvents.end()) return false;
    const Entry* const entry = FindEntry(progress->second.eventId);
    Require(entry && HasGone(call, *entry, uid));
    const PlayedEvent event(call, account, *entry, uid);
    for (const meta::EventReward* reward : OpenRewards(event)) Grant(call, account, *reward->reward, result);
    account.gameEvents.erase(progress);
    return true;
}

std::vector<BackendUserMessage> EventMessages(Call& call, Account& account) {
    std::vector<BackendUserMessage> messages;
    std::vector<std::string> done;
    for (const auto& [uid, progress] : account.gameEvents) {
        const Entry* const entry = FindEntry(progress.eventId);
        if (entry && !HasGone(call, *entry, uid)) continue;
        if (!entry || OpenRewards(PlayedEvent(call, account, *entry, uid)).empty()) {
            done.push_back(uid);
            continue;
        }
        messages.push_back({.messageId = uid,
                            .messageType = "GameEventReward",
                            .customParams = {{"definitionId", entry->parameters.at("definitionId")}}});
    }
    for (const std::string& uid : done) account.gameEvents.erase(uid);
    return messages;
}

void LeaveEventTeams(Call& call, Account& account, ETeamType type) {
    for (const Entry& entry : Schedule().entries) {
        if (entry.eventType != "GameEvent" || DefinitionOf(call.database, entry).teamType != type) continue;
        // A player who has not started the game since the event was announced has no progress in it yet.
        if (const auto round = FindGameEvent(call, account, entry)) PlayedEvent(call, account, entry, round->uid);
        for (auto& [uid, progress] : account.gameEvents) {
            if (progress.eventId != entry.eventId) continue;
            progress.score = PlayedEvent(call, account, entry, uid).State().ReachedScore();
        }
        const std::string team = TeamOf(account, type), rounds = entry.eventId + "-*";
        if (team.empty()) continue;
        call.store.Run(
            "INSERT INTO event_scores (event, account, score)"
            " SELECT event, ?, score FROM event_scores WHERE account = ? AND event GLOB ?"
            " ON CONFLICT DO UPDATE SET score = score + excluded.score",
            {team, account.id, rounds});
        call.store.Run("DELETE FROM event_scores WHERE account = ? AND event GLOB ?", {account.id, rounds});
    }
}

BackendEvent RaiseEventScore(Call& call, const std::string& eventId, int score) {
    const Round round = RequireStarted(call, eventId);
    PlayedEvent(call, call.Caller(), *round.entry, round.uid).AddScore(score);
    return ToGameEvent(call, call.Caller(), round);
}

BackendEvent LoseInEvent(Call& call, const std::string& eventId) {
    const Round round = RequireStarted(call, eventId);
    PlayedEvent(call, call.Caller(), *round.entry, round.uid).ReduceLimitation();
    return ToGameEvent(call, call.Caller(), round);
}

void ResetEventRewards(Call& call, const std::string& eventId) {
    const Round round = RequireStarted(call, eventId);
    PlayedEvent(call, call.Caller(), *round.entry, round.uid).progress.collectedRewards.clear();
}

void ForgetGameEvents(Call& call, Account& account) {
    account.gameEvents.clear();
    call.store.Run("DELETE FROM event_scores WHERE account = ?", {account.id});
}

void CheckGameEvent(const player::GameDatabase& database, const player::AreaDefinition& area, const Entry& entry) {
    const GameEventDefinition& definition = DefinitionOf(database, entry);
    const auto journey = definition.rewardJourney->BuildJourney(area.areaIndex);
    if (journey->levels.empty()) throw engine::DataError("Its reward journey has no level");
    for (const auto& level : journey->levels) {
        if (level.requiredScore <= 0) throw engine::DataError("Each level needs a requiredScore");
        for (const auto& reward : level.rewards) {
            if (!reward.reward) throw engine::DataError("A tier of its rewards has none");
            if (reward.reward->conditionType != player::EConditionType::GAME_EVENT)
                throw engine::DataError("Its rewards need the conditionType GAME_EVENT");
        }
    }
    CheckLevelPrices(database, area, *journey);
}

void BindGameEvents(Handlers& handlers) {
    handlers.Bind(routes.buyGameEventLevel, BuyLevel);
    handlers.Bind(routes.collectGameEventReward, CollectReward);
    handlers.Bind(routes.captureGameAction, CaptureActions);
}

}
