#pragma once

#include <algorithm>
#include <string_view>

#include "core/logging/logger.h"
#include "engine/type_key.h"

namespace quintara::core {

class LogFilter;
class LogHandler;

// Hands out the loggers, one per name, and switches what is written.
namespace LogManager {

constexpr EBrendixLogType DefaultLogLevel = EBrendixLogType::Info;

IBrendixLogger& GetLogger(std::string_view name);
template<class T> IBrendixLogger& GetLogger() { return GetLogger(engine::SimpleName<T>()); }

// Until one of the two outputs is on, nothing is written; the engine's own messages are no exception.
EBrendixLogType LogLevel();
void SetLogLevel(EBrendixLogType level);
void SetConsoleLogEnabled(bool isEnabled);
void SetCrashlyticsLogEnabled(bool isEnabled);

LogFilter& Filter();
LogHandler& Handler();  // of all loggers, and of the engine's log

}

// The logger of a class, looked up once: core::Logger<GameLoader>().LogInfo("Loading {0}", name).
template<class T> IBrendixLogger& Logger() {
    static IBrendixLogger& logger = LogManager::GetLogger<T>();
    return logger;
}

template<std::size_t size> struct LoggerName {
    constexpr LoggerName(const char (&name)[size]) { std::copy_n(name, size, text); }
    char text[size];
};

// The logger of code that belongs to no class: core::Logger<"Vibration">().
template<LoggerName name> IBrendixLogger& Logger() {
    static IBrendixLogger& logger = LogManager::GetLogger(name.text);
    return logger;
}

}
