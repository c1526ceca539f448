#pragma once

#include <string>
#include <vector>

#include "backend/shared/event_records.h"
#include "engine/component.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_signals.h"

namespace quintara::cheats {

// A developer tool that changes a running game event by cheats, or shows a simulated event, also with increasing
// progress. Each new state of an event is logged.
class PlayableEventDebugger : public engine::Component {
public:
    static void Describe(engine::Description<PlayableEventDebugger>& d);

    // These use the event with the id `EventId`, which the backend must know.
    void SelectVisibleEvent();  // the event that was viewed last, or else the first running one
    void RequestEvents();
    void ShowEvent();
    void IncreaseScore();
    void ScoreFail();
    void CaptureAction();
    void ResetRewards();
    void UnlockLevel();
    void CollectReward();
    void OverrideStatus();
    void TriggerScoreSignal();

    // These use a simulated event.
    void ShowMockedEvent();
    void ShowMockedEventInstantly();
    void MultiMock();  // shows a series of states

    // Returns states from no progress to complete, in equal steps, with some outdated states in between, which the
    // screens must tolerate.
    std::vector<meta::SerializedGameEventState> GenerateStates(const meta::GameEvent& gameEvent) const;

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    meta::SharedEvent FindEvent() const;  // returns null and logs it if no such event is running
    template<class Answer> void SendEventCheat(const std::string& code,
                                               const std::vector<engine::FormatArgument>& parameters,
                                               const char* success) const;

    meta::SharedEvent MakeMock();
    void ShowMock(bool disableTransition);
    engine::Routine ShowOnStart();
    engine::Routine PlayStates(meta::SharedEvent event, std::vector<meta::SerializedGameEventState> states);

    std::string EventId;
    int Score = 10;
    bool IsPurchasedScore = false;
    int RewardLevel = 0, RewardIndex = 0;  // for collecting; both start with 0
    player::EGameActionType ScoringType = player::EGameActionType::MATCH;
    std::string ScoringParams;  // "key=value;key=value"

    const meta::GameEventDefinition* EventDefinition = nullptr;  // for the simulated event; initially that of any event
    int Tier = 0;
    std::string State;  // the JSON of a SerializedGameEventState; empty: no progress
    int ScheduleTime = 0, RunningTime = 3600, FinishedTime = 7200;  // seconds until it starts, ends and disappears
    bool OpenOnStart = false, DisableTransition = false;
    float MultiUpdateDelay = 4;  // in seconds
    int MultiUpdateCompletionSteps = 4, AddedRandomOldStates = 0;

    engine::RoutineHandle series;
};

}
