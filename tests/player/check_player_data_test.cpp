#include "player/check_player_data.h"

#include <gmock/gmock.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "player/classes.h"

namespace quintara::player {
namespace {

TEST(CheckPlayerData, FindsWhatPlayersWouldStumbleOver) {
    TestWorld world;
    RegisterClasses();
    TestAssets files;
    files.Write("chest.json", R"({"type": "RewardDefinition", "id": 1, "conditionType": "QUEST"})");
    files.Write("peak.json", R"({"type": "AreaDefinition", "areaIndex": 1, "rewards": [{"id": 1}],
        "stages": [{"id": 1, "mapPoints": 10}]})");
    files.Write("hero.json", R"({"type": "CharacterDefinition", "defaultSkin": {"id": 1}, "bossSkin": {"id": 1}})");
    files.Write("game.json", R"({"type": "GameDatabase", "userSetup": {"startHero": "hero"},
        "rewardDefinitions": ["chest"], "CharacterDatabase": {"characters": ["hero"]},
        "firstArea": {"stages": [{"id": 1, "points": 20}], "nextArea": "peak"},
        "EmoteDatabase": {"emotes": [{"id": 1}]}})");
    EXPECT_THAT(
        CheckPlayerData(),
        testing::ElementsAre("chest: needs a description", "chest: a quest needs questDetails and a duration",
                             "game: a stage needs an id of its own, not 1", "peak: stage 1 begins at 20 mapPoints",
                             "game: reward 1 is not in the database", "peak: the last area is the endgame",
                             "game: a skin needs an id of its own, not 1", "game: bots need an emote"));
}

}
}
