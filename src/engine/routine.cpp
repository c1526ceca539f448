#include "engine/routine.h"

#include <iterator>

#include "engine/log.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::engine {

using Wait = detail::RoutineState::Wait;

void Seconds::await_suspend(RoutineFrame frame) const {
    frame.promise().state->wait = Wait::Time;
    frame.promise().state->due = The<Clock>().GameTime() + seconds;
}

RoutineHandle RoutineRunner::Start(const Living& owner, Routine routine) {
    auto state = std::make_shared<detail::RoutineState>();
    state->owner = owner.GetLife();
    routine.frame.promise().state = state.get();
    state->frame = std::exchange(routine.frame, {});
    routines.push_back(state);
    Step(state);
    return RoutineHandle(state);
}

void RoutineRunner::Stop(const RoutineHandle& routine) {
    if (routine) StopState(*routine.state);
}

void RoutineRunner::StopAll(const Living& owner) {
    for (std::size_t i = 0; i < routines.size(); ++i) {  // a routine that ends may start others
        if (routines[i]->owner == owner.GetLife()) StopState(*State(routines[i]));
    }
}

void RoutineRunner::StopState(detail::RoutineState& state) {
    if (state.isStopped || state.isDone) return;
    state.isStopped = true;
    if (!state.isOnStack) std::exchange(state.frame, {}).destroy();
}

void RoutineRunner::Step(const State& state) {
    const State held = state;
    held->isOnStack = true;
    held->frame.resume();
    held->isOnStack = false;
    held->waitingSince = The<Clock>().FrameCount();
    const bool hasEnded = held->frame.done();
    if (hasEnded && !held->isStopped) held->isDone = true;
    if (hasEnded || held->isStopped) std::exchange(held->frame, {}).destroy();
    if (!held->isDone) return;
    for (const auto& waiter : std::exchange(held->waiters, {})) {
        const auto waiting = waiter.lock();
        if (waiting && !waiting->isStopped && waiting->owner->IsAlive()) Step(waiting);
    }
}

template<class Test> void RoutineRunner::StepThose(const Test& test) {
    const auto copy = routines;  // a copy, so that routines started during this loop are not stepped yet
    for (const auto& state : copy) {
        if (state->isStopped || state->isDone) continue;
        if (!state->owner->IsAlive()) {
            StopState(*state);
            continue;
        }
        try {
            if (test(*state)) Step(state);
        } catch (const std::exception& exception) {  // thrown by the test of an `Until`
            Log::Exception(exception, "Routine");
            StopState(*state);
        }
    }
    const auto isRunning = [](const State& state) { return !state->isStopped && !state->isDone; };
    const auto end = std::stable_partition(routines.begin(), routines.end(), isRunning);
    const std::vector<State> ended(std::make_move_iterator(end), std::make_move_iterator(routines.end()));
    routines.erase(end, routines.end());
    for (const auto& state : ended) {
        if (!state->error || state->isErrorTaken) continue;
        try {
            std::rethrow_exception(state->error);
        } catch (const std::exception& exception) {
            Log::Exception(exception, "Routine");
        }
    }
}

void RoutineRunner::StepFrame() {
    const double now = The<Clock>().GameTime();
    const int frame = The<Clock>().FrameCount();
    StepThose([&](const detail::RoutineState& state) {
        if (state.waitingSince >= frame) return false;
        switch (state.wait) {
            case Wait::Frame:
                return true;
            case Wait::Time:
                return state.due <= now;
            case Wait::Test:
                return state.test();
            default:
                return false;
        }
    });
}

void RoutineRunner::StepEndOfFrame() {
    StepThose([](const detail::RoutineState& state) { return state.wait == Wait::EndOfFrame; });
}

}
