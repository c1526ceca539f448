/*
 * Shows and hides parts of the interface by their tags and reads the effect from the alpha of a
 * canvas group. The fixture sets up a game state and a developer account, because for a default
 * account the toggle component does not stay on its object. Parts are made through JSON, the same
 * way their tags would be read from data.
 */
#include "cheats/debug/ui_toggler.h"

#include "app/core_services.h"
#include "cheats/classes.h"
#include "engine/object_builder.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::cheats {
namespace {

class UITogglerTest : public ui::DialogTest {
protected:
    UITogglerTest() {
        RegisterClasses();
        BindModel<player::IGameState>(std::make_shared<player::GameState>());
        SetLevel(player::EAccountLevels::DEVELOPER);
    }
    static void SetLevel(player::EAccountLevels level) { player::LocalUser().account.accountLevel = level; }

    // The object stays inactive until its tags are read, so that the component does not start
    // without them. The frame at the end lets it take over the current state of the toggler, or
    // remove itself.
    engine::SceneObject& Make(const char* tags) {
        auto& object = engine::NewObject("Part");
        object.SetActive(false);
        auto& component = object.Add<UIToggleComponent>();
        const engine::JsonDocument data("data", R"({"uiTags": )" + std::string(tags) + "}");
        engine::ClassOf<UIToggleComponent>().Read(&component, data.Root());
        object.SetActive(true);
        world.Frames(1);
        return object;
    }
    // An object without a canvas group counts as visible, since nothing has dimmed it.
    static bool IsVisible(const engine::SceneObject& object) {
        const auto* const group = object.Get<engine::CanvasGroup>();
        return !group || group->Alpha() > 0;
    }

    // Members are initialized before the constructor body, so the toggler is fetched before the
    // game state is bound and the level is set.
    UIToggler& toggler = engine::The<UIToggler>();
};

TEST_F(UITogglerTest, HidesPartsByTheirTags) {
    const auto& map = Make(R"(["Main_UI", "Map_Buttons"])");
    toggler.ToggleUi(UITag::Map_Buttons, false);
    EXPECT_FALSE(IsVisible(map));
    EXPECT_FALSE(IsVisible(Make(R"(["Main_UI", "Map_Buttons"])"))) << "one that comes later takes it over";
    EXPECT_TRUE(IsVisible(Make(R"(["Main_UI"])")));

    toggler.ToggleUi(UITag::Everything, true);
    EXPECT_TRUE(IsVisible(map));
    toggler.ToggleUi(UITag::Everything, false);  // in the same frame
    EXPECT_FALSE(IsVisible(map));
    // Showing and hiding came in one frame, so this makes sure that the earlier showing does not
    // win later on.
    world.Frames(2);
    EXPECT_FALSE(IsVisible(map));
}

TEST_F(UITogglerTest, LeavesTheGamesOfOthersAlone) {
    SetLevel(player::EAccountLevels::DEFAULT);
    EXPECT_EQ(Make(R"(["Main_UI"])").Get<UIToggleComponent>(), nullptr);
}

}
}
