#include "match/view/hud/interface_parts.h"

#include <gtest/gtest.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

TEST(InterfaceParts, ShowSpellsByTheirIcons) {
    TestWorld world;
    TestAssets assets;
    engine::Classes::Register<UnlockedCardRenderer, UnlockedCardCollectionRenderer>();
    assets.Write("card.json", R"({"name": "Card", "components": [
        {"type": "Image"}, {"type": "UnlockedCardRenderer", "cardIcon": "@Card"}]})");
    assets.Write("cards.json", R"({"name": "Cards", "components": [
        {"type": "UnlockedCardCollectionRenderer", "Container": "@Shown", "rendererPrefab": "card"}],
        "children": [{"name": "Shown"}]})");
    auto& cards = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("cards"));
    SpellDefinition first, second;
    second.visuals.icon.area = {0, 0, 30, 40};
    cards.Get<UnlockedCardCollectionRenderer>()->SetCollection(std::vector<const SpellDefinition*>{&first, &second});
    const auto shown = cards.GetAllBelow<engine::Image>(false);
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[1]->GetSprite().area, second.visuals.icon.area);
}

}
