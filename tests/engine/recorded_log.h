/*
 * Puts a handler of its own into the engine's log for as long as the object lives, and keeps each
 * message as finished text, exceptions included. Two of them must end in the reverse order of
 * their making, since each puts back the handler it found.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/log.h"

namespace quintara {

// While it lives, it records what is written to the engine's log.
class RecordedLog {
public:
    RecordedLog() { engine::Log::SetHandler(handler); }
    ~RecordedLog() { engine::Log::SetHandler(before); }

    const std::vector<std::string>& Lines() const { return handler->lines; }
    std::string Take() {  // all lines since the last time
        std::string text;
        for (const auto& line : std::exchange(handler->lines, {})) text += line + "\n";
        return text;
    }

private:
    struct Handler : engine::ILogHandler {
        void Log(engine::ELogType, std::string_view, std::string_view format,
                 std::span<const engine::FormatArgument> arguments) override {
            lines.push_back(engine::Format(format, arguments));
        }
        void LogException(const std::exception& exception, std::string_view) override {
            lines.push_back(engine::ExceptionText(exception));
        }
        std::vector<std::string> lines;
    };

    // Read before the constructor's body runs SetHandler, or it would hold the new handler.
    std::shared_ptr<engine::ILogHandler> before = engine::Log::GetHandler();
    std::shared_ptr<Handler> handler = std::make_shared<Handler>();
};

}
