/*
 * Registers an image for one type and checks that the factory answers with a separate object for
 * it, and with null and a log line for a type that was not registered.
 */
#include "match/view/grid/visualizer_factory.h"

#include <gtest/gtest.h>

#include "engine/recorded_log.h"
#include "engine/test_world.h"
#include "engine/ui/image.h"

namespace quintara::match {

TEST(VisualizerFactory, MakesCopiesOfWhatIsRegisteredForAType) {
    const TestWorld world;
    RecordedLog log;
    auto& original = engine::NewObject("Card").Add<engine::Image>();
    VisualizerFactory<engine::Image> views;
    views.RegisterVisualizer<int>(original);
    // The result must be another object than the registered one.
    const engine::Image* const view = views.CreateVisualizer<int>();
    ASSERT_NE(view, nullptr);
    EXPECT_NE(view, &original);
    EXPECT_EQ(views.CreateVisualizer<bool>(), nullptr);
    EXPECT_EQ(log.Take(), "[VisualizerFactory] Entry type 'bool' not supported!\n");
}

}
