/*
 * Raises and lowers a player's level and checks which spells the level-up pop-up shows. The deck
 * holds one spell for each level from 1 to 4, and the scene is built from small JSON templates, so
 * the icons that are found below it tell exactly which levels were announced. The steps build on
 * each other.
 */
#include "match/view/hud/interface_parts.h"

#include <gmock/gmock.h>

#include "engine/test_assets.h"
#include "game_classes.h"
#include "match/grid/grid_model.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/test_match.h"
#include "match/view/hud/mana_level_views.h"

namespace quintara::match {

TEST(LevelUpPopUp, ShowsTheSpellsThatTheNewLevelBrings) {
    TestMatch match([](core::ContextBinder& binder) {
        binder.BindModel(std::make_shared<GridModel>(GridVector{4, 4}));
    });
    TestAssets assets;
    RegisterGameClasses();
    assets.Write("card.json", R"({"name": "Card", "components": [
        {"type": "Image"}, {"type": "UnlockedCardRenderer", "cardIcon": "@Card"}]})");
    // All four entries name the same pop-up, so it does not matter which of them the projector
    // picks.
    assets.Write("levels.json", R"({"name": "Levels", "components": [
        {"type": "LevelUpPopupProjector", "popUps": ["@Any", "@Any", "@Any", "@Any"]}], "children": [
        {"name": "Any", "components": [
            {"type": "Animator"}, {"type": "LevelUpPopUp", "animator": "@Any", "unlockedCards": "@Any"},
            {"type": "UnlockedCardCollectionRenderer", "Container": "@Any", "rendererPrefab": "card"}]}]})");
    SpellCategoryDefinition categories[4];
    SpellDefinition spells[4];
    for (int i = 0; i < 4; ++i) {
        categories[i].level = i + 1;
        spells[i].category = &categories[i];
        // The icon's width serves as a label: the spell of level 3 is 3 wide, so the widths found
        // later read as levels.
        spells[i].visuals.icon.area.width = static_cast<float>(i + 1);
        match.first->profile.deck.Add(1, &spells[i]);
    }
    match.Setup();
    auto& levels = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("levels"));
    levels.Get<LevelUpPopupProjector>()->SetPlayer(match.players[0]);
    match.world.Frames(1);
    // The pop-up lists the levels gained since the last change. Reaching 3 brings 2 and 3; falling
    // to 2 leaves those on display but counts as the new base, so 4 then brings 3 and 4.
    const struct {
        int level;
        std::vector<float> icons;
    } steps[] = {{3, {2, 3}}, {2, {2, 3}}, {4, {3, 4}}};  // a lost level shows nothing new
    for (const auto& [level, icons] : steps) {
        match.players[0]->SetLevel(level);
        std::vector<float> shown;
        for (const auto* icon : levels.GetAllBelow<engine::Image>(false)) shown.push_back(icon->GetSprite().area.width);
        EXPECT_EQ(shown, icons) << "at level " << level;
    }
}

}
