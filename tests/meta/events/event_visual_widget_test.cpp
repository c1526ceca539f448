/*
 * Checks that an event widget passes the event's appearance on to the picture it builds, unless an
 * authored flag forbids it. The factory hangs a picture below the anchor it is given, and the
 * picture merely notes that it was configured, so the test can read the outcome from the object
 * tree.
 */
#include "meta/events/event_visual_widget.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "toolbox/layout/test_list.h"

namespace quintara::meta {
namespace {

struct Picture : engine::WithoutFields<Picture, engine::Component>, player::IEventVisual {
    void Configure(const player::EventAppearanceDefinition&) override { isConfigured = true; }
    bool isConfigured = false;
};

struct PictureFactory : player::AEventVisualFactoryDefinition {
    void Build(const player::EventAppearanceDefinition&, engine::SceneObject& anchor) const override {
        engine::NewObject("picture", &anchor).Add<Picture>();
    }
};

TEST(EventVisualWidget, GivesThePictureTheLookOfTheEventUnlessItIsAuthoredToKeepItsOwn) {
    TestWorld world;
    engine::Classes::Register<EventVisualWidget, Picture>();
    for (const bool isAdjusted : {true, false}) {
        auto& widget = engine::NewObject("widget").Add<EventVisualWidget>();
        toolbox::Author(widget, "applyVisualAdjustments", isAdjusted);
        // The factory is gone at the end of this statement, so the widget may use it only during
        // the call.
        widget.SetVisual({}, std::make_unique<PictureFactory>().get());
        EXPECT_EQ(widget.Object().GetBelow<Picture>()->isConfigured, isAdjusted);
    }
}

}
}
