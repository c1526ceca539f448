/*
 * Tests a state machine with transitions and a linear one that runs a list of states, both through
 * states that write each callback to one string. Finishing the active state takes its ordinary
 * transition, while interrupting transitions are taken as part of an update. TakeLog returns the
 * text and empties it, so each expectation covers only what happened since the last one.
 */
#include <gtest/gtest.h>

#include <functional>

#include "core/statemachines/linear_state_machine.h"
#include "core/statemachines/state_machine.h"
#include "engine/error.h"

namespace quintara::core {
namespace {

// Logs what happens to its states: "+A" entered, "-A" exited, "A" updated, "!A" reset.
class StateMachinesTest : public testing::Test {
protected:
    struct TestState : AState {
        TestState(std::string name, std::string& log) : name(std::move(name)), log(log) {}
        void OnEnterState() override { log += "+" + name; }
        void OnExitState() override { log += "-" + name; }
        void OnUpdateState() override {
            log += name;
            onUpdate();
        }
        void ResetState() override { log += "!" + name; }

        std::string name;
        std::string& log;
        // Runs inside of the machine's update, which lets a test change the machine at that point.
        std::function<void()> onUpdate = [] {};
    };

    std::string TakeLog() { return std::exchange(log, ""); }

    // Declared before the states, which keep a reference to it.
    std::string log;
    std::shared_ptr<TestState> a = std::make_shared<TestState>("A", log);
    std::shared_ptr<TestState> b = std::make_shared<TestState>("B", log);
    std::shared_ptr<TestState> c = std::make_shared<TestState>("C", log);
    const std::shared_ptr<StateTransition> plain = std::make_shared<StateTransition>();
    const std::shared_ptr<StateTransition> interrupting = std::make_shared<StateTransition>(true);
    StateMachine machine;
};

TEST_F(StateMachinesTest, SwitchesWhenAStateFinishes) {
    // State a is added twice, which must not disturb anything. As no default is set, Start enters
    // the state that was added first.
    for (const auto& state : {a, b, a}) machine.AddState(state);
    machine.AddStateTransition(plain, a, b);
    machine.Start();
    machine.Start();
    machine.Update();
    EXPECT_EQ(TakeLog(), "+AA");
    a->Finish();
    a->Finish();  // no longer active
    b->Finish();  // has no transition
    EXPECT_EQ(TakeLog(), "-A+B");
    machine.Stop();
    // Stopping leaves b as the active state. Starting again still begins at a, and the log shows a
    // single exit of B before it.
    EXPECT_EQ(machine.ActiveState(), b);
    machine.Start();
    EXPECT_EQ(TakeLog(), "-B+A");
}

TEST_F(StateMachinesTest, TakesAllInterruptingTransitionsOfTheUpdatedState) {
    for (const auto& state : {a, b, c}) machine.AddState(state);
    machine.AddStateTransition(plain, a, a);
    machine.AddStateTransition(interrupting, a, b);
    machine.AddStateTransition(interrupting, a, c);
    machine.AddStateTransition(interrupting, b, a);
    machine.Start();
    machine.Update();
    // Only transitions that start at the updated state A count, in the order they were added:
    // first to B, then from there to C. The one from B back to A is not taken although B is
    // entered on the way, and the plain one waits for A to finish.
    EXPECT_EQ(TakeLog(), "+AA-A+B-B+C");
}

TEST_F(StateMachinesTest, TakesATransitionOnlyWhenItsRequirementsHold) {
    const auto condition = std::make_shared<BoolCondition>(false);
    const auto transition = std::make_shared<ConditionalStateTransition>();
    transition->requirements.conditions.push_back(condition);
    machine.AddState(a);
    machine.AddState(b);
    machine.AddStateTransition(transition, a, b);
    machine.Start();
    // With the condition unmet this does nothing, and it does not use a up: finishing it again
    // succeeds once the condition holds.
    a->Finish();
    EXPECT_EQ(machine.ActiveState(), a);
    condition->SetFullfilled(true);
    a->Finish();
    EXPECT_EQ(machine.ActiveState(), b);
}

TEST_F(StateMachinesTest, MayChangeWhileItUpdates) {
    for (const auto& state : {a, b}) machine.AddState(state);
    machine.AddStateTransition(plain, a, b);
    machine.AddStateTransition(interrupting, a, b);
    machine.Start();
    a->onUpdate = [&] {
        // Takes the plain transition, so b is active and a may be removed. The interrupting
        // transition from a must then not be taken any more, which is why the log stays empty.
        a->Finish();
        TakeLog();
        EXPECT_TRUE(machine.RemoveState(a));
        // The test's own pointer goes while a function stored in that state is still running, so
        // the update has to keep the state alive until it returns.
        a.reset();
    };
    machine.Update();
    EXPECT_EQ(TakeLog(), "");

    machine.AddStateTransition(interrupting, b, b);
    b->onUpdate = [&] { machine.Stop(); };
    machine.Update();
    EXPECT_EQ(TakeLog(), "B-B");  // and enters nothing any more
}

TEST_F(StateMachinesTest, RemovesStatesAndTransitions) {
    for (const auto& state : {a, b}) machine.AddState(state);
    machine.AddStateTransition(plain, b, a);
    // A transition is found by itself, its source and its target together, so a different target
    // removes nothing.
    EXPECT_FALSE(machine.RemoveTransition(plain, b, b));
    EXPECT_TRUE(machine.RemoveTransition(plain, b, a));
    EXPECT_FALSE(machine.RemoveTransition(plain, b, a));
    machine.SetDefaultState(b);
    machine.Start();
    // Refused because b is active; c is refused because it was never added.
    EXPECT_FALSE(machine.RemoveState(b));
    EXPECT_FALSE(machine.RemoveState(c));
    EXPECT_EQ(a->stateMachine, &machine);
    EXPECT_TRUE(machine.RemoveState(a));
    EXPECT_EQ(a->stateMachine, nullptr);
    // No listener may remain, or a removed state that finishes could still reach the machine.
    EXPECT_EQ(a->StateFinishedEvent.Size(), 0u);
}

TEST_F(StateMachinesTest, SaysWhatIsMissing) {
    machine.AddState(a);
    // The messages are strings, so that the comparison is one of text and not of addresses.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { StateMachine().Start(); }, "The default state is null!"},
        {[&] { machine.SetDefaultState(b); }, "The state is not part of the state machine!"},
        {[&] { machine.AddStateTransition(plain, b, c); }, "The source state is not part of the state machine!"},
        {[&] { machine.AddStateTransition(plain, a, c); }, "The target state is not part of the state machine!"},
        {[&] { machine.RemoveTransition(plain, b, a); }, "The source state is not part of the state machine!"},
    };
    for (const auto& [call, message] : cases) {
        try {
            call();
            ADD_FAILURE() << message;
        } catch (const engine::Error& error) {
            EXPECT_EQ(error.what(), message);
        }
    }
}

TEST_F(StateMachinesTest, LinearMachineRunsItsStatesInOrder) {
    LinearStateMachine linear;
    int finished = 0;
    linear.OnStateMachineFinishedEvent.Add([&] { ++finished; });
    // A sequence without states finishes at once and does not count as running.
    linear.StartSequence();
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(linear.IsRunning());

    for (const auto& state : {a, b, a}) linear.AddState(state);
    linear.StartSequence();
    a->Finish();
    a->Finish();  // not heard any more
    linear.Update();
    // Unlike the other machine, this one logs no exit when a state finishes and the next is
    // entered.
    EXPECT_EQ(TakeLog(), "+A+BB");
    b->Finish();
    a->Finish();
    // The last state stays active, so finishing it again raises the event again: one for the empty
    // sequence and two here make 3.
    a->Finish();
    EXPECT_EQ(finished, 3);
    EXPECT_TRUE(linear.IsRunning());
    // Exits the active state, then resets each entry of the list in order, so A is reset twice.
    linear.Reset();
    linear.Update();
    EXPECT_EQ(TakeLog(), "+A-A!A!B!A");
    EXPECT_EQ(linear.ActiveState(), nullptr);
}

}
}
