#pragma once

#include <functional>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"

namespace quintara::toolbox {

// Plays routines one after another. They run on this component.
class RoutineSequencer : public engine::Component {
public:
    static void Describe(engine::Description<RoutineSequencer>& d);

    void AddToSequence(std::function<engine::Routine()> factory) { sequence.push_back(std::move(factory)); }
    void ClearSequence() { sequence.clear(); }
    int SequenceLength() const { return static_cast<int>(sequence.size()); }
    void SetFinishedCallback(engine::Callback<> callback) { finishedCallback = std::move(callback); }

    void Play();  // starts at the first routine; an inactive component starts when it is enabled
    void Stop();  // does not call the finished callback
    bool IsPlaying() const { return playing > 0; }

protected:
    void OnEnabled() override;

private:
    engine::Routine PlaySequence();

    std::vector<std::function<engine::Routine()>> sequence;
    engine::Callback<> finishedCallback;
    bool playOnEnable = false;
    int playing = 0;  // the number of running sequences; the callback of one may start the next
};

}
