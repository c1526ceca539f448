/*
 * Tests the checks of the game's definitions from two sides. A small world of JSON files full of
 * mistakes has to yield a known set of faults. The authored world has to pass, and is then damaged
 * in one place at a time, each time yielding the matching fault. The checks take no arguments and
 * look at whatever is loaded, so the world has to be set up before they are called and repaired
 * before the next case.
 */
#include "player/check_player_data.h"

#include <gmock/gmock.h>

#include <functional>

#include "duel/duel.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "match/view/arena/check_arena_data.h"
#include "meta/events/game_event_definition.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "meta/world/area/check_area_world.h"
#include "player/classes.h"
#include "player/hero_skins.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_icon_database.h"

namespace quintara::player {
namespace {

TEST(CheckPlayerData, FindsWhatPlayersWouldStumbleOver) {
    TestWorld world;
    // The files name their classes by type, so the classes have to be registered before the check.
    RegisterClasses();
    TestAssets files;
    // This quest has no description, no questDetails and no duration, which gives the first two
    // faults in the list below.
    files.Write("chest.json", R"({"type": "RewardDefinition", "id": 1, "conditionType": "QUEST"})");
    files.Write("bonus.json", R"({"type": "RewardDefinition", "id": 2, "conditionType": "FRIENDBONUS_REWARD",
        "description": {}, "friendBonusDetails": {"minScore": 5}, "spellpointRewardDetails": {}})");
    // The area, its stage and its first reward all repeat the id 1. The bonus is listed twice, so
    // two friend bonuses share the minScore 5. The stage begins at 10 mapPoints although the area
    // before it ends at 20, and the last area is not marked as the endgame.
    files.Write("peak.json", R"({"type": "AreaDefinition", "id": 1, "areaIndex": 1,
        "rewards": [{"id": 1}, "bonus", "bonus"],
        "stages": [{"id": 1, "mapPoints": 10}]})");
    // Both skins have the id 1, and the deck holds six emotes where five are allowed. The emote
    // "wave" has the id 2, while the database lists only one with the id 1.
    files.Write("hero.json", R"({"type": "CharacterDefinition",
        "defaultSkin": {"type": "SkinDefinition", "id": 1}, "bossSkin": {"id": 1},
        "emotes": ["wave"], "defaultEmoteDeck": ["wave", "wave", "wave", "wave", "wave", "wave"]})");
    files.Write("wave.json", R"({"type": "EmoteDefinition", "id": 2})");
    files.Write("game.json", R"({"type": "GameDatabase", "userSetup": {"startHero": "hero"},
        "rewardDefinitions": ["chest", "bonus"], "CharacterDatabase": {"characters": ["hero"]},
        "firstArea": {"id": 1, "playableCharacters": ["hero"], "stages": [{"id": 1, "points": 20}],
                      "nextArea": "peak"},
        "EmoteDatabase": {"emotes": [{"id": 1}]}})");
    const auto faults = CheckPlayerData();
    // The skins are given only as defaultSkin and bossSkin here, and that has to be enough for
    // them to belong to a hero.
    EXPECT_THAT(faults, testing::Not(testing::Contains(testing::HasSubstr("needs a hero who has it"))));
    // A superset is enough: a world this bare may have more faults than those listed.
    EXPECT_THAT(
        faults,
        testing::IsSupersetOf(
            {"chest: reward 1: needs a description", "chest: reward 1: a quest needs questDetails and a duration",
             "bonus: reward 2: spell points need 4 spell categories", "peak: an area needs an id of its own, not 1",
             "peak: needs playableCharacters", "peak: each friend bonus needs a minScore of its own",
             "peak: a stage needs an id of its own, not 1", "peak: stage 1 begins at 20 mapPoints",
             "peak: a reward needs an id of its own, not 1", "peak: the last area is the endgame, and no other",
             "hero: a skin needs an id of its own, not 1", "hero: has an emote that is not in the database",
             "hero: a defaultEmoteDeck has 5 emotes at most", "game: bots need an emote"}));
}

// Changes a field of a loaded definition. The returned function restores it.
template<class Field> std::function<void()> Damage(const Field& field, std::type_identity_t<Field> value) {
    // The second parameter takes no part in deducing Field, which is why callers can pass 0,
    // nullptr, {} or a string literal and have it converted to the field's type. Writing through
    // the cast is defined only if the object was not created const.
    auto& changed = const_cast<Field&>(field);
    // The old value moves into the returned function, but the field is held by reference. The
    // definition has to stay in place until the repair has run.
    return [&changed, before = std::exchange(changed, value)] { changed = before; };
}

TEST(CheckPlayerData, PassesTheAuthoredWorldAndFindsEachDamageToIt) {
    using enum EConditionType;
    const match::AuthoredGame game;
    const AreaDefinition &first = *game.database.firstArea, &second = *first.nextArea;
    const AreaDefinition* last = &second;
    while (last->nextArea) last = last->nextArea;
    // Stages are counted from 1, as in the fault texts: slotOf(4) is the first slot of stages[3].
    const auto slotOf = [&](int stage) -> auto& { return *first.stages[stage - 1]->mapSlots[0]; };
    const CharacterDefinition& hero = *game.database.userSetup->startHero;
    // A cast to a reference throws if the package has a context of another kind, so the test stops
    // here instead of damaging the wrong object.
    const auto& pack = dynamic_cast<const meta::ComplexShopPackageContext&>(*first.iapPackages[0]->context);
    const meta::GameEventDefinition& event = *game.database.gameEventDatabase->definitions[0];
    const ClanIconDatabase& banners = *game.database.clanIconDatabase;
    const RewardDefinition& quest = *second.GetRewards(QUEST)[0];
    const RewardDefinition& match = *second.GetRewards(MATCH_REWARD)[0];
    // One case gives the second milestone the counter of the first. Equal counters are already a
    // fault, because they have to rise.
    const auto& wins = game.database.achievementDatabase.GetDefinition(EPlayerStatTypes::MatchWon)->playerMileStones;
    // Without a faultless start, a fault found later might not come from the damage. That is why
    // this assertion ends the test.
    ASSERT_THAT(CheckPlayerData(), testing::IsEmpty());

    // Each damage is wrapped in a function, so it happens only when the loop reaches it. If the
    // table called Damage directly, all the damage would be done at once. The check defaults to
    // CheckPlayerData, and a case names another where a different check has to find the fault,
    // such as match::CheckArenaData for a skin's prefab.
    const struct {
        std::function<std::function<void()>()> damage;
        const char* fault;
        std::vector<std::string> (*check)() = CheckPlayerData;
    } cases[] = {
        {[&] { return Damage(game.database.gameData->gameVersion, "0.9"); }, "the program's version"},
        {[&] { return Damage(second.stages[1]->points, 0); }, "needs points"},
        {[&] { return Damage(second.stages[1]->stageName, "Meadow"); }, "is a text key"},
        {[&] { return Damage(second.idleRewardPackage, nullptr); }, "needs an idleRewardPackage"},
        {[&] { return Damage(second.areaBossGameMode, nullptr); }, "a boss needs"},
        {[&] { return Damage(second.questQueues[0]->groupIdQueue, {77}); }, "has no quest of the group 77"},
        {[&] { return Damage(last->stages[0]->mapSlots, {}); }, "kept free for the season's chest"},
        {[&] { return Damage(match.conditionType, NONE); }, "needs a reward for MATCH_REWARD"},
        {[&] { return Damage(match.rewardList[0].rewardType, ERewardType::CREDITS); }, "only soft and hard currency"},
        {[&] { return Damage(quest.rewardList[0].maxValue, 0); }, "minValue <= maxValue"},
        {[&] { return Damage(slotOf(2).unlockReward->rewardList[1].rewardType, ERewardType::EMOTE); },
         "its definedRewards"},
        {[&] { return Damage(quest.spellpointRewardDetails->maxCount[3], 9); }, "not what it can pay"},
        {[&] { return Damage(quest.questDetails->maxSlots, 4); }, "each list of hero slots"},
        {[&] { return Damage(quest.questDetails->questIconAssetPath, "art/none.svg"); }, "is no file"},
        {[&] { return Damage(wins[1].requiredCounter, wins[0].requiredCounter); }, "requiredCounter rises"},
        {[&] { return Damage(game.database.achievementDatabase.playerStats, {}); }, "a statistic for SpellUpgraded"},
        {[&] { return Damage(first.stages[0]->points, 2); }, "stage 1 needs one point"},
        {[&] { return Damage(slotOf(2).unlockReward->durationInSeconds, 301); }, "stage 2 unlocks a quest"},
        {[&] { return Damage(slotOf(3).unlockReward->rewardList[0].minValue, 1); }, "stage 3 unlocks a quest"},
        {[&] { return Damage(slotOf(4).unlockReward, nullptr); }, "stage 4 unlocks the first spell"},
        {[&] { return Damage(slotOf(4).acceptAdChests, true); }, "no ad chests"},
        {[&] { return Damage(slotOf(5).unlockReward->questDetails->minSlots, 1); }, "unlocks a quest for two heroes"},
        {[&] { return Damage(slotOf(3).unlockReward, slotOf(7).unlockReward); }, "runes come after"},
        {[&] { return Damage(hero.details.characterSex, "Male"); }, "a characterSex is male or female"},
        {[&] { return Damage(banners.defaultIconStorage.emblems, {}); }, "needs a gradient, an emblem"},
        {[&] { return Damage(banners.earnedIconStorage.gems[0]->sprite, {}); }, "needs a sprite"},
        {[&] { return Damage(hero.skins[0]->rarity, nullptr); }, "needs a rarity"},
        {[&] { return Damage(hero.skins, {}); }, "needs a hero who has it"},
        {[&] { return Damage(hero.skins[0]->prefab2D, app::AssetReference("heroes/quill/figure")); },
         "heroes/quill/figure: its pictures need the size", match::CheckArenaData},
        {[&] { return Damage(hero.skins[0]->uiPrefab, hero.skins[0]->prefab2D); },
         "its uiPrefab is no UISpineCharacter", match::CheckArenaData},
        {[&] { return Damage(pack.prefabPath, "shop/elements/card"); }, "the prefabPath of package 1451"},
        {[&] { return Damage(event.appearance->area, nullptr); }, "eventSlots", meta::CheckAreaWorld},
    };
    for (const auto& c : cases) {
        const auto repair = c.damage();
        // This only records a failure and goes on, so the repair below still runs and the later
        // cases start from a whole world. The fault is matched by a part of its text, and further
        // faults from the same damage are allowed.
        EXPECT_THAT(c.check(), testing::Contains(testing::HasSubstr(c.fault)));
        repair();
    }
}

}
}
