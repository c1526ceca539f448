/*
 * Checks two ways in which a spellbook definition decides what is drawn: the cover that
 * SpellbookVisualsBuilder makes for a widget, and the prefab path that SpineSpellbookDatabase
 * finds for the animated book. The fixture loads two heroes and a mana, and Look() puts them into
 * the definitions the tests pass on. Both tests go from the narrowest match to the fallback and
 * then to a definition for which nothing is found.
 */
#include "meta/shop/packages/spellbook_visuals.h"

#include "engine/ui/image.h"
#include "match/players/mana_definition.h"
#include "meta/widgets/widget_test.h"

namespace quintara::meta {
namespace {

struct Spellbooks : WidgetTest {
    Spellbooks() { RegisterShopClasses(); }

    template<class T> static const T& Load(const char* path) { return engine::The<engine::Assets>().Load<T>(path); }
    static SpellbookDefinition Look(ESpellbookType type, const player::CharacterDefinition* hero = nullptr,
                                    const match::ManaDefinition* mana = nullptr) {
        SpellbookDefinition definition;
        definition.type = type;
        definition.hero = hero;
        definition.mana = mana;
        return definition;
    }

    // Members are initialized before the constructor's body runs, so these loads come ahead of
    // RegisterShopClasses(). An asset that needs the shop classes has to be loaded in a test
    // instead.
    const player::CharacterDefinition& bram = Load<player::CharacterDefinition>("heroes/bram/hero");
    const player::CharacterDefinition& maren = Load<player::CharacterDefinition>("heroes/maren/hero");
    const match::ManaDefinition& water = Load<match::ManaDefinition>("match/mana/water");
};

TEST_F(Spellbooks, TheCoverShowsTheManaOrElseTheHero) {
    const auto& builder = Load<SpellbookVisualsBuilder>("rewards/spellbooks/covers");
    // Makes a new widget per definition, so no icon is left from the one before. Null stands for a
    // missing icon object as well as for an image without a picture.
    const auto iconOn = [&](const SpellbookDefinition& definition) -> const engine::Picture* {
        auto& place = engine::NewObject("Place", &screen).Add<ShopSpellbookWidget>();
        place.SetSpellbook(builder.Build(definition));
        world.Frames(5);
        const auto* const insignia = Child(place, "Book/Insignia").Find("Insignia/Icon");
        return insignia ? insignia->Get<engine::Image>()->GetSprite().picture.get() : nullptr;
    };
    const auto* const ofWater = iconOn(Look(ESpellbookType::Small, &bram, &water));
    const auto* const ofBram = iconOn(Look(ESpellbookType::Small, &bram));
    EXPECT_EQ(ofWater, water.coloredIcon.picture.get());
    EXPECT_TRUE(ofBram && ofBram != ofWater);
    EXPECT_EQ(iconOn(Look(ESpellbookType::Small)), nullptr);
}

TEST_F(Spellbooks, TheAnimatedBookIsTheExactOneOrElseTheFirstOfItsType) {
    // The general entry comes first on purpose: Bram must get the second one although the first
    // has the right type too, and Maren, who has no entry, falls back to the first.
    SpineSpellbookDatabase books;
    engine::FromJson(books, R"({"entries": [
        {"spellbook": "Small", "reference": "rewards/spellbooks/small"},
        {"spellbook": "Small", "hero": "heroes/bram/hero", "reference": "rewards/spellbooks/special"}]})");
    const auto pathOf = [&](const SpellbookDefinition& look) {
        return books.GetSpellbookPrefabPath(look).RuntimeKey();
    };
    EXPECT_EQ(pathOf(Look(ESpellbookType::Small, &bram)), "rewards/spellbooks/special");
    EXPECT_EQ(pathOf(Look(ESpellbookType::Small, &maren)), "rewards/spellbooks/small");
    EXPECT_FALSE(books.GetSpellbookPrefabPath(Look(ESpellbookType::Free)).IsSet());
}

}
}
