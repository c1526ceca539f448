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

// Receives the messages of the engine, and of code that has no logger of its own, on the thread that logs them.
class ILogHandler {
public:
    virtual ~ILogHandler() = default;
    // `context` names the source, such as "Canvas MainMenu", and may be empty.
    virtual void Log(ELogType type, std::string_view context, std::string_view format,
                     std::span<const FormatArgument> arguments) = 0;
    virtual void LogException(const std::exception& exception, std::string_view context) = 0;
};

// The class and the message.
std::string ExceptionText(const std::exception& exception);

// The engine's log. The initial handler writes to the console and calls the listeners.
namespace Log {

// `type` is that of the original message, even if a handler writes it with another one.
using MessageListener = std::function<void(std::string_view text, ELogType type)>;

std::shared_ptr<ILogHandler> GetHandler();
void SetHandler(std::shared_ptr<ILogHandler> handler);

// Adds a listener for each line that reaches the console, called on the thread that wrote it. Returns an id for
// `RemoveMessageListener`.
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
