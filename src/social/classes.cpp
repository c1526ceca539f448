#include "social/classes.h"

#include "core/messaging/game_context.h"
#include "replays/replay_storage_service.h"
#include "social/clan_icon_widget.h"
#include "social/clan_service.h"
#include "social/facebook_service.h"
#include "social/leaderboard_model.h"
#include "social/leaderboard_service.h"
#include "social/player_leaderboard.h"
#include "social/presence.h"
#include "social/rank_delta_widget.h"
#include "social/ranking_dialog.h"
#include "social/sharing_service.h"
#include "social/url_manager.h"

namespace quintara::social {

namespace {

class SocialConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SocialConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindModel(std::make_shared<IChatModel>());
        binder.BindService(std::make_shared<FriendService>());
        binder.BindService(std::make_shared<replays::ReplayStorageService>());
    }
};

class LeaderboardConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<LeaderboardConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindModel(std::make_shared<LeaderboardModel>());
        binder.BindService(std::make_shared<LeaderboardService>());
    }
};

class ClanConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<ClanConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<ClanService>());
        binder.BindService(std::make_shared<ClanChatService>());
    }
};

}

void RegisterClasses() {
    engine::Classes::Register<SocialConfig, LeaderboardConfig, ClanConfig, ClanIconWidget>();
    engine::Classes::Register<RankDeltaWidget, PlayerLeaderboardListCellRenderer, PlayerLeaderboardWidget,
                              PlayerLeaderboardWidgetController, LeaderboardButton, RankingDialog>();
    engine::Classes::Register<SharingConfig, UrlManager, FacebookConfig>();
}

}
