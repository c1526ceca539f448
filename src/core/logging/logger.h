#pragma once

#include <array>
#include <concepts>
#include <exception>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/text.h"

namespace quintara::core {

enum class EBrendixLogType { Debug, Info, Warning, Error, Exception };

// A class's named logger. A message without arguments is written as it is; others are formatted, and an argument may
// be a function that returns a text, which is called only when the message is written.
//
//     Logger<GameContext>().LogInfo("[Context] Context '{0}' installed!", name);
class IBrendixLogger {
public:
    virtual ~IBrendixLogger() = default;

    template<class... A> void LogDebug(std::string_view message, const A&... arguments) {
        Log(EBrendixLogType::Debug, message, arguments...);
    }
    template<class... A> void LogInfo(std::string_view message, const A&... arguments) {
        Log(EBrendixLogType::Info, message, arguments...);
    }
    template<class... A> void LogWarning(std::string_view message, const A&... arguments) {
        Log(EBrendixLogType::Warning, message, arguments...);
    }
    template<class... A> void LogError(std::string_view message, const A&... arguments) {
        Log(EBrendixLogType::Error, message, arguments...);
    }
    virtual void LogException(std::string_view name, const std::exception& exception) = 0;
    template<class... A> void LogException(std::string_view name, std::string_view message, const A&... arguments) {
        LogException(name, std::runtime_error(engine::Format(message, arguments...)));
    }

protected:
    virtual bool IsEnabled(EBrendixLogType type) const = 0;
    virtual void Write(EBrendixLogType type, std::string_view message,
                       std::span<const engine::FormatArgument> arguments) = 0;

private:
    template<class T> static engine::FormatArgument Evaluate(const T& argument) {
        if constexpr (std::invocable<const T&>)
            return argument();
        else
            return argument;
    }
    template<class... A> void Log(EBrendixLogType type, std::string_view message, const A&... arguments) {
        if (!IsEnabled(type)) return;
        const std::array<engine::FormatArgument, sizeof...(A)> evaluated{Evaluate(arguments)...};
        Write(type, message, evaluated);
    }
};

}
