/*
 * Takes the match setup dialog from opening to the loaded game scene, once without a login and
 * once as a real match in a started game. The choices are made by clicking list entries and
 * buttons, and the outcome is read back from the global model, the arena service and the modules
 * of the chosen mode. Which finish module is present and whether a replay recorder exists tell the
 * two runs apart.
 */
#include "cheats/debug/match_setup_dialog.h"

#include "app/services/run_faults.h"
#include "match/modes/finish_modules.h"
#include "match/modes/match_modules.h"
#include "match/view/arena/match_arena_service.h"
#include "player/game_database.h"
#include "replays/replay_modules.h"
#include "startup/started_devices.h"

namespace quintara::cheats {
namespace {

TEST(MatchSetupDialog, StartsTheChosenMatchWhichPaysOnlyWhenItIsReal) {
    using namespace core::GlobalContext;
    for (const bool isReal : {false, true}) {
        StartedDevices devices;
        if (isReal)
            devices.StartGame();
        else
            engine::The<engine::SceneSystem>().Load("Dialogs");  // a scene without a login
        devices.Frames(3);
        const app::RunFaults faults;
        ui::OpenDialog<MatchSetupDialog>();
        devices.Frames(10, 0.1);
        auto& dialog = *engine::The<engine::SceneSystem>().FindActive<MatchSetupDialog>();
        const auto lists = dialog.Object().GetAllBelow<MatchSetupList>();
        // The fifth entry of the first list has to stand for gameModeDefinitions[4], so the list
        // must keep the order of the database.
        lists[0]->Entries()[4]->clickCallback();
        lists[2]->Entries()[3]->clickCallback();
        if (isReal) devices.Press("Real match");
        devices.Press("Start");
        devices.AwaitScene("Game");

        const auto mode = GetModel<match::MatchConfigurationModel>()->gameMode;
        EXPECT_EQ(mode->Id(), player::Database().gameModeDatabase->gameModeDefinitions[4]->Id());
        EXPECT_EQ(GetService<match::MatchArenaService>()->GetArenaPath().RuntimeKey(), "match/arenas/glacier");
        EXPECT_EQ(mode->GetGameModule<match::DefaultPvPMatchFinishModule>() != nullptr, isReal);
        EXPECT_EQ(mode->GetGameModule<replays::ReplayRecorderModule>() != nullptr, isReal);
        // The inequality of two flags demands the default finish module exactly when the match is
        // not real, the reverse of the two checks above.
        EXPECT_NE(mode->GetGameModule<match::DefaultMatchFinishModule>() != nullptr, isReal);
        EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
    }
}

}
}
