/*
 * Checks five scripted effects by running a test world frame by frame and reading what they leave
 * behind: texture coordinates, alpha, particles or a dead reference. Each test builds its object
 * through the fixture, which writes a JSON template and instantiates it, so settings reach the
 * effect by the names they have in data. A test advances time by calling Frames, and later checks
 * count on the frames that earlier ones ran.
 */
#include "ui/effects/canvas_observers.h"
#include "ui/effects/effects.h"
#include "ui/effects/flipbook_animator.h"
#include "ui/effects/lights.h"
#include "ui/effects/object_removers.h"

#include <gtest/gtest.h>

#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace quintara::ui {
namespace {

using engine::SceneObject;

class EffectScriptsTest : public testing::Test {
protected:
    EffectScriptsTest() {
        engine::Classes::Register<FlipbookAnimator, light_delayed, DestroyMe, UIParticlesController,
                                  ImplodingEmitter>();
    }
    SceneObject& Make(const std::string& components) {
        // The counter gives each template a path of its own, effect1, effect2 and so on, so a
        // second call in a test cannot overwrite the first template.
        const std::string path = "effect" + std::to_string(++made);
        assets.Write(path + ".json", R"({"components": [)" + components + "]}");
        return engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path));
    }

    TestWorld world;
    TestAssets assets;
    int made = 0;
};

TEST_F(EffectScriptsTest, FlipbooksShowTheirFramesInRowsFromTheStartOfTheirScene) {
    // This time passes before the book's scene exists. If it counted, the first sample would come
    // at 0.4 and show the fifth corner instead of the first.
    world.Frames(1, 0.35);
    engine::The<engine::SceneSystem>().SetActiveScene(engine::The<engine::SceneSystem>().CreateScene("Library"));
    SceneObject& book = Make(R"({"type": "Image"}, {"type": "FlipbookAnimator", "_uvTieX": 4, "_uvTieY": 2})");
    book.GetTransform().SetSize({10, 10});
    // A 4 by 2 sheet has cells of 0.25 by 0.5. The upper row comes first, at v = 0.5, and the
    // ninth corner is the first again because the book loops.
    const engine::Vector2 corners[] = {{0, 0.5f},  {0.25f, 0.5f}, {0.5f, 0.5f}, {0.75f, 0.5f}, {0, 0},
                                       {0.25f, 0}, {0.5f, 0},     {0.75f, 0},   {0, 0.5f}};
    // Half a step, so that the samples, 0.1 apart, fall in the middle of a picture and not on a
    // change.
    world.Frames(1, 0.05);
    for (const engine::Vector2 corner : corners) {
        const engine::Vertex& lowerLeft = book.Get<engine::Image>()->GetMesh().vertices[0];
        EXPECT_EQ(lowerLeft.uv, corner);
        world.Frames(1, 0.1);
    }
}

TEST_F(EffectScriptsTest, LightsGrowFlashAndGoOut) {
    SceneObject& lamp =
        Make(R"({"type": "Image"}, {"type": "light_delayed", "delay": 1, "max_intensity": 0.8, "reduction": 10})");
    const auto alpha = [&] { return lamp.Get<engine::Image>()->GetColor().a; };
    world.Frames(2);
    EXPECT_LT(alpha(), 0.1f);
    // By frame 52 the light has passed half of max_intensity, by frame 62 it is above the maximum,
    // and by frame 262 it is exactly 0.
    world.Frames(50);
    EXPECT_GT(alpha(), 0.4f);
    EXPECT_LT(alpha(), 0.8f);
    world.Frames(10);
    EXPECT_GT(alpha(), 0.8f);
    world.Frames(200);
    EXPECT_EQ(alpha(), 0);
}

TEST_F(EffectScriptsTest, ParticlesRestWhileTheirCanvasIsHidden) {
    SceneObject& canvas = engine::NewObject("canvas");
    auto& group = canvas.Add<engine::CanvasGroup>();
    auto& view = canvas.Add<engine::Canvas>();
    SceneObject& effect = Make(R"({"type": "ParticleSystem"}, {"type": "UIParticlesController"})");
    effect.SetParent(&canvas);
    // Runs a frame before it looks, so the controller can react to the change made just before.
    const auto isPlaying = [&] {
        world.Frames(1);
        return effect.Get<engine::ParticleSystem>()->IsPlaying();
    };
    EXPECT_TRUE(isPlaying());
    group.SetAlpha(0);
    EXPECT_FALSE(isPlaying());
    group.SetAlpha(0.5f);
    EXPECT_TRUE(isPlaying());
    view.SetEnabled(false);
    EXPECT_FALSE(isPlaying());
}

TEST_F(EffectScriptsTest, ParticlesImplodeIntoTheirTarget) {
    engine::NewObject("Drain").GetTransform().SetPosition({300, 0, 0});
    SceneObject& effect = Make(R"({"type": "ParticleSystem", "emissionRate": 100, "lifetime": 20},
        {"type": "ImplodingEmitter", "targetName": "Drain", "waitTime": 0.5})");
    // Particle positions are relative to the effect: the drain at 300 is 200 away from an effect
    // at 100.
    effect.GetTransform().SetPosition({100, 0, 0});
    auto& particles = *effect.Get<engine::ParticleSystem>();
    world.Frames(30);
    EXPECT_GT(particles.Particles().size(), 10u);
    world.Frames(50);
    // Without this the loop below would pass on an empty list.
    ASSERT_FALSE(particles.Particles().empty());
    for (const engine::Particle& particle : particles.Particles()) EXPECT_NEAR(particle.position.x, 200, 10);
    world.Frames(30);
    EXPECT_TRUE(particles.Particles().empty());
}

TEST_F(EffectScriptsTest, ObjectsDestroyThemselves) {
    const engine::Ref<SceneObject> object = &Make(R"({"type": "DestroyMe"})");
    world.Frames(50);
    EXPECT_TRUE(object);
    world.Frames(20);
    EXPECT_FALSE(object);
}

}
}
