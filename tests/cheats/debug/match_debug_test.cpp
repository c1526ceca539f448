/*
 * Plays a real match against a bot and steers it with the debug panels inside the match. Begin
 * logs in, sets the account level and starts the match; Press then works the panel's buttons by
 * name. An ordinary player must not find the panel at all. For a developer one long match goes
 * through bots, chain rules, test cards, grid force and fast-forward, and ends by saving a replay
 * and leaving, so each step starts from what the previous ones left behind.
 */
#include <gmock/gmock.h>

#include "app/services/run_faults.h"
#include "backend/links.h"
#include "cheats/debug/local_replay_storage.h"
#include "cheats/debug/match_debug_panels.h"
#include "cheats/debug/rule_set_panel.h"
#include "engine/time.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_input.h"
#include "match/engine/match_state_model.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_services.h"
#include "match/players/player_model.h"
#include "match/spells/cast_queue.h"
#include "player/game_database.h"
#include "player/match_data.h"
#include "pvp/match_loader_signals.h"
#include "pvp/matchmaking/local_controllers.h"
#include "startup/started_devices.h"

namespace quintara::cheats {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

class MatchDebugTest : public testing::Test, public StartedDevices {
protected:
    // The level is set on the local user before the match loads, since it decides whether the
    // panel is there. The room client is connected before the load signal is sent. Reaching the
    // "Game" scene is not enough: the match itself starts later, so that is awaited too.
    void Begin(player::EAccountLevels level) {
        player::User& user = Login();
        user.account.accountLevel = level;
        backend::GetRoomClient().Connect(app::GameVersion::PhotonVersion());
        const auto& arena = *player::Database().gameModeDatabase->pvpGameMode;
        core::GlobalContext::GetSignal<pvp::LoadMatchSignal>().Dispatch(
            {match::GameModeBuilder(arena.Id(), match::EMatchTypes::BotMatch).With(arena).Build(),
             pvp::LocalPlayerAlone(),
             GetService<match::BotDefintionService>()->CreateBotConfig(player::UserProfile(user), 0)});
        AwaitScene("Game");
        RunUntil([] { return GetModel<match::MatchStateModel>()->isMatchRunning; });
    }
    template<class T> static T* Find() { return engine::The<engine::SceneSystem>().FindActive<T>(); }
    // Looks only at buttons below the toggle object and clicks the first with this name. The
    // frames afterwards let the click take effect; an unknown name fails the test.
    void Press(std::string_view name) {
        for (auto* const button : Find<SceneObjectToggle>()->Object().GetAllBelow<engine::Button>(false)) {
            if (button->Object().name != name) continue;
            button->OnClick();
            return Frames(30);
        }
        FAIL() << "There is no button " << name;
    }
};

TEST_F(MatchDebugTest, IsNotThereForPlayers) {
    Begin(player::EAccountLevels::DEFAULT);
    EXPECT_EQ(Find<SceneObjectToggle>(), nullptr);
}

TEST_F(MatchDebugTest, SteersTheMatchOfADeveloper) {
    Begin(player::EAccountLevels::DEVELOPER);
    const app::RunFaults faults;
    Press("Open");
    Press("Bots");
    EXPECT_TRUE(GetModel<match::MatchBotModel>()->botsPaused);

    auto& rule = *Find<SpellChainRuleEntry>();
    const auto rules = GetModel<match::MatchPlayerInputModel>()->spellChainRuleSet;
    // The entry found belongs to the first rule. It is switched off and on again, so that the
    // cards below are cast under the usual rules.
    rule.OnToggleRule();
    EXPECT_FALSE(rules->GetRuleState(*rules->GetRules().front()));
    rule.OnToggleRule();
    EXPECT_TRUE(rules->GetRuleState(*rules->GetRules().front()));

    // The destroyed card takes the chain with it, and what was to follow in that chain is skipped.
    const auto& history = GetModel<match::MatchCastModel>()->castHistory;
    const auto& grid = GetService<match::GridService>()->GetLocalPlayerGrid();
    Press("Test cards");
    // Remembered before the test runs, because the cell may hold another card afterwards.
    const auto* const destroyed = grid.GetEntry({0, 1});
    Press("Run test");
    EXPECT_FALSE(destroyed->IsOnGrid());
    EXPECT_THAT(history, testing::IsEmpty());
    Press("Cast");
    // The history is held by reference, so it shows the new cast without being fetched again.
    EXPECT_EQ(history.size(), 1);

    const int matchPlayerId = GetService<match::PlayerService>()->GetLocalPlayer()->MatchPlayerId();
    const auto forces = GetModel<match::GridForceModel>();
    const match::GridVector force = forces->GetGridForce(matchPlayerId);
    Press("Turn over");
    // Turning over reverses the force on both axes.
    EXPECT_EQ(forces->GetGridForce(matchPlayerId), (match::GridVector{-force.x, -force.y}));
    Press("Forward");
    EXPECT_GT(engine::The<engine::Clock>().TimeScale(), 1);
    // Fast-forward ends by itself, and the normal time scale is the sign that it has; the tick is
    // checked only then.
    RunUntil([] { return engine::The<engine::Clock>().TimeScale() == 1; });
    EXPECT_GE(GetModel<match::MatchStateModel>()->currentTick, 1690);

    // Leaving comes last, as the other buttons exist only during the match and the replay must be
    // saved before it ends.
    for (const char* button : {"All damage", "Last damage", "Spawner toggle", "Save replay", "Leave"}) Press(button);
    AwaitScene("Menu");
    EXPECT_EQ(LocalReplayStorage::LoadReplaysFromDisk().size(), 1);
    EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
}

}
}
