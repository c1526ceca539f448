#pragma once

#include <exception>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/log.h"

namespace quintara::platform {

// The crash-reporting service. Called on any thread, one call at a time.
class ICrashReporter {
public:
    virtual ~ICrashReporter() = default;
    virtual void SetValue(const std::string& key, const std::string& value) = 0;  // for the reports that follow
    virtual void Log(const std::string& line) = 0;
    virtual void RecordException(const std::string& description) = 0;
};

// The game's entry to the crash reporter, for any thread. What comes before the reporter is ready is held for it.
class FirebaseController {
public:
    static void SetValue(const std::string& key, const std::string& value) {
        auto& state = TheState();
        const std::lock_guard lock(state.mutex);
        if (state.reporter) return state.reporter->SetValue(key, value);
        state.values[key] = value;
    }

    static void Log(std::string_view line) {
        auto& state = TheState();
        const std::lock_guard lock(state.mutex);
        if (state.reporter) return state.reporter->Log(std::string(line));
        state.lines.emplace_back(line);
    }

    static void LogException(const std::exception& exception) {
        auto& state = TheState();
        const std::lock_guard lock(state.mutex);
        if (state.reporter) return state.reporter->RecordException(engine::ExceptionText(exception));
        state.exceptions.push_back(engine::ExceptionText(exception));
    }

    // Hands over what was held: the values, the lines, then the exceptions. None holds everything again.
    static void SetReporter(std::shared_ptr<ICrashReporter> reporter) {
        auto& state = TheState();
        const std::lock_guard lock(state.mutex);
        state.reporter = std::move(reporter);
        if (!state.reporter) return;
        for (const auto& [key, value] : std::exchange(state.values, {})) state.reporter->SetValue(key, value);
        for (const auto& line : std::exchange(state.lines, {})) state.reporter->Log(line);
        for (const auto& exception : std::exchange(state.exceptions, {})) state.reporter->RecordException(exception);
    }

private:
    struct State {
        std::recursive_mutex mutex;  // a reporter may log
        std::shared_ptr<ICrashReporter> reporter;
        std::map<std::string, std::string> values;
        std::vector<std::string> lines;
        std::vector<std::string> exceptions;
    };

    static State& TheState() {
        static State& state = *new State;  // loggers are used until the very end
        return state;
    }
};

}
