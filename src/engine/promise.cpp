#include "engine/promise.h"

#include "engine/log.h"

namespace quintara::engine {

namespace detail {

namespace {

void Handle(const std::exception_ptr& failure, const FailureHandler& handler) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& exception) {
        handler(exception);  // inside the catch, so that it can ask for std::current_exception()
    }
}

}

PromiseFailure::PromiseFailure(std::exception_ptr why) : exception(std::move(why)) {
    if (!exception) throw MissingArgumentError("failure");
}

PromiseFailure::~PromiseFailure() {
    if (isHandled) return;
    try {
        Handle(exception, [](const std::exception& unhandled) { Log::Exception(unhandled, "Promise"); });
    } catch (...) {
        Log::Error("A promise failed with something that is no exception");
    }
}

Continuation::~Continuation() = default;
PromiseState::~PromiseState() = default;

void PromiseState::RequirePending() const {
    if (!isPending) throw Error("The promise is settled already");
}

void PromiseState::Settle(std::shared_ptr<PromiseFailure> why) {
    RequirePending();
    isPending = false;
    failure = std::move(why);
    const boost::intrusive_ptr<PromiseState> held(this);  // a callback may drop the last handle
    const auto waiting = std::exchange(continuations, {});
    for (const auto& continuation : waiting) Run(*continuation);
}

void PromiseState::Reject(std::exception_ptr why) { Settle(std::make_shared<PromiseFailure>(std::move(why))); }

void PromiseState::Add(Continuation* continuation, PromiseState* next, LifeToken&& owner, FailureHandler&& onRejected) {
    std::unique_ptr<Continuation> added(continuation);
    added->next = next;
    added->owner = std::move(owner);
    added->onRejected = std::move(onRejected);
    if (isPending) {
        continuations.push_back(std::move(added));
    } else {
        Run(*added);
    }
}

void PromiseState::Run(Continuation& continuation) {
    PromiseState& next = *continuation.next;
    const bool isSkipped = continuation.owner && !continuation.owner->IsAlive();
    try {
        if (!failure) {
            if (!isSkipped) {
                continuation.Resolve(*this);
            } else if (!continuation.givesValue) {
                next.Settle();
            }
            return;
        }
        if (continuation.onRejected) {
            failure->isHandled = true;
            Handle(failure->exception, continuation.onRejected);
        }
    } catch (...) {
        next.Reject(std::current_exception());
        return;
    }
    next.Settle(failure);
}

}

Promise<> All(const std::vector<Promise<>>& promises) {
    if (promises.empty()) return Promise<>::Resolved();
    const Promise<> all;
    const auto left = std::make_shared<std::size_t>(promises.size());
    for (const auto& promise : promises) {
        promise.Done(
            [all, left] {
                if (--*left == 0) all.Resolve();
            },
            [all](const std::exception&) {
                if (all.IsPending()) all.Reject(std::current_exception());
            });
    }
    return all;
}

}
