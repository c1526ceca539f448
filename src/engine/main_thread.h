#pragma once

#include <functional>
#include <mutex>
#include <vector>

namespace quintara::engine {

// Runs calls on the main thread, at the start of a later frame and in the order of posting: results of other threads,
// and answers that must not come at once. Any thread may call `Post`, but must have received its reference from the
// main thread.
class MainThread {
public:
    void Post(std::function<void()> call);
    void Deliver();

private:
    std::mutex mutex;
    std::vector<std::function<void()>> posted;
};

}
