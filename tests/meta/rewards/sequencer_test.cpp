/*
 * Checks the sequencer, and the controller that queues sequencers, by means of a story: a string
 * to which the steps, the finishing callback and the test itself append characters. Comparing it
 * checks the order of events as well as their number. Time is passed by hand in the tests of the
 * sequencer and by the frames of the test world in that of the controller.
 */
#include "meta/rewards/sequencer.h"

#include <gmock/gmock.h>

#include "engine/test_world.h"
#include "meta/rewards/sequence_steps.h"

namespace quintara::meta {
namespace {

// A step that logs its name: "A" when it starts, "a" when it is skipped.
std::shared_ptr<ISequenceStep> ToldStep(std::string& story, char name, float seconds, bool isSkippable) {
    // The delay does the timing and is shared by the three lambdas, which keep it alive. The story
    // is held by reference and must outlive the step.
    const auto delay = std::make_shared<DelayStep>(seconds, isSkippable);
    return std::make_shared<DelegatedSequenceStep>(
        [&story, name, delay] {
            story += name;
            delay->StartStep();
        },
        [delay](float deltaTime) { return delay->UpdateStep(deltaTime); },
        [&story, name, isSkippable] {
            if (isSkippable) story += static_cast<char>(std::tolower(name));
            return isSkippable;
        });
}

TEST(Sequencer, RunsAndSkipsItsSteps) {
    // Steps: s can be skipped, n cannot, 0 takes no time, | is a breakpoint. Calls: u is half a second, k a skip.
    const struct {
        // In the story a blank is an update, "!" a refused skip and "." the end. "ns" with "kuuk"
        // reads: A starts and refuses, two halves of a second finish it, B starts, is skipped, and
        // the sequence ends. In "ss|s" one skip passes B without starting it and stops behind the
        // breakpoint, where D starts.
        std::string steps, calls, story;
    } cases[] = {
        {"", "", "."},
        {"0|0", "", "AC."},
        {"sn", "uuu", "A  B "},
        {"sn", "uuuu", "A  B  ."},
        {"ns", "kuuk", "A!  Bb."},
        {"ss|s", "k", "AabD"},
        {"ssn", "kk", "AabC!"},
        {"ss", "kk", "Aab.!"},
    };
    for (const auto& c : cases) {
        TestWorld world;
        std::string story;
        Sequencer sequencer;
        for (char name = 'A'; const char kind : c.steps) {
            sequencer.AddStep(kind == '|' ? std::make_shared<BreakpointStep>()
                                          : ToldStep(story, name, kind == '0' ? 0 : 1, kind == 's'));
            // Breakpoints use up a letter too, so "0|0" tells of A and C.
            ++name;
        }
        // Has to be added before the start, since a sequence that takes no time finishes inside
        // Start.
        sequencer.OnSequenceFinished.Add([&](Sequencer&) { story += '.'; });
        sequencer.Start();
        for (const char call : c.calls) {
            // The blank is written first, so whatever the update sets off stands behind it.
            if (call == 'u') story += ' ', sequencer.Update(0.5f);
            if (call == 'k' && !sequencer.SkipSteps()) story += '!';
        }
        EXPECT_EQ(story, c.story) << c.steps << " " << c.calls;
    }
}

TEST(Sequencer, MayBeSkippedAndDestroyedFromInsideAStep) {
    TestWorld world;
    std::string story;
    auto sequencer = std::make_unique<Sequencer>();
    // Skips the sequence while Start is still running this very step. B cannot be skipped, so it
    // is started and the skip ends there.
    sequencer->AddStep(std::make_shared<DelegatedSequenceStep>([&] { sequencer->SkipSteps(); }, nullptr, true));
    sequencer->AddStep(ToldStep(story, 'B', 1, false));
    sequencer->AddStep(ToldStep(story, 'C', 0, false));
    // Destroys the sequencer from its own callback while Update is still on the stack, so Update
    // must not touch its members afterwards.
    sequencer->OnSequenceFinished.Add([&](Sequencer&) { sequencer.reset(); });

    sequencer->Start();
    EXPECT_EQ(story, "B");
    sequencer->Update(1);
    EXPECT_EQ(story, "BC");
    EXPECT_FALSE(sequencer);
}

TEST(SequencerController, PlaysItsQueueAndForgetsWhatWasOverridden) {
    TestWorld world;
    std::string story;
    auto& controller = engine::NewObject("Controller").Add<SequencerController>();
    controller.OnSequenceFinished.Add([&] { story += '.'; });
    const auto play = [&](char name, bool isSkippable, bool force) {
        controller.PlaySequencer(std::make_shared<Sequencer>(Sequencer::Steps{ToldStep(story, name, 1, isSkippable)}),
                                 force);
    };

    play('A', false, false);
    play('B', false, false);
    world.Frames(150);
    // Both sequences were queued and the callback came once, after the last. The exchange empties
    // the story for the second half.
    EXPECT_EQ(std::exchange(story, ""), "AB.");

    play('A', true, false);
    play('B', false, false);
    play('C', false, true);
    play('D', false, true);
    world.Frames(150);
    // C is forced, so A is skipped, B is dropped from the queue, and the controller reports an end
    // before C starts. D is forced as well, but C cannot be skipped and plays to its end first.
    EXPECT_EQ(story, "Aa.CD.");
}

}
}
