#include <gmock/gmock.h>

#include "match/engine/match_signals.h"
#include "match/modes/participant_modules.h"
#include "match/small_game.h"
#include "player/match_data.h"
#include "pvp/photon_plugin.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {
namespace {

struct Connection : pvp::PhotonPlugin {
    void UpdateConfig(const app::PhotonConfig&) override {}
    bool IsConnected() const override { return isConnected; }
    int LocalActorNumber() const override { return 2; }
    void Disconnect() override {}
    bool isConnected = true;
};

TEST(MatchParticipantCreator, FillsUpWithBots) {
    const struct {
        bool isConnected;
        std::vector<int> actors;
        std::string players;  // their ids, the local ones marked
    } cases[] = {{true, {1, 2}, "1 2* "}, {false, {1}, "1* 777 "}};
    for (const auto& c : cases) {
        TestWorld world;
        const SmallGame game;
        const auto connection = std::make_shared<Connection>();
        connection->isConnected = c.isConnected;
        BindService<pvp::PhotonPlugin>(connection);
        IMatchParticipantCreator::PlayerData data;
        for (const int actor : c.actors) {
            data.emplace_back(actor, std::make_shared<player::MatchPlayerData>());
            data.back().second->characterDefinitionId = game.hero.Id();
        }
        const auto bot = std::make_shared<BotConfig>();
        bot->botDefinition = &game.bot;
        MatchStore store;
        std::string players;
        const auto mode =
            GameModeBuilder(1, EMatchTypes::PvPMatch).With(std::make_shared<QntMatchSettingsModule>()).Build();
        for (const auto& participant : MatchParticipantCreator().CreateMatchParticipants(*mode, data, bot)) {
            const QuintaraPlayer* player = participant->Create(store);
            players += std::to_string(player->MatchPlayerId()) + (player->IsLocalPlayer() ? "* " : " ");
        }
        EXPECT_EQ(players, c.players);
    }
}

TEST(TutorialModule, LeadsOnWhenItsLevelIsWon) {
    StoringWorld world;
    SmallGame game;
    auto& levels = MakeDefinition<player::UserDefinition>(1);
    game.database.userSetup = &levels;
    for (const int index : {1, 2, 3}) {
        auto& level = engine::The<engine::Assets>().Create<tutorial::TutorialLevelDefinition>();
        level.levelIndex = index;
        levels.tutorialLevels.push_back(&level);
    }
    MatchStore store;
    MatchResultVO result;
    const TutorialModule module;
    module.FinishMatch(result, "");
    EXPECT_EQ(tutorial::CurrentTutorialLevel()->levelIndex, 1);
    result.winner = std::make_shared<TestParticipant>(1)->Create(store);
    module.FinishMatch(result, "");
    EXPECT_EQ(tutorial::CurrentTutorialLevel()->levelIndex, 2);
}

}
}
