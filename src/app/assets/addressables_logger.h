#pragma once

#include <string_view>

namespace quintara::app {

// Receives the log lines of the classes that load assets on demand.
class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void Log(std::string_view text) = 0;
};

}
