#include "engine/signal.h"

#include <gtest/gtest.h>

#include <new>

#include "engine/error.h"

namespace quintara::engine {
namespace {

class UserUpdatedSignal : public Signal<int> {};

struct View : virtual Living {
    std::vector<int> heard;
    void OnUpdated(int value) { heard.push_back(value); }
    void OnOther(int value) { heard.push_back(value); }
};

void OnQuit(int) {}

TEST(Signal, AddsAnEqualListenerOnceAndCallsPermanentOnesFirst) {
    UserUpdatedSignal updated;
    View view;
    std::string order;
    updated.AddListenerOnce([&](int) { order += "once "; });
    updated.AddListener(Bind<&View::OnUpdated>(&view));
    updated.AddListener(Bind<&View::OnUpdated>(&view));
    updated.AddListener(Bind<&View::OnOther>(&view));
    updated.AddListener([&](int) { order += "permanent "; });
    updated.Dispatch(1);
    updated.Dispatch(2);
    EXPECT_EQ(view.heard, (std::vector{1, 1, 2, 2}));
    EXPECT_EQ(order, "permanent once permanent ");
}

TEST(Signal, RemovalDuringADispatchTakesEffectNextTimeUnlessForced) {
    for (const bool force : {false, true}) {
        UserUpdatedSignal updated;
        View view;
        const Callback<int> later = Bind<&View::OnUpdated>(&view);
        updated.AddListener([&](int) {
            if (force) updated.ForceRemoveListener(later);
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
    View view;
    const Callback<int> later = Bind<&View::OnUpdated>(&view);
    updated.AddListener([&](int depth) {
        if (depth > 0) return;
        updated.ForceRemoveListener(later);
        updated.Dispatch(1);
    });
    updated.AddListener(later);
    updated.Dispatch(0);
    EXPECT_TRUE(view.heard.empty());
    EXPECT_FALSE(updated.IsDispatching());
}

TEST(Signal, SurvivesItsOwnEndInsideADispatch) {
    auto updated = std::make_unique<UserUpdatedSignal>();
    View view;
    updated->AddListener([&](int) { updated.reset(); });
    updated->AddListener(Bind<&View::OnUpdated>(&view));
    updated->Dispatch(1);
    EXPECT_EQ(view.heard.size(), 1u);
}

TEST(Signal, AnExceptionReachesTheCallerAndLeavesTheSignalUsable) {
    UserUpdatedSignal updated;
    View view;
    updated.AddListenerOnce([](int) { throw Error("broken"); });
    updated.AddListenerOnce(Bind<&View::OnUpdated>(&view));
    EXPECT_THROW(updated.Dispatch(1), Error);
    EXPECT_FALSE(updated.IsDispatching());
    EXPECT_EQ(updated.GetListenerCount(), 0);
}

TEST(Signal, IsQuietOnceDisposedButRefusesListeners) {
    UserUpdatedSignal updated;
    View view;
    updated.AddListener(Bind<&View::OnUpdated>(&view));
    updated.Dispose();
    updated.Dispatch(1);
    updated.RemoveListener(Bind<&View::OnUpdated>(&view));
    EXPECT_TRUE(view.heard.empty());
    try {
        updated.AddListener(Bind<&View::OnUpdated>(&view));
        FAIL();
    } catch (const DisposedObjectError& error) {
        EXPECT_NE(std::string(error.what()).find("UserUpdatedSignal"), std::string::npos);
    }
}

TEST(Signal, ANewListenerAtAnOldAddressIsHeard) {
    UserUpdatedSignal updated;
    alignas(View) unsigned char memory[sizeof(View)];
    auto* first = new (memory) View;
    updated.AddListener(Bind<&View::OnUpdated>(first));  // never removed
    first->~View();
    auto* second = new (memory) View;
    updated.AddListener(Bind<&View::OnUpdated>(second));
    updated.Dispatch(7);
    EXPECT_EQ(second->heard, std::vector{7});
    EXPECT_EQ(updated.ListenerCount(), 1);
    second->~View();
}

TEST(Signal, DescribesItsListeners) {
    UserUpdatedSignal updated;
    auto view = std::make_unique<View>();
    updated.AddListener(Bind<&View::OnUpdated>(view.get()));
    updated.AddListener(Bind<&OnQuit>());
    view.reset();
    std::vector<SignalListenerInfo> listeners;
    updated.GetListeners(&listeners, nullptr);
    ASSERT_EQ(listeners.size(), 2u);
    EXPECT_EQ(listeners[0].ToString(), "NULL -> View::OnUpdated");
    EXPECT_EQ(listeners[1].ToString(), "static -> ::OnQuit");
}

TEST(CallbackList, CallsAnEqualCallbackAsOftenAsItWasAdded) {
    CallbackList<int> ticked;
    View view;
    for (int i = 0; i < 3; ++i) ticked.Add(Bind<&View::OnUpdated>(&view));
    ticked.Remove(Bind<&View::OnUpdated>(&view));
    ticked(5);
    EXPECT_EQ(view.heard, (std::vector{5, 5}));
}

}
}
