/*
 * Chooses the dialog that shows a profile, and passes on the tab and the entry to scroll to. The
 * local player's dialogs open at once; for another player the profile is requested first, and the
 * dialog opens when the answer arrives.
 */
#include "meta/profile/show_player_profile.h"

#include "backend/network_service.h"
#include "backend/requests/social_requests.h"
#include "meta/achievements/achievements_dialog.h"
#include "meta/profile/player_profile_dialog.h"
#include "meta/settings/player_settings_dialog.h"
#include "player/game_state.h"
#include "replays/quintara_tv_dialog.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

// Returns the object itself for chaining. On a temporary from Tag or Local the reference is valid
// only until the end of the full expression, so copy the result to keep it.
ShowPlayerProfileData& ShowPlayerProfileData::WithReplay(std::string matchId) {
    replayContext = std::move(matchId);
    return *this;
}

ShowPlayerProfileData& ShowPlayerProfileData::WithAchievement(player::EPlayerStatTypes type) {
    achievementContext = type;
    return *this;
}

void ShowPlayerProfile(const std::string& tag) {
    core::GlobalContext::GetSignal<ShowPlayerProfileSignal>().Dispatch(
        ShowPlayerProfileData::Tag(tag, EPlayerProfileTabs::PlayerStats));
}

// The three tabs lead to three different dialogs here: Replays, Achievements, and the settings for
// PlayerStats.
static void ShowLocalProfile(const ShowPlayerProfileData& data) {
    using replays::QuintaraTvDialog;
    if (data.tab == EPlayerProfileTabs::Replays) {
        return ui::OpenDialog(
            std::make_shared<QuintaraTvDialog::Context>(QuintaraTvDialog::ETabs::Own, data.replayContext));
    }
    if (data.tab != EPlayerProfileTabs::Achievements) {
        return ui::OpenDialog(std::make_shared<PlayerSettingsDialogContext>(EPlayerSettingTabs::Profile));
    }
    if (!data.achievementContext) return ui::OpenDialog<AchievementsDialog>();
    ui::OpenDialog(std::make_shared<AchievementsDialog::Context>(*data.achievementContext));
}

void ShowPlayerProfileCommand::Execute(const ShowPlayerProfileData& data) {
    // Comes before the network check, so the player's own dialogs don't depend on it. His own tag
    // counts the same as an empty one.
    if (data.userTag.empty() || data.userTag == player::LocalUser().playerTag) return ShowLocalProfile(data);
    if (!core::GlobalContext::GetService<backend::NetworkService>()->InternetReachable(true, false)) return;

    // Captures a copy of `data`, because the reference may be gone by the time the answer arrives.
    const auto open = [data](const player::PublicPlayerProfile& profile) {
        const auto context = std::make_shared<PlayerProfileDialogContext>(profile, data.tab);
        context->achievementsState = data.achievementContext;
        context->replaysState = data.replayContext;
        ui::OpenDialog(context);
    };
    // On failure no dialog opens; the player sees only a toast.
    backend::GetPublicProfileBackendRequest::SendRequest(data.userTag, true).Done(open, [](const std::exception&) {
        core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(
            ui::ToastVO(ui::LocalizedText("label_loadingFailed_publicProfile")));
    });
}

}
