/*
 * Loads scenes whose context component installs a GameContext and checks when it is bound and
 * removed. The hooks and the config write to steps; Load and Unload run one frame and hand back
 * what was written since, leaving steps empty for the next call. Scenes and definitions are JSON
 * written by the tests, so their classes have to be registered first.
 */
#include "core/messaging/scene_context.h"

#include <gtest/gtest.h>

#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::core {
namespace {

using engine::ESceneMode;
using engine::SceneSystem;
using engine::The;
using GlobalContext::IsContextInstalled;

std::string steps;

class TracedConfig : public AConfigDefinition {
public:
    static void Describe(engine::Description<TracedConfig>& d) {
        d.Base<AConfigDefinition>().Field<&TracedConfig::text>("text");
    }
    void Bind(ContextBinder&) override { steps += text + " "; }

    std::string text;
};

class TracedContext : public GameContextComponent {
public:
    static void Describe(engine::Description<TracedContext>& d) { d.Base<GameContextComponent>(); }

protected:
    ConfigEntries GetConfigs() override {
        auto config = std::make_shared<TracedConfig>();
        config->text = "bound";
        return {config};
    }
    void OnBeforeInstallContext() override { steps += "before "; }
    void OnContextInstalled() override { steps += "after "; }
    void OnBeforeUninstallContext() override {
        // Tells whether Menu is still installed at this moment. The throw afterwards shows that a
        // failing hook does not stop the uninstall.
        steps += IsContextInstalled("Menu") ? "leaving " : "gone ";
        throw engine::Error("broken");
    }
};

class SceneContext : public testing::Test {
protected:
    SceneContext() {
        steps.clear();
        engine::Classes::Register<TracedConfig, TracedContext, GameContextDefinition>();
        // Both scenes use the context name Menu, which is what makes the second one collide.
        for (const std::string scene : {"Menu", "Other"}) {
            assets.Write("scenes/" + scene + ".json", R"({"objects": [{"name": "Context", "components": [
                {"type": "TracedContext", "contextName": "Menu"}]}]})");
        }
        assets.Write("scenes/Core.json", R"({"objects": [{"name": "Context", "components": [
            {"type": "TracedContext", "contextName": "Core", "crossScene": true}]}]})");
    }
    std::string Load(const char* scene, ESceneMode mode = ESceneMode::Single) {
        The<SceneSystem>().Load(scene, mode);
        world.Frames(1);
        return std::exchange(steps, {});
    }
    std::string Unload(const char* scene) {
        The<SceneSystem>().Unload(*The<SceneSystem>().FindScene(scene));
        world.Frames(1);
        return std::exchange(steps, {});
    }

    TestWorld world;
    TestAssets assets;
};

TEST_F(SceneContext, IsInstalledForAsLongAsItsSceneIsLoaded) {
    EXPECT_EQ(Load("Core"), "before bound after ");
    // Core adds nothing to the steps here: being cross-scene, it survives a single load.
    EXPECT_EQ(Load("Menu"), "before bound after ");
    EXPECT_EQ(Load("Menu"), "leaving before bound after ") << "the old one goes first";
    EXPECT_TRUE(IsContextInstalled("Core"));
    // Destroying the object is not enough; the context lasts until the scene is unloaded.
    engine::Destroy(The<SceneSystem>().FindScene("Menu")->Roots()[0].get());
    world.Frames(1);
    EXPECT_TRUE(IsContextInstalled("Menu"));
    Unload("Menu");
    EXPECT_FALSE(IsContextInstalled("Menu"));
    EXPECT_TRUE(IsContextInstalled("Core"));
}

TEST_F(SceneContext, OfATakenNameBindsNothingButStillEndsTheFirst) {
    Load("Menu");
    // The hooks run, but "bound" is absent because the name is taken.
    EXPECT_EQ(Load("Other", ESceneMode::Additive), "before after ");
    // Unloading the scene that bound nothing still uninstalls by name, so the first scene later
    // finds its context gone.
    EXPECT_EQ(Unload("Other"), "leaving ");
    EXPECT_FALSE(IsContextInstalled("Menu"));
    EXPECT_EQ(Unload("Menu"), "gone ");
}

TEST_F(SceneContext, CanBeAuthored) {
    assets.Write("a.json", R"({"type": "TracedConfig", "text": "a"})");
    // Configs may be a path or an object in place, and are bound in the order of the list.
    assets.Write("core.json", R"({"type": "GameContextDefinition", "contextName": "Core",
                                  "configs": ["a", {"type": "TracedConfig", "text": "b"}]})");
    GameContext context = The<engine::Assets>().Load<GameContextDefinition>("core").CreateContext();
    EXPECT_TRUE(GlobalContext::InstallContext(context));
    EXPECT_TRUE(IsContextInstalled("Core"));
    EXPECT_EQ(steps, "a b ");
}

}
}
