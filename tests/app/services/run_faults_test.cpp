/*
 * Records faults through a RunFaults object while console logging is off, and checks what ends up
 * among the errors and what among the exceptions. The faults come both from a named logger and
 * from the engine's own log.
 */
#include "app/services/run_faults.h"

#include <gmock/gmock.h>

#include "backend/exceptions.h"
#include "core/logging/log_manager.h"
#include "engine/test_world.h"
#include "game_classes.h"

namespace quintara::app {
namespace {

using testing::ElementsAre;

TEST(RunFaults, HearsOfFaultsWhileTheLogIsOff) {
    TestWorld world;
    RegisterGameClasses();
    core::LogManager::SetConsoleLogEnabled(false);
    auto& logger = core::Logger<"Shop">();
    // Has to exist before the messages below are logged, as these are the ones it is expected to
    // collect.
    const RunFaults faults;
    logger.LogWarning("Only a warning");
    logger.LogError("No package {0}", 7);
    logger.LogException("", backend::NoInternetException());
    // A lost connection, though logged as an exception, is not counted as one.
    EXPECT_FALSE(faults.HasExceptions());
    for (int frame = 0; frame < 2; ++frame) engine::Log::Exception(engine::Error("broken"));
    // The same exception was logged in two frames but is listed once.
    EXPECT_THAT(faults.Exceptions(), ElementsAre("[Engine] Error: broken"));
    EXPECT_THAT(faults.Errors(), ElementsAre("[Shop] No package 7"));
}

}
}
