/*
 * Logs players in, fires the callbacks of the community substitute and checks the badges, signals
 * and sound that follow. Whether the news has been seen must outlast a restart, so the first test
 * restarts the device both before and after the overlay is shown.
 */
#include "meta/notifications/notification_service.h"
#include "platform/ktplay_service.h"
#include "platform/platform_world.h"
#include "player/shared/player_status.h"
#include "sdk/community.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::platform {
namespace {

class KTplayTest : public PlatformTest {
protected:
    // True needs both badges. One missing badge is enough for false.
    static bool HasBadges() {
        const auto badges = GetService<meta::NotificationService>();
        return badges->HasNotification(meta::ENotificationEvents::KTPlayActivity, 0) &&
               badges->HasNotification(meta::ENotificationEvents::KTPlayActivity_Tab, 0);
    }

    static KTplayService& Overlay() { return *GetService<KTplayService>(); }
};

TEST_F(KTplayTest, NewsAreMarkedUntilThePlayerHasSeenThem) {
    devices.Login();
    EXPECT_TRUE(Overlay().IsReadyToUse());
    EXPECT_FALSE(Overlay().IsShowing()) << "the badges are enough";
    EXPECT_TRUE(HasBadges());
    devices.Restart();
    devices.Login();
    EXPECT_TRUE(HasBadges());
    Overlay().Show();
    EXPECT_FALSE(HasBadges());
    devices.Frames(1);
    EXPECT_FALSE(Overlay().HasNewActivity());

    devices.Restart();
    devices.Login();
    EXPECT_FALSE(HasBadges());
    int changes = 0;
    // The listener is added after the login, so it counts only what follows. Reporting the same
    // state twice must dispatch once.
    GetSignal<KTplayActivityStatusChangedSignal>().AddListener([&](bool) { ++changes; });
    for (int i = 0; i < 2; ++i) The<sdk::Community>().onActivityChanged(true);
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(HasBadges());
}

TEST_F(KTplayTest, FriendsSeeWhoLooksAtTheCommunity) {
    devices.Login();
    std::vector<player::EPlayerStatus> states;
    GetSignal<player::ChangeClientOnlineStatusSignal>().AddListener(
        [&](const player::SharedStatus& status) { states.push_back(status->Type()); });
    std::vector<int> minutes;
    GetSignal<KTplayClosedSignal>().AddListener(
        [&](engine::TimeSpan time) { minutes.push_back(static_cast<int>(time.TotalMinutes())); });
    // Closing what was never open must add neither a state nor a duration to the lists compared
    // below.
    The<sdk::Community>().onDisappeared();  // without having been open
    Overlay().Show();
    // 130 frames of one second are a little over two minutes, and the cast in the listener cuts
    // them to 2.
    devices.Frames(130, 1);
    Overlay().Hide();
    devices.Frames(2);
    EXPECT_THAT(states, ElementsAre(player::EPlayerStatus::KT_PLAY, player::EPlayerStatus::MENU));
    EXPECT_THAT(minutes, ElementsAre(2));

    const auto audio = GetService<ui::AudioPlayerService>();
    // The game's own audio is off just as long as the community plays sound.
    The<sdk::Community>().onSoundStarted();
    EXPECT_FALSE(audio->IsAudioEnabled());
    The<sdk::Community>().onSoundStopped();
    EXPECT_TRUE(audio->IsAudioEnabled());
}

}
}
