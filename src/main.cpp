#include <cstdio>
#include <exception>

#include "app/scenes/scenes.h"
#include "app/startup/loading_screen_start.h"
#include "app/startup/open_dialog.h"
#include "core/logging/log_manager.h"
#include "engine/app/check_assets.h"
#include "engine/app/program.h"
#include "engine/world.h"
#include "game_classes.h"
#include "match/bots/check_bot_data.h"
#include "match/modes/check_game_modes.h"
#include "match/spells/check_match_data.h"
#include "match/view/arena/check_arena_data.h"
#include "meta/menu/duel_menu.h"
#include "player/check_player_data.h"
#include "ui/localization/text_table.h"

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
        RegisterGameClasses();
        if (options.doesCheckAssets) {
            const auto faults =
                engine::CheckAssets({ui::CheckTexts, match::CheckGameModes, match::CheckMatchData, match::CheckBotData,
                                     match::CheckArenaData, player::CheckPlayerData});
            for (const std::string& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
            return faults.empty() ? 0 : 1;
        }
        if (options.doesLog) core::LogManager::SetConsoleLogEnabled(true);
        const bool showsDialog = !options.dialog.empty();
        std::string& firstScene = engine::The<app::FirstScene>().name;
        if (showsDialog) firstScene = app::PrepareDialog(options.dialog, options.dialogContext);
        if (options.isAutoplaying) {
            engine::The<meta::Autoplay>().matchesLeft = options.matches;
            firstScene = app::Scenes::Menu.sceneName;  // nobody touches the title
        }
        engine::RunProgram(options, showsDialog ? firstScene : "Splash");
        const bool isAutoplayOver = engine::The<meta::Autoplay>().matchesLeft == 0 || options.frames > 0;
        return isAutoplayOver ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
