/*
 * Connects the social features to the rest of the game. RegisterClasses makes the widgets and
 * config entries known to the engine, and the Bind method of each config creates its models and
 * services and hands them to the binder. Two configs also bind signals to handlers, among them
 * CheckHeroSkillRankUpdate, which turns a finished match into the rank signal that
 * UserProgressClanService listens to.
 */
#include "social/classes.h"

#include "app/context/application_signals.h"
#include "backend/shared/rules.h"
#include "core/messaging/bind_signal.h"
#include "match/engine/match_signals.h"
#include "match/players/quintara_player.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/shared/reward.h"
#include "replays/replay_storage_service.h"
#include "social/chat/chat_records.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_banner_dialog.h"
#include "social/clans/clan_details_dialog.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_modify_dialog.h"
#include "social/clans/clan_region_selector_widget.h"
#include "social/clans/clan_search_dialog.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/clan_tab_panel.h"
#include "social/clans/clan_update_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/clans/log/clan_emote_selection_dialog.h"
#include "social/clans/log/clan_log_cells.h"
#include "social/clans/log/clan_log_widget.h"
#include "social/clans/log/spell_list_tooltip_widget.h"
#include "social/clans/log/spell_sharing_cell.h"
#include "social/clans/user_progress_clan_service.h"
#include "social/feed/player_feed_cells.h"
#include "social/feed/social_feed_service.h"
#include "social/feed/social_player_event_service.h"
#include "social/friends/facebook_connect_widget.h"
#include "social/friends/facebook_service.h"
#include "social/friends/friend_bonus_widget.h"
#include "social/friends/friend_list_widget.h"
#include "social/friends/friend_service.h"
#include "social/friends/social_dialog.h"
#include "social/links/sharing_service.h"
#include "social/links/url_manager.h"
#include "social/rankings/clan_leaderboard.h"
#include "social/rankings/leaderboard_model.h"
#include "social/rankings/leaderboard_service.h"
#include "social/rankings/player_leaderboard.h"
#include "social/rankings/rank_delta_widget.h"
#include "social/rankings/ranking_dialog.h"

namespace quintara::social {

namespace {

// The reward may be late, and the player may have chosen another hero since.
void CheckHeroSkillRankUpdate(const match::MatchResultVO& result,
                              const std::shared_ptr<player::MatchReward>& matchReward) {
    // Nothing is dispatched without a reward, without a new highest rank, or when the match has no
    // winner.
    if (!matchReward || !matchReward->newHighestRankReached || !result.winner) return;
    // The hero is taken from the match result, so it is the one that was played and not the one
    // selected now.
    const int heroId = result.winner->TheCharacterDefinition().Id();
    const player::Hero* const hero = player::LocalUser().heroStorage.GetHero(heroId);
    if (!hero) return;
    // The old rank is computed from the Elo in the winner's match profile, while the new one below
    // is read from the stored hero. The two sources differ because the stored hero may already
    // include the reward.
    const int rankBefore = backend::rules::Rank(player::Database(), result.winner->PlayerProfile().Elo());
    core::GlobalContext::GetSignal<player::NewHighestSkillRankReachedSignal>().Dispatch(heroId, rankBefore,
                                                                                        hero->Rank());
}

// Binds chat, friends, feed and replay storage, which work without a clan; the clan services have
// their own config below.
class SocialConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SocialConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        RegisterChatRecords();
        // One model serves three users: others get it as IChatModel, ChatService works on it
        // directly, and the quit handler below disposes it. The handler's copy of the pointer
        // keeps it alive until then.
        const auto chatModel = std::make_shared<ChatModel>();
        binder.BindModel<IChatModel>(chatModel);
        binder.BindService(std::make_shared<ChatService>(chatModel));
        const auto boards = std::make_shared<LeaderboardModel>();
        // Set before the model is bound, so that nobody can get it without the score. This reads
        // the game database, which must therefore be available when Bind runs.
        boards->filterScore = player::Database().SeasonResetScore();
        binder.BindModel(boards);
        binder.BindService(std::make_shared<FriendService>());
        binder.BindService(std::make_shared<FriendBonusService>());
        binder.BindService(std::make_shared<SocialFeedService>());
        binder.BindService(std::make_shared<replays::ReplayStorageService>());
        binder.BindService(std::make_shared<SocialPlayerEventService>());
        // The match signal goes to a free function, so no service has to exist for this check.
        core::BindSignal<match::MatchCompletedSignal>(binder, engine::Bind<&CheckHeroSkillRankUpdate>());
        core::BindSignal<app::ApplicationQuitSignal>(binder, [chatModel] { chatModel->Dispose(); });
    }
};

class LeaderboardConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<LeaderboardConfig>&) {}
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<LeaderboardService>()); }
};

class ClanConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<ClanConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        // Kept in a variable because ClanUpdateService below needs the same instance that is bound
        // here.
        const auto service = std::make_shared<ClanService>();
        binder.BindService(service);
        binder.BindService(std::make_shared<ClanChatService>());
        binder.BindService(std::make_shared<ClanUpdateService>(*service));
        // It looks up ClanChatService only when it sends a message, so it does not depend on the
        // order of these two lines. Its constructor already subscribes to the player signals.
        binder.BindService(std::make_shared<UserProgressClanService>());
        // ShowClanDetailsCommand is a handler like CheckHeroSkillRankUpdate above: other code
        // opens the details by dispatching the signal and needs no access to the clan screens.
        core::BindSignal<ShowClanDetailsSignal>(binder, engine::Bind<&ShowClanDetailsCommand>());
    }
};

}

void RegisterClasses() {
    // The three configs are in the unnamed namespace, so other files can't name them; this
    // registration is what makes them reachable.
    engine::Classes::Register<SocialConfig, LeaderboardConfig, ClanConfig>();
    // Only the concrete ring list widgets are listed. Their common template is abstract, since
    // Preview has no body there, and can't be created itself. A new subclass needs its own entry.
    engine::Classes::Register<ClanIconWidget, ClanIconWidgetAnimator, RandomClanBannerIconAnimator,
                              GradientRingListSelectionWidget, IconLayerRingListSelectionWidget,
                              ColorRingListSelectionWidget, ClanBannerDialog>();
    engine::Classes::Register<ClanDetailsWidget, ClanMemberCellRenderer, ClanMemberListWidget, ClanDetailsDialog,
                              ClanRegionSelectorWidget, ClanModifyDialog, ClanCellRenderer, ClanListWidget,
                              ClanFilterWidget, ClanSearchDialog>();
    // The log's widget and cell factory stand together with the cell renderers. A new kind of log
    // cell belongs in this list too.
    engine::Classes::Register<ClanTabPanel, ClanLogWidget, ClanLogCellFactory, TextClanLogCellRenderer,
                              EventClanLogCellRenderer, AreaUnlockClanLogCellRenderer,
                              SkillRankEventClanLogCellRenderer, EmoteClanLogCellRenderer, SpellDeckClanLogCellRenderer,
                              ReplayClanLogCellRenderer, BattleRequestClanLogCellRenderer,
                              SpellSharingClanLogCellRenderer>();
    engine::Classes::Register<EmoteCellRenderer, ClanEmoteListWidget, ClanEmoteListTab, ClanEmoteListTabContainer,
                              ClanLogEmoteSelectionDialog>();
    engine::Classes::Register<RankDeltaWidget, PlayerLeaderboardListCellRenderer, PlayerLeaderboardWidget,
                              PlayerLeaderboardWidgetController, ClanLeaderboardListCellRenderer, ClanLeaderboardWidget,
                              ClanLeaderboardWidgetController, LeaderboardButton, RankingDialog>();
    engine::Classes::Register<FriendListWidget, FriendListCellRenderer, FriendListWidgetController,
                              SelectedFriendWidget, FriendBonusWidget, FriendBonusWidgetController,
                              FacebookConnectWidget>();
    engine::Classes::Register<PlayerFeedWidget, PlayerFeedCellFactory, ScalingTextField, PlayerFeedCell,
                              SpellUnlockPlayerFeedCell, EmoteUnlockPlayerFeedCell, MatchBatchPlayerFeedCell,
                              SpellListTooltipWidget, SpellListTooltipCell, SocialDialog>();
    // These configs are defined elsewhere, unlike the three at the top, but are registered here
    // with them.
    engine::Classes::Register<SharingConfig, UrlManager, FacebookConfig>();
}

}
