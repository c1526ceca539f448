#include <cstdio>
#include <exception>

#include "core/classes.h"
#include "core/logging/log_manager.h"
#include "engine/app/program.h"
#include "engine/frame.h"
#include "engine/world.h"
#include "toolbox/classes.h"

int main(int count, char** arguments) {
    using namespace quintara;
    try {
        const auto options = engine::ReadProgramOptions(count - 1, arguments + 1);
        if (options.isHelpWanted) {
            std::fputs(engine::programHelp, stdout);
            return 0;
        }
        engine::World world;
        const engine::World::Use inside(world);
        engine::RegisterEngineClasses();
        core::RegisterClasses();
        toolbox::RegisterClasses();
        if (options.doesLog) core::LogManager::SetConsoleLogEnabled(true);
        engine::RunProgram(options, "Title");
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
