/*
 * Checks that the menu shows the theme that belongs to the player's area. Install loads the config
 * and creates a tab whose Footer receives the themed object; SignIn and later changes of the area
 * then have to swap it. The tests read the names of the footer's children and the count of change
 * signals.
 */
#include "ui/themes/menu_themes.h"

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "app/core_services.h"
#include "app/test_definitions.h"
#include "core/messaging/game_context.h"
#include "engine/test_assets.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;

class MenuThemeTest : public testing::Test {
protected:
    MenuThemeTest() {
        engine::Classes::Register<MenuThemeDefinition, ThemeConfig, MenuThemeVisual>();
        BindService(std::make_shared<app::AssetLoadingService>());
        BindModel(player);
        BindModel(std::make_shared<player::GameDatabaseModel>(database));
        // Area 9 is the endgame. Area 1, which the tests also use, is not in this database and
        // gets the default theme.
        auto& last = MakeDefinition<player::AreaDefinition>(9);
        last.isEndgame = true;
        database.firstArea = &last;
        files.Write("stones.json", R"({"name": "Stones"})");
        files.Write("stars.json", R"({"name": "Stars"})");
        // The default theme has the key twice, and the later entry counts. No file is written for
        // "old", so a use of the first entry would be noticed.
        files.Write("config.json", R"({"type": "ThemeConfig",
            "defaultTheme": {"type": "MenuThemeDefinition", "entries": [
                {"Key": "mapTabFooter", "Reference": "old"}, {"Key": "mapTabFooter", "Reference": "stones"}]},
            "endgameTheme": {"type": "MenuThemeDefinition", "theme": "Endgame", "entries": [
                {"Key": "mapTabFooter", "Reference": "stars"}]}})");
        files.Write("tab.json", R"({"components": [{"type": "MenuThemeVisual", "anchor": "@Footer"}],
            "children": [{"name": "Footer"}]})");
        // Listens before Install, so the 0 in the first test also proves that the initial theme is
        // not announced.
        GetSignal<MenuThemeChangedSignal>().AddListener([this](const IMenuTheme&) { ++changes; });
    }

    void Install() {
        // The config belongs to the assets, hence Unowned. The context is installed before the tab
        // is created, because the tab shows its footer without any further event.
        core::GameContext context("Test", {core::Unowned(engine::The<engine::Assets>().Load<ThemeConfig>("config"))});
        core::GlobalContext::InstallContext(context);
        footer = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("tab")).Find("Footer");
    }
    void SignIn(int area) {
        player->User()->areaDefinitionId.SetValue(area);
        GetSignal<player::UserLoadedSignal>().Dispatch(*player->User());
    }
    std::string Footers() const {
        std::string names;
        // All names are joined, so an old footer left beside the new one would read "StonesStars".
        for (const auto& child : footer->Children()) names += child->name;
        return names;
    }

    TestWorld world;
    TestAssets files;
    std::shared_ptr<player::IGameState> player = std::make_shared<player::IGameState>();
    player::GameDatabase database;
    engine::SceneObject* footer = nullptr;
    int changes = 0;
};

TEST_F(MenuThemeTest, TheMenuChangesWithThePlayersArea) {
    Install();
    EXPECT_EQ(Footers(), "Stones") << "before the login, too";
    SignIn(1);
    EXPECT_EQ(changes, 0);
    player->User()->areaDefinitionId.SetValue(9);
    EXPECT_EQ(Footers(), "Stars");
    // The same area again is no change, so the count stays 1.
    player->User()->areaDefinitionId.SetValue(9);
    EXPECT_EQ(changes, 1);
    player->User()->areaDefinitionId.SetValue(1);
    EXPECT_EQ(Footers(), "Stones");
    SignIn(9);
    EXPECT_EQ(Footers(), "Stars");
}

TEST_F(MenuThemeTest, ADeveloperMayForceATheme) {
    Install();
    SignIn(1);
    auto& themes = *core::GlobalContext::GetService<ThemeService>();
    EXPECT_FALSE(themes.OverrideMenuTheme(EMenuThemes::Debug)) << "there is none";
    EXPECT_TRUE(themes.OverrideMenuTheme(EMenuThemes::Default));
    // The forced theme wins over the area, but the change is not lost: after the reset, area 9
    // gives the stars.
    player->User()->areaDefinitionId.SetValue(9);
    EXPECT_EQ(Footers(), "Stones");
    themes.ResetMenuTheme();
    EXPECT_EQ(Footers(), "Stars");
}

TEST_F(MenuThemeTest, EachTypeHasOneTheme) {
    // The first config has no theme at all; in the second both lack a type and so both count as
    // the default. Either way Install has to fail.
    for (const char* config : {R"({"type": "ThemeConfig"})",
                               R"({"type": "ThemeConfig", "defaultTheme": {"type": "MenuThemeDefinition"},
                                   "endgameTheme": {"type": "MenuThemeDefinition"}})"}) {
        files.Write("config.json", config);
        EXPECT_THROW(Install(), engine::DataError);
    }
}

}
}
