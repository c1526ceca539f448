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
    files.Write("bonus.json", R"({"type": "RewardDefinition", "id": 2, "conditionType": "FRIENDBONUS_REWARD",
        "description": {}, "friendBonusDetails": {"minScore": 5}, "spellpointRewardDetails": {}})");
    files.Write("peak.json", R"({"type": "AreaDefinition", "id": 1, "areaIndex": 1,
        "rewards": [{"id": 1}, "bonus", "bonus"],
        "stages": [{"id": 1, "mapPoints": 10}]})");
    files.Write("hero.json", R"({"type": "CharacterDefinition", "defaultSkin": {"id": 1}, "bossSkin": {"id": 1},
        "emotes": ["wave"], "defaultEmoteDeck": ["wave", "wave", "wave", "wave", "wave", "wave"]})");
    files.Write("wave.json", R"({"type": "EmoteDefinition", "id": 2})");
    files.Write("game.json", R"({"type": "GameDatabase", "userSetup": {"startHero": "hero"},
        "rewardDefinitions": ["chest", "bonus"], "CharacterDatabase": {"characters": ["hero"]},
        "firstArea": {"id": 1, "playableCharacters": ["hero"], "stages": [{"id": 1, "points": 20}],
                      "nextArea": "peak"},
        "EmoteDatabase": {"emotes": [{"id": 1}]}})");
    EXPECT_THAT(CheckPlayerData(),
                testing::ElementsAre(
                    "chest: needs a description", "chest: a quest needs questDetails and a duration",
                    "bonus: spell points need 4 spell categories", "peak: an area needs an id of its own, not 1",
                    "peak: needs playableCharacters", "peak: each friend bonus needs a minScore of its own",
                    "game: a stage needs an id of its own, not 1", "peak: stage 1 begins at 20 mapPoints",
                    "game: reward 1 is not in the database", "peak: the last area is the endgame",
                    "game: a skin needs an id of its own, not 1", "hero: has an emote that is not in the database",
                    "hero: a defaultEmoteDeck has 5 emotes at most", "game: bots need an emote"));
}

}
}
