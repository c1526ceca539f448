/*
 * Checks how promises and signals are reached through listeners that can be switched off,
 * resolvers that accept a value without a static type, and a dispatch that casts before it calls.
 */
#include "core/messaging/promise_listener.h"

#include <gtest/gtest.h>

namespace quintara::core {
namespace {

using engine::Promise;

TEST(PromiseListener, HearsOneOutcomeUnlessItIsDisposedOrGone) {
    enum { Stays, Disposed, Gone };
    // Six cases: settling a promise calls one callback, and none once the listener was disposed or
    // destroyed.
    for (const int end : {Stays, Disposed, Gone}) {
        for (const bool fails : {false, true}) {
            std::string heard;
            const Promise<int> promise;
            auto listener = std::make_unique<PromiseListener<int>>(
                promise, [&](int value) { heard += std::to_string(value); },
                [&](const std::exception& failure) { heard += failure.what(); });
            if (end == Disposed) listener->Dispose();
            if (end == Gone) listener.reset();
            fails ? promise.Reject(engine::Error("failed")) : promise.Resolve(5);
            EXPECT_EQ(heard, end != Stays ? "" : fails ? "failed" : "5");
        }
    }
    // Null callbacks are allowed, even when the promise is settled already.
    const PromiseListener<> silent(Promise<>::Resolved(), nullptr, nullptr);
}

TEST(PromiseResolver, SettlesWithoutKnowingTheType) {
    std::string heard;
    const auto resolver = [&](std::string preset) {
        const Promise<std::string> promise;
        promise.Done([&](const std::string& value) { heard += value + ";"; });
        return std::make_unique<PromiseResolver<std::string>>(promise, preset);
    };
    const std::unique_ptr<IPromiseResolver> answered = resolver("preset");
    // The failed cast leaves the promise open, so the next line can still answer it.
    EXPECT_THROW(answered->Resolve(5), engine::InvalidCastError);
    answered->Resolve(std::string("answer"));
    // An empty value makes the resolver use its preset.
    resolver("preset")->Resolve({});

    const Promise<> plain;
    plain.Done([&] { heard += "plain"; });
    // Without a value type the 5 is ignored.
    PromiseResolver<>(plain).Resolve(5);
    EXPECT_EQ(heard, "answer;preset;plain");
}

TEST(UntypedValue, ReachesTheListenersOfASignalOnlyAsItsType) {
    engine::Signal<const std::string&> signal;
    std::string heard;
    signal.AddListener([&](const std::string& text) { heard += "<" + text + ">"; });
    Dispatch(signal, std::string("text"));
    // An empty value arrives as a default string, giving <>; a wrong type throws before a listener
    // is called.
    Dispatch(signal, {});
    EXPECT_THROW(Dispatch(signal, 5), engine::InvalidCastError);
    EXPECT_EQ(heard, "<text><>");
}

}
}
