/*
 * Sends notifications through signals and reads the banners back from the labels on screen. A test
 * queues banners with Show, lets time pass with After and compares the short texts that are left,
 * from back to front. One list thus tells which banners are visible and how many still wait.
 * Dialogs, tabs, a loading match and withdrawing signals decide which of them may show.
 */
#include "app/scenes/match_loading_signals.h"
#include "meta/menu/ingame_notification_controller.h"
#include "meta/menu/menu_test.h"
#include "meta/settings/language_selection_dialog.h"
#include "social/friends/social_dialog.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;
using ui::ENotificationType;

class Banners : public MenuTest {
protected:
    // The message goes into the data as well, so a callback can tell which banner it was handed.
    static void Show(const std::string& message, ENotificationType type = ENotificationType::Message,
                     engine::Callback<IngameNotification&> callback = nullptr) {
        GetSignal<ui::ShowIngameNotificationSignal>().Dispatch({.messageText = ui::FixedLocalizedText(message),
                                                                .notificationType = type,
                                                                .callback = std::move(callback),
                                                                .displayTime = 3,
                                                                .data = {message}});
    }
    // Returns the texts with one character: the messages of these tests, and the number of waiting banners.
    std::vector<std::string> After(double seconds) {
        Wait(seconds);
        auto texts = ShownTexts(Find<IngameNotificationController>());
        // Longer texts are dropped, so a message must be one character, and a waiting count of 10
        // or more would vanish.
        std::erase_if(texts, [](const std::string& text) { return text.size() > 1; });
        return texts;
    }
    static engine::SceneObject& Part(const char* name) {
        return *Find<IngameNotification>().Object().Find(std::string("Card/Face/") + name);
    }
};

TEST_F(Banners, ThreeAppearOneAfterTheOtherAndTheRestWaits) {
    for (const char* message : {"a", "b", "c", "d", "c"}) Show(message);
    // The repeated "c" adds no fifth banner: three wait behind "a", and "c" comes in after "d".
    EXPECT_THAT(After(0.3), ElementsAre("3", "a"));
    EXPECT_THAT(After(2), ElementsAre("1", "a", "1", "b", "1", "d"));
    EXPECT_THAT(After(2.3), ElementsAre("b", "d", "c"));
    EXPECT_THAT(After(5), IsEmpty());
}

TEST_F(Banners, TheButtonCallsBackOnceAlsoWhenItHadToWait) {
    int accepted = 0;
    Show("a", ENotificationType::Challenge, [&](auto&) { ++accepted; });
    Wait(1);
    // Two presses in a row, the second while the banner leaves, count once.
    Part("Accept").Get<engine::Button>()->OnClick();
    Tap(Part("Accept"));
    EXPECT_EQ(accepted, 1);
    EXPECT_THAT(After(0.5), IsEmpty());

    // This dialog stays open under the friend list, so "b" shows after Back although a dialog is
    // still there.
    ui::OpenDialog(std::make_shared<LanguageSelectionDialogContext>());
    ui::OpenDialog<social::SocialDialog>();
    Show("b", ENotificationType::Challenge, [&](auto&) { ++accepted; });
    EXPECT_THAT(After(1), IsEmpty()) << "the friend list shows who challenges the player";
    Back();
    EXPECT_THAT(After(1), ElementsAre("b"));
    Tap(Part("Accept"));
    EXPECT_EQ(accepted, 2);
}

TEST_F(Banners, ACallbackGetsTheDataAndCanWaitUntilItsBannerHasSlidOut) {
    std::vector<std::string> heard;
    const auto note = [&](IngameNotification& banner) {
        heard.push_back(std::any_cast<std::string>(banner.Data().at(0)));
    };
    Show("a");
    Wait(1);
    // Dismiss holds note back until the banner has slid out, so nothing is heard right after the
    // click.
    Find<IngameNotification>().OverrideCallback([&](IngameNotification& banner) { banner.Dismiss(note); });
    EXPECT_TRUE(Part("Accept").IsActive());
    Part("Accept").Get<engine::Button>()->OnClick();
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_THAT(After(0.5), IsEmpty());
    EXPECT_THAT(heard, ElementsAre("a"));
}

TEST_F(Banners, AForbiddenOneWaitsAndLetsOthersPass) {
    // The shop tab holds back the challenge but not the message, which overtakes it. The challenge
    // does not expire meanwhile and shows on the map.
    Main().ShowTab(EMainDialogTabs::Shop, false);
    Show("a", ENotificationType::Challenge);
    Show("b");
    EXPECT_THAT(After(1), ElementsAre("1", "b"));
    EXPECT_THAT(After(10), IsEmpty());
    Back();
    EXPECT_THAT(After(0), ElementsAre("a"));
}

TEST_F(Banners, NoneShowsWhileAMatchLoads) {
    Show("a", ENotificationType::Challenge, [](auto&) {});
    Wait(1);
    GetSignal<app::MatchLoadingStartedSignal>().Dispatch();
    Show("b", ENotificationType::Challenge, [](auto&) {});
    EXPECT_THAT(After(1), IsEmpty());
}

TEST_F(Banners, AreWithdrawnByMessageOrByType) {
    for (const char* message : {"a", "b"}) Show(message);
    for (const char* message : {"c", "d", "e"}) Show(message, ENotificationType::Challenge);
    // At the check 2.5 seconds have passed, less than the display time of 3, so "a" must still be
    // there.
    Wait(1.5);
    GetSignal<ui::CancelIngameNotificationSignal>().Dispatch(ui::NotificationId(ui::FixedLocalizedText("b")));
    GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(ENotificationType::Challenge, true);
    EXPECT_THAT(After(1), ElementsAre("a"));
    ReloadMenu();  // with a banner on the screen
}

}
}
