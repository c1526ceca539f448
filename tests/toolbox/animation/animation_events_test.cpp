/*
 * Follows an animator through a small graph and checks who is told about its states and its clip
 * events. State dispatchers in the graph report to dispatcher components on the object, which pass
 * the news on to listeners, and the waiting routines rest on the same reports. The tests write
 * what they hear into a text, so its order is checked too. Coded events take another path, from a
 * clip to a sender component on the animator's object.
 */
#include "toolbox/animation/animation_events.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/recorded_log.h"
#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

using engine::Animator;
using engine::StateHash;
using Type = EAnimatorStateEventTypes;

// The values count from 0, so the number 1 in the clip below stands for HideBonus.
enum class ECodes { ShowBonus, HideBonus };
class ResultAnimator : public AnimatorEventSender<ECodes> {
public:
    static void Describe(engine::Description<ResultAnimator>& d) { d.Base<AnimatorEventSender<ECodes>>(); }
};

class Screen : public engine::Component {
public:
    static void Describe(engine::Description<Screen>& d) { d.Base<Component>(); }

    // The routine goes on after its caller has returned, so the state name is taken by value and
    // kept in the coroutine, and the animator is held through a Ref instead of the parameter.
    engine::Routine Show(Animator& shown, std::string state) {
        const engine::Ref<Animator> animator = &shown;
        co_await WaitForAnimationStateEnter(*animator, state, 0);
        log += "entered ";
        co_await WaitForAnimationStateLeave(*animator, state, 0);
        log += "left ";
    }
    std::string log;
};

class AnimationEventsTest : public testing::Test {
protected:
    AnimationEventsTest() {
        engine::Classes::Register<StateEventDispatcher, AnimatorEventDispatcher, AnimationStateEventListener>();
        engine::Classes::Register<ResultAnimator>();
        auto& graph = engine::The<engine::Assets>().Create<engine::AnimatorGraph>();
        // Hidden leads to Show by the trigger, and Show moves on to Silent without one. Silent has
        // no dispatcher, so entering it is not reported, which several tests depend on.
        FromJson(graph, R"({"parameters": {"Show": "trigger"}, "layers": [{"states": [
            {"name": "Hidden", "behaviours": [{"type": "StateEventDispatcher"}], "transitions": [{"to": "Show", "when": "Show"}]},
            {"name": "Show", "behaviours": [{"type": "StateEventDispatcher"}], "transitions": [{"to": "Silent"}],
             "clip": {"events": [{"time": 0, "call": "SendEvent", "number": 1}]}},
            {"name": "Silent"}]}]})");
        animator.SetGraph(&graph);
    }

    TestWorld world;
    engine::SceneObject& object = engine::NewObject("o");
    Animator& animator = object.Add<Animator>();
    std::string log;
};

TEST_F(AnimationEventsTest, ListenersHearOfTheirStates) {
    auto& events = object.Add<AnimatorEventDispatcher>();
    auto& single = object.Add<AnimationStateEventListener>();
    FromJson(single, R"({"stateName": "Show", "stateEventTypes": "StateLeft"})");
    events.StateUpdatedSignal().AddListener(
        [&](Type type, int hash) { log += (type == Type::StateLeft ? "-" : "+") + std::to_string(hash % 10) + " "; });
    single.EventSignal().AddListener([&] { log += "single "; });
    // Kept in a variable because the same callback has to be named again for its removal.
    const engine::Callback<> removed = [&] { log += "never "; };
    AddEventListener(animator, Type::StateEntered, "Show", removed);
    AddEventListener(animator, Type::StateEntered, "Show", [&] { log += "a "; });
    AddEventListener(animator, Type::StateEntered, StateHash("Show"), [&] { log += "b "; });
    RemoveEventListener(animator, Type::StateEntered, "Show", removed);
    // The listeners have joined the dispatcher that was already there instead of adding a second
    // one.
    EXPECT_EQ(object.GetAll<AnimatorEventDispatcher>().size(), 1u);

    EXPECT_EQ(events.CurrentAnimatorStateHash(), -1);
    animator.SetTrigger("Show");
    animator.Advance(1);
    const auto digit = [](const char* state) { return std::to_string(StateHash(state) % 10) + " "; };
    // States are written as the last digit of their hash. The single advance enters Hidden,
    // follows the trigger into Show and runs on into Silent. For each change the general signal
    // comes first and the specific listeners follow, in the order they were added.
    EXPECT_EQ(
        log, "+" + digit("Hidden") + "-" + digit("Hidden") + "+" + digit("Show") + "a b -" + digit("Show") + "single ");
    // Still Show, although the animator is in Silent, because no dispatcher reported the newer
    // state.
    EXPECT_EQ(events.CurrentAnimatorStateHash(), StateHash("Show"));
    events.SetEnabled(false);
    EXPECT_EQ(events.CurrentAnimatorStateHash(), -1);
}

// Whoever keeps track of the state must not end up with an old one.
TEST_F(AnimationEventsTest, AListenerMayAdvanceTheAnimatorBeforeTheNextOneIsTold) {
    auto& first = object.Add<AnimatorEventDispatcher>();
    auto& second = object.Add<AnimatorEventDispatcher>();
    // The first dispatcher moves the animator on to Show while the news of Hidden is still being
    // handed out. The second one therefore hears of Hidden after Show, and must not fall back to
    // it.
    first.AddListener(Type::StateEntered, StateHash("Hidden"), [&] {
        animator.SetTrigger("Show");
        animator.Advance(0);
    });
    animator.Advance(0);
    EXPECT_EQ(second.CurrentAnimatorStateHash(), StateHash("Show"));
}

TEST_F(AnimationEventsTest, RoutinesWaitForStates) {
    auto& screen = engine::NewObject("screen").Add<Screen>();
    // The routine starts on an inactive object and has to survive until the object is active and
    // the trigger comes.
    object.SetActive(false);
    screen.StartRoutine(screen.Show(animator, "Show"));
    world.Frames(3);
    object.SetActive(true);
    world.Frames(3);
    EXPECT_EQ(screen.log, "");
    animator.SetTrigger("Show");
    world.Frames(5);
    EXPECT_EQ(screen.log, "entered left ");
}

TEST_F(AnimationEventsTest, WhoWaitsForWhatNeverComesIsTold) {
    RecordedLog log;
    auto& screen = engine::NewObject("screen").Add<Screen>();
    screen.StartRoutine(screen.Show(animator, "Shwo"));
    world.Frames(3);
    // Waiting for a state that does not exist ends at once and is logged, so a misspelled name
    // cannot block the routine for ever.
    EXPECT_EQ(screen.log, "entered left ");
    EXPECT_THAT(log.Take(), testing::HasSubstr("'Shwo'"));
    AddEventListener(animator, Type::StateEntered, "Hidden", [] {});
    EXPECT_EQ(log.Take(), "");
    // Silent does exist, but without a dispatcher its listener could never be called, so this is
    // logged too. Hidden has one and is accepted quietly.
    AddEventListener(animator, Type::StateEntered, "Silent", [] {});
    EXPECT_THAT(log.Take(), testing::HasSubstr("'Silent'"));
}

TEST_F(AnimationEventsTest, ClipsSendCodes) {
    object.SetActive(false);
    auto& sender = object.Add<ResultAnimator>();
    sender.AddEventListener(ECodes::HideBonus, [&] { log += "hide "; });  // before it was created
    sender.AddEventListener(ECodes::ShowBonus, [&] { log += "show "; });
    object.SetActive(true);
    animator.Play("Show");
    // The event lies at time 0, so an advance by nothing is enough to send it. Its number 1
    // reaches the HideBonus listener only.
    animator.Advance(0);
    EXPECT_EQ(log, "hide ");
}

}
}
