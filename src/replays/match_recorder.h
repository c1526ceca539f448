#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "engine/disposable.h"
#include "match/engine/match_action.h"
#include "match/records/match_replay.h"

namespace quintara::match {
struct MatchEmoteVO;
}

namespace quintara::replays {

// Records everything that can't be computed from the seeds of a match: the actions and emotes of all players. Stops
// when the match is finished or left.
class MatchRecorder : public virtual engine::Living {
public:
    void StartRecording();
    void StopRecording();
    bool IsRecording() const { return isRecording; }

    // Creates a replay of the match so far. If `result` is null, all players get a defeat.
    match::MatchReplay GenerateReplay(const match::MatchResultVO* result) const;

private:
    void RecordAction(const match::MatchAction& action);
    void OnShowEmote(const match::MatchEmoteVO& emote);
    void OnMatchFinished(const match::MatchResultVO&) { StopRecording(); }

    std::vector<match::MatchAction> recordedActions;
    std::vector<match::ReplayEmote> emotes;
    bool isRecording = false;
};

// Only bound while a match is recorded.
class MatchReplayService : public core::IService, public engine::IDisposable {
public:
    void Dispose() override { matchRecoder.StopRecording(); }

    MatchRecorder matchRecoder;
};

}
