#pragma once

#include "engine/component.h"
#include "replays/match_recorder.h"

namespace quintara::cheats {

// A developer tool for the match scene: it records any match, and `Save` writes the replay to a file.
class DebugMatchRecorder : public engine::Component {
public:
    static void Describe(engine::Description<DebugMatchRecorder>& d);
    void Save();

protected:
    void OnCreated() override { recorder.StartRecording(); }
    void OnDestroyed() override { recorder.StopRecording(); }

private:
    replays::MatchRecorder recorder;
};

}
