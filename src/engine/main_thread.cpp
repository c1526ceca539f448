#include "engine/main_thread.h"

#include <utility>

#include "engine/log.h"

namespace quintara::engine {

void MainThread::Post(std::function<void()> call) {
    const std::lock_guard lock(mutex);
    posted.push_back(std::move(call));
}

void MainThread::Deliver() {
    std::vector<std::function<void()>> calls;
    {
        const std::lock_guard lock(mutex);
        calls.swap(posted);
    }
    for (const auto& call : calls) {
        try {
            call();
        } catch (const std::exception& exception) {
            Log::Exception(exception, "MainThread");
        }
    }
}

}
