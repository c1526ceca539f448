/*
 * Runs the stored factories in order, each as a routine that must finish before the next starts.
 * Play and Stop first end whatever runs on this component, including the current step.
 */
#include "toolbox/routines/routine_sequencer.h"

#include <utility>

namespace quintara::toolbox {

namespace {

// Counts a running sequence. It is a local variable of the routine, so it is destroyed however the routine ends.
class Counted {
public:
    explicit Counted(int& count) : count(++count) {}
    Counted(const Counted&) = delete;
    ~Counted() { --count; }

private:
    int& count;
};

}

void RoutineSequencer::Describe(engine::Description<RoutineSequencer>& d) { d.Base<Component>(); }

void RoutineSequencer::Play() {
    StopAllRoutines();
    playOnEnable = !IsActiveAndEnabled();
    if (!playOnEnable) StartRoutine(PlaySequence());
}

void RoutineSequencer::Stop() {
    StopAllRoutines();
    playOnEnable = false;
}

void RoutineSequencer::OnEnabled() {
    if (std::exchange(playOnEnable, false)) StartRoutine(PlaySequence());
}

engine::Routine RoutineSequencer::PlaySequence() {
    {
        const Counted counted(playing);
        // The size is read again for each step, so routines added meanwhile are still played.
        for (std::size_t i = 0; i < sequence.size(); ++i) {
            const auto step = StartRoutine(sequence[i]());
            co_await engine::Finished(step);
        }
    }
    finishedCallback();
}

}
