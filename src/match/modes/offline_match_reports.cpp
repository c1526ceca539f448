#include "match/modes/offline_match_reports.h"

#include <algorithm>
#include <optional>

#include "app/scenes/match_loading_signals.h"
#include "app/services/timer_service.h"
#include "backend/network_service.h"
#include "backend/request.h"
#include "backend/requests/reward_requests.h"
#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/secrets.h"
#include "match/engine/match_state_model.h"
#include "meta/events/game_event_service.h"
#include "meta/menu/menu_action_service.h"
#include "meta/rewards/reward_service.h"
#include "player/game_state.h"
#include "player/user_storage_service.h"

namespace quintara::match {

using backend::BackendOfflineMatchResult;
using core::GlobalContext::GetService;
using MatchRewardPtr = std::shared_ptr<player::MatchReward>;

static constexpr char storageKey[] = "offlineMatchReports";
static constexpr float shortestPause = 3, longestPause = 15;  // seconds between two tries

namespace {

struct OpenReport {
    std::string text;  // as it is stored
    BackendOfflineMatchResult result;
    EMatchTypes matchType;
    engine::Promise<MatchRewardPtr> reward;
};

}

static std::vector<std::string> StoredReports() {
    return GetService<player::UserStorageService>()->GetValueList<std::string>(storageKey);
}

static void Store(const std::vector<std::string>& reports) {
    GetService<player::UserStorageService>()->SetValueList(storageKey, reports);
}

static void Remove(const std::string& report) {
    auto reports = StoredReports();
    if (std::erase(reports, report) > 0) Store(reports);
}

// Whether the player is looking for his next match, or playing it.
static bool IsInNextMatch() {
    if (GetService<backend::NetworkService>()->CanSendMenuRequests()) return false;
    const bool isInMatch = core::GlobalContext::Models().HasBinding<MatchStateModel>();
    return !isInMatch || core::GlobalContext::GetModel<MatchStateModel>()->matchPhase != EMatchPhases::GAME_OVER;
}

static bool IsServerAway(const std::exception& failure) {
    using enum backend::EHttpErrorCode;
    const auto* const error = dynamic_cast<const backend::BackendException*>(&failure);
    return error && (error->WasNeverSent() || error->httpErrorCode == TimeOut || error->httpErrorCode == Aborted);
}

// The events that the game has heard of since the match lack what it has scored.
static void RefreshEvents() {
    const auto refresh = [] { GetService<meta::GameEventService>()->RequestUpdate(true); };
    if (GetService<backend::NetworkService>()->CanSendMenuRequests()) return refresh();
    GetService<meta::MenuActionService>()->ScheduleAction(std::make_shared<meta::DelegatedMenuAction>(refresh));
}

static void Report(const OpenReport& open, float nextPause = shortestPause);

// Waits for the end of the next match, which the popup about a refusal would interrupt.
static void ReportLater(const OpenReport& open, float pause) {
    const auto tryAgain = [=] {
        IsInNextMatch() ? ReportLater(open, shortestPause) : Report(open, std::min(2 * pause, longestPause));
    };
    GetService<app::TimerService>()->AddTimer(tryAgain, pause);
}

// The server knows the match by its id, so it may get the report again.
static void ReportNow(const OpenReport& open, float nextPause = shortestPause) {
    const auto onPaid = [open](const MatchRewardPtr& paid) {
        Remove(open.text);
        RefreshEvents();
        open.reward.Resolve(paid);
    };
    const auto onFailed = [=](const std::exception& failure) {
        if (IsServerAway(failure)) return ReportLater(open, nextPause);
        if (backend::BackendException::IsFinalRefusal(failure)) Remove(open.text);
        open.reward.Reject(std::current_exception());
    };
    backend::GetOfflineMatchRewardBackendRequest::SendRequest(open.result, open.matchType, false)
        .Done(onPaid, onFailed);
}

// Tries a request that changes nothing first. It gives up soon, because the search for the next match waits for it.
static void Report(const OpenReport& open, float nextPause) {
    if (!std::ranges::count(StoredReports(), open.text)) return;  // answered since, after another login
    const auto report = [=] { ReportNow(open, nextPause); };
    backend::Send(backend::routes.version, {.onFailure = backend::EFailureHandler::None,
                                            .retryCount = 0,
                                            .timeout = 5,
                                            .withoutUser = true,
                                            .pathSuffix = app::GameVersion::ReplayVersion()})
        .Done(report,
              [=](const std::exception& failure) { IsServerAway(failure) ? ReportLater(open, nextPause) : report(); });
}

static void ShowFailure(const std::exception& failure) {
    core::GlobalContext::GetSignal<backend::BackendRequestFailedSignal>().Dispatch(
        std::string(backend::routes.offlineMatchReward.path), failure);
}

static OpenReport Keep(const MatchResultVO& result, EMatchTypes matchType, const std::string& matchId) {
    BackendOfflineMatchResult report = backend::ToOfflineMatchReport(result, matchType);
    report.matchResult.matchId = matchId;
    auto reports = StoredReports();
    const std::string text = reports.emplace_back(engine::ToJson(report));
    Store(reports);
    return {text, report, matchType};
}

engine::Promise<MatchRewardPtr> OfflineMatchReports::Send(const MatchResultVO& result, EMatchTypes matchType,
                                                          const std::string& matchId) {
    const OpenReport open = Keep(result, matchType, matchId.empty() ? engine::RandomHex(32) : matchId);
    if (matchId.empty()) {  // a match that began online needs no ticket
        player::User& user = player::LocalUser();
        if (user.CanPerformOfflineMatch()) --user.offlineMatchTickets;  // the server counts it when it gets the report
        user.daysSinceLastOfflineMatch = 0;
    }
    Report(open);
    return open.reward.Catch(&ShowFailure);
}

void OfflineMatchReports::SendFriendly(const MatchResultVO& result, EMatchTypes matchType, const std::string& matchId) {
    ReportNow(Keep(result, matchType, matchId));
}

static void AnnounceLateReward(const MatchRewardPtr& paid, bool withNotice) {
    for (const auto& part : {paid->reward, paid->opponentReward}) {
        if (part) core::GlobalContext::GetSignal<meta::ScheduleRewardMapTransitionSignal>().Dispatch(part);
    }
    if (!withNotice) return;
    const auto notice = GetService<meta::MenuActionService>()->ScheduleAction(meta::CreateNoticeAction(
        "OfflineMatchReports-Paid", "label_match_login_reward_header", "label_match_login_reward_description"));
    // After the next match, the player would take it for a notice on that one.
    core::GlobalContext::GetSignal<app::MatchLoadingStartedSignal>().AddListenerOnce(
        [notice] { GetService<meta::MenuActionService>()->CancelAction(notice); });
}

// Null if the report is damaged, which must not stop the login.
static std::optional<BackendOfflineMatchResult> Read(const std::string& text) try {
    BackendOfflineMatchResult report;
    engine::FromJson(report, text);
    return report;
} catch (const engine::DataError&) {
    return std::nullopt;
}

void OfflineMatchReports::SendAllStored() {
    const auto isTold = std::make_shared<bool>(player::LocalUser().lastMatchState > 1);  // the menu shows that notice
    for (const std::string& text : StoredReports()) {
        const auto result = Read(text);
        if (!result) {
            Remove(text);
            continue;
        }
        const bool isVictory = result->matchResult.winnerId == player::LocalUser().playerId.id;
        const auto matchType = result->opponentType == "AreaBoss" ? EMatchTypes::BossMatch : EMatchTypes::Offline;
        const auto announce = [isVictory, isTold](const MatchRewardPtr& paid) {
            const bool isPaid = isVictory && paid->reward && !paid->reward->rewards.empty();
            if (isPaid) AnnounceLateReward(paid, !std::exchange(*isTold, true));
        };
        // The next login tries again. A popup would ask for that login at once, and might never end.
        const OpenReport open{text, *result, matchType};
        Report(open);
        open.reward.Done(announce, [](const std::exception& failure) {
            core::LogManager::GetLogger("OfflineMatchReports").LogWarning(engine::ExceptionText(failure));
        });
    }
}

}
