/*
 * Checks how promises pass values and failures along chains of callbacks. Then and Catch return a
 * further promise, while Done ends a chain. Callbacks mostly add a text to a list, so that one
 * comparison shows which of them ran and in what order. Failures that reach no handler end up in
 * the log, which some tests record.
 */
#include "engine/promise.h"

#include <gmock/gmock.h>

#include "engine/error.h"
#include "engine/recorded_log.h"

namespace quintara::engine {
namespace {

using testing::ElementsAre;

// The callbacks keep a pointer to this object but their own copy of the text, so the object must
// stay in place as long as they can run.
struct Texts {
    std::vector<std::string> list;
    auto Add(std::string text) {
        return [this, text] { list.push_back(text); };
    }
    auto AddFailure(std::string text) {
        return [this, text](const std::exception& failure) { list.push_back(text + ": " + failure.what()); };
    }
};

TEST(Promise, ContinuesInTheOrderOfAddingAndAtOnceWhenSettled) {
    Texts heard;
    const Promise<int> promise;
    promise.Then(heard.Add("first")).Then(heard.Add("after first"));
    promise.Done([&](int value) { heard.list.push_back(std::to_string(value)); });
    EXPECT_TRUE(heard.list.empty());
    promise.Resolve(7);
    promise.Done(heard.Add("late"));
    // "after first" comes before "7" because settling a promise runs what hangs on its
    // continuation before the next callback. "late" was added after the promise was settled and
    // ran at once.
    EXPECT_THAT(heard.list, ElementsAre("first", "after first", "7", "late"));
    EXPECT_THROW(promise.Resolve(8), Error);
    EXPECT_THROW(promise.Reject(Error("late")), Error);
}

TEST(Promise, WaitsForAPromiseThatAContinuationReturns) {
    std::string result;
    const Promise<int> asked;
    const Promise<std::string> answered;
    // The inner promise is unwrapped: the next callback receives the string and not a promise, and
    // only once that string is there.
    asked.Then([&](int) { return answered; })
        .Then([](const std::string& answer) { return answer.size(); })
        .Done([&](std::size_t size) { result = std::to_string(size); });
    asked.Resolve(1);
    EXPECT_EQ(result, "");
    answered.Resolve("four");
    EXPECT_EQ(result, "4");
}

TEST(Promise, AFailureSkipsContinuationsAndGoesOnAfterItsHandlers) {
    const RecordedLog logged;
    Texts heard;
    const Promise<int> promise;
    // Catch doesn't end a failure: it goes on to the next link, so the following Then is skipped.
    // The second handler throws, and its error replaces the first one for the end of the chain.
    promise.Catch(heard.AddFailure("handler"))
        .Then(heard.Add("never"))
        .Catch([](const std::exception&) { throw OutOfRangeError("broken handler"); })
        .Done(heard.Add("never"), heard.AddFailure("end"));
    // This branch has no handler of its own, yet the log must stay empty, since the failure is
    // handled in the other branch.
    promise.Then([]() -> int { throw Error("never"); });
    promise.Reject(Error("no answer"));
    EXPECT_THAT(heard.list, ElementsAre("handler: no answer", "end: broken handler"));
    EXPECT_TRUE(logged.Lines().empty());
}

TEST(Promise, LogsOnceWhatNobodyHandles) {
    const RecordedLog logged;
    Texts heard;
    {
        const auto failed = Promise<int>::Rejected(OutOfRangeError("refused"));
        failed.Done(heard.Add("never"));
        failed.Then(heard.Add("never")).Then(heard.Add("never"));
        Promise<>::Resolved().Done([] { throw Error("in the last callback"); });
    }
    // The error in the callback is logged immediately, the refusal only when its promise is gone
    // at the end of the block. Two unhandled branches still give one line.
    EXPECT_THAT(logged.Lines(), ElementsAre("Error: in the last callback", "OutOfRangeError: refused"));
}

TEST(Promise, AHandlerCanPassItsFailureOn) {
    Texts heard;
    const Promise<> mine;
    // The handler captures a copy, but copies share their state, so rejecting it rejects the
    // promise outside. Passing the current exception on keeps its type, which the cast below
    // relies on.
    Promise<int>::Rejected(OutOfRangeError("refused")).Catch([mine](const std::exception&) {
        mine.Reject(std::current_exception());
    });
    mine.Catch([&](const std::exception& failure) {
        if (dynamic_cast<const OutOfRangeError*>(&failure)) heard.list.push_back(failure.what());
    });
    EXPECT_THAT(heard.list, ElementsAre("refused"));
    // No exception is being handled here, so the pointer is null and is refused.
    EXPECT_THROW(Promise<>().Reject(std::current_exception()), MissingArgumentError);
}

struct AskingView : virtual Living {
    Promise<int> Ask(const std::string& question) { return Promise<int>::Resolved(static_cast<int>(question.size())); }
    void OnAnswered(int answer) { answers.push_back(answer); }
    std::vector<int> answers;
};

TEST(Promise, SkipsCallbacksWhoseOwnerIsGone) {
    for (const bool isGone : {false, true}) {
        Texts heard;
        auto view = std::make_unique<AskingView>();
        const Promise<std::string> promise;
        // Once the view is gone, Ask yields no number, so nothing after it in this chain runs. The
        // bound callback in the second chain has no result, so there only the callback itself is
        // skipped and "done" follows.
        promise.Then(Bind<&AskingView::Ask>(view.get()))
            .Then(Bind<&AskingView::OnAnswered>(view.get()))
            .Then(heard.Add("answered"));
        promise.Then(Bind(view.get(), heard.Add("view"))).Then(heard.Add("done"));
        if (isGone) view.reset();
        promise.Resolve("why");
        if (isGone) {
            EXPECT_THAT(heard.list, ElementsAre("done"));
        } else {
            EXPECT_THAT(heard.list, ElementsAre("answered", "view", "done"));
            EXPECT_THAT(view->answers, ElementsAre(3));
        }
    }
}

TEST(Promise, SurvivesTheEndOfItsLastHandleInACallback) {
    Texts heard;
    auto promise = std::make_unique<Promise<std::string>>();
    // Destroys the only handle while Resolve is still running. The second callback must
    // nevertheless receive the text intact, and a long text lies on the heap, where an early
    // release would do harm.
    promise->Done([&] { promise.reset(); });
    promise->Done([&](const std::string& text) { heard.list.push_back(text); });
    promise->Resolve("a text that is too long for the small buffer");
    EXPECT_EQ(heard.list.size(), 1u);
}

TEST(Promise, AllWaitsForEachOrTheFirstFailure) {
    Texts heard;
    for (const bool fails : {false, true}) {
        const std::vector<Promise<>> waiting{Promise<>(), Promise<>()};
        All(waiting).Done(heard.Add("all"), heard.AddFailure("failed"));
        if (fails) waiting[1].Reject(Error("second"));
        // The failure is reported although the first promise is still open. The 2 includes "all"
        // from the previous round.
        EXPECT_EQ(heard.list.size(), fails ? 2u : 0u);
        waiting[0].Resolve();
        if (!fails) waiting[1].Resolve();
    }
    // With nothing to wait for, the result is resolved from the start.
    All({}).Done(heard.Add("none"));
    EXPECT_THAT(heard.list, ElementsAre("all", "failed: second", "none"));
}

}
}
