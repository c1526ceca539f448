/*
 * Opens the level-up dialog for the active hero and closes it by its shade, by code and by going
 * back, expecting the callback of the context exactly once each time.
 */
#include "meta/progression/heroes/hero_level_up_dialog.h"

#include "meta/profile/dialog_devices.h"
#include "player/hero.h"

namespace quintara::meta {
namespace {

struct HeroLevelUp : DialogDevices {
    void OpenIt() {
        player::Hero& hero = *player::LocalUser().heroStorage.ActiveHero();
        hero.level = 4;
        Open<HeroLevelUpDialog>(std::make_shared<HeroLevelUpDialogContext>(hero, [this] { ++closed; }));
    }

    int closed = 0;
};

TEST_F(HeroLevelUp, CallsBackOnceHoweverItIsClosed) {
    const std::function<void()> ways[] = {
        [] { Press("Shade"); },
        [] { ui::CloseDialog<HeroLevelUpDialog>(); },
        [&] { Back(); },
    };
    for (const auto& close : ways) {
        OpenIt();
        Press("Shade");  // too early
        Frames(90);
        // The exchange also resets the counter, so the next check and the next round start from 0.
        EXPECT_EQ(std::exchange(closed, 0), 0);
        close();
        Frames(60);
        EXPECT_EQ(std::exchange(closed, 0), 1);
        EXPECT_FALSE(IsOpen<HeroLevelUpDialog>());
    }
}

}
}
