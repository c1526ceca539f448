/*
 * Looks things up in the game database, first in one built by hand and then in one read from JSON.
 * Areas form a linked list through nextArea, starting at firstArea, and stages, map slots and
 * playable characters are found through the area that holds them. Skins are traced to their
 * character by a separate map. The last test takes the whole path from files through a config
 * definition and a context to the bound model.
 */
#include "player/game_database.h"

#include <gmock/gmock.h>

#include "core/messaging/scene_context.h"
#include "engine/test_assets.h"
#include "match/classes.h"
#include "player/classes.h"
#include "player/player_world.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"

namespace quintara::player {
namespace {

TEST(GameDatabase, FindsThingsAlongTheChainOfAreas) {
    TestWorld world;
    GameDatabase database;
    // This points at the link to be filled next: first database.firstArea, then the nextArea of
    // the area just added. The areas so end up in the order 1, 2, 3 without a special case for the
    // first.
    const AreaDefinition** next = &database.firstArea;
    for (const int id : {1, 2, 3}) {
        auto& area = MakeDefinition<AreaDefinition>(id);
        auto& stage = MakeDefinition<StageDefinition>(id * 10);
        stage.mapSlots = {&MakeDefinition<MapSlotDefinition>(id * 100)};
        area.stages = {&stage};
        area.playableCharacters = {&MakeDefinition<CharacterDefinition>(id * 1000)};
        *next = &area;
        next = &area.nextArea;
    }
    EXPECT_EQ(database.GetAreaDefinition(3)->Id(), 3);
    EXPECT_EQ(database.GetStageDefinition(20)->Id(), 20);
    EXPECT_EQ(database.GetMapSlotDefinition(300)->Id(), 300);
    // Slot 200 is in stage 20, which belongs to area 2.
    EXPECT_EQ(database.GetMapSlotAreaOwner(MakeDefinition<MapSlotDefinition>(200))->Id(), 2);
    // The index counts from 0 along the chain, so a character of the third area gives 2.
    EXPECT_EQ(database.GetCharacterAreaIndex(3000), 2);

    EXPECT_EQ(database.GetAreaDefinition(9), nullptr);
    EXPECT_EQ(database.GetStageDefinition(9), nullptr);
    EXPECT_EQ(database.GetMapSlotDefinition(9), nullptr);
    EXPECT_EQ(database.GetMapSlotAreaOwner(MakeDefinition<MapSlotDefinition>(9)), nullptr);
    EXPECT_EQ(database.GetCharacterAreaIndex(9), GameDatabase::NoArea);
}

TEST(GameDatabase, RefusesAreasThatLeadBack) {
    TestWorld world;
    TestAssets files;
    RegisterClasses();
    // The chain runs from hill to an unnamed area and back to hill. A walk that stops at a null
    // nextArea would never end on it, so loading has to fail.
    files.Write("hill.json", R"({"type": "AreaDefinition", "nextArea": {"nextArea": "hill"}})");
    files.Write("game.json", R"({"type": "GameDatabase", "firstArea": "hill"})");
    EXPECT_THROW(engine::The<engine::Assets>().Load<GameDatabase>("game"), engine::DataError);
}

TEST(GameDatabase, KnowsWhoseSkinItIs) {
    PlayerWorld world;
    CharacterDatabase& characters = world.database.characterDatabase;
    auto& hero = const_cast<CharacterDefinition&>(*characters.GetCharacter(8));
    hero.bossSkin = &MakeDefinition<SkinDefinition>(85);
    // PlayerWorld adds its characters straight to the list and makes no such call, so the map is
    // built here, after the last skin is set.
    characters.UpdateCharacterSkinMap();
    EXPECT_EQ(characters.GetCharacterForSkin(*hero.defaultSkin), &hero);
    EXPECT_EQ(characters.GetCharacterForSkin(*hero.skins.front()), &hero);
    // The boss skin is left out of the map, although GetSkin below still finds it by its id.
    EXPECT_EQ(characters.GetCharacterForSkin(*hero.bossSkin), nullptr);

    EXPECT_EQ(hero.GetSkin(85, false), hero.bossSkin);
    EXPECT_EQ(hero.GetSkin(81, false), hero.skins.front());
    EXPECT_EQ(hero.GetSkin(70, false), nullptr);
    // 70 is a skin of hero 7. With true as the second argument an id that this hero lacks gives
    // the default skin instead of null.
    EXPECT_EQ(hero.GetSkin(70, true), hero.defaultSkin);
}

TEST(GameDatabase, IsWrittenInFiles) {
    PlayerWorld world;
    TestAssets files;
    // The files give their types by name. SpellTreeDatabase is a type of the match namespace, so
    // both sets of classes are registered before loading.
    RegisterClasses();
    match::RegisterClasses();
    files.Write("mage.json", R"({"type": "CharacterDefinition", "id": 5, "details": {"characterName": "mage"},
        "defaultSkin": {"type": "SkinDefinition", "id": 50}, "hitAudio": null,
        "emotes": [{"type": "EmoteDefinition", "id": 1, "category": "Monk", "sortOrder": 7}]})");
    // "mage" is named in the character list, in a reward and in the second area. All of them must
    // lead to the one loaded object, as the pointer comparisons below demand.
    files.Write("database.json", R"({"type": "DatabaseConfigDefinition", "database": {"type": "GameDatabase",
        "CharacterDatabase": {"characters": ["mage"]},
        "SpellTreeDatabase": {"type": "SpellTreeDatabase", "spellTrees": []},
        "rewardDefinitions": [{"type": "RewardDefinition", "id": 3, "conditionType": "QUEST",
            "rewardList": [{"rewardType": "SKIN_FRAGMENT", "definedRewards": [{"definition": "mage"}]}]}],
        "achievementDatabase": {"playerStats": [{"type": "PlayerStatDefinition", "statType": "MatchWon"}]},
        "firstArea": {"type": "AreaDefinition", "id": 1, "nextArea": {"type": "AreaDefinition", "id": 2,
            "playableCharacters": ["mage"]}}}})");
    // PlayerWorld has bound a model of its own database. It has to go, so that GetModel below
    // returns the one that comes with the context.
    core::GlobalContext::Models().Unbind(engine::TypeKey::Of<GameDatabaseModel>());
    core::GameContext context("Core",
                              {core::Unowned(engine::The<engine::Assets>().Load<core::AConfigDefinition>("database"))});
    core::GlobalContext::InstallContext(context);
    const GameDatabase& database = core::GlobalContext::GetModel<GameDatabaseModel>()->Database();
    const CharacterDefinition* const mage = database.characterDatabase.GetCharacter(5);
    // The mage is listed in the second area only, hence 1.
    EXPECT_EQ(database.GetCharacterAreaIndex(5), 1);
    // The test makes no call to build the skin map this time; it has to be filled on the way from
    // the file to the model.
    EXPECT_EQ(database.characterDatabase.GetCharacterForSkin(*mage->defaultSkin), mage);
    // The sort order 7 ends the code, and the part in front of it comes from the category.
    EXPECT_EQ(mage->emotes.front()->GetSortCode(), 307);
    EXPECT_EQ(database.GetRewardDefinition(3)->rewardList.front().definedRewards.front().definition, mage);
    EXPECT_TRUE(database.achievementDatabase.GetDefinition(EPlayerStatTypes::MatchWon));
    // The context is a local variable that was installed globally, so it is taken out before it
    // goes out of scope.
    core::GlobalContext::UninstallContext("Core");
}

}
}
