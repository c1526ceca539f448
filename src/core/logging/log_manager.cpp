#include "core/logging/log_manager.h"

#include <map>
#include <mutex>

#include "core/logging/log_handler.h"

namespace quintara::core::LogManager {

namespace {

class BrendixLogger : public IBrendixLogger {
public:
    BrendixLogger(std::string_view name, LogHandler& handler, const LogFilter& filter)
        : loggerName(name),
          handler(handler),
          filter(filter) {}

    void LogException(std::string_view, const std::exception& exception) override {
        handler.LogException(loggerName, exception);
    }

private:
    bool IsEnabled(EBrendixLogType type) const override {
        return type == EBrendixLogType::Error || filter.IsLoggingEnabled(type);  // errors reach the fault listener
    }
    void Write(EBrendixLogType type, std::string_view message,
               std::span<const engine::FormatArgument> arguments) override {
        handler.Log(loggerName, type, message, arguments);
    }

    std::string loggerName;
    LogHandler& handler;
    const LogFilter& filter;
};

struct State {
    State() { engine::Log::SetHandler(handler); }

    LogFilter filter = CreateLiveFilter();
    std::shared_ptr<LogHandler> handler = std::make_shared<LogHandler>(engine::Log::GetHandler(), filter);
    std::mutex mutex;
    std::map<std::string, BrendixLogger, std::less<>> loggers;
};

// Never destroyed: static objects log from their constructors and destructors.
State& TheState() {
    static State& state = *new State;
    return state;
}

}

IBrendixLogger& GetLogger(std::string_view name) {
    auto& state = TheState();
    const std::lock_guard lock(state.mutex);
    const auto known = state.loggers.find(name);
    if (known != state.loggers.end()) return known->second;
    return state.loggers.try_emplace(std::string(name), name, *state.handler, state.filter).first->second;
}

EBrendixLogType LogLevel() { return TheState().filter.LogLevel(); }

void SetLogLevel(EBrendixLogType level) { TheState().filter.SetLogLevel(level); }

LogFilter& Filter() { return TheState().filter; }
LogHandler& Handler() { return *TheState().handler; }

void SetCrashlyticsLogEnabled(bool isEnabled) { TheState().filter.SetSendToCrashlytics(isEnabled); }
void SetConsoleLogEnabled(bool isEnabled) { TheState().filter.SetSendToConsole(isEnabled); }

}
