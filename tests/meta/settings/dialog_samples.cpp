/*
 * Lists the settings dialogs as samples, some of them under a name and with a context of their
 * own. The list is filled during static initialisation, while the contexts come from functions
 * that run later.
 */
#include "ui/dialog_samples.h"

#include "meta/profile/sample_profile.h"
#include "meta/settings/game_rating_dialog.h"
#include "meta/settings/language_selection_dialog.h"
#include "meta/settings/player_settings_dialog.h"
#include "meta/settings/set_player_name_dialog.h"
#include "meta/settings/user_agreement_dialog.h"

namespace quintara::meta {
namespace {

// The sample user is made when the returned function is called, not while the list is being built.
auto SettingsOn(EPlayerSettingTabs tab) {
    return [tab] {
        MakeSampleUser();
        return std::make_shared<PlayerSettingsDialogContext>(tab);
    };
}

const ui::DialogSamples settingsSamples = {
    ui::Sample<GameRatingDialog>(),
    ui::Sample<LanguageSelectionDialog>("", [] { return std::make_shared<LanguageSelectionDialogContext>(); }),
    ui::Sample<LanguageSelectionDialog>(
        "BeyondTheCorner",
        [] {
            // Places the dialog far outside any usual screen.
            return std::make_shared<LanguageSelectionDialogContext>(engine::Vector2{9000, 9000});
        }),
    ui::Sample<PlayerSettingsDialog>("Profile", SettingsOn(EPlayerSettingTabs::Profile)),
    ui::Sample<PlayerSettingsDialog>("Settings", SettingsOn(EPlayerSettingTabs::Settings)),
    ui::Sample<SetPlayerNameDialog>(),
    ui::Sample<UserAgreementDialog>(),
};

}
}
