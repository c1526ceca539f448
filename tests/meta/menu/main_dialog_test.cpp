/*
 * Tests the main dialog inside the started menu: how its tabs are entered and left, what locks
 * them, what a reload keeps and what is drawn. Tabs are opened by a tap on their bar button, by
 * ShowTab or by opening the dialog with a context. Main looks the dialog up again on each call,
 * which matters after a reload, when the old dialog is gone.
 */
#include "meta/menu/main_dialog.h"

#include "engine/ui/picture_reader.h"
#include "meta/menu/menu_test.h"
#include "meta/menu/online_counter_controller.h"
#include "player/shared/clan.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {
namespace {

using MainDialogTest = MenuTest;

TEST_F(MainDialogTest, TheBackKeyLeadsFromEveryTabToTheMap) {
    for (const auto& tab : Main().Tabs().GetTabs()) {
        // On the map the back key opens the question whether to leave, so the map has no way back
        // to test.
        if (tab->TabType() == EMainDialogTabs::Map) continue;
        Tap(tab->GetTabBarButton().Object());
        EXPECT_TRUE(tab->IsFocused() && Main().IsTabOpened(tab->TabType()));
        Back();
        EXPECT_TRUE(Main().Tabs().mapTab->IsFocused() && Main().IsForeground());
    }
}

TEST_F(MainDialogTest, TheBackKeyOnTheMapAsksWhetherToLeave) {
    int timesLeft = 0;
    engine::The<engine::Application>().MoveToBackground.Add([&] { ++timesLeft; });
    Back();
    EXPECT_TRUE(StartedDevices::IsOpen<ui::PopupDialog>());
    // The second Back only closes the question. Leaving takes the button, and it moves the
    // application to the background instead of quitting.
    Back();
    EXPECT_TRUE(Main().IsForeground());
    EXPECT_EQ(timesLeft, 0);

    Back();
    StartedDevices::Press();
    EXPECT_EQ(timesLeft, 1);
    EXPECT_TRUE(Main().IsForeground());
    EXPECT_FALSE(engine::The<engine::Application>().IsQuitting());
}

TEST_F(MainDialogTest, StaysOnItsTabWhileItIsLocked) {
    // The lock has to stop both ways to another tab, the tap on the bar and the request for the
    // shop.
    Main().SetScrollable(false);
    Tap(Main().Tabs().clanTab->GetTabBarButton().Object());
    ui::OpenDialog(std::make_shared<ShowShopMainDialogContext>());
    EXPECT_TRUE(Main().IsTabOpened(EMainDialogTabs::Map));

    // The object is the key under which interaction is blocked. Without the block, Back would open
    // the question and the main dialog would lose the foreground.
    const engine::Living transition;
    Main().InteractionController().SetInteractable(transition, false);
    Back();
    EXPECT_TRUE(Main().IsForeground());
}

TEST_F(MainDialogTest, ComesBackOnTheTabThatWasOpen) {
    Main().ShowTab(EMainDialogTabs::Clan, false);
    ReloadMenu();
    EXPECT_TRUE(Main().IsTabOpened(EMainDialogTabs::Clan));
    // A context that names its own tab wins over the remembered one.
    ui::OpenDialog(std::make_shared<ReplayMainDialogContext>());
    EXPECT_TRUE(Main().IsTabOpened(EMainDialogTabs::Map));
}

TEST_F(MainDialogTest, DrawsNothingWhileNothingMoves) {
    engine::Painter painter;
    auto& stage = engine::The<engine::Stage>();
    engine::The<engine::Screen>().SetSize({270, 480});
    for (const auto& tab : Main().Tabs().GetTabs()) {
        if (tab->TabType() == EMainDialogTabs::HeroSelection) continue;  // the player's heroes are always animated
        if (tab->TabType() == EMainDialogTabs::Shop) continue;           // packages are animated now and then
        Main().ShowTab(tab->TabType(), false);
        Wait(tab->TabType() == EMainDialogTabs::Map ? 20 : 2);  // the world's ambient particles come to rest
        engine::The<engine::PictureReader>().WaitForAll();      // a picture that arrives late is drawn
        stage.SetPainter(&painter);
        // Frames drawn just after the painter is set are not counted.
        devices.Frames(3);
        int drawn = 0;
        // 180 frames are three seconds at the 60 frames a second that Wait assumes; each frame
        // that draws adds one.
        for (int frame = 0; frame < 180; ++frame) {
            devices.Frames(1);
            drawn += stage.HasDrawn();
        }
        // Taken away before the next tab moves in, and before the local painter is destroyed.
        stage.SetPainter(nullptr);
        EXPECT_EQ(drawn, 0) << tab->TitleKey();
    }
}

TEST_F(MainDialogTest, CountsTheClanMatesWhoAreOnline) {
    backend::BackendClan record;
    record.memberList.resize(3);
    // The tag is the member's index: "0", "1" and "2".
    for (auto& member : record.memberList) member.tag = std::to_string(&member - record.memberList.data());
    const auto clan = player::LocalUser().clan = std::make_shared<player::Clan>();
    clan->Update(record);
    const auto& members = clan->memberStorage.GetMembers();
    const auto& counter = Find<ClanOnlineCounterController>();
    EXPECT_THAT(ShownTexts(counter), testing::IsEmpty());

    members[0]->status.status = player::MenuPlayerStatus::Instance();
    // Member 0 is in the menu and member 1 seeks a match, which makes 2; member 2 has no status
    // and is not counted. The animator's flag is set only in the second round, when the target is
    // the player's own tag.
    for (const std::string& target : {std::string("OTHER"), player::LocalUser().playerTag}) {
        members[1]->status.status = std::make_shared<player::ClanMatchmakingPlayerStatus>(target);
        core::GlobalContext::GetSignal<player::ClanUpdatedSignal>().Dispatch();
        Wait(0.5);
        EXPECT_THAT(ShownTexts(counter), testing::ElementsAre("2"));
        EXPECT_EQ(counter.Object().Get<engine::Animator>()->GetBool("ChallengedByFriend"), target != "OTHER");
    }
}

}
}
