#include "match/modes/offline_match_reports.h"

#include <optional>

#include "app/services/timer_service.h"
#include "backend/network_service.h"
#include "backend/request.h"
#include "backend/requests/reward_requests.h"
#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/secrets.h"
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

static void AwaitServer(const engine::Promise<>& isBack, double deadline);

// Waits for the end of the next match, which the popup about a failure would interrupt.
static void TryLater(const engine::Promise<>& isBack, double deadline) {
    const auto tryAgain = [=] {
        if (IsInNextMatch()) return TryLater(isBack, engine::The<engine::Clock>().GameTime() + patience);
        AwaitServer(isBack, deadline);
    };
    GetService<app::TimerService>()->AddTimer(tryAgain, secondsBetweenTries);
}

// Tries a request that changes nothing. It gives up soon, because the search for the next match waits for it.
static void AwaitServer(const engine::Promise<>& isBack, double deadline) {
    const auto onFailed = [=](const std::exception& failure) {
        const auto* const answer = dynamic_cast<const backend::BackendException*>(&failure);
        if (answer && answer->httpStatusCode > 0) return isBack.Resolve();  // the server is there, but refuses
        if (engine::The<engine::Clock>().GameTime() > deadline) return isBack.Reject(std::current_exception());
        TryLater(isBack, deadline);
    };
    backend::Send(backend::routes.version, {.onFailure = backend::EFailureHandler::None,
                                            .retryCount = 0,
                                            .timeout = 5,
                                            .withoutUser = true,
                                            .pathSuffix = app::GameVersion::ReplayVersion()})
        .Done([isBack] { isBack.Resolve(); }, onFailed);
}

static void ShowFailure(const std::exception& failure) {
    core::GlobalContext::GetSignal<backend::BackendRequestFailedSignal>().Dispatch(
        std::string(backend::routes.offlineMatchReward.path), failure);
}

// Keeps the report until the server has accepted or refused it. The server knows the match by its id, so it may get the
// report again.
static engine::Promise<MatchRewardPtr> SendStored(const std::string& text, const BackendOfflineMatchResult& report,
                                                  EMatchTypes matchType) {
    const auto remove = [text](const MatchRewardPtr& paid) {
        Remove(text);
        return paid;
    };
    const auto removeIfRefused = [text](const std::exception& failure) {
        const auto* const answer = dynamic_cast<const backend::BackendException*>(&failure);
        if (answer && answer->httpStatusCode == 400) Remove(text);
    };
    const engine::Promise<> isBack;
    AwaitServer(isBack, engine::The<engine::Clock>().GameTime() + patience);
    return isBack.Then([=] {
        return backend::GetOfflineMatchRewardBackendRequest::SendRequest(report, matchType, false)
            .Catch(removeIfRefused)
            .Then(remove);
    });
}

engine::Promise<MatchRewardPtr> OfflineMatchReports::Send(const MatchResultVO& result, EMatchTypes matchType,
                                                          const std::string& matchId) {
    BackendOfflineMatchResult report = backend::ToOfflineMatchReport(result, matchType);
    report.matchResult.matchId = matchId.empty() ? engine::RandomHex(32) : matchId;
    auto reports = StoredReports();
    const std::string text = reports.emplace_back(engine::ToJson(report));
    Store(reports);
    player::User& user = player::LocalUser();
    if (user.CanPerformOfflineMatch()) --user.offlineMatchTickets;  // the server counts it only when it gets the report
    user.daysSinceLastOfflineMatch = 0;
    return SendStored(text, report, matchType).Catch(&ShowFailure);
}

static void AnnounceLateReward(const MatchRewardPtr& paid, bool withNotice) {
    for (const auto& part : {paid->reward, paid->opponentReward}) {
        if (part) core::GlobalContext::GetSignal<meta::ScheduleRewardMapTransitionSignal>().Dispatch(part);
    }
    if (!withNotice) return;
    GetService<meta::MenuActionService>()->ScheduleAction(meta::CreateNoticeAction(
        "OfflineMatchReports-Paid", "label_match_login_reward_header", "label_match_login_reward_description"));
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
        const auto report = Read(text);
        if (!report) {
            Remove(text);
            continue;
        }
        const bool isVictory = report->matchResult.winnerId == player::LocalUser().playerId.id;
        const auto matchType = report->opponentType == "AreaBoss" ? EMatchTypes::BossMatch : EMatchTypes::Offline;
        const auto announce = [isVictory, isTold](const MatchRewardPtr& paid) {
            const bool isPaid = isVictory && paid->reward && !paid->reward->rewards.empty();
            if (isPaid) AnnounceLateReward(paid, !std::exchange(*isTold, true));
        };
        // The next login tries again. A popup would ask for that login at once, and might never end.
        SendStored(text, *report, matchType).Done(announce, [](const std::exception& failure) {
            core::LogManager::GetLogger("OfflineMatchReports").LogWarning(engine::ExceptionText(failure));
        });
    }
}

}
