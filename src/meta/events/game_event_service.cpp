/*
 * Turns signals about matches, spells, damage and rewards into game actions, scores them at once
 * in the local event states and passes them on to the backend. CaptureGameAction offers an action
 * to each game event; if it counts, Report asks the updater for fresh events or, for client
 * actions, queues, stores and sends them. The queue keeps an action until its report is accepted
 * or finally refused, and SendGameActions works through it in parts. Login reloads the seen events
 * and the queue, and a change of the menu states resumes sending that had to wait.
 */
#include "meta/events/game_event_service.h"

#include <algorithm>

#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "engine/preferences.h"
#include "engine/secrets.h"
#include "match/effects/damage.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_configuration_model.h"
#include "match/players/player_signals.h"
#include "match/players/quintara_player.h"
#include "match/records/replay_source.h"
#include "match/spells/spell_cast.h"
#include "meta/events/event_pass_service.h"
#include "meta/events/event_requests.h"
#include "meta/events/event_scorers.h"
#include "meta/events/event_service.h"
#include "meta/menu/menu_states.h"
#include "meta/progression/quests/quest_signals.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/reward_definitions.h"
#include "player/user_storage_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using player::ERewardType;

static constexpr const char* storageKey = "seenGameEvents";

// A report gets no more actions than this, and a request no more reports once it has as many. So a request stays below
// the 200 actions and 64 KB that the backend accepts, and has no more reports than the 50 that it remembers.
static constexpr std::ptrdiff_t enoughActions = 50;

static core::IBrendixLogger& EventLog() { return core::Logger<GameEventService>(); }
static std::vector<SharedEvent> GameEvents() { return GetService<EventService>()->GetEvents(EEventTypes::GameEvent); }

// Draws the first report id right away, so that an action captured before anything was sent
// already has a report to belong to.
GameEventService::GameEventService()
    : updater(Bind<&GameEventService::ExecuteEventUpdate>(this)),
      nextReportId(engine::RandomHex(16)) {
    GetSignal<player::UserLoadedSignal>().AddListener(Bind<&GameEventService::OnUserLoaded>(this));
    GetSignal<match::MatchFinishedSignal>().AddListener(Bind<&GameEventService::OnMatchFinished>(this));
    GetSignal<match::SpellCastFinishedSignal>().AddListener(Bind<&GameEventService::OnSpellCast>(this));
    GetSignal<match::PlayerReceivedDamageSignal>().AddListener(Bind<&GameEventService::OnDamageReceived>(this));
    GetSignal<player::RewardsReceivedSignal>().AddListener(Bind<&GameEventService::OnRewardsReceived>(this));
    GetSignal<MapSlotRewardCollectedSignal>().AddListener(Bind<&GameEventService::OnMapRewardCollected>(this));
    GetSignal<MenuStatesChangedSignal>().AddListener(Bind<&GameEventService::OnMenuStatesChanged>(this));
}

// Forgets what was stored for events that no longer exist. The events of the login answer are already applied here.
void GameEventService::OnUserLoaded(const player::User&) {
    const auto storage = GetService<player::UserStorageService>();
    seenGameEvents = storage->GetValueList<std::string>(storageKey);
    const auto forgetIfGone = [&](const std::string& uid) {
        if (GetService<EventService>()->GetEventByUid(uid)) return false;
        // The state that the player last saw is stored under a key of its own for each event, so
        // it has to be deleted together with the entry in the list.
        storage->DeleteValue(SeenStateKey(uid));
        return true;
    };
    if (std::erase_if(seenGameEvents, forgetIfGone)) storage->SetValueList(storageKey, seenGameEvents);
    // Null stands for no single event, since the whole list may have changed.
    GetSignal<GameEventSeenSignal>().Dispatch(nullptr);
    // The key of the stored actions contains the player tag, so they can only be read once the
    // user is known.
    RestoreGameActions();
}

bool GameEventService::WasEventSeen(const Event& event) const {
    return std::ranges::count(seenGameEvents, event.uid) > 0;
}

void GameEventService::MarkEventAsSeen(const SharedEvent& event) {
    // Marking an event again neither writes to the storage nor dispatches the signal.
    if (WasEventSeen(*event)) return;
    EventLog().LogDebug("Event marked as seen: {0}", event->uid);
    seenGameEvents.push_back(event->uid);
    GetService<player::UserStorageService>()->SetValueList(storageKey, seenGameEvents);
    GetSignal<GameEventSeenSignal>().Dispatch(event);
}

int GameEventService::GetUnseenEventCount() const {
    return static_cast<int>(std::ranges::count_if(GameEvents(), [&](const auto& event) {
        // Dead events don't count, even if the player never looked at them.
        return event->state.Status() != EEventStatus::Dead && !WasEventSeen(*event);
    }));
}

int GameEventService::GetCollectableRewardCount() const {
    const bool hasPass = GetService<EventPassService>()->HasPass();
    int count = 0;
    for (const auto& event : GameEvents()) count += GameEventOf(*event)->State().GetCollectableRewardCount(hasPass);
    return count;
}

// Null for replays and the tutorial, which don't count for events. A replay has the type of the match that it shows.
static const match::GameMode* CountedMode(const match::GameMode* mode) {
    const bool counts =
        mode && mode->MatchType() != match::EMatchTypes::TutorialMatch && !mode->GetGameModule<match::IReplaySource>();
    return counts ? mode : nullptr;
}
static const match::GameMode* RunningMode() {
    return CountedMode(core::GlobalContext::GetModel<match::MatchConfigurationModel>()->gameMode.get());
}

void GameEventService::OnMatchFinished(const match::MatchResultVO& result) {
    const match::GameMode* const mode = CountedMode(result.gameMode.get());
    if (!mode) return;
    CaptureGameAction(player::GameAction::Match(mode->Id(), result.GetMatchResult(),
                                                player::LocalUser().ActiveHero().Definition().Id()));
}

void GameEventService::OnSpellCast(const match::SpellCastVO& cast) {
    // Without game events nothing could score, so the frequent signals of a match stop here before
    // the mode is looked up.
    if (GameEvents().empty() || !cast.caster->IsLocalPlayer()) return;
    const match::GameMode* const mode = RunningMode();
    if (!mode) return;
    CaptureGameAction(
        player::GameAction::Client(player::EEventClientScoringType::SpellCast, mode->Id(), cast.Spell()->Id()));
}

void GameEventService::OnDamageReceived(const match::DamageResult& damage) {
    // Damage from other sources has no spell to report. The test for null protects the access to
    // the spell's definition below.
    if (GameEvents().empty() || damage.source.type != match::EDamageSourceTypes::Spell || !damage.source.spell) return;
    const match::GameMode* const mode = RunningMode();
    if (!mode) return;
    CaptureGameAction(player::GameAction::Client(player::EEventClientScoringType::DamageDealt, mode->Id(),
                                                 damage.source.spell->SpellDefinition()->Id()));
}

// Rewards of events don't score in events.
void GameEventService::OnRewardsReceived(const std::shared_ptr<player::Reward>& reward) {
    using enum player::EConditionType;
    // Without this, collecting a reward of an event could raise the score that unlocks the next
    // one.
    if (reward->conditionType == GAME_EVENT || reward->conditionType == MESSAGE) return;
    for (const auto& [type, currency] : {std::pair(ERewardType::SOFT_CURRENCY, player::ECurrency::SOFT),
                                         std::pair(ERewardType::HARD_CURRENCY, player::ECurrency::HARD)}) {
        const int amount = reward->GetRewardAmount(type);
        // A reward of 100 soft and 5 hard currency makes two actions, one of each currency; an
        // amount of 0 makes none.
        if (amount > 0) CaptureGameAction(player::GameAction::CurrencyEarned(currency, amount));
    }
}

void GameEventService::OnMapRewardCollected(const MapSlotCollectionResult& result) {
    CaptureGameAction(player::GameAction::MapReward(result.mapReward->rewardDefinition->conditionType));
}

static int AnnounceScore(const player::GameAction& action, int scorePerAction, const ui::SharedText& description) {
    const int score = backend::rules::EventScore(scorePerAction, action.actionCount);
    EventLog().LogInfo("Game Action captured: {0} with score {1}", engine::EnumName(action.type), score);
    // A score of 0 is logged and returned, but listeners don't hear of it.
    if (score > 0) GetSignal<GameEventScoreReceivedSignal>().Dispatch({action, score, description});
    return score;
}

void GameEventService::CaptureGameAction(const player::GameAction& action) {
    bool counts = false;
    // The operator |= calls Capture for each event even after one has counted, where || would skip
    // the rest. The action is then reported once, however many events it counts for.
    for (const auto& event : GameEvents()) counts |= Capture(event, action);
    if (!counts) return;
    Report(action);
}

void GameEventService::CaptureGameAction(const SharedEvent& event, const player::GameAction& action, int scorePerAction,
                                         const ui::SharedText& description) {
    const int score = AnnounceScore(action, scorePerAction, description);
    // Passes false because this way of scoring never uses up a limitation. The action is reported
    // even if it brings no score.
    if (score > 0) UpdateEventState(event, score, false);
    Report(action);
}

void GameEventService::Report(const player::GameAction& action) {
    // Actions of other types are not sent from here, so it is enough to ask for the events that
    // the backend has updated by itself.
    if (action.type != player::EGameActionType::CLIENT) return updater.RequestUpdate(true);
    EnqueueClientAction(action);
    // Stored before sending, so that the action survives if the program ends before the answer
    // comes.
    StoreGameActions();
    SendGameActions();
}

bool GameEventService::Capture(const SharedEvent& event, const player::GameAction& action) {
    const GameEvent& gameEvent = *GameEventOf(*event);
    const GameEventDefinition& definition = gameEvent.definition;
    // Events whose limitation is not counted can score at any time; the others only while their
    // limitation is fulfilled.
    const bool canScore = !definition.limitation->IsCounted() || gameEvent.limitationHandler.IsFulfilled();
    if (event->state.Status() != EEventStatus::Running || !canScore) return false;

    bool counts = false;
    int total = 0;
    for (const GameEventScorerDefinition* scorer : definition.scorers) {
        if (!scorer->IsMetBy(action)) continue;
        // Set before the score is known, so an action that meets a scorer is reported even if it
        // adds nothing locally.
        counts = true;
        const int score = AnnounceScore(action, scorer->scoreIncrease, scorer->scoreDescription.Create());
        // If two scorers are met, each score is announced with its own description, but the
        // event's state changes only once, by the total.
        total = backend::rules::Sum(total, score);
    }
    const bool reducesLimitation = definition.limitationDecrease && definition.limitationDecrease->IsMetBy(action);
    // An action can use up the limitation without scoring, so either effect is enough to change
    // the state.
    if (total > 0 || reducesLimitation) UpdateEventState(event, total, reducesLimitation);
    return counts || reducesLimitation;
}

// RegisterUpdate makes the event ignore answers to earlier requests, which would undo this change.
void GameEventService::UpdateEventState(const SharedEvent& event, int scoreIncrease, bool reducesLimitation) {
    GameEvent& gameEvent = *GameEventOf(*event);
    // Works on a copy, which replaces the state as a whole at the end.
    SerializedGameEventState progress = gameEvent.State().Progress();
    if (scoreIncrease > 0) {
        gameEvent.userJoined = true;
        progress.score = backend::rules::Sum(progress.score, scoreIncrease);
        for (auto& member : progress.members) {
            // The player's own entry in the member list grows by the same amount as the event's
            // score, so that the two keep in step until the backend answers.
            if (member.tag == player::LocalUser().playerTag)
                member.score = backend::rules::Sum(member.score, scoreIncrease);
        }
    }
    // Brings the limitation up to the present before it is reduced. The result is stored even if
    // only the score changes.
    EventLimitationState limitation = gameEvent.limitationHandler.StateNow(gameEvent.State().LimitationState());
    if (reducesLimitation) {
        EventLog().LogInfo("Limitation decrease registered for: {0}!", event->eventId);
        limitation = gameEvent.definition.limitation->GetReducedState(limitation);
    }
    progress.limitation = limitation.CollectParameters();
    // The state is set before the signal, so listeners already read the new progress.
    gameEvent.SetState(std::move(progress));
    GetService<EventService>()->RegisterUpdate(event->uid);
    GetSignal<GameEventUpdatedSignal>().Dispatch(event);
}

void GameEventService::EnqueueClientAction(player::GameAction action) {
    // Restored actions keep the id they were stored with, so that the backend can recognise a
    // report it has already counted. New ones join the current report.
    if (action.reportId.empty()) action.reportId = nextReportId;
    for (player::GameAction& queued : gameActionQueue) {
        // A merged action adds no entry to the queue, so it doesn't count towards the size of the
        // report either.
        if (queued.TryMerge(action)) return;
    }
    gameActionQueue.push_back(std::move(action));
    const auto actionsInReport = std::ranges::count(gameActionQueue, nextReportId, &player::GameAction::reportId);
    // The 50th entry with the current id still belongs to that report; the 51st gets the new id.
    // Entries of older reports are not counted here.
    if (actionsInReport >= enoughActions) nextReportId = engine::RandomHex(16);
}

static std::string UnsentActionsKey() { return "unsentGameActions_" + player::LocalUser().playerTag; }

// Only changes the preferences in memory. The frame loop writes them within a second, so that a match never waits for
// the disk.
void GameEventService::StoreGameActions() const {
    engine::The<engine::Preferences>().SetString(UnsentActionsKey(),
                                                 engine::ToJson(ToBackendGameActions(gameActionQueue)));
}

void GameEventService::RestoreGameActions() {
    // Cleared even if nothing is stored, so that actions of a user who was logged in before are
    // not sent for this one.
    gameActionQueue.clear();
    const std::string stored = engine::The<engine::Preferences>().GetString(UnsentActionsKey(), "");
    if (stored.empty()) return;
    try {
        backend::BackendGameActionList actions;
        // Damaged text throws here, before the first action is queued, so the queue stays empty
        // and the login goes on.
        engine::FromJson(actions, stored);
        for (const auto& [type, count, parameters, reportId] : actions.value) {
            player::GameAction action{player::EGameActionType::CLIENT, count, {}, reportId};
            for (const auto& [key, value] : parameters) action.parameters[key] = value;
            EnqueueClientAction(std::move(action));
        }
        StoreGameActions();  // because actions of earlier versions have just got the id of a report
    } catch (const engine::DataError& error) {
        EventLog().LogError("The stored game actions are damaged: {0}", error.what());
    }
    SendGameActions();
}

void GameEventService::OnMenuStatesChanged() {
    // The flag is set only when sending was put off, so other changes of the menu cause no
    // requests.
    if (isWaitingForMenu) SendGameActions();
}

// The actions of one report stay together, because the backend ignores a report that it has already counted.
static std::vector<player::GameAction> FirstPart(const std::vector<player::GameAction>& actions) {
    // Takes up to 50 actions and then the rest of the last report. If 45 actions of one report are
    // followed by 15 of a second and 5 of a third, the cut at 50 falls into the second, so the end
    // moves on to 60 and the third waits. The caller makes sure that there is at least one action.
    auto end = actions.begin() + std::min(std::ssize(actions), enoughActions);
    while (end != actions.end() && end->reportId == std::prev(end)->reportId) ++end;
    return {actions.begin(), end};
}

// Sends the reports that have no answer yet, the oldest ones first. The backend may have received some of them, and
// remembers enough to count each only once.
void GameEventService::SendGameActions() {
    if (gameActionQueue.empty()) return;
    // Set anew on each call, so the flag is cleared as soon as sending is possible.
    isWaitingForMenu = !GetService<backend::NetworkService>()->CanSendMenuRequests();
    if (isWaitingForMenu) return EventLog().LogDebug("Cant send actions because not in menu. Scheduled!");
    const auto actions = FirstPart(gameActionQueue);
    const bool isLast = actions.size() == gameActionQueue.size();
    EventLog().LogDebug("Sending {0} of {1} actions.", actions.size(), gameActionQueue.size());
    // Closes the current report before it is sent. Actions captured while the request is under way
    // would otherwise get its id, and ForgetGameActions would drop them with it although they were
    // never sent.
    nextReportId = engine::RandomHex(16);
    const auto onSent = [=, this] {
        EventLog().LogDebug("Actions sent successfully!");
        ForgetGameActions(actions);
        // Each successful answer starts the next part, until the queue has been sent.
        if (!isLast) SendGameActions();
    };
    const auto onFailed = [this, actions](const std::exception& failure) {
        EventLog().LogException("GameActionCapturing", failure);
        // Repeating a finally refused report would be pointless, so it is dropped. After other
        // failures it stays in the queue with its id.
        if (backend::BackendException::IsFinalRefusal(failure)) ForgetGameActions(actions);
        // Gives null for failures that are not backend exceptions; these go on to the retry below.
        const auto* const answer = dynamic_cast<const backend::BackendException*>(&failure);
        // The next login on this device sends them again. Until then, each request would only open the same popup anew.
        if (answer && answer->httpErrorCode == backend::EHttpErrorCode::MultipleDevices) return;
        // The updater is bound to ExecuteEventUpdate, which sends the queue again as long as it
        // holds actions.
        updater.RequestUpdate(false);
    };
    CaptureGameActionRequest::SendRequest(actions, false).Done(Bind(this, onSent), Bind(this, onFailed));
    // The events in the answer would lack what is still to be sent.
    if (!isLast) GetService<EventService>()->RegisterUpdate(std::vector{EEventTypes::GameEvent});
}

void GameEventService::ForgetGameActions(const std::vector<player::GameAction>& actions) {
    // Compares report ids rather than actions, so a report leaves the queue as a whole. Reports
    // that began after the sending have other ids and stay.
    std::erase_if(gameActionQueue, [&](const player::GameAction& queued) {
        return std::ranges::count(actions, queued.reportId, &player::GameAction::reportId) > 0;
    });
    // Without storing the shorter queue, a restart would bring the answered reports back.
    StoreGameActions();
}

// Sends waiting actions instead, whose answer lists all game events, too. A plain request would reset the score of
// these actions.
void GameEventService::ExecuteEventUpdate() {
    EventLog().LogDebug("Updating game events!");
    // SendGameActions may put the sending off until the menu is open; then no events are requested
    // here either.
    if (!gameActionQueue.empty()) return SendGameActions();
    GetService<EventService>()->RequestEvents({EEventTypes::GameEvent});
}

void GameEventService::LogInfo() const {
    std::string text = "Detailed GameEvent info:\n";
    int number = 0;
    for (const auto& event : GameEvents()) {
        text += engine::Format("{0:00} ---> {1} with {2}\n", ++number, event->eventId,
                               engine::ToJson(GameEventOf(*event)->State().Progress()));
    }
    // The number is still 0 if the loop found no event, so the text doesn't end after its heading.
    if (number == 0) text += "- no events received -";
    EventLog().LogInfo(text);
}

}
