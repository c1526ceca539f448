/*
 * Registers the dialogs, panels and widgets of the settings with the engine in a single call. The
 * classes are passed as template arguments, so a new one needs its header included here and a
 * place in one of the lists.
 */
#include "meta/classes.h"

#include "meta/settings/game_rating_dialog.h"
#include "meta/settings/game_settings_tab_panel.h"
#include "meta/settings/language_list_widget.h"
#include "meta/settings/language_selection_dialog.h"
#include "meta/settings/player_settings_dialog.h"
#include "meta/settings/set_player_name_dialog.h"
#include "meta/settings/sounds_option_widget.h"
#include "meta/settings/user_agreement_dialog.h"

namespace quintara::meta {

void RegisterSettingsClasses() {
    using engine::Classes::Register;
    Register<PlayerSettingsDialog, GameSettingsTabPanel>();
    Register<SoundsOptionWidget, SoundsOptionWidgetController>();
    Register<LanguageSelectionDialog, LanguageListWidget, LanguageCellRenderer>();
    Register<SetPlayerNameDialog, UserAgreementDialog, GameRatingDialog>();
}

}
