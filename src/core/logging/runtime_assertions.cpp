#include "core/logging/runtime_assertions.h"

#include "core/logging/log_manager.h"

namespace quintara::core::RuntimeAssertions {

namespace {

// Carries the message into the log, and is never thrown.
class AssertionException : public engine::Error {
public:
    AssertionException(std::string_view label, std::string_view place)
        : Error(engine::Format("Assertion failed for: {0} at {1}", label, place)) {}
};

}

void LogFailure(std::string_view label, const Location& location) {
    const std::string_view path = location.file_name();
    const auto file = path.substr(path.rfind('/') + 1);
    const auto place = engine::Format("{0} ({1}:{2})", location.function_name(), file, location.line());
    Logger<"RuntimeAssertions">().LogException("Assertion failed", AssertionException(label, place));
}

}
