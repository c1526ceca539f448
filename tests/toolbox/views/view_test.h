/*
 * Base for view tests: it registers the classes and builds objects from JSON in a test world.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/scene_object.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "toolbox/classes.h"

namespace quintara::toolbox {

// Makes objects from authored text.
class ViewTest : public testing::Test {
protected:
    ViewTest() { RegisterClasses(); }

    engine::SceneObject& Make(const std::string& text) {
        // Numbered paths, view1, view2 and so on, keep the texts of one test from overwriting each
        // other.
        const std::string path = "view" + std::to_string(++made);
        assets.Write(path + ".json", text);
        return engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path));
    }

    TestWorld world;

private:
    TestAssets assets;
    int made = 0;
};

}
