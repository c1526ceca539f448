/*
 * Closes the unlock dialog in three ways, by its shade, by code and by the back button, and checks
 * that its listener hears of each step once.
 */
#include "meta/progression/area_unlock_dialog.h"

#include "meta/profile/dialog_devices.h"
#include "player/game_database.h"

namespace quintara::meta {
namespace {

struct AreaUnlock : DialogDevices, AreaUnlockDialog::IListener {
    void OnUpdateAreaName() override { told += "name "; }
    void OnFullyShown() override { told += "shown "; }
    void OnClosed() override { told += "closed "; }
    void OpenSecondArea() {
        Open<AreaUnlockDialog>(
            std::make_shared<AreaUnlockDialogContext>(player::Database().firstArea->nextArea->Id(), this));
    }

    std::string told;
};

TEST_F(AreaUnlock, TellsItsListenerOnceHoweverItIsClosed) {
    const std::function<void()> ways[] = {
        [] { Press("Shade"); },
        [] { ui::CloseDialog<AreaUnlockDialog>(); },
        [&] { Back(); },
    };
    for (const auto& close : ways) {
        OpenSecondArea();
        Press("Shade");  // too early
        Frames(120);
        // Taking the text also empties it, so each check sees only the calls since the last one,
        // and a second "closed " would fail.
        EXPECT_EQ(std::exchange(told, ""), "name shown ");
        close();
        Frames(60);
        EXPECT_EQ(std::exchange(told, ""), "closed ");
        EXPECT_FALSE(IsOpen<AreaUnlockDialog>());
    }
}

}
}
