/*
 * Follows an event pass through being granted, running low, expiring and being extended, across
 * several restarts of the game. One list gathers both the change signals and the texts of the
 * notices in the order they arrive, and the tests empty it between steps. The listeners are added
 * anew before each start of the game, so that they also hear what the start itself brings.
 */
#include <gmock/gmock.h>

#include "meta/events/event_pass_service.h"
#include "meta/menu/menu_action_service.h"
#include "meta/settings/player_settings_dialog.h"
#include "player/progress/quest_service.h"
#include "startup/started_devices.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::player {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

TEST(EventPass, ItsFeaturesAndNoticesFollowItsLifetime) {
    StartedDevices devices;
    std::vector<std::string> heard;
    const auto start = [&] {
        GetSignal<meta::EventPassChangedSignal>().AddListener(
            [&](bool hasPass) { heard.push_back(hasPass ? "on" : "off"); });
        GetSignal<ui::ShowIngameNotificationSignal>().AddListener(
            [&](const ui::IngameNotificationContext& notice) { heard.push_back(notice.messageText.Localize()); });
        devices.StartGame();
    };
    const auto features = [] {
        return std::pair(GetService<QuestService>()->CanStartParallelQuests(),
                         GetService<meta::SpellSharingService>()->GetSoftCurrencyCap());
    };
    start();
    devices.Cheat("setEventPass", {100});
    // A pass that is already running is only prolonged: neither a second "on" nor a second notice
    // may follow.
    devices.Cheat("setEventPass", {200});
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("on", "Your Event Pass ends soon."));
    EXPECT_EQ(features(), std::pair(true, 360));

    devices.Restart();
    start();
    // The pass outlives the restart, so its features are there again without a new grant.
    EXPECT_EQ(features(), std::pair(true, 360));
    heard.clear();
    // Three frames of 100 seconds each outlast the 200 seconds that were granted.
    devices.Frames(3, 100);
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("off", "Your Event Pass has ended."));
    EXPECT_EQ(features(), std::pair(false, 180));

    devices.Restart();
    start();
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Your Event Pass has ended recently."));

    // While the menu is busy, the notices wait, and become untrue.
    const int tenDays = 10 * 24 * 3600;
    // An open dialog keeps the menu busy during the wait. The frames after closing it give the
    // held notices their chance to appear.
    const auto hearAfter = [&](const std::function<void()>& wait) {
        ui::OpenDialog<meta::PlayerSettingsDialog>();
        wait();
        ui::CloseDialog<meta::PlayerSettingsDialog>();
        devices.Frames(3);
        return std::exchange(heard, {});
    };
    EXPECT_THAT(hearAfter([&] {
                    // The first two grants would call for a notice that the pass ends soon, but
                    // the third makes that untrue before the dialog closes, so only the signal is
                    // heard.
                    for (const int seconds : {100, 200, tenDays}) devices.Cheat("setEventPass", {seconds});
                }),
                ElementsAre("on"));
    EXPECT_THAT(hearAfter([&] { devices.Cheat("setEventPass", {100}); }), ElementsAre("Your Event Pass ends soon."))
        << "nobody has read the first one";
    EXPECT_THAT(hearAfter([&] {
                    // The pass runs out and is granted again behind the dialog. Both changes are
                    // signalled, while the notice of the end is dropped.
                    devices.Frames(2, tenDays);
                    devices.Cheat("setEventPass", {tenDays});
                }),
                ElementsAre("off", "on"));

    devices.Cheat("setEventPass", {100});
    devices.Cheat("setEventPass", {tenDays});  // the player extends it
    devices.Restart();
    // The extended pass runs out while the game is not started, so the next start has to tell of
    // it.
    devices.Frames(1, tenDays + 100);
    heard.clear();
    start();
    EXPECT_THAT(heard, ElementsAre("Your Event Pass has ended recently."));
}

}
}
