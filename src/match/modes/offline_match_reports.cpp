#include "match/modes/offline_match_reports.h"

#include <algorithm>
#include <optional>

#include "app/services/timer_service.h"
#include "backend/network_service.h"
#include "backend/requests/account_requests.h"
#include "backend/requests/match_requests.h"
#include "backend/requests/reward_requests.h"
#include "engine/time.h"
#include "match/engine/match_state_model.h"
#include "meta/menu/menu_action_service.h"
#include "meta/rewards/reward_service.h"
#include "player/game_state.h"
#include "player/user_storage_service.h"

namespace quintara::match {

using backend::BackendOfflineMatchResult;
using core::GlobalContext::GetService;
using MatchRewardPtr = std::shared_ptr<player::MatchReward>;

static constexpr char storageKey[] = "offlineMatchReports";
static constexpr double patience = 120;
static constexpr float secondsBetweenTries = 3;

static std::vector<std::string> StoredReports() {
    return GetService<player::UserStorageService>()->GetValueList<std::string>(storageKey);
}

static void Store(const std::vector<std::string>& reports) {
    GetService<player::UserStorageService>()->SetValueList(storageKey, reports);
}

// Removes the report before it is sent, so that no match is paid twice. Returns false if it was already removed.
static bool Take(const std::string& report) {
    auto reports = StoredReports();
    const auto found = std::ranges::find(reports, report);
    if (found == reports.end()) return false;
    reports.erase(found);
    Store(reports);
    return true;
}

// Whether the player is looking for his next match, or playing it.
static bool IsInNextMatch() {
    if (GetService<backend::NetworkService>()->CanSendMenuRequests()) return false;
    const bool isInMatch = core::GlobalContext::Models().HasBinding<MatchStateModel>();
    return !isInMatch || core::GlobalContext::GetModel<MatchStateModel>()->matchPhase != EMatchPhases::GAME_OVER;
}

static void AwaitServer(const engine::Promise<>& isBack, double deadline);

// Waits for the end of the next match: the server would close it when it gets the report, and the popup about a failure
// would interrupt it.
static void TryLater(const engine::Promise<>& isBack, double deadline) {
    const auto tryAgain = [=] {
        if (IsInNextMatch()) return TryLater(isBack, engine::The<engine::Clock>().GameTime() + patience);
        AwaitServer(isBack, deadline);
    };
    GetService<app::TimerService>()->AddTimer(tryAgain, secondsBetweenTries);
}

// Tries a request that changes nothing, because it may be repeated.
static void AwaitServer(const engine::Promise<>& isBack, double deadline) {
    const auto onFailed = [=](const std::exception& failure) {
        const auto* const answer = dynamic_cast<const backend::BackendException*>(&failure);
        if (answer && answer->httpStatusCode > 0) return isBack.Resolve();  // the server is there, but refuses
        if (engine::The<engine::Clock>().GameTime() > deadline) return isBack.Reject(std::current_exception());
        TryLater(isBack, deadline);
    };
    backend::CheckVersionRequest::SendRequest(false, backend::EFailureHandler::None)
        .Done([isBack] { isBack.Resolve(); }, onFailed);
}

static void ShowFailure(const std::exception& failure) {
    core::GlobalContext::GetSignal<backend::BackendRequestFailedSignal>().Dispatch(
        std::string(backend::routes.offlineMatchReward.path), failure);
}

static engine::Promise<MatchRewardPtr> SendStored(const std::string& text, BackendOfflineMatchResult report,
                                                  EMatchTypes matchType) {
    report.matchResult.matchId.clear();
    const engine::Promise<> isBack;
    AwaitServer(isBack, engine::The<engine::Clock>().GameTime() + patience);
    return isBack.Catch(&ShowFailure).Then([=] {
        if (!Take(text)) return engine::Promise<MatchRewardPtr>::Resolved(nullptr);
        return backend::GetOfflineMatchRewardBackendRequest::SendRequest(report, matchType, false);
    });
}

engine::Promise<MatchRewardPtr> OfflineMatchReports::Send(const MatchResultVO& result, EMatchTypes matchType,
                                                          const std::string& matchId) {
    BackendOfflineMatchResult report = backend::ToOfflineMatchReport(result, matchType);
    report.matchResult.matchId = matchId;
    auto reports = StoredReports();
    const std::string text = reports.emplace_back(engine::ToJson(report));
    Store(reports);
    return SendStored(text, report, matchType);
}

static void AnnounceLateReward(const MatchRewardPtr& paid) {
    for (const auto& part : {paid->reward, paid->opponentReward}) {
        if (part) core::GlobalContext::GetSignal<meta::ScheduleRewardMapTransitionSignal>().Dispatch(part);
    }
    GetService<meta::MenuActionService>()->ScheduleAction(meta::CreateNoticeAction(
        "OfflineMatchReports-Paid", "label_match_login_reward_header", "label_match_login_reward_description"));
}

// Null if the login has reported the match itself, or if the report is damaged, which must not stop the login.
static std::optional<BackendOfflineMatchResult> ReadAfterLogin(const std::string& text) {
    BackendOfflineMatchResult report;
    try {
        engine::FromJson(report, text);
    } catch (const engine::DataError&) {
        return std::nullopt;
    }
    const std::string& matchId = report.matchResult.matchId;
    const auto reported = backend::LastMatchResult::Find();
    if (!matchId.empty() && reported && reported->matchId == matchId) return std::nullopt;
    return report;
}

void OfflineMatchReports::SendAllStored() {
    for (const std::string& text : StoredReports()) {
        const auto report = ReadAfterLogin(text);
        if (!report) {
            Take(text);
            continue;
        }
        const bool isVictory = report->matchResult.winnerId == player::LocalUser().playerId.id;
        const auto matchType = report->opponentType == "AreaBoss" ? EMatchTypes::BossMatch : EMatchTypes::Offline;
        SendStored(text, *report, matchType).Done([isVictory](const MatchRewardPtr& paid) {
            if (isVictory && paid && paid->reward) AnnounceLateReward(paid);
        });
    }
}

}
