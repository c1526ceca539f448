#include "engine/log.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <optional>
#include <typeinfo>
#include <utility>

#include "engine/type_key.h"

namespace quintara::engine {

namespace {

// The type of the message that this thread is reporting, until its first line is written. A handler may write the line
// with another type, but the listeners get the original one.
thread_local std::optional<ELogType> reportedType;

class Report {
public:
    explicit Report(ELogType type) : before(std::exchange(reportedType, type)) {}
    ~Report() { reportedType = before; }

private:
    std::optional<ELogType> before;
};

class ConsoleHandler : public ILogHandler {
public:
    void Log(ELogType type, std::string_view context, std::string_view format,
             std::span<const FormatArgument> arguments) override;
    void LogException(const std::exception& exception, std::string_view context) override {
        WriteLine(ELogType::Exception, context, ExceptionText(exception));
    }

private:
    void WriteLine(ELogType type, std::string_view context, std::string text);
};

struct State {
    std::mutex mutex;
    std::shared_ptr<ILogHandler> handler = std::make_shared<ConsoleHandler>();
    std::map<int, Log::MessageListener> listeners;
    int lastListener = 0;
};

// Never destroyed: destructors that run at the very end may still have something to say.
State& TheState() {
    static State& state = *new State;
    return state;
}

void ConsoleHandler::Log(ELogType type, std::string_view context, std::string_view format,
                         std::span<const FormatArgument> arguments) {
    std::string text(format);
    try {
        if (!arguments.empty()) text = Format(format, arguments);
    } catch (const FormatError&) {
        // Logs the text with its placeholders.
    }
    WriteLine(type, context, std::move(text));
}

void ConsoleHandler::WriteLine(ELogType type, std::string_view context, std::string text) {
    if (!context.empty()) text.insert(0, std::string(context) + ": ");
    const std::string line = text + '\n';
    std::fwrite(line.data(), 1, line.size(), stderr);

    type = std::exchange(reportedType, std::nullopt).value_or(type);
    auto& state = TheState();
    std::unique_lock lock(state.mutex);
    const auto listeners = state.listeners;
    lock.unlock();
    for (const auto& [id, listener] : listeners) listener(text, type);
}

}

std::string ExceptionText(const std::exception& exception) {
    return SimpleName(typeid(exception)) + ": " + exception.what();
}

namespace Log {

std::shared_ptr<ILogHandler> GetHandler() {
    const std::lock_guard lock(TheState().mutex);
    return TheState().handler;
}

void SetHandler(std::shared_ptr<ILogHandler> handler) {
    const std::lock_guard lock(TheState().mutex);
    TheState().handler.swap(handler);
}

int AddMessageListener(MessageListener listener) {
    auto& state = TheState();
    const std::lock_guard lock(state.mutex);
    state.listeners.emplace(++state.lastListener, std::move(listener));
    return state.lastListener;
}

void RemoveMessageListener(int id) {
    const std::lock_guard lock(TheState().mutex);
    TheState().listeners.erase(id);
}

void Write(ELogType type, std::string_view context, std::string_view format,
           std::span<const FormatArgument> arguments) {
    const Report report(type);
    GetHandler()->Log(type, context, format, arguments);
}

void Exception(const std::exception& exception, std::string_view context) {
    const Report report(ELogType::Exception);
    GetHandler()->LogException(exception, context);
}

}

}
