#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/assets.h"
#include "engine/scene_object.h"
#include "engine/test_world.h"
#include "toolbox/classes.h"

namespace quintara::toolbox {

// Makes objects from authored text.
class ViewTest : public testing::Test {
protected:
    ViewTest() {
        RegisterClasses();
        std::filesystem::create_directories(folder);
        engine::The<engine::Assets>().SetFolder(folder);
    }
    ~ViewTest() override { std::filesystem::remove_all(folder); }

    engine::SceneObject& Make(const std::string& text) {
        const std::string path = "view" + std::to_string(++made);
        std::ofstream(folder / (path + ".json")) << text;
        return engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path));
    }

    TestWorld world;

private:
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("quintara-views-" + std::to_string(getpid()));
    int made = 0;
};

}
