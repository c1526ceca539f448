/*
 * Ends a match by reporting it or requesting its reward, and then announces its completion.
 * Matches with an id turn to the backend, offline ones to OfflineMatchReports, and each path that
 * completes a match ends in CompleteMatch, which dispatches the signal. A boss match that is not
 * won also updates the attack count and the best damage of the local user before it completes.
 */
#include "match/modes/finish_modules.h"

#include "backend/requests/match_requests.h"
#include "backend/requests/reward_requests.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "match/engine/match_signals.h"
#include "match/modes/offline_match_reports.h"
#include "match/players/quintara_player.h"
#include "meta/world/map_transition.h"
#include "player/game_state.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;
using MatchRewardPtr = std::shared_ptr<player::MatchReward>;

// Receivers must expect a null reward, for instance after a friendly match or a failed request.
void CompleteMatch(const MatchResultVO& result, const MatchRewardPtr& reward) {
    GetSignal<MatchCompletedSignal>().Dispatch(result, reward);
}

// The error is ignored here, because the request has already shown it.
void CompleteMatchAfter(const engine::Promise<MatchRewardPtr>& request, const MatchResultVO& result) {
    // Both callbacks hold a copy of the result, because the answer may come after the caller has
    // returned.
    request.Done([result](const MatchRewardPtr& reward) { CompleteMatch(result, reward); },
                 [result](const std::exception&) { CompleteMatch(result, nullptr); });
}

void CompleteOfflineMatch(const MatchResultVO& result, EMatchTypes matchType, const std::string& matchId) {
    const bool isVictory = result.GetMatchResult() == EMatchResults::Victory;
    CompleteMatchAfter(
        OfflineMatchReports::Send(result, matchType, matchId).Then([isVictory](const MatchRewardPtr& reward) {
            // The report is sent for each outcome, but a draw or a defeat completes without the
            // reward.
            return isVictory ? reward : nullptr;
        }),
        result);
}

static void FinishOfflineMatch(const MatchResultVO& result, const std::string& matchId) {
    const auto* const settings = result.gameMode->GetGameModule<IMatchSettingsModule>();
    // A mode without a settings module counts as one without rewards, so nothing is sent for it.
    if (settings && settings->WithRewards()) CompleteOfflineMatch(result, result.gameMode->MatchType(), matchId);
}

void DefaultPvPMatchFinishModule::FinishMatch(MatchResultVO& result, const std::string& matchId) const {
    core::Logger<DefaultPvPMatchFinishModule>().LogInfo("Finishing Match!");
    if (matchId.empty()) return FinishOfflineMatch(result, matchId);
    const EMatchTypes type = result.gameMode->MatchType();
    // These matches are reported, but complete at once without waiting for an answer.
    if (type == EMatchTypes::FriendMatch || type == EMatchTypes::ClanTrainingMatch) {
        OfflineMatchReports::SendFriendly(result, type, matchId);
        return CompleteMatch(result, nullptr);
    }
    CompleteMatchAfter(backend::GetMatchRewardBackendRequest::SendRequest(matchId, type, false), result);
}

void OfflineMatchFinishModule::FinishMatch(MatchResultVO& result, const std::string& matchId) const {
    FinishOfflineMatch(result, matchId);
}

// Must not be called after a victory: unless there is a draw, the winner is taken to be the boss.
static float DamageToBoss(const MatchResultVO& result) {
    if (result.isDraw) return backend::rules::drawBossDamage;
    const QuintaraPlayer& boss = *result.winner;
    // The casts come before the division to keep the fraction: 250 of 1000 hitpoints give 0.25,
    // not 0.
    return backend::rules::BossDamage(static_cast<float>(boss.Hitpoints()) / static_cast<float>(boss.MaxHitpoints()));
}

static void RecordBossAttack(player::User& user, float damage) {
    user.areaBossAttacks.SetValue(user.areaBossAttacks.Value() + 1);
    // The attack has been counted, but only a new best goes further. After a best of 0.4, another
    // 0.4 stops here and 0.5 does not.
    if (damage <= user.areaBossDamage.Value()) return;
    // Must be taken before SetValue, because the transition leads from the old best to the new
    // one.
    const player::PlayerProfileSnapshot before(user);
    user.areaBossDamage.SetValue(damage);
    GetSignal<meta::ScheduleMapTransitionSignal>().Dispatch(
        {.previousState = before,
         .newState = player::PlayerProfileSnapshot(user),
         .positionGetter = meta::BossPositionGetter{before.worldState.areaId},
         .scrollToSource = true,
         .awaitWorldLoading = true,
         .startDelay = 2});
}

void CompleteBossAttack(const MatchResultVO& result, bool isOffline) {
    player::User& user = player::LocalUser();
    RecordBossAttack(user, DamageToBoss(result));
    CompleteMatch(result, nullptr);
    // Sends the best damage so far, not that of this attack, so RecordBossAttack has to run first.
    if (!isOffline) backend::UpdateBossDamageBackendRequest::SendRequest(user.areaBossDamage.Value(), false);
}

void AreaBossFinishGameModule::FinishMatch(MatchResultVO& result, const std::string& matchId) const {
    core::Logger<AreaBossFinishGameModule>().LogInfo("Finishing Boss Match!");
    const auto* const settings = result.gameMode->GetGameModule<IMatchSettingsModule>();
    // A match with an id is still offline if its settings say so.
    const bool isOffline = matchId.empty() || (settings && settings->ConnectionMode() == EConnectionModes::Offline);
    // Goes out before the result is looked at, so lost matches are sent too. Only a victory waits
    // for the answer.
    const auto request =
        isOffline ? OfflineMatchReports::Send(result, EMatchTypes::BossMatch, matchId)
                  : backend::GetMatchRewardBackendRequest::SendRequest(matchId, EMatchTypes::BossMatch, false);
    if (result.GetMatchResult() == EMatchResults::Victory) return CompleteMatchAfter(request, result);
    CompleteBossAttack(result, isOffline);
}

}
