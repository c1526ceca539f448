#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/text.h"

namespace quintara::engine {

enum class ELogType { Error, Assert, Warning, Log, Exception };

// Takes what the engine, and code that has no logger of its own, wants to say. Called on the thread that says it.
class ILogHandler {
public:
    virtual ~ILogHandler() = default;
    // The context names who speaks, as "Canvas MainMenu"; it may be empty.
    virtual void Log(ELogType type, std::string_view context, std::string_view format,
                     std::span<const FormatArgument> arguments) = 0;
    virtual void LogException(const std::exception& exception, std::string_view context) = 0;
};

// The class and the message.
std::string ExceptionText(const std::exception& exception);

// The engine's one log. The first handler writes to the console and tells the listeners.
namespace Log {

// The type is that of the original report, also where the handler writes its line under another one.
using MessageListener = std::function<void(std::string_view text, ELogType type)>;

std::shared_ptr<ILogHandler> GetHandler();
void SetHandler(std::shared_ptr<ILogHandler> handler);

// Hears each line that reaches the console, on the thread that wrote it. The number ends the listening.
int AddMessageListener(MessageListener listener);
void RemoveMessageListener(int id);

void Write(ELogType type, std::string_view context, std::string_view format, std::span<const FormatArgument> arguments);
void Exception(const std::exception& exception, std::string_view context = "");

template<class... A> void Write(ELogType type, std::string_view format, const A&... arguments) {
    const FormatArgument list[] = {FormatArgument(arguments)..., FormatArgument()};
    Write(type, "", format, std::span<const FormatArgument>(list, sizeof...(A)));
}
template<class... A> void Message(std::string_view format, const A&... arguments) {
    Write(ELogType::Log, format, arguments...);
}
template<class... A> void Warning(std::string_view format, const A&... arguments) {
    Write(ELogType::Warning, format, arguments...);
}
template<class... A> void Error(std::string_view format, const A&... arguments) {
    Write(ELogType::Error, format, arguments...);
}

}

}
