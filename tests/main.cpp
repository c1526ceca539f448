#include <gmock/gmock.h>

#include "core/logging/log_manager.h"

// The log is shared by all tests, and the login of a developer's account switches it on. The first use of `LogManager`
// replaces the log's handler, so it must not happen while a `RecordedLog` listens.
class SilenceLogBeforeEachTest : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { quintara::core::LogManager::SetConsoleLogEnabled(false); }
};

int main(int argc, char** argv) {
    setenv("LC_ALL", "en_US.UTF-8", true);  // the same language and region on every machine
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new SilenceLogBeforeEachTest);
    return RUN_ALL_TESTS();
}
