/*
 * Tests two lists of callbacks. A Signal keeps equal listeners once, calls permanent ones before
 * one-time ones and may be changed or destroyed while it dispatches; a CallbackList calls an equal
 * callback as often as it was added. `Hearer` collects the values it hears and can die under a
 * bound callback. The tests compare what was heard, and often the listener count, with what is
 * due.
 */
#include "engine/signal.h"

#include <gtest/gtest.h>

#include <new>

#include "engine/error.h"

namespace quintara::engine {
namespace {

class UserUpdatedSignal : public Signal<int> {};

// Derives from Living, so that a callback bound to it can tell that it has died.
struct Hearer : virtual Living {
    std::vector<int> heard;
    void OnUpdated(int value) { heard.push_back(value); }
    void OnOther(int value) { heard.push_back(value); }
};

void OnQuit(int) {}

TEST(Signal, AddsAnEqualListenerOnceAndCallsPermanentOnesFirst) {
    UserUpdatedSignal updated;
    Hearer view;
    std::string order;
    updated.AddListenerOnce([&](int) { order += "once "; });
    updated.AddListener(Bind<&Hearer::OnUpdated>(&view));
    updated.AddListener(Bind<&Hearer::OnUpdated>(&view));
    updated.AddListener(Bind<&Hearer::OnOther>(&view));
    updated.AddListener([&](int) { order += "permanent "; });
    updated.Dispatch(1);
    updated.Dispatch(2);
    EXPECT_EQ(view.heard, (std::vector{1, 1, 2, 2}));
    // The one-time listener was added first and still comes after the permanent ones.
    EXPECT_EQ(order, "permanent once permanent ");
}

TEST(Signal, RemovalDuringADispatchTakesEffectNextTimeUnlessForced) {
    for (const bool force : {false, true}) {
        UserUpdatedSignal updated;
        Hearer view;
        const Callback<int> later = Bind<&Hearer::OnUpdated>(&view);
        updated.AddListener([&](int) {
            if (force) updated.ForceRemoveListener(later);
            // Plain removal lets `later` hear this dispatch once more. When forced, this finds
            // nothing to remove, and the listener added again is counted but not heard in this
            // dispatch.
            updated.RemoveListener(later);
            if (force) updated.AddListener(later);
        });
        updated.AddListener(later);
        updated.Dispatch(1);
        EXPECT_EQ(view.heard.size(), force ? 0u : 1u);
        EXPECT_EQ(updated.ListenerCount(), force ? 2 : 1);
    }
}

TEST(Signal, ForcedRemovalLastsThroughANestedDispatch) {
    UserUpdatedSignal updated;
    Hearer view;
    const Callback<int> later = Bind<&Hearer::OnUpdated>(&view);
    updated.AddListener([&](int depth) {
        if (depth > 0) return;
        updated.ForceRemoveListener(later);
        // The inner dispatch ends while the outer one is still running; the outer must go on
        // skipping `later`.
        updated.Dispatch(1);
    });
    updated.AddListener(later);
    updated.Dispatch(0);
    EXPECT_TRUE(view.heard.empty());
    EXPECT_FALSE(updated.IsDispatching());
}

TEST(Signal, SurvivesItsOwnEndInsideADispatch) {
    auto updated = std::make_unique<UserUpdatedSignal>();
    Hearer view;
    updated->AddListener([&](int) { updated.reset(); });
    updated->AddListener(Bind<&Hearer::OnUpdated>(&view));
    updated->Dispatch(1);
    // The remaining listener is still called after the signal is gone, so the dispatch cannot rely
    // on the signal's own members.
    EXPECT_EQ(view.heard.size(), 1u);
}

TEST(Signal, AnExceptionReachesTheCallerAndLeavesTheSignalUsable) {
    UserUpdatedSignal updated;
    Hearer view;
    updated.AddListenerOnce([](int) { throw Error("broken"); });
    updated.AddListenerOnce(Bind<&Hearer::OnUpdated>(&view));
    EXPECT_THROW(updated.Dispatch(1), Error);
    EXPECT_FALSE(updated.IsDispatching());
    // Both one-time listeners are gone, though the first one's exception broke the dispatch.
    EXPECT_EQ(updated.GetListenerCount(), 0);
}

TEST(Signal, IsQuietOnceDisposedButRefusesListeners) {
    UserUpdatedSignal updated;
    Hearer view;
    updated.AddListener(Bind<&Hearer::OnUpdated>(&view));
    updated.Dispose();
    updated.Dispatch(1);
    updated.RemoveListener(Bind<&Hearer::OnUpdated>(&view));
    EXPECT_TRUE(view.heard.empty());
    try {
        updated.AddListener(Bind<&Hearer::OnUpdated>(&view));
        FAIL();
    } catch (const DisposedObjectError& error) {
        EXPECT_NE(std::string(error.what()).find("UserUpdatedSignal"), std::string::npos);
    }
}

TEST(Signal, ANewListenerAtAnOldAddressIsHeard) {
    UserUpdatedSignal updated;
    alignas(Hearer) unsigned char memory[sizeof(Hearer)];
    auto* first = new (memory) Hearer;
    updated.AddListener(Bind<&Hearer::OnUpdated>(first));  // never removed
    first->~Hearer();
    auto* second = new (memory) Hearer;
    updated.AddListener(Bind<&Hearer::OnUpdated>(second));
    updated.Dispatch(7);
    EXPECT_EQ(second->heard, std::vector{7});
    // Same address and same method, but another life: the dead listener must neither block the new
    // one as a duplicate nor be counted.
    EXPECT_EQ(updated.ListenerCount(), 1);
    second->~Hearer();
}

TEST(Signal, DescribesItsListeners) {
    UserUpdatedSignal updated;
    auto view = std::make_unique<Hearer>();
    updated.AddListener(Bind<&Hearer::OnUpdated>(view.get()));
    updated.AddListener(Bind<&OnQuit>());
    view.reset();
    std::vector<SignalListenerInfo> listeners;
    updated.GetListeners(&listeners, nullptr);
    ASSERT_EQ(listeners.size(), 2u);
    // The target is dead, yet the method's name is still known.
    EXPECT_EQ(listeners[0].ToString(), "NULL -> Hearer::OnUpdated");
    EXPECT_EQ(listeners[1].ToString(), "static -> ::OnQuit");
}

TEST(CallbackList, CallsAnEqualCallbackAsOftenAsItWasAdded) {
    CallbackList<int> ticked;
    Hearer view;
    for (int i = 0; i < 3; ++i) ticked.Add(Bind<&Hearer::OnUpdated>(&view));
    ticked.Remove(Bind<&Hearer::OnUpdated>(&view));
    ticked(5);
    EXPECT_EQ(view.heard, (std::vector{5, 5}));
}

}
}
