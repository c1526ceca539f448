#pragma once

#include <string_view>

namespace quintara::app {

// Takes what the layer that loads assets on demand has to say.
class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void Log(std::string_view text) = 0;
};

}
