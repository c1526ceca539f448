/*
 * Tests widgets that show heroes, images and objects loaded asynchronously. A request returns
 * before its asset is there, so the tests pass frames or time and then look at the children of the
 * widget. What is asked of a hero in the meantime has to wait for it, and a different hero
 * discards what was meant for the one before. Failed loads are announced through
 * expectedExceptions and must leave a defined picture: the default skin or a hidden view.
 */
#include <thread>

#include "app/assets/asset_downloads.h"
#include "engine/animation/animated_property.h"
#include "meta/widgets/animateable_ui_character.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/ui_spine_character.h"
#include "meta/widgets/widget_test.h"
#include "toolbox/layout/test_list.h"

namespace quintara::meta {
namespace {

using app::AssetReference;

// Provides a hero stand without a hero; each test sets a prefab or a skin itself.
class HeroAnchorTest : public WidgetTest {
protected:
    // Looks the hero up on every call, because a new prefab or skin replaces the object. It may be
    // used only once a hero has been loaded.
    UISpineCharacter& Hero() const { return *engine::Ref(anchor.Object().GetBelow<UISpineCharacter>()); }

    AsyncHeroAnchorUI& anchor = Show<AsyncHeroAnchorUI>("hero_stand");
    const AssetReference bram{"heroes/bram/menu_figure"}, maren{"heroes/maren/menu_figure"};
};

TEST_F(HeroAnchorTest, ChangesWaitForTheHeroAndANewHeroDropsThem) {
    // No frame passes before the last SetPrefab. The scale of 9 and the victory animation were
    // meant for Bram and must not reach Maren.
    anchor.SetPrefab("Test", bram);
    anchor.SetScale(9);
    anchor.PlayVictoryAnimation();
    anchor.SetPrefab("Test", maren, {}, 0.5f);
    anchor.SetVisible(false);
    // Asking for the same hero again is not a change of hero: the scale of 0.5 and the hidden
    // state requested before must still hold.
    anchor.SetPrefab("Test", maren);
    world.Frames(3);
    // A second child would mean that the replaced hero had been added after all.
    ASSERT_EQ(anchor.Object().Children().size(), 1u);
    EXPECT_EQ(Hero().Object().name, "Maren");
    EXPECT_FALSE(Hero().Skeleton().IsEnabled());
    EXPECT_TRUE(Hero().IsIdleAnimation());

    const engine::Vector3 place = anchor.GetTransform().Position();
    // By default the hero stands with its feet on the anchor. With the Head anchor it is moved
    // until the head is at the same place.
    EXPECT_EQ(Hero().FootAnchor()->Position(), place);
    anchor.SetAnchor(match::EHeroAnchors::Head);
    EXPECT_EQ(Hero().HeadAnchor()->Position(), place);
    EXPECT_EQ(Hero().Skeleton().GetTransform().LossyScale().x, 0.5f);

    anchor.SetSkinUI("Test", nullptr);
    EXPECT_TRUE(anchor.Object().Children().empty());
}

TEST_F(HeroAnchorTest, TheDefaultSkinStandsInUntilADownloadedOneIsThere) {
    const player::CharacterDefinition& character = *world.database.characterDatabase.GetCharacter(7);
    world.database.characterDatabase.UpdateCharacterSkinMap();
    // The database hands out const definitions, so the test casts that away to give the skins
    // prefabs of its own.
    const_cast<player::SkinDefinition*>(character.defaultSkin)->uiPrefab = bram;
    auto& skin = *const_cast<player::SkinDefinition*>(character.skins[0]);
    expectedExceptions = 1;  // for the skin that fails to load
    // The first skin loads and replaces the default one. The second cannot be loaded, so the
    // default skin, Bram, has to stay.
    for (const auto& [path, shown] : {std::pair{"heroes/maren/menu_figure", "Maren"}, {"heroes/nobody", "Bram"}}) {
        skin.uiPrefab = AssetReference(path);
        // Bytes still missing mark the skin as not yet downloaded, which makes the default skin
        // stand in.
        engine::The<app::AssetDownloads>().missingBytes[path] = 1000;
        anchor.SetSkinUI("Test", &skin);
        // Must hold for the hero that stands in as well as for the one that replaces it.
        anchor.SetVisible(false);
        world.Frames(3);
        ASSERT_EQ(anchor.Object().Children().size(), 1u);
        EXPECT_EQ(Hero().Object().name, shown);
        EXPECT_FALSE(Hero().Skeleton().IsEnabled());
    }
}

TEST_F(HeroAnchorTest, ATapPlaysOneActionAndTheHeroReturnsToIdle) {
    anchor.SetPrefab("Test", bram);
    anchor.StopAnimations();
    world.Frames(3);
    const engine::SceneObject& stand = *anchor.Object().Parent();
    // This request must leave the hero idle instead of stopping it in an undefined pose.
    Hero().PlayAnimationAndThenIdle("Somersault");
    EXPECT_TRUE(Hero().IsIdleAnimation());
    finger.Tap(stand);
    const std::string action(Hero().Skeleton().Object().Get<engine::Figure>()->CurrentClip());
    EXPECT_NE(action, "Idle");
    // Taps during an action are ignored, so the clip that the first tap chose keeps playing.
    for (int tap = 0; tap < 5; ++tap) {
        finger.Tap(stand);
        EXPECT_EQ(Hero().Skeleton().Object().Get<engine::Figure>()->CurrentClip(), action);
    }
    Wait(1.5);
    EXPECT_TRUE(Hero().IsIdleAnimation());
}

TEST_F(HeroAnchorTest, AnAnimatedMaterialIsACopyThatEndsWithItsComponent) {
    auto& animated = anchor.Object().Add<AnimateableUICharacter>();
    engine::FromJson(animated, R"({"material": "art/glowing", "materialParameterName": "Brightness"})");
    toolbox::Author(animated, "heroAnchor", engine::Ref<AsyncHeroAnchor>(&anchor));
    anchor.SetPrefab("Test", bram);
    world.Frames(3);
    // Sets the value by its property path, as an animation would, and it must arrive in the
    // material of the loaded hero.
    engine::AnimatedProperty(anchor.Object(), "AnimateableUICharacter.materialParameterValue").Set({0.25f});
    EXPECT_EQ(Hero().Skeleton().GetMaterial().color.r, 0.25f);
    engine::Destroy(&animated);
    world.Frames(1);
    // The red part is 1 again, because the 0.25 was written to a copy and the hero has its own
    // material back.
    EXPECT_EQ(Hero().Skeleton().GetMaterial().color.r, 1);
}

using AsyncViewsTest = WidgetTest;

TEST_F(AsyncViewsTest, AnImageFadesInWhenItsSpriteIsThere) {
    auto& view = Show<AsyncImage>("async_image");
    const auto& image = *view.Object().Get<engine::Image>();
    bool isLoaded = false;
    view.SetMainAsset(AssetReference("art/ui/icons/coin.svg"), "", [&] { isLoaded = true; });
    // The sprite needs real time to load, so the loop sleeps between frames. It ends as soon as
    // the callback has run, early enough to catch the image while it is still mostly transparent,
    // and gives up after 5000 rounds.
    for (int i = 0; i < 5000 && !isLoaded; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.Frames(1);
    }
    EXPECT_TRUE(image.GetSprite().picture);
    EXPECT_LT(image.GetColor().a, 0.5f);
    Wait(0.5);
    EXPECT_EQ(image.GetColor().a, 1);
}

TEST_F(AsyncViewsTest, ATransformGrowsWithItsInstanceAndStaysHiddenWithoutOne) {
    auto& view = engine::NewObject("View", &screen).Add<AsyncTransform>();
    const AssetReference amount("widgets/amount");
    int loads = 0;
    // The second round asks for the asset that is already shown. It must neither load again nor
    // add a second child.
    for (int round = 0; round < 2; ++round) {
        view.SetMainAsset(amount, "", [&] { ++loads; });
        Wait(0.5);
    }
    EXPECT_EQ(view.GetTransform().LocalScale().x, 1);
    EXPECT_EQ(view.Object().Children().size(), 1u);

    expectedExceptions = 1;
    view.SetMainAsset(AssetReference("widgets/nothing"), "", [&] { ++loads; });
    Wait(0.5);
    // Still 1: neither the repeated request nor the failed one has called back. The view shrinks
    // to scale 0 instead of keeping the old size.
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(view.GetTransform().LocalScale().x, 0);
    EXPECT_THAT(faults.Errors(), testing::Contains(testing::HasSubstr("AsyncTransform failed to load asset: ")));
}

}
}
