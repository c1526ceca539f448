/*
 * Follows log lines and exceptions from a LogHandler or the shared LogManager to recorders for the
 * console, the crash reporter and the engine's message listeners. The first tests use a handler of
 * their own; those on SharedLogTest change shared settings, which the fixture sets up and puts
 * back. Console and listener lines start with the time, so they are compared by pattern or with
 * the time cut off.
 */
#include <gmock/gmock.h>

#include "backend/exceptions.h"
#include "core/logging/log_handler.h"
#include "core/logging/log_manager.h"
#include "core/logging/runtime_assertions.h"

namespace quintara::core {
namespace {

using engine::ELogType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;

class Console : public engine::ILogHandler {
public:
    void Log(ELogType type, std::string_view, std::string_view format,
             std::span<const engine::FormatArgument> arguments) override {
        lines.push_back(engine::EnumName(type) + " " + engine::Format(format, arguments));
    }
    // Stays empty: LogHandler writes exceptions through Log, under the type Error.
    void LogException(const std::exception&, std::string_view) override {}

    std::vector<std::string> lines;
};

class CrashReporter : public ICrashReporter {
public:
    void Log(const std::string& line) override { reports.push_back(line); }
    // The mark tells exceptions from plain lines in the one list that keeps their common order.
    void RecordException(const std::string& description) override { reports.push_back("! " + description); }

    std::vector<std::string> reports;
};

class LoggingTest : public testing::Test {
protected:
    LoggingTest() { handler.AddCrashReporter(*crashReporter); }

    std::shared_ptr<Console> console = std::make_shared<Console>();
    std::shared_ptr<CrashReporter> crashReporter = std::make_shared<CrashReporter>();
    // Declared before handler, which is built from it; later changes to the filter still reach the
    // handler.
    LogFilter filter = CreateDevFilter();
    LogHandler handler{console, filter};
};

TEST_F(LoggingTest, WritesWhatPassesTheFilterUnderTheEnginesTypes) {
    const engine::FormatArgument arguments[] = {7};
    handler.Log("Shop", EBrendixLogType::Debug, "dropped");
    handler.Log("Shop", EBrendixLogType::Info, "{0} packages", arguments);
    // Without arguments the text is not parsed, so braces are kept. With arguments, an index out
    // of range yields a Warning that carries the raw format instead of an exception.
    handler.Log("Shop", EBrendixLogType::Warning, "as it {is}");
    handler.Log("Shop", EBrendixLogType::Error, "{1} is missing", arguments);
    handler.LogException("Shop", engine::Error("broken"));
    constexpr auto time = "[0-9][0-9]:[0-9][0-9]:[0-9][0-9] ";
    // The dots in the messages stand for braces, which have a meaning of their own in patterns.
    EXPECT_THAT(console->lines,
                ElementsAre(MatchesRegex(std::string("Log ") + time + "\\[Info\\] \\[Shop\\]: 7 packages"),
                            MatchesRegex(std::string("Warning ") + time + "\\[Warning\\] \\[Shop\\]: as it .is."),
                            MatchesRegex(std::string("Warning ") + time +
                                         "\\[Warning\\] \\[Shop\\]: Failed to format log: .1. is missing"),
                            MatchesRegex(std::string("Error ") + time + "\\[Exception\\] \\[Shop\\]: Error: broken")));
}

TEST_F(LoggingTest, TheCrashReporterHearsExceptionsAlwaysAndLinesWhenAsked) {
    class LoginFailed : public backend::BackendException {
        using BackendException::BackendException;
    };
    // Covers derived types too: LoginFailed is not reported, while engine::Error reaches the
    // reporter although sending lines is still off.
    filter.AddIgnoredException<backend::BackendException>();
    filter.SetSendToConsole(false);
    handler.Log("Shop", EBrendixLogType::Error, "dropped");
    handler.LogException("Shop", LoginFailed("known already"));
    handler.LogException("Shop", engine::Error("broken"));
    filter.SetSendToCrashlytics(true);
    handler.Log("Shop", EBrendixLogType::Warning, "closed");
    EXPECT_THAT(crashReporter->reports, ElementsAre("! Error: broken", "[Warning] [Shop]: closed"));
    EXPECT_THAT(console->lines, IsEmpty());
}

// What the rest of the game sees: the shared loggers, and the engine's log behind them.
class SharedLogTest : public LoggingTest {
protected:
    SharedLogTest() {
        // Capturing keeps stderr quiet while console logging is on, and has to be ended by
        // GetCapturedStderr in the destructor.
        testing::internal::CaptureStderr();
        LogManager::Handler().AddCrashReporter(*crashReporter);
        LogManager::SetConsoleLogEnabled(true);
        LogManager::SetLogLevel(EBrendixLogType::Debug);
    }
    ~SharedLogTest() override {
        // The listener holds this, so it has to be gone before heard is destroyed at the end of
        // the destructor.
        engine::Log::RemoveMessageListener(listener);
        LogManager::Handler().RemoveCrashReporter(*crashReporter);
        LogManager::SetConsoleLogEnabled(false);
        LogManager::SetLogLevel(LogManager::DefaultLogLevel);
        testing::internal::GetCapturedStderr();
    }

    std::vector<std::string> heard;
    // Runs before the constructor body and writes to heard, which is therefore declared first.
    // Cutting 8 characters drops a time such as 12:34:56 and leaves the space after it.
    int listener = engine::Log::AddMessageListener([this](std::string_view text, ELogType type) {
        heard.push_back(engine::EnumName(type) + std::string(text.substr(8)));
    });
};

TEST_F(SharedLogTest, OneLoggerPerNameWithArgumentsThatWait) {
    struct Shop {};
    auto& logger = LogManager::GetLogger<Shop>();
    EXPECT_EQ(&logger, &LogManager::GetLogger("Shop"));

    int evaluated = 0;
    // A callable argument is evaluated when a line is really written: the second LogDebug is
    // filtered out, so the count stays 1.
    const auto expensive = [&] { return "text " + std::to_string(++evaluated); };
    logger.LogDebug("{0}", expensive);
    LogManager::SetLogLevel(EBrendixLogType::Info);
    logger.LogDebug("{0}", expensive);
    logger.LogException("Purchase", "{0} failed", 5);
    EXPECT_EQ(evaluated, 1);
    EXPECT_THAT(heard, ElementsAre("Log [Debug] [Shop]: text 1", "Error [Exception] [Shop]: runtime_error: 5 failed"));
}

TEST_F(SharedLogTest, TheEnginesMessagesKeepTheirTypeForTheListeners) {
    engine::Log::Message("Loaded {0}", "Menu");
    engine::Log::Write(ELogType::Assert, "Canvas Main", "is empty", {});
    engine::Log::Exception(engine::Error("broken"), "Canvas Main");
    LogManager::GetLogger("Shop").LogException("", engine::Error("broken"));
    // An exception from the engine's own log keeps the type Exception, whereas one from a logger
    // arrives as Error.
    EXPECT_THAT(
        heard, ElementsAre("Log [Debug] [Engine]: Loaded Menu", "Assert [Debug] [Canvas Main]: is empty",
                           "Exception [Exception] [Engine]: Error: broken", "Error [Exception] [Shop]: Error: broken"));
}

TEST_F(SharedLogTest, AFailedAssertionIsLoggedWithItsPlaceAndTheGameGoesOn) {
    int labels = 0;
    const auto label = [&] { return "label " + std::to_string(++labels); };
    struct Hero : engine::Living {};
    auto hero = std::make_unique<Hero>();
    const engine::Ref<Hero> reference(hero.get());
    // The reference was set and its target is gone; IsNotNull still accepts it, but rejects a
    // reference that was never set.
    hero.reset();
    EXPECT_TRUE(RuntimeAssertions::IsTrue(true, label));
    EXPECT_TRUE(RuntimeAssertions::IsNotNull(reference, label)) << "it was set";
    EXPECT_FALSE(RuntimeAssertions::IsNotNull(engine::Ref<Hero>(), "Hero"));
    // The first failure that was given label, so the text is "label 1": the two passing checks did
    // not build theirs.
    EXPECT_FALSE(RuntimeAssertions::IsFalse(true, label));
    // The value is handed back even when the check fails.
    EXPECT_EQ(RuntimeAssertions::NotNullOrEmpty("", "Name"), "");
    constexpr auto failed = "Error .Exception. .RuntimeAssertions.: AssertionException: Assertion failed for: ";
    constexpr auto place = " at .*TestBody.* .logging_test.cpp:[0-9]+.";
    EXPECT_THAT(heard, ElementsAre(MatchesRegex(failed + std::string("Hero") + place),
                                   MatchesRegex(failed + std::string("label 1") + place),
                                   MatchesRegex(failed + std::string("Name") + place)));
    EXPECT_EQ(crashReporter->reports.size(), 3u);
}

}
}
