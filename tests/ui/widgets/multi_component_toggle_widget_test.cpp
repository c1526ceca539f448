/*
 * Checks that the widget switches the parts it has fetched and passes over one destroyed since: a
 * sprite by its enabled flag, a particle system by its object.
 */
#include "ui/widgets/multi_component_toggle_widget.h"

#include <gmock/gmock.h>

#include "engine/ui/finger.h"

namespace quintara::ui {
namespace {

using engine::NewObject;
using engine::SceneObject;

using MultiComponentToggleWidgetTest = engine::TouchTest;

TEST_F(MultiComponentToggleWidgetTest, TogglesWhatIsLeftOfItsParts) {
    SceneObject& object = NewObject("effects");
    auto& sprite = NewObject("sprite", &object).Add<engine::SpriteRenderer>();
    SceneObject& gone = NewObject("gone", &object);
    SceneObject& sparks = NewObject("sparks", &object);
    gone.Add<engine::ParticleSystem>();
    sparks.Add<engine::ParticleSystem>();
    auto& toggle = object.Add<MultiComponentToggleWidget>();
    toggle.FetchComponents();
    // Destroyed after the fetch, when the widget already knows it; the frame lets the destruction
    // finish before the toggle.
    engine::Destroy(&gone);
    world.Frames(1);
    toggle.ToggleComponents(false);
    EXPECT_FALSE(sprite.IsEnabled() || sparks.IsActive());
    toggle.ToggleComponents(true);
    EXPECT_TRUE(sprite.IsEnabled() && sparks.IsActive());
}

}
}
