#pragma once

#include <functional>
#include <mutex>
#include <vector>

namespace quintara::engine {

// Brings results of other threads, and of calls that must not answer at once, to the main thread. They are delivered at
// the start of a later frame, in the order of posting. Post is the one operation that any thread may call; take the
// reference on the main thread.
class MainThread {
public:
    void Post(std::function<void()> call);
    void Deliver();

private:
    std::mutex mutex;
    std::vector<std::function<void()>> posted;
};

}
