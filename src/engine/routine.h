#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/life.h"

namespace quintara::engine {

// Work in steps over several frames. Calling a routine only makes it; starting it on a component runs its first step.
//
//     Routine Shop::ShowPrices() {
//         co_await Seconds(0.5f);
//         for (int i = 0; i < count; ++i) {
//             cells[i]->ShowPrice();
//             co_await NextFrame();
//         }
//     }
//
// Three rules, because objects end while routines wait, and because g++ 12 miscompiles some waits:
// - Across a wait keep what is your own: parameters by value, Ref<T>, no plain pointer to a scene object.
// - co_await stands alone in a statement or gives a local its value, never inside a condition or a call.
// - A test with captures is a named lambda or comes from a helper function, never written inside the co_await. No
//   lambda is a routine.
class Routine;

namespace detail {

struct RoutineState : std::enable_shared_from_this<RoutineState> {
    enum class Wait { Frame, EndOfFrame, Time, Test, Other };

    ~RoutineState() {
        if (frame) frame.destroy();
    }

    std::coroutine_handle<> frame;
    LifeToken owner;
    Wait wait = Wait::Frame;
    double due = 0;
    std::function<bool()> test;
    std::vector<std::weak_ptr<RoutineState>> waiters;  // the routines that continue when this one has ended
    std::exception_ptr error;
    bool isErrorTaken = false;
    int waitingSince = 0;  // frame number
    bool isOnStack = false;
    bool isStopped = false;
    bool isDone = false;
};

}

// A handle of a started routine. It can still be used after the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(std::nullptr_t) {}
    explicit RoutineHandle(std::shared_ptr<detail::RoutineState> state) : state(std::move(state)) {}

    bool IsRunning() const { return state && !state->isDone && !state->isStopped; }
    explicit operator bool() const { return IsRunning(); }
    friend bool operator==(const RoutineHandle&, const RoutineHandle&) = default;

private:
    friend class RoutineRunner;
    friend class Finished;
    std::shared_ptr<detail::RoutineState> state;
};

class Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { state->error = std::current_exception(); }

        detail::RoutineState* state = nullptr;
    };

    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame, other.frame);
        return *this;
    }
    ~Routine() {
        if (frame) frame.destroy();
    }

private:
    friend class RoutineRunner;
    explicit Routine(std::coroutine_handle<promise_type> frame) : frame(frame) {}

    std::coroutine_handle<promise_type> frame;
};

using RoutineFrame = std::coroutine_handle<Routine::promise_type>;

class NextFrame {
public:
    NextFrame() {}
    bool await_ready() const { return false; }
    void await_suspend(RoutineFrame frame) const { frame.promise().state->wait = detail::RoutineState::Wait::Frame; }
    void await_resume() const {}
};

// Goes on after this frame has been drawn.
class EndOfFrame {
public:
    EndOfFrame() {}
    bool await_ready() const { return false; }
    void await_suspend(RoutineFrame frame) const {
        frame.promise().state->wait = detail::RoutineState::Wait::EndOfFrame;
    }
    void await_resume() const {}
};

// Waits for some seconds of game time, but at least one frame.
class Seconds {
public:
    explicit Seconds(float seconds) : seconds(seconds) {}
    bool await_ready() const { return false; }
    void await_suspend(RoutineFrame frame) const;
    void await_resume() const {}

private:
    float seconds;
};

// Waits until the test returns true. It is called once per frame.
class Until {
public:
    explicit Until(std::function<bool()> test) : test(std::move(test)) {}
    bool await_ready() const { return false; }
    void await_suspend(RoutineFrame frame) {
        frame.promise().state->wait = detail::RoutineState::Wait::Test;
        frame.promise().state->test = std::move(test);
    }
    void await_resume() const {}

private:
    std::function<bool()> test;
};

// Waits for another routine, or continues at once if it has already ended. Its exception is thrown here. If the other
// routine is stopped, the waiting one never continues.
class Finished {
public:
    explicit Finished(RoutineHandle other) : other(std::move(other.state)) {}
    bool await_ready() const { return !other || other->isDone; }
    void await_suspend(RoutineFrame frame) const {
        frame.promise().state->wait = detail::RoutineState::Wait::Other;
        other->waiters.push_back(frame.promise().state->weak_from_this());
    }
    void await_resume() const {
        if (!other || !other->error) return;
        other->isErrorTaken = true;
        std::rethrow_exception(other->error);
    }

private:
    std::shared_ptr<detail::RoutineState> other;
};

// Steps all routines of a world.
class RoutineRunner {
public:
    // The routine ends with its owner.
    RoutineHandle Start(const Living& owner, Routine routine);
    // May be called from inside the routine, which then runs on to its next wait and ends there.
    void Stop(const RoutineHandle& routine);
    void StopAll(const Living& owner);

    void StepFrame();
    void StepEndOfFrame();

private:
    using State = std::shared_ptr<detail::RoutineState>;

    template<class Test> void StepThose(const Test& test);
    void Step(const State& state);
    void StopState(detail::RoutineState& state);

    std::vector<State> routines;
};

}
