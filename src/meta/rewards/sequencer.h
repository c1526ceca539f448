#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/callback_list.h"
#include "engine/component.h"

namespace quintara::meta {

enum class EStepStates { Running = 1, Finished = 2 };

// One part of a presentation.
class ISequenceStep {
public:
    virtual ~ISequenceStep() = default;

    virtual void StartStep() {}
    virtual EStepStates UpdateStep(float deltaTime) = 0;  // called with 0 right after the start
    // Shows the final state, even if the step was never started. Returns false if the step can't be skipped; then
    // nothing changes.
    virtual bool Skip() = 0;
};

// Runs steps one after the other. Its owner calls it in each frame, and calls `SkipSteps` when the player taps. Steps
// and listeners may skip, restart or destroy the sequencer that calls them.
class Sequencer : public virtual engine::Living {
public:
    using Steps = std::vector<std::shared_ptr<ISequenceStep>>;

    explicit Sequencer(Steps steps = {}) : steps(std::move(steps)) {}

    // Both are ignored while it runs.
    void AddStep(std::shared_ptr<ISequenceStep> step);
    void Start();

    void Update(float deltaTime);
    // Skips the current step and the following ones, up to the first that can't be skipped, which is started. Returns
    // false if the current step can't be skipped.
    bool SkipSteps();
    void FinishStep();  // continues with the next step without calling `Skip`

    bool IsRunning() const { return runningStepIndex >= 0; }
    int StepCount() const { return static_cast<int>(steps.size()); }

    engine::CallbackList<Sequencer&> OnSequenceFinished;

private:
    enum class EAnswer { Yes, No, Interrupted };

    void StartFrom(int index);
    template<class Question> EAnswer Ask(int index, const Question& question);

    Steps steps;
    int runningStepIndex = -1;
    int moves = 0;  // counts the changes of the current step, so that a caller notices if a step has changed it
};

// Updates one sequencer at a time in each frame, and queues further ones.
class SequencerController : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<SequencerController>& d);

    void PlaySequencer(std::shared_ptr<Sequencer> sequencer, bool forceOverride = false);
    bool Stop();  // clears the queue and skips the rest; returns false if the current step can't be skipped
    bool IsPlaying() const { return activeSequencer && activeSequencer->IsRunning(); }
    void OnFrame() override;

    engine::CallbackList<> OnSequenceFinished;  // after the last sequencer of the queue

private:
    void StartSequencer(std::shared_ptr<Sequencer> sequencer);
    void OnSequencerFinished(Sequencer& sequencer);

    std::shared_ptr<Sequencer> activeSequencer;
    std::deque<std::shared_ptr<Sequencer>> sequencerQueue;
};

}
