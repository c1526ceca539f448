#pragma once

#include <atomic>
#include <exception>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "core/logging/logger.h"
#include "engine/log.h"
#include "engine/time.h"

namespace quintara::core {

// Lines come from any thread, also where there is no world whose clock could be asked. This one follows the device.
const engine::Clock& LogClock();

engine::ELogType ToEngine(EBrendixLogType type);
EBrendixLogType FromEngine(engine::ELogType type);

// Decides what is written, and where. Switched on the main thread, asked on any.
class LogFilter {
public:
    LogFilter(EBrendixLogType logLevel, bool sendToCrashlytics, bool sendToConsole)
        : logLevel(logLevel),
          sendToCrashlytics(sendToCrashlytics),
          sendToConsole(sendToConsole) {}

    EBrendixLogType LogLevel() const { return logLevel; }
    void SetLogLevel(EBrendixLogType level) { logLevel = level; }
    bool SendToCrashlytics() const { return sendToCrashlytics; }
    void SetSendToCrashlytics(bool send) { sendToCrashlytics = send; }
    bool SendToConsole() const { return sendToConsole; }
    void SetSendToConsole(bool send) { sendToConsole = send; }

    bool IsLoggingEnabled(EBrendixLogType type) const {
        return (sendToCrashlytics || sendToConsole) && type >= logLevel;
    }

    // Exceptions of T and of classes derived from it are no news to the crash reporter. Call it before others log.
    template<class T> void AddIgnoredException() { ignoredExceptions.push_back(&IsA<T>); }
    bool IsExceptionForCrashlytics(const std::exception& exception) const;

private:
    template<class T> static bool IsA(const std::exception& exception) {
        return dynamic_cast<const T*>(&exception) != nullptr;
    }

    std::atomic<EBrendixLogType> logLevel;
    std::atomic<bool> sendToCrashlytics;
    std::atomic<bool> sendToConsole;
    std::vector<bool (*)(const std::exception&)> ignoredExceptions;
};

// Writes what passes the filter to the console and to the crash reporter. It also stands in for the engine's own log
// handler, so that the engine's messages pass the same filter.
class LogHandler : public engine::ILogHandler {
public:
    LogHandler(std::shared_ptr<engine::ILogHandler> console, const LogFilter& filter)
        : console(std::move(console)),
          filter(filter) {}

    void Log(std::string_view logger, EBrendixLogType type, std::string_view message,
             std::span<const engine::FormatArgument> arguments = {});
    // Reaches the crash reporter whatever is switched off.
    void LogException(std::string_view logger, const std::exception& exception);

    void Log(engine::ELogType type, std::string_view context, std::string_view format,
             std::span<const engine::FormatArgument> arguments) override;
    void LogException(const std::exception& exception, std::string_view context) override;

private:
    std::shared_ptr<engine::ILogHandler> console;
    const LogFilter& filter;
};

}
