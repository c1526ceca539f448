/*
 * Registers the component classes of the player profile with the engine: the dialog and its tab
 * panels, the widgets for overview, clan and event pass, the replay list, and small shared pieces
 * such as tooltips.
 */
#include "meta/classes.h"

#include "meta/profile/detailed_information_widget.h"
#include "meta/profile/mana_icon_widget.h"
#include "meta/profile/online_status_widget.h"
#include "meta/profile/player_information_widget.h"
#include "meta/profile/player_profile_clan_widgets.h"
#include "meta/profile/player_profile_dialog.h"
#include "meta/profile/player_profile_event_pass_widget.h"
#include "meta/profile/player_profile_overview_widget.h"
#include "meta/profile/player_stat_list_widget.h"
#include "meta/profile/profile_tab_panels.h"
#include "meta/profile/replay_list_widget.h"
#include "meta/profile/share_widget.h"
#include "meta/profile/text_tooltip_widget.h"

namespace quintara::meta {

// The classes are passed as template arguments, so a class added here also needs its header above.
// The using-declaration inside keeps the short name Register out of the namespace.
void RegisterProfileClasses() {
    using engine::Classes::Register;
    Register<PlayerStatListWidget, PlayerStatCell>();
    Register<PlayerProfileDialog, PlayerProfileOverviewTabPanel, LocalProfileOverviewTabPanel, AchievementsTabPanel,
             ReplayTabPanel>();
    Register<PlayerProfileOverviewWidget, PlayerProfileClanInfoWidget, PlayerProfileClanPromotionWidget,
             PlayerProfileEventPassWidget>();
    Register<ReplayListWidget, ReplayListCellPlayerWidget, ReplayListCellRenderer, PlayerInformationWidget,
             OnlineStatusWidget>();
    Register<ShareWidget, TextTooltipWidget, TooltipClickArea, DetailedInformationWidget, ManaIconWidget>();
}

}
