/*
 * Plays steps in order and lets a controller queue whole sequencers. Start, Update and SkipSteps
 * lead to StartFrom, which starts steps until one keeps running, or reports the end through
 * OnSequenceFinished. Calls into a step go through Ask, since a step may move or destroy its
 * sequencer meanwhile. SequencerController updates the active sequencer in each frame and answers
 * that callback by starting the next one in its queue.
 */
#include "meta/rewards/sequencer.h"

#include "engine/description.h"
#include "engine/leftovers.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::meta {

// Calls a step. After the answer `Interrupted` the caller must not use the sequencer any more, because the step has
// changed the running step or destroyed the sequencer.
template<class Question> Sequencer::EAnswer Sequencer::Ask(int index, const Question& question) {
    const engine::LifeToken life = GetLife();
    const int movesBefore = moves;
    // A copy of the pointer, so the step outlives its own call even if it destroys the sequencer.
    const std::shared_ptr<ISequenceStep> step = steps[static_cast<std::size_t>(index)];
    const bool answer = question(*step);
    // Life comes first: moves is a member and must not be read once the sequencer is gone.
    if (!life->IsAlive() || moves != movesBefore) return EAnswer::Interrupted;
    return answer ? EAnswer::Yes : EAnswer::No;
}

void Sequencer::AddStep(std::shared_ptr<ISequenceStep> step) {
    if (!IsRunning()) steps.push_back(std::move(step));
}

void Sequencer::Start() {
    if (!IsRunning()) StartFrom(0);
}

void Sequencer::Update(float deltaTime) {
    const auto finishes = [=](ISequenceStep& step) { return step.UpdateStep(deltaTime) == EStepStates::Finished; };
    if (IsRunning() && Ask(runningStepIndex, finishes) == EAnswer::Yes) FinishStep();
}

void Sequencer::FinishStep() {
    if (IsRunning()) StartFrom(runningStepIndex + 1);
}

bool Sequencer::SkipSteps() {
    if (!IsRunning()) return false;
    // A local index, because the running step changes only in StartFrom. With steps 0 to 3, step 1
    // running and 3 refusing, 1 and 2 are skipped and StartFrom(3) follows; if none refuses, index
    // reaches 4 and the sequence finishes.
    int index = runningStepIndex;
    for (; index < StepCount(); ++index) {
        const EAnswer answer = Ask(index, [](ISequenceStep& step) { return step.Skip(); });
        if (answer == EAnswer::Interrupted) return true;
        if (answer == EAnswer::No) break;
    }
    if (index == runningStepIndex) return false;
    StartFrom(index);
    return true;
}

void Sequencer::StartFrom(int index) {
    const auto start = [](ISequenceStep& step) { return step.StartStep(), true; };
    const auto finishesAtOnce = [](ISequenceStep& step) { return step.UpdateStep(0) == EStepStates::Finished; };
    for (; index < StepCount(); ++index) {
        // Both are set before the step is called, so that Ask compares against the new count.
        runningStepIndex = index;
        ++moves;
        if (Ask(index, start) != EAnswer::Yes || Ask(index, finishesAtOnce) != EAnswer::Yes) return;
    }
    // Reset before the callback, so that a listener can start the sequencer again. The callback
    // comes last, because a listener may destroy the sequencer.
    runningStepIndex = -1;
    ++moves;
    OnSequenceFinished(*this);
}

void SequencerController::Describe(engine::Description<SequencerController>& d) { d.Base<Component>(); }

void SequencerController::PlaySequencer(std::shared_ptr<Sequencer> sequencer, bool forceOverride) {
    if (IsPlaying() && !forceOverride) return sequencerQueue.push_back(std::move(sequencer));
    Stop();
    StartSequencer(std::move(sequencer));
}

bool SequencerController::Stop() {
    // Cleared first: the skip can finish the active sequencer at once, and OnSequencerFinished
    // would then start the next one in the queue.
    sequencerQueue.clear();
    return !IsPlaying() || activeSequencer->SkipSteps();
}

void SequencerController::OnFrame() {
    if (!IsPlaying()) return SetEnabled(false);
    activeSequencer->Update(engine::The<engine::Clock>().DeltaTime());
}

void SequencerController::StartSequencer(std::shared_ptr<Sequencer> sequencer) {
    const engine::Callback<Sequencer&> listener = engine::Bind<&SequencerController::OnSequencerFinished>(this);
    SetEnabled(true);
    // Set before Start, which may run through all steps at once; OnSequencerFinished ignores a
    // sequencer that is not the active one.
    activeSequencer = sequencer;
    sequencer->OnSequenceFinished.Remove(listener);  // the same sequencer may be played again
    sequencer->OnSequenceFinished.Add(listener);
    sequencer->Start();
}

void SequencerController::OnSequencerFinished(Sequencer& sequencer) {
    if (&sequencer != activeSequencer.get()) return;
    // The remaining listeners still need it in this frame.
    engine::The<engine::Leftovers>().Keep(std::exchange(activeSequencer, nullptr));
    if (sequencerQueue.empty()) return OnSequenceFinished();
    auto next = std::move(sequencerQueue.front());
    sequencerQueue.pop_front();
    StartSequencer(std::move(next));
}

}
