/*
 * Checks the profile, settings, achievement and agreement dialogs as a player meets them. Tests
 * open a dialog directly or through a command, press its buttons, and let frames pass so that
 * answers and animations can finish. They then read the texts on show, the open dialogs or the
 * state of the services behind them. Sample players stand in where the server has no fitting data,
 * and one test replaces the server's answers altogether.
 */
#include "app/services/game_options_service.h"
#include "meta/achievements/achievements_dialog.h"
#include "meta/profile/dialog_devices.h"
#include "meta/profile/player_profile_dialog.h"
#include "meta/profile/replay_list_widget.h"
#include "meta/profile/sample_profile.h"
#include "meta/settings/player_settings_dialog.h"
#include "meta/settings/user_agreement_dialog.h"
#include "replays/quintara_tv_dialog.h"
#include "ui/dialogs/toast.h"
#include "ui/sound/audio_player_service.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::meta {
namespace {

using ProfileScreens = DialogDevices;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

TEST_F(ProfileScreens, ATagOpensThatPlayersProfileAndTheOwnTagTheLocalScreens) {
    using enum EPlayerProfileTabs;
    // A second device logs in only to give the server another real player, whose tag can then be
    // looked up from the first.
    TestDevice& first = Current();
    Add();
    const std::string otherTag = Login().playerTag;
    Use(first);
    std::vector<std::string> toasts;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().AddListener(
        [&](const ui::ToastVO& toast) { toasts.push_back(toast.message.Localize()); });
    const auto show = [&](const std::string& tag, EPlayerProfileTabs tab) {
        ShowPlayerProfileCommand().Execute(ShowPlayerProfileData::Tag(tag, tab));
        Frames(90);
    };

    show("NOBODY", PlayerStats);
    EXPECT_THAT(toasts, ElementsAre("This profile could not be loaded."));
    show(player::LocalUser().playerTag, PlayerStats);
    EXPECT_TRUE(IsOpen<PlayerSettingsDialog>());
    // An empty tag means the local player, just as the own tag does, and the tab decides which
    // local screen opens.
    show("", Achievements);
    EXPECT_TRUE(IsOpen<AchievementsDialog>());
    show("", Replays);
    EXPECT_TRUE(IsOpen<replays::QuintaraTvDialog>());
    EXPECT_FALSE(IsOpen<PlayerProfileDialog>());

    show(otherTag, Replays);
    EXPECT_THAT(TextsBelow(Front().Object()), Contains("#" + otherTag));
    // The state has to be taken while the dialog is open. A new dialog opened without a context
    // must then get both the player and the tab back from it; index 2 is Replays.
    const std::any state = Front().SerializeState();
    Back();
    EXPECT_FALSE(IsOpen<PlayerProfileDialog>());

    Open<PlayerProfileDialog>().RecoverState(state);
    EXPECT_THAT(TextsBelow(Front().Object()), Contains("#" + otherTag));
    EXPECT_EQ(Front().Object().GetBelow<ui::TabView>(false)->FocusedTabIndex(), 2);
}

TEST_F(ProfileScreens, ALeaderDemotesAMemberAndThenRemovesThemAfterAsking) {
    // Every request is answered with a sealed empty object and status 200, so the clan commands
    // succeed although the server knows nothing of this sample clan.
    Current().network->intercept = [&](const backend::HttpRequest&, backend::TransferResult& result) {
        result.answer = {200, backend::Base64Serializer(server->Keys().envelope).Seal("{}")};
    };
    const auto& dialog = Open<PlayerProfileDialog>(
        std::make_shared<PlayerProfileDialogContext>(SampleClanMate(1), EPlayerProfileTabs::PlayerStats));
    Press("Demote");
    Frames(90);
    EXPECT_THAT(TextsBelow(dialog.Object()), testing::IsSupersetOf({"Member", "Remove"}));

    // The button is still pressed as "Demote" but now reads "Remove", as the mate has reached the
    // lowest level. This time a popup asks first, and nothing happens until the next Press
    // confirms it.
    Press("Demote");
    Frames(30);
    EXPECT_THAT(Current().popups, ElementsAre("ClanMemberLevelHandler-Permission"));
    Press();
    Frames(90);
    EXPECT_THAT(TextsBelow(dialog.Object()), Not(Contains(testing::AnyOf("Order of the Ember", "Promote"))));
}

TEST_F(ProfileScreens, AMateWhoLeavesTheClanIsNoLongerCalledAMember) {
    const auto& dialog = Open<PlayerProfileDialog>(
        std::make_shared<PlayerProfileDialogContext>(SampleClanMate(), EPlayerProfileTabs::PlayerStats));
    EXPECT_THAT(TextsBelow(dialog.Object()), Contains("Order of the Ember"));
    // The member leaves the local clan data while the dialog is open; the signal is what tells the
    // dialog to look again.
    player::LocalUser().clan->memberStorage.RemoveMember("MATE6789");
    core::GlobalContext::GetSignal<player::ClanUpdatedSignal>().Dispatch();
    Frames(1);
    EXPECT_THAT(TextsBelow(dialog.Object()), Not(Contains(testing::AnyOf("Order of the Ember", "Promote"))));
}

TEST_F(ProfileScreens, AReplayListKeepsTheCellsOfMatchesThatStay) {
    auto& list = *Open<PlayerProfileDialog>().Object().GetBelow<ReplayListWidget>(true);
    list.SetMatches({SampleMatch("a"), SampleMatch("b"), SampleMatch("c")}, "", true);
    const auto before = list.Entries();
    list.SetMatches({SampleMatch("new"), SampleMatch("newer"), SampleMatch("b"), SampleMatch("c")}, "", false);
    std::vector<std::string> ids;
    for (const auto& cell : list.Entries()) ids.push_back(cell->match->id);
    EXPECT_THAT(ids, ElementsAre("new", "newer", "b", "c"));
    // The cell of "b" must be the very same object, although it moved from index 1 to 2 when two
    // matches came in front and "a" went.
    EXPECT_EQ(list.Entries().at(2), before[1]);
}

TEST_F(ProfileScreens, EachSwitchOfTheSettingsReachesItsService) {
    const auto audio = core::GlobalContext::GetService<ui::AudioPlayerService>();
    const auto options = core::GlobalContext::GetService<app::GameOptionsService>();
    // Vibration is negated because it is on at the start; that way all four entries begin as false
    // and turn true with their switch.
    const auto state = [&] {
        return std::vector{audio->IsMuted(ui::EAudioCategory::Background), audio->IsMuted(ui::EAudioCategory::Effect),
                           !options->GetOption("vibration", true),
                           engine::The<engine::Application>().TargetFrameRate() == 60};
    };
    auto& dialog =
        Open<PlayerSettingsDialog>(std::make_shared<PlayerSettingsDialogContext>(EPlayerSettingTabs::Settings));
    EXPECT_THAT(TextsBelow(dialog.Object()), Not(Contains("Cheats")));

    // The toggles must come in the order of the entries in state(). After the second one, {true,
    // true, false, false} is expected, so a switch that reaches the wrong service or a second one
    // fails. A fifth toggle would make at() throw, and a missing one fails the last check.
    std::vector expected(4, false);
    for (std::size_t i = 0; auto* toggle : dialog.Object().GetAllBelow<ui::ToggleWidget>(false)) {
        toggle->UserActionToggle();
        expected.at(i++) = true;
        EXPECT_EQ(state(), expected);
    }
    EXPECT_EQ(expected, std::vector(4, true));
}

TEST_F(ProfileScreens, TheAgreementCanOnlyBeAccepted) {
    int accepted = 0;
    Open<UserAgreementDialog>(std::make_shared<UserAgreementDialogContext>([&] { ++accepted; }));
    // Neither the back button nor a press beside the dialog may close it. The ASSERT ends the test
    // here if one did, since Accept could not be pressed any more.
    Back();
    Press("Shade");
    ASSERT_TRUE(IsOpen<UserAgreementDialog>());
    Press("Accept");
    EXPECT_EQ(accepted, 1);
    EXPECT_FALSE(IsOpen<UserAgreementDialog>());
}

}
}
