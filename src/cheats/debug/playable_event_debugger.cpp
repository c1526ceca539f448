/*
 * Works on real and on simulated game events. The methods for real ones mostly look the event up
 * with FindEvent, and several then send a cheat request whose answer is passed to the event
 * service. The simulated ones build an event from the fields with MakeMock and open the dialog on
 * it. MultiMock goes further: GenerateStates computes a list of states, and the PlayStates routine
 * applies them one after another and dispatches the update signal, which the listener from
 * OnStarted logs. `series` is the handle of that routine; ShowEvent and MakeMock stop it, so an
 * old series doesn't run on behind a new dialog.
 */
#include "cheats/debug/playable_event_debugger.h"

#include <algorithm>
#include <sstream>

#include "backend/requests/settings_requests.h"
#include "backend/shared/rules.h"
#include "cheats/random_between.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/game_event_purchases.h"
#include "meta/events/game_event_service.h"
#include "meta/events/view/event_dialog.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using meta::EEventTypes;
using meta::SerializedGameEventState;

static core::IBrendixLogger& EventLog() { return core::Logger<PlayableEventDebugger>(); }
static void LogEventFailure(const std::exception& failure) { EventLog().LogException("Game event", failure); }

static void LogEvent(const meta::SharedEvent& event) {
    EventLog().LogInfo("{0}: {1}", event->eventId, engine::ToJson(meta::GameEventOf(*event)->State().Progress()));
}

void PlayableEventDebugger::Describe(engine::Description<PlayableEventDebugger>& d) {
    using D = PlayableEventDebugger;
    d.Base<Component>()
        .Fields<&D::EventId, &D::Score, &D::IsPurchasedScore, &D::RewardLevel, &D::RewardIndex>()
        .Fields<&D::ScoringType, &D::ScoringParams, &D::EventDefinition, &D::Tier, &D::State>()
        .Fields<&D::ScheduleTime, &D::RunningTime, &D::FinishedTime, &D::OpenOnStart, &D::DisableTransition>()
        .Fields<&D::MultiUpdateDelay, &D::MultiUpdateCompletionSteps, &D::AddedRandomOldStates>()
        .Call<&D::SelectVisibleEvent>("SelectVisibleEvent")
        .Call<&D::RequestEvents>("RequestEvents")
        .Call<&D::ShowEvent>("ShowEvent")
        .Call<&D::IncreaseScore>("IncreaseScore")
        .Call<&D::ScoreFail>("ScoreFail")
        .Call<&D::CaptureAction>("CaptureAction")
        .Call<&D::ResetRewards>("ResetRewards")
        .Call<&D::UnlockLevel>("UnlockLevel")
        .Call<&D::CollectReward>("CollectReward")
        .Call<&D::OverrideStatus>("OverrideStatus")
        .Call<&D::TriggerScoreSignal>("TriggerScoreSignal")
        .Call<&D::ShowMockedEvent>("ShowMockedEvent")
        .Call<&D::ShowMockedEventInstantly>("ShowMockedEventInstantly")
        .Call<&D::MultiMock>("MultiMock");
}

void PlayableEventDebugger::OnCreated() {
    const auto& definitions = player::Database().gameEventDatabase->definitions;
    // A definition that was chosen by hand is kept.
    if (!EventDefinition && !definitions.empty()) EventDefinition = definitions.front();
}

void PlayableEventDebugger::OnStarted() {
    GetSignal<meta::GameEventUpdatedSignal>().AddListener(engine::Bind(this, &LogEvent));
    GetSignal<meta::GameEventEndedSignal>().AddListener(engine::Bind(
        this, [](const meta::SharedEvent& event) { EventLog().LogInfo("{0} has ended", event->eventId); }));
    // The listener hears of later updates, so the events that exist already are logged here once.
    for (const auto& event : GetService<meta::EventService>()->GetEvents(EEventTypes::GameEvent)) LogEvent(event);
    if (OpenOnStart) StartRoutine(ShowOnStart());
}

engine::Routine PlayableEventDebugger::ShowOnStart() {
    co_await engine::Seconds(0.5f);
    ShowMockedEvent();
}

meta::SharedEvent PlayableEventDebugger::FindEvent() const {
    const auto event = GetService<meta::EventService>()->GetEventByEventId(EventId);
    // An event of another kind counts as not found. Callers can therefore dereference GameEventOf
    // after testing the result for null.
    if (event && meta::GameEventOf(*event)) return event;
    EventLog().LogWarning("There is no game event '{0}'", EventId);
    return nullptr;
}

void PlayableEventDebugger::SelectVisibleEvent() {
    auto candidates = GetService<meta::EventService>()->GetEvents(EEventTypes::GameEvent);
    std::erase_if(candidates, [](const auto& event) { return event->state.Status() != meta::EEventStatus::Running; });
    const auto viewed = GetService<meta::GameEventService>()->lastViewedEvent;
    // The last viewed event replaces the running candidates, whatever its own status is. With
    // neither, `EventId` keeps its value, and the events are requested all the same.
    if (viewed) candidates = {viewed};
    if (!candidates.empty()) EventId = candidates.front()->eventId;
    RequestEvents();
}

void PlayableEventDebugger::RequestEvents() {
    GetService<meta::EventService>()->RequestEvents({EEventTypes::GameEvent});
}

void PlayableEventDebugger::ShowEvent() {
    StopRoutine(series);
    if (const auto event = FindEvent()) {
        ui::OpenDialog(std::make_shared<meta::EventDialogContext>(event, DisableTransition));
    }
}

// The answer is either the changed event or the list of all events.
template<class Answer> void PlayableEventDebugger::SendEventCheat(const std::string& code,
                                                                  const std::vector<engine::FormatArgument>& parameters,
                                                                  const char* success) const {
    // Callers must have checked that FindEvent succeeds, because its result is dereferenced here.
    // The update is registered before the request is sent, and the lambda keeps the handle to pass
    // it on together with the answer.
    const auto handle = GetService<meta::EventService>()->RegisterUpdate(FindEvent()->uid);
    const auto apply = [handle, success](const Answer& answer) {
        // Decided at compile time, since the two answer types have different members: the list
        // keeps its events in `value`, while a single event is passed on whole.
        if constexpr (std::is_same_v<Answer, backend::BackendEvent>)
            GetService<meta::EventService>()->CreateOrUpdateEvent(handle, answer);
        else
            GetService<meta::EventService>()->UpdateEventList(handle, answer.value);
        EventLog().LogInfo(success);
    };
    backend::CheatBackendRequest::SendRequest<Answer>(code, parameters).Done(apply, &LogEventFailure);
}

void PlayableEventDebugger::IncreaseScore() {
    // Zero and negative scores are refused before the local state changes or a request is sent.
    if (Score < 1) return EventLog().LogError("Invalid score!");
    const auto event = FindEvent();
    if (!event) return;
    meta::GameEvent& gameEvent = *meta::GameEventOf(*event);
    // Changes a copy of the progress and sets it as a whole, so the new score is there before the
    // backend answers. The event's score and the local player's entry among the members are raised
    // by the same amount; the other members stay as they are.
    SerializedGameEventState progress = gameEvent.State().Progress();
    progress.score = backend::rules::Sum(progress.score, Score);
    for (auto& member : progress.members) {
        if (member.tag == player::LocalUser().playerTag) member.score = backend::rules::Sum(member.score, Score);
    }
    gameEvent.SetState(std::move(progress));
    // No update signal is dispatched here, so the new progress is logged directly.
    LogEvent(event);
    SendEventCheat<backend::BackendEvent>("increaseEventScore", {EventId, Score, IsPurchasedScore}, "Score updated!");
}

void PlayableEventDebugger::ScoreFail() {
    if (FindEvent()) SendEventCheat<backend::BackendEvent>("registerEventScoreFail", {EventId}, "Event updated!");
}
// The request carries the action and its parameters but no event id. `EventId` must still name a
// known event, because the update is registered under the uid of that event.
void PlayableEventDebugger::CaptureAction() {
    if (!FindEvent()) return;
    SendEventCheat<backend::BackendEventList>("captureGameAction", {ScoringType, ScoringParams},
                                              "Game action captured!");
}
void PlayableEventDebugger::ResetRewards() {
    if (FindEvent()) SendEventCheat<backend::BackendEventList>("resetEventRewards", {EventId}, "Rewards reset done.");
}

void PlayableEventDebugger::UnlockLevel() {
    const auto event = FindEvent();
    if (!event) return;
    const auto* const level = meta::GameEventOf(*event)->State().GetUpcomingLevel(false);
    if (!level) return EventLog().LogWarning("All levels already unlocked!");
    meta::BuyUpcomingLevel(*event, *level->definition, true)
        .Done([] { EventLog().LogInfo("Level unlocked!"); }, &LogEventFailure);
}

void PlayableEventDebugger::CollectReward() {
    const auto event = FindEvent();
    if (!event) return;
    const auto show = [](const std::shared_ptr<player::Reward>& reward) {
        const auto context = std::make_shared<meta::RewardsDialogContext>();
        // The dialog takes its reward from a promise. The reward is known by now, so the promise
        // is resolved before the dialog opens.
        context->rewardPromise.Resolve(reward);
        ui::OpenDialog(context);
    };
    meta::CollectGameEventReward(*event, {RewardLevel, RewardIndex}, true).Done(show, &LogEventFailure);
}

void PlayableEventDebugger::OverrideStatus() {
    const auto event = FindEvent();
    // Replaces the times in the local event; this method sends no request.
    if (event) event->state.SetData(ScheduleTime, RunningTime, FinishedTime);
}

// Dispatches the signal straight from the fields, without looking up `EventId` or changing the
// progress of an event.
void PlayableEventDebugger::TriggerScoreSignal() {
    player::GameAction action{ScoringType, Score, {}};
    std::istringstream pairs(ScoringParams);
    for (std::string pair; std::getline(pairs, pair, ';');) {
        // Splits at the first '='. For "a=1;b" the first pair gives the key "a" with the value
        // "1". The second has no '=', so the position is capped to its length 1: the key is "b"
        // and the value is empty. The other cap is needed because substr throws if it starts
        // beyond the end. A repeated key keeps its last value.
        const std::size_t equals = std::min(pair.find('='), pair.size());
        action.parameters[pair.substr(0, equals)] = pair.substr(std::min(equals + 1, pair.size()));
    }
    GetSignal<meta::GameEventScoreReceivedSignal>().Dispatch({action, Score, ui::FixedLocalizedText("Cheap cheat!")});
}

// Builds a new event on each call from the current fields. The event isn't added to the event
// service here; MultiMock does that itself. The running series is stopped first, as it would go on
// dispatching updates for the earlier event.
meta::SharedEvent PlayableEventDebugger::MakeMock() {
    StopRoutine(series);
    const auto gameEvent = std::make_shared<meta::GameEvent>(*engine::Ref(EventDefinition), Tier);
    SerializedGameEventState progress;
    if (!State.empty()) engine::FromJson(progress, State);
    gameEvent->SetState(std::move(progress));
    const auto event = std::make_shared<meta::Event>("dummdummdumm", "dummy", EEventTypes::GameEvent, true, gameEvent);
    event->state.SetData(ScheduleTime, RunningTime, FinishedTime);
    return event;
}

void PlayableEventDebugger::ShowMock(bool disableTransition) {
    ui::OpenDialog(std::make_shared<meta::EventDialogContext>(MakeMock(), disableTransition));
}
void PlayableEventDebugger::ShowMockedEvent() { ShowMock(false); }
void PlayableEventDebugger::ShowMockedEventInstantly() { ShowMock(true); }

void PlayableEventDebugger::MultiMock() {
    const auto event = MakeMock();
    // The states are computed from the fresh mock before PlayStates changes it, because they copy
    // its collected rewards.
    auto states = GenerateStates(*meta::GameEventOf(*event));
    GetService<meta::EventService>()->AddEvent(event);
    ui::OpenDialog(std::make_shared<meta::EventDialogContext>(event, true));
    // The handle is kept so that the next mock or ShowEvent can stop the series.
    series = StartRoutine(PlayStates(event, std::move(states)));
}

// Derives a state from a completion between 0 and 1. The count that is left falls as the score
// rises: with a maximum of 10 and a total score of 200, a completion of 0.5 gives 5 left and a
// score of 100. Fractions are cut off. The collected rewards stay those of the given event.
static SerializedGameEventState StateAt(const meta::GameEvent& gameEvent, float completion) {
    const auto& limitation = *gameEvent.definition.limitation;
    const int left = static_cast<int>(static_cast<float>(limitation.maxCount) * (1 - completion));
    SerializedGameEventState state;
    state.score = static_cast<int>(static_cast<float>(gameEvent.journey->GetTotalScore()) * completion);
    state.limitation = meta::EventLimitationState{limitation.limitationType, left, 0}.CollectParameters();
    state.collectedRewards = gameEvent.State().Progress().collectedRewards;
    return state;
}

std::vector<SerializedGameEventState> PlayableEventDebugger::GenerateStates(const meta::GameEvent& gameEvent) const {
    std::vector<SerializedGameEventState> states;
    const int last = MultiUpdateCompletionSteps - 1;
    for (int i = 0; i <= last; ++i) {
        // The default of 4 steps makes `last` 3, so the completions are 0, 1/3, 2/3 and 1. A
        // single step would divide by zero and is taken as complete instead. With zero steps or
        // fewer the loop doesn't run and the list stays empty.
        states.push_back(StateAt(gameEvent, last == 0 ? 1 : static_cast<float>(i) / static_cast<float>(last)));
    }
    for (int i = 0; i < AddedRandomOldStates && !states.empty(); ++i) {
        const int end = static_cast<int>(states.size()) - 1;
        // Inserts a state of 5% completion before an existing one. With 4 states the range is 1 to
        // 3, so the first state stays first and the complete one stays last. `end` is computed
        // anew as the list grows. If there is just one state, the range shrinks to 0 and the old
        // state goes before it.
        states.insert(states.begin() + RandomBetween(std::min(1, end), end), StateAt(gameEvent, 0.05f));
    }
    return states;
}

static std::string DescribeLevels(const meta::GameEventState& state) {
    std::string text;
    // Levels are numbered from 1 here but rewards from 0. What is logged as level 1 with reward 0
    // is collected with `RewardLevel` 0 and `RewardIndex` 0.
    for (int number = 1; const auto& level : state.GetLevels()) {
        text += engine::Format("\nLevel {0}: ({1}/{2}:{3}) - Rewards -->", number++, level.reachedScore,
                               level.definition->requiredScore, level.state);
        for (int index = 0; const auto reward : level.rewards) text += engine::Format(" ({0}:{1})", index++, reward);
    }
    return text;
}

// Both parameters are taken by value, because the routine lives on after the call that started it
// and needs them after each wait.
engine::Routine PlayableEventDebugger::PlayStates(meta::SharedEvent event,
                                                  std::vector<SerializedGameEventState> states) {
    for (std::size_t i = 0; i < states.size(); ++i) {
        meta::GameEvent& gameEvent = *meta::GameEventOf(*event);
        // At least 1, because the percentage below divides by it.
        const int total = std::max(gameEvent.journey->GetTotalScore(), 1);
        gameEvent.SetState(states[i]);
        // Dispatched after SetState, so that the listeners read the new state from the event.
        GetSignal<meta::GameEventUpdatedSignal>().Dispatch(event);
        EventLog().LogInfo("[{0}/{1}] Transition update to {2}% completion:\nScore={3}/{4}{5}", i + 1, states.size(),
                           100 * states[i].score / total, states[i].score, total, DescribeLevels(gameEvent.State()));
        co_await engine::Seconds(MultiUpdateDelay);
    }
}

}
