#include "meta/classes.h"

#include "core/messaging/scene_context.h"
#include "meta/profile/detailed_information_widget.h"
#include "meta/profile/game_rating_dialog.h"
#include "meta/profile/game_settings_tab_panel.h"
#include "meta/profile/global_achievement_service.h"
#include "meta/profile/language_list_widget.h"
#include "meta/profile/language_selection_dialog.h"
#include "meta/profile/mana_icon_widget.h"
#include "meta/profile/online_status_widget.h"
#include "meta/profile/player_information_widget.h"
#include "meta/profile/player_profile_clan_widgets.h"
#include "meta/profile/player_profile_dialog.h"
#include "meta/profile/player_profile_event_pass_widget.h"
#include "meta/profile/player_profile_overview_widget.h"
#include "meta/profile/player_settings_dialog.h"
#include "meta/profile/player_stat_list_widget.h"
#include "meta/profile/profile_tab_panels.h"
#include "meta/profile/replay_list_widget.h"
#include "meta/profile/set_player_name_dialog.h"
#include "meta/profile/share_widget.h"
#include "meta/profile/sounds_option_widget.h"
#include "meta/profile/text_tooltip_widget.h"
#include "meta/profile/user_agreement_dialog.h"

namespace quintara::meta {

namespace {

// A part of the core context. The blocked statistics are those whose rise a screen reveals with an animation.
struct AchievementConfig : engine::WithoutFields<AchievementConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        using enum EPlayerStatTypes;
        const auto service = std::make_shared<GlobalAchievementService>();
        for (const auto type : {MatchWon, QuestFinished, SpellLevelReached, HeroLevelReached, SpellsUnlocked,
                                HeroRankReached, HeroUnlocked, AreaUnlocked, EndgameProgress, SpellUpgraded}) {
            service->BlockAchievementType(type, *this);
        }
        binder.BindService(service);
    }
};

}

void RegisterProfileClasses() {
    using engine::Classes::Register;
    Register<AchievementConfig, PlayerStatListWidget, PlayerStatCell>();
    Register<PlayerProfileDialog, PlayerProfileOverviewTabPanel, AchievementsTabPanel, ReplayTabPanel>();
    Register<PlayerProfileOverviewWidget, PlayerProfileClanInfoWidget, PlayerProfileClanPromotionWidget,
             PlayerProfileEventPassWidget>();
    Register<ReplayListWidget, ReplayListCellPlayerWidget, ReplayListCellRenderer, PlayerInformationWidget,
             OnlineStatusWidget>();
    Register<PlayerSettingsDialog, LocalProfileOverviewTabPanel, GameSettingsTabPanel>();
    Register<SoundsOptionWidget, SoundsOptionWidgetController>();
    Register<LanguageSelectionDialog, LanguageListWidget, LanguageCellRenderer>();
    Register<SetPlayerNameDialog, UserAgreementDialog, GameRatingDialog>();
    Register<ShareWidget, TextTooltipWidget, TooltipClickArea, DetailedInformationWidget, ManaIconWidget>();
}

}
