/*
 * Routes log lines to the console, the crash reporters and a fault listener. The engine's messages
 * enter through the two overrides at the end, get this log's types and a logger name, and then
 * take the same path as all others. Log tells errors to the listener before the filter decides
 * about the outputs. LogException writes its line through Log, then reports the exception itself
 * past the level and the switches. The reporters and the listener have a mutex each, as any thread
 * may log.
 */
#include "core/logging/log_handler.h"

#include <algorithm>
#include <utility>

#include "core/logging/log_manager.h"

namespace quintara::core {

using engine::ELogType;
using engine::FormatArgument;

const engine::Clock& LogClock() {
    // A local static is initialized once even if several threads log their first line together.
    static const engine::Clock clock = [] {
        engine::Clock device;
        device.FollowDevice();
        return device;
    }();
    return clock;
}

// Errors and exceptions share one engine type, so an Exception that goes through here and
// FromEngine comes back as an Error.
ELogType ToEngine(EBrendixLogType type) {
    switch (type) {
        case EBrendixLogType::Warning:
            return ELogType::Warning;
        case EBrendixLogType::Error:
        case EBrendixLogType::Exception:
            return ELogType::Error;
        default:
            return ELogType::Log;
    }
}

EBrendixLogType FromEngine(ELogType type) {
    switch (type) {
        case ELogType::Error:
            return EBrendixLogType::Error;
        case ELogType::Warning:
            return EBrendixLogType::Warning;
        case ELogType::Exception:
            return EBrendixLogType::Exception;
        case ELogType::Assert:
        case ELogType::Log:
            return EBrendixLogType::Debug;
    }
    return EBrendixLogType::Info;
}

bool LogFilter::IsExceptionForCrashlytics(const std::exception& exception) const {
    return std::ranges::none_of(ignoredExceptions, [&](auto isIgnored) { return isIgnored(exception); });
}

LogFilter CreateLiveFilter() { return {LogManager::DefaultLogLevel, false, false}; }
LogFilter CreateDevFilter() { return {LogManager::DefaultLogLevel, false, true}; }

void LogHandler::Log(std::string_view logger, EBrendixLogType type, std::string_view message,
                     std::span<const FormatArgument> arguments) {
    const bool isError = type == EBrendixLogType::Error;
    // An error goes on even if the filter drops it, because the listener must still hear of it.
    // Other types are spared the formatting.
    if (!isError && !filter.IsLoggingEnabled(type)) return;
    std::string text(message);
    try {
        if (!arguments.empty()) text = engine::Format(message, arguments);
    } catch (const std::exception&) {
        // The text is still the raw message here. It is passed without arguments, so it is not
        // formatted again and cannot fail the same way twice.
        Log(logger, EBrendixLogType::Warning, "Failed to format log: " + text);
        return;
    }
    if (isError) TellFault(LogFault::EKind::Error, logger, text);
    if (!filter.IsLoggingEnabled(type)) return;
    if (filter.SendToConsole()) {
        const FormatArgument line[] = {LogClock().LocalNow(), type, logger, text};
        console->Log(ToEngine(type), "", "{0:HH:mm:ss} [{1}] [{2}]: {3}", line);
    }
    if (filter.SendToCrashlytics()) {
        TellCrashReporters(&ICrashReporter::Log, engine::Format("[{0}] [{1}]: {2}", type, logger, text));
    }
}

void LogHandler::LogException(std::string_view logger, const std::exception& exception) {
    // Log tells the listener only of the type Error, so this line causes no fault, and the one
    // below is the only one for the exception.
    Log(logger, EBrendixLogType::Exception, engine::ExceptionText(exception));
    const bool isReported = filter.IsExceptionForCrashlytics(exception);
    if (isReported) TellCrashReporters(&ICrashReporter::RecordException, engine::ExceptionText(exception));
    TellFault(isReported ? LogFault::EKind::Exception : LogFault::EKind::IgnoredException, logger,
              engine::ExceptionText(exception));
}

void LogHandler::AddCrashReporter(ICrashReporter& reporter) {
    const std::lock_guard lock(reporterMutex);
    crashReporters.push_back(&reporter);
}

void LogHandler::RemoveCrashReporter(ICrashReporter& reporter) {
    // Reports are made under the same lock, so once this returns, no other thread is still calling
    // the reporter.
    const std::lock_guard lock(reporterMutex);
    std::erase(crashReporters, &reporter);
}

void LogHandler::TellCrashReporters(void (ICrashReporter::*report)(const std::string&), const std::string& text) {
    const std::lock_guard lock(reporterMutex);
    for (ICrashReporter* const reporter : crashReporters) (reporter->*report)(text);
}

LogFaultListener LogHandler::SetFaultListener(LogFaultListener listener) {
    const std::lock_guard lock(faultMutex);
    return std::exchange(faultListener, std::move(listener));
}

void LogHandler::TellFault(LogFault::EKind kind, std::string_view logger, std::string_view text) {
    // The listener runs under this lock, which is not recursive. It must therefore not log errors
    // or exceptions or set another listener on the same thread.
    const std::lock_guard lock(faultMutex);
    if (faultListener) faultListener({kind, engine::Format("[{0}] {1}", logger, text)});
}

void LogHandler::Log(ELogType type, std::string_view context, std::string_view format,
                     std::span<const FormatArgument> arguments) {
    Log(context.empty() ? "Engine" : context, FromEngine(type), format, arguments);
}

void LogHandler::LogException(const std::exception& exception, std::string_view) { LogException("Engine", exception); }

}
