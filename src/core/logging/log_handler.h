#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/logging/logger.h"
#include "engine/log.h"
#include "engine/time.h"

namespace quintara::core {

// The time of log lines follows the device's clock, because they also come from threads without a world.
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

    // The crash reporter ignores exceptions of T and of classes derived from it. Call this before other threads log.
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

LogFilter CreateLiveFilter();  // of a player's device, which writes nothing until an output is switched on
LogFilter CreateDevFilter();   // writes to the console from the start

// An error or an exception that was logged.
struct LogFault {
    enum class EKind { Error, Exception, IgnoredException };  // see LogFilter::AddIgnoredException
    EKind kind;
    std::string text;
};
using LogFaultListener = std::function<void(const LogFault&)>;

// Takes what the log has for the crash reports. Called on the thread that logs, one call at a time.
class ICrashReporter {
public:
    virtual ~ICrashReporter() = default;
    virtual void Log(const std::string& line) = 0;
    virtual void RecordException(const std::string& description) = 0;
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

    // The listener hears of faults whatever is switched off, on the thread that logs them. Returns the one before.
    LogFaultListener SetFaultListener(LogFaultListener listener);

    void AddCrashReporter(ICrashReporter& reporter);
    void RemoveCrashReporter(ICrashReporter& reporter);

private:
    void TellCrashReporters(void (ICrashReporter::*report)(const std::string&), const std::string& text);
    void TellFault(LogFault::EKind kind, std::string_view logger, std::string_view text);

    std::shared_ptr<engine::ILogHandler> console;
    const LogFilter& filter;
    std::mutex faultMutex;
    LogFaultListener faultListener;
    std::recursive_mutex reporterMutex;  // a reporter may log
    std::vector<ICrashReporter*> crashReporters;
};

}
