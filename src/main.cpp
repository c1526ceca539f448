#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <optional>

#include "app/services/run_faults.h"
#include "backend/transport.h"
#include "engine/app/check_assets.h"
#include "engine/app/describe_class.h"
#include "engine/app/program.h"
#include "engine/world.h"
#include "game_classes.h"
#include "match/bots/check_bot_data.h"
#include "match/modes/check_game_modes.h"
#include "match/spells/check_match_data.h"
#include "match/view/arena/check_arena_data.h"
#include "meta/menu/autoplay.h"
#include "meta/rewards/check_reward_templates.h"
#include "meta/world/area/check_area_world.h"
#include "platform/sdk_settings.h"
#include "player/check_player_data.h"
#include "sdk/deep_links.h"
#include "sdk/notifications.h"
#include "server/classes.h"
#include "server/settings.h"
#include "startup/log_settings.h"
#include "startup/open_dialog.h"
#include "tutorial/lessons/check_lessons.h"
#include "ui/dialogs/check_dialogs.h"
#include "ui/localization/text_table.h"

int main(int count, char** arguments) {
    using namespace quintara;
    // The reader of the output may end before the game. Programs that the game starts would inherit SIG_IGN.
    std::signal(SIGPIPE, [](int) {});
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
            server::RegisterClasses();
            const auto faults = engine::CheckAssets(
                {ui::CheckTexts, match::CheckGameModes, match::CheckMatchData, match::CheckBotData,
                 match::CheckArenaData, player::CheckPlayerData, server::CheckServerData, server::CheckPrices,
                 ui::CheckDialogs, meta::CheckAreaWorld, meta::CheckRewardTemplates, tutorial::CheckLessons});
            for (const std::string& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
            return faults.empty() ? 0 : 1;
        }
        if (!options.describedClass.empty()) {
            server::RegisterClasses();
            std::fputs(engine::DescribeClass(options.describedClass).c_str(), stdout);
            return 0;
        }
        if (!options.server.empty()) backend::UseRemoteServer(options.server);
        if (!options.link.empty()) engine::The<sdk::DeepLinks>().SetLaunchText(options.link);
        if (options.isDeveloper) backend::UseDeveloperAccounts();
        engine::The<platform::ShopSubstitutes>().areUsed = options.isShopMocked;
        if (options.doesLog) startup::KeepConsoleLogOn();
        std::optional<app::RunFaults> runFaults;
        if (options.isHeadless) runFaults.emplace();
        if (!options.isHeadless && !options.preferences.empty()) {
            engine::The<sdk::Notifications>().KeepAfterQuit(std::filesystem::absolute(options.preferences));
        }
        if (options.isAutoplaying) meta::StartAutoplay(options.matches);
        engine::RunProgram(
            options, options.dialog.empty() ? "Splash" : startup::PrepareDialog(options.dialog, options.dialogContext));
        if (runFaults && runFaults->HasExceptions()) return 1;
        const bool isAutoplayOver = engine::The<meta::Autoplay>().matchesLeft == 0 || options.frames > 0;
        return isAutoplayOver ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
