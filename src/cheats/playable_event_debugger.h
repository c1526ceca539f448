#pragma once

#include <string>
#include <vector>

#include "backend/shared/event_records.h"
#include "engine/component.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_signals.h"

namespace quintara::cheats {

// For developers: changes a running game event by cheats, or shows a made-up one, also on its way from empty to
// complete. Each new state of an event is logged.
class PlayableEventDebugger : public engine::Component {
public:
    static void Describe(engine::Description<PlayableEventDebugger>& d);

    // The event of this id, which the backend knows.
    void SelectVisibleEvent();  // or else the first that runs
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

    // A made-up event.
    void ShowMockedEvent();
    void ShowMockedEventInstantly();
    void MultiMock();  // plays it through a series of states

    // Evenly spread from no progress to all, with old ones in between, which the event's screens have to bear.
    std::vector<meta::SerializedGameEventState> GenerateStates(const meta::GameEvent& gameEvent) const;

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    meta::SharedEvent FindEvent() const;  // null, with a line in the log, when it is none that runs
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
    int RewardLevel = 0, RewardIndex = 0;  // to collect; both count from 0
    meta::EGameActionType ScoringType = meta::EGameActionType::MATCH;
    std::string ScoringParams;  // "key=value;key=value"

    const meta::GameEventDefinition* EventDefinition = nullptr;  // of the made-up event; at first that of any
    int Tier = 0;
    std::string State;  // the JSON of a SerializedGameEventState; empty: no progress
    int ScheduleTime = 0, RunningTime = 3600, FinishedTime = 7200;  // until it starts, ends and is gone, in seconds
    bool OpenOnStart = false, DisableTransition = false;
    float MultiUpdateDelay = 4;  // in seconds
    int MultiUpdateCompletionSteps = 4, AddedRandomOldStates = 0;

    engine::RoutineHandle series;
};

}
