#include "core/logging/log_manager.h"

#include <map>
#include <mutex>

#include "app/services/game_options_service.h"
#include "backend/exceptions.h"
#include "core/logging/log_handler.h"
#include "core/messaging/global_context.h"
#include "social/exceptions.h"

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
    bool IsEnabled(EBrendixLogType type) const override { return filter.IsLoggingEnabled(type); }
    void Write(EBrendixLogType type, std::string_view message,
               std::span<const engine::FormatArgument> arguments) override {
        handler.Log(loggerName, type, message, arguments);
    }

    std::string loggerName;
    LogHandler& handler;
    const LogFilter& filter;
};

struct State {
    State() {
        filter.AddIgnoredException<backend::BackendException>();
        filter.AddIgnoredException<backend::NoInternetException>();
        filter.AddIgnoredException<backend::TlsFatalAlertException>();
        filter.AddIgnoredException<social::UserCanceledException>();
        engine::Log::SetHandler(handler);
    }

    LogFilter filter{DefaultLogLevel, false, false};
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

void SetLogLevel(EBrendixLogType level) {
    auto& filter = TheState().filter;
    if (filter.LogLevel() == level) return;
    filter.SetLogLevel(level);
    if (engine::World::HasCurrent() && GlobalContext::Services().HasBinding<app::GameOptionsService>()) {
        GlobalContext::GetService<app::GameOptionsService>()->SetOption("userLogLevel", static_cast<int>(level));
    }
}

void SetCrashlyticsLogEnabled(bool isEnabled) { TheState().filter.SetSendToCrashlytics(isEnabled); }
void SetConsoleLogEnabled(bool isEnabled) { TheState().filter.SetSendToConsole(isEnabled); }

}
