/*
 * Tests how assets are held and handed out: at once, after a load, from a bundle, and as an
 * instance in the scene. Requests and releases are paired, and the tests look at what is still
 * held or answered when some pairs are incomplete. Loads finish only as frames pass, so the order
 * of requests, releases and frames is what matters here.
 */
#include "meta/world/area/asset_providers.h"

#include <gmock/gmock.h>

#include "engine/recorded_log.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "game_classes.h"
#include "meta/world/area/async_prefab_instantiator.h"

namespace quintara::meta {
namespace {

using testing::ElementsAre;

class AssetProviders : public testing::Test {
protected:
    using Template = const engine::SceneObject*;

    AssetProviders() {
        RegisterGameClasses();
        assets.Write("tree.json", R"({"name": "Tree"})");
        assets.Write("dot.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)");
        assets.Write("bundle.json", R"({"type": "AssetBundle", "assets": {"Oak": "tree"}})");
    }

    // Builds a callback that records its name with the loaded template's name, or with "null" when
    // nothing came.
    engine::Callback<Template> Note(std::string who) {
        return [this, who](Template loaded) { answers.push_back(who + (loaded ? loaded->name : "null")); };
    }

    TestWorld world;
    TestAssets assets;
    RecordedLog log;
    std::vector<std::string> answers;
};

TEST_F(AssetProviders, HoldAPictureUntilItsLastUserHasReleasedIt) {
    AssetProvider provider;
    // Held weakly, so that only the provider keeps the picture alive.
    const std::weak_ptr picture = provider.ProvideAsset<engine::Sprite>("dot.svg").picture;
    provider.ProvideAsset<engine::Sprite>("dot.svg");
    // The failed request for another type does not count as a user: two releases are enough
    // afterwards.
    EXPECT_THROW(provider.ProvideAsset<Template>("dot.svg"), engine::DataError);
    provider.ReleaseAsset("dot.svg");
    EXPECT_FALSE(picture.expired());
    provider.ReleaseAsset("dot.svg");
    EXPECT_TRUE(picture.expired());
}

TEST_F(AssetProviders, AnswerEachRequestThatStillWaitsOnce) {
    AsyncAssetProvider provider;
    // Kept in a variable because a release names its request by the callback.
    const auto withdrawn = Note("withdrawn ");
    provider.ProvideAsset("tree", withdrawn);
    provider.ReleaseAsset("tree", withdrawn);  // its load is still under way when the next one begins
    provider.ProvideAsset("tree", Note("first "));
    provider.ProvideAsset("tree", withdrawn);
    provider.ReleaseAsset("tree", withdrawn);
    EXPECT_TRUE(answers.empty());
    world.Frames(2);
    // The tree is loaded by now, so the answer comes without another frame.
    provider.ProvideAsset("tree", Note("late "));
    EXPECT_THAT(answers, ElementsAre("first Tree", "late Tree"));
}

TEST_F(AssetProviders, ABundleIsHeldWhileItIsUsedAndNoRequestWaitsForEver) {
    AssetBundleAssetProvider provider("bundle"), broken("missing");
    provider.ProvideAsset("Oak", Note("oak "));
    provider.ProvideAsset("Elm", Note("elm "));
    broken.ProvideAsset("Oak", Note("broken "));
    world.Frames(3);
    EXPECT_THAT(answers, testing::UnorderedElementsAre("oak Tree", "elm null", "broken null"));
    // Empties the log of what the failed requests left, so that the next Take holds only the type
    // error.
    log.Take();
    provider.ProvideAsset<engine::Sprite>("Oak", [](const engine::Sprite& sprite) { EXPECT_FALSE(sprite.picture); });
    EXPECT_THAT(log.Take(), testing::HasSubstr("'Oak' is of type 'SceneObject' where 'Sprite' was expected"));
    // Oak was asked for twice, once with the wrong type, and so needs two releases before the
    // bundle goes.
    provider.ReleaseAsset("Oak");
    provider.ReleaseAsset("Elm");
    EXPECT_TRUE(provider.IsBundleLoaded());
    provider.ReleaseAsset("Oak");
    EXPECT_FALSE(provider.IsBundleLoaded());
}

TEST_F(AssetProviders, AnInstanceThatIsUnloadedWhileItLoadsNeverAppears) {
    engine::SceneObject& parent = engine::NewObject("Parent");
    AsyncPrefabInstantiator tree("tree", parent);
    tree.Load();
    tree.Unload();
    world.Frames(2);
    EXPECT_TRUE(parent.Children().empty());
    tree.Load();
    world.Frames(2);
    EXPECT_EQ(parent.Find("Tree"), tree.Instance());
    // A single child shows that the abandoned load did not arrive late beside the new one.
    EXPECT_EQ(parent.Children().size(), 1u);
}

}
}
