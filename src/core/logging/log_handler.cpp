#include "core/logging/log_handler.h"

#include <algorithm>

#include "platform/firebase_controller.h"

namespace quintara::core {

using engine::ELogType;
using engine::FormatArgument;

const engine::Clock& LogClock() {
    static const engine::Clock clock = [] {
        engine::Clock device;
        device.FollowDevice();
        return device;
    }();
    return clock;
}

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

void LogHandler::Log(std::string_view logger, EBrendixLogType type, std::string_view message,
                     std::span<const FormatArgument> arguments) {
    if (!filter.IsLoggingEnabled(type)) return;
    std::string text(message);
    try {
        if (!arguments.empty()) text = engine::Format(message, arguments);
    } catch (const std::exception&) {
        Log(logger, EBrendixLogType::Warning, "Failed to format log: " + text);
        return;
    }
    if (filter.SendToConsole()) {
        const FormatArgument line[] = {LogClock().LocalNow(), type, logger, text};
        console->Log(ToEngine(type), "", "{0:HH:mm:ss} [{1}] [{2}]: {3}", line);
    }
    if (filter.SendToCrashlytics()) {
        platform::FirebaseController::Log(engine::Format("[{0}] [{1}]: {2}", type, logger, text));
    }
}

void LogHandler::LogException(std::string_view logger, const std::exception& exception) {
    Log(logger, EBrendixLogType::Exception, engine::ExceptionText(exception));
    if (filter.IsExceptionForCrashlytics(exception)) platform::FirebaseController::LogException(exception);
}

void LogHandler::Log(ELogType type, std::string_view context, std::string_view format,
                     std::span<const FormatArgument> arguments) {
    Log(context.empty() ? "Engine" : context, FromEngine(type), format, arguments);
}

void LogHandler::LogException(const std::exception& exception, std::string_view) { LogException("Engine", exception); }

}
