/*
 * Tests small developer components in a bare test world, without a server or the real game scenes.
 * Make turns JSON into a live object and Press sends a key, and both run a frame so that the
 * components can react. Results are read from the scene, the sound system, the recorded log or the
 * signals that were sent. The last two tests cover shortcuts, first the general controller and
 * then the developers' own set of keys.
 */
#include "cheats/debug/developer_components.h"

#include <gmock/gmock.h>

#include "cheats/classes.h"
#include "cheats/debug/developer_short_cuts.h"
#include "core/messaging/global_context.h"
#include "engine/audio/test_sounds.h"
#include "engine/recorded_log.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "engine/ui/input/input.h"
#include "engine/ui/input/input_field.h"
#include "engine/ui/shapes.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::cheats {
namespace {

using engine::The;
using engine::Classes::Call;
using testing::ElementsAre;

class DeveloperComponentsTest : public testing::Test {
protected:
    // Members are constructed before this body runs, so the world exists when the classes are
    // registered. Make needs them registered, since its JSON names components by type.
    DeveloperComponentsTest() { RegisterClasses(); }

    // Writes the JSON as an asset and instantiates it as a template, the way a real prefab is
    // loaded. The object belongs to the scene, so the reference is good only while that scene
    // keeps it.
    engine::SceneObject& Make(std::string_view data) {
        assets.Write("part.json", data);
        auto& made = engine::Instantiate(The<engine::Assets>().LoadTemplate("part"));
        world.Frames(1);
        return made;
    }

    void Press(const char* key, bool hasControl) {
        // Only the key, its being pressed and the control key matter here; the other modifiers
        // stay off.
        The<engine::Input>().Add(engine::KeyEvent{key, true, false, false, false, hasControl});
        world.Frames(1);
    }

    TestWorld world;
    TestAssets assets;
};

TEST_F(DeveloperComponentsTest, WriteWhatEventsTellThem) {
    const RecordedLog log;
    auto& writer = engine::NewObject("Door").Add<LogComponent>();
    for (const char* const operation : {"Log", "LogWarning", "LogError"}) {
        // The braces must come out unchanged, which shows that the text is logged as it is and not
        // used as a format.
        EXPECT_TRUE(Call(writer, operation, std::string("{0} ") + operation));
    }
    EXPECT_THAT(log.Lines(), ElementsAre("{0} Log", "{0} LogWarning", "{0} LogError"));
}

TEST_F(DeveloperComponentsTest, LeadToAnotherScene) {
    assets.Write("scenes/Garden.json", R"({"objects": [{"name": "Tree"}]})");
    Make(R"({"components": [{"type": "ImmediateSceneLoader", "sceneName": "Garden"}]})");
    // The new scene is there only after another frame. It replaces the old one, which is why a
    // single scene is loaded afterwards.
    world.Frames(1);
    EXPECT_EQ(The<engine::SceneSystem>().ActiveScene().Name(), "Garden");
    EXPECT_EQ(The<engine::SceneSystem>().LoadedScenes().size(), 1u);
}

TEST_F(DeveloperComponentsTest, PutCopiesWhereAComponentIs) {
    assets.Write("book.json", R"({"name": "Book"})");
    auto& shelf = Make(R"({
        "components": [
            {"type": "Image"},
            {"type": "EditorSpawnPrefabAtComponent",
             "spawnRules": [{"prefab": "book", "script": "Image"}, {"prefab": "book", "script": ""}]}
        ],
        "children": [
            {"components": [{"type": "Image"}]},
            {"components": [{"type": "Button"}]},
            {"active": false, "components": [{"type": "Image"}]}
        ]
    })");
    shelf.Get<EditorSpawnPrefabAtComponent>()->SpawnPrefabs();
    std::vector<std::size_t> children;
    for (const auto& child : shelf.Children()) children.push_back(child->Children().size());
    // The counts follow the order of the children: the active one with an Image got a book, the
    // one with a Button and the inactive one got none. The fourth child is a book itself, added to
    // the shelf.
    EXPECT_THAT(children, ElementsAre(1, 0, 0, 0)) << "the last one is the shelf's own book";
}

TEST_F(DeveloperComponentsTest, PlayASoundEachTime) {
    WriteLevelWav(assets, "bell.wav", 2);
    auto& bell =
        *Make(R"({"components": [{"type": "OneShotSoundDispatcher", "clip": "bell.wav", "volumeScale": 0.5}]})")
             .Get<OneShotSoundDispatcher>();
    bell.PlaySound();
    bell.PlaySound();
    // Both sounds play at once; the second call does not cut off the first.
    EXPECT_EQ(The<engine::Sounds>().PlayingCount(), 2);
}

TEST_F(DeveloperComponentsTest, MoveATrailToAnotherLayer) {
    const auto& spark = Make(R"({"components": [{"type": "Trail"}, {"type": "TrailLayer", "layerOrder": 3}]})");
    // The data gives only the order, so the VFX layer is set by the component.
    EXPECT_EQ(spark.Get<engine::Trail>()->GetSorting().layer, engine::ESortingLayer::VFX);
    EXPECT_EQ(spark.Get<engine::Trail>()->GetSorting().order, 3);
}

TEST_F(DeveloperComponentsTest, CallWhatAKeyStandsFor) {
    const RecordedLog log;
    auto& keys = engine::NewObject("Keys").Add<ShortCutController>();
    std::string called;
    keys.AddShortcut("Rain", "R", [&] { called += "R"; });
    // The key is taken, so this is refused with a log line and the first binding stays. "Ctrl+R"
    // counts as a different key and is accepted.
    keys.AddShortcut("Sun", "R", [&] { called += "S"; });
    keys.AddShortcut("Reload", "Ctrl+R", [&] { called += "C"; });
    keys.LogShortCuts();
    EXPECT_THAT(log.Lines(),
                ElementsAre("Could not bind shortcut 'Sun' because the key 'R' is already binded to 'Rain'!",
                            "R - Rain", "Ctrl+R - Reload"));
    Press("R", false);
    Press("R", true);
    EXPECT_EQ(called, "RC");
    // While a text field has the input, keys belong to the text and no shortcut is called.
    The<engine::Input>().SetTextField(&engine::NewObject("Name").Add<engine::InputField>());
    Press("R", false);
    EXPECT_EQ(called, "RC") << "a letter of a text";
}

TEST_F(DeveloperComponentsTest, OpenTheDevelopersViewsByKeys) {
    using core::GlobalContext::GetSignal;
    std::string heard;
    // The listeners only note what was asked for, in order, so no dialog has to exist. They are
    // added before the keys are pressed, or the first signals would be missed.
    GetSignal<ui::OpenDialogSignal>().AddListener(
        [&](const ui::OpenDialogVO& opened) { heard += std::string(opened.dialogType.Name()) + " "; });
    GetSignal<ui::ShowIngameNotificationSignal>().AddListener([&](const auto&) { heard += "banner "; });
    GetSignal<ui::ToggleOverlaySignal>().AddListener(
        [&](std::optional<bool>, std::optional<bool> isBlocked) { heard += *isBlocked ? "blocked " : "free "; });
    engine::NewObject("Keys").Add<DeveloperShortCuts>();
    for (const char* const key : {"C", "U", "M", "H", "X"}) Press(key, true);
    // Part of the signals come later than their key, so the frames have to pass before the whole
    // sequence is compared.
    world.Frames(130);
    EXPECT_EQ(heard, "CheatDialog UIToggleDialog banner banner banner blocked free ");
    // The same key stops the clock and starts it again: the scale is 0 after the first press and 1
    // after the second.
    for (const float timeScale : {0, 1}) {
        Press("Pause", false);
        EXPECT_EQ(The<engine::Clock>().TimeScale(), timeScale);
    }
}

}
}
