#pragma once

#include <string_view>

#include "core/logging/logger.h"
#include "engine/type_key.h"

namespace quintara::core {

// Hands out the loggers, one per name, and switches what is written. A class keeps its logger in its source file:
//
//     static IBrendixLogger& LOGGER = LogManager::GetLogger<GameLoader>();
namespace LogManager {

constexpr EBrendixLogType DefaultLogLevel = EBrendixLogType::Info;

IBrendixLogger& GetLogger(std::string_view name);
template<class T> IBrendixLogger& GetLogger() {
    return GetLogger(engine::SimpleName<T>());
}

// Until one of the two outputs is on, nothing is written; the engine's own messages are no exception.
EBrendixLogType LogLevel();
void SetLogLevel(EBrendixLogType level);  // a new one becomes the device's option "userLogLevel"
void SetConsoleLogEnabled(bool isEnabled);
void SetCrashlyticsLogEnabled(bool isEnabled);

}

}
