#include <gmock/gmock.h>

#include "core/logging/log_manager.h"

// The log is shared by all tests, and the login of a developer's account switches it on.
class SilenceLogAfterEachTest : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { quintara::core::LogManager::SetConsoleLogEnabled(false); }
};

int main(int argc, char** argv) {
    setenv("LC_ALL", "en_US.UTF-8", true);  // the same language and region on every machine
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new SilenceLogAfterEachTest);
    return RUN_ALL_TESTS();
}
