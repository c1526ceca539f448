/*
 * Collects rewards from the server and builds the report of an offline match. Plain rewards go
 * through SendForReward with a condition type, while both kinds of match reward share
 * SendForMatchReward. An online match is named by its id and accompanied by the stored last
 * result; an offline one is described in full by ToOfflineMatchReport. The endgame request returns
 * no reward but schedules a map transition from the user's state before the answer to the state
 * after it.
 */
#include "backend/requests/reward_requests.h"

#include "backend/requests/match_requests.h"
#include "backend/requests/user_updates.h"
#include "match/engine/match_result.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "match/players/quintara_player.h"
#include "meta/world/map_transition.h"
#include "player/area_definitions.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"

namespace quintara::backend {

// The match type is not part of the answer handling on the server's side of this call: it comes
// from the caller and is captured for the response handler.
template<class Body> static auto SendForMatchReward(const Route<Body, BackendMatchReward>& route,
                                                    const std::type_identity_t<Body>& body,
                                                    match::EMatchTypes matchType, bool withIndicator,
                                                    EFailureHandler onFailure = EFailureHandler::Default) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return Send(route, body, {withIndicator, onFailure}).Then([handle, matchType](const BackendMatchReward& answer) {
        return BackendResponseHandler::HandleBackendMatchReward(handle, answer, matchType);
    });
}

static const match::QuintaraPlayer& OpponentIn(const match::MatchResultVO& result) {
    // In a decided match the opponent is whichever side is not the local player: the loser if the
    // local player won, otherwise the winner.
    if (!result.isDraw) return result.winner->IsLocalPlayer() ? *result.loser : *result.winner;
    // In a draw winner and loser are not consulted, so the player service has to name the
    // opponent.
    if (auto* opponent = core::GlobalContext::GetService<match::PlayerService>()->GetOpponentOfLocalPlayer()) {
        return *opponent;
    }
    // A reference cannot be empty, so a missing opponent ends in an exception. It leaves
    // ToOfflineMatchReport directly and not through a promise.
    throw engine::NullReferenceError("opponent");
}

// Call this while the player service still knows the players of the match, because the local
// player, and in a draw also the opponent, are read from it.
BackendOfflineMatchResult ToOfflineMatchReport(const match::MatchResultVO& result, match::EMatchTypes matchType) {
    const match::QuintaraPlayer& opponent = OpponentIn(result);
    const player::IPlayerProfile& profile = opponent.PlayerProfile();
    BackendOfflineMatchResult report{.opponentType = matchType == match::EMatchTypes::BossMatch ? "AreaBoss" : "Bot",
                                     .gameModeId = result.gameMode->Id(),
                                     .opponentInfo = {profile.PlayerName(), opponent.TheCharacterDefinition().Id(),
                                                      profile.SkinId(), profile.CharacterLevel(), profile.AreaId()}};
    report.matchResult = ToBackendMatchResult(result);
    const match::QuintaraPlayer& player = *core::GlobalContext::GetService<match::PlayerService>()->GetLocalPlayer();
    // This is the local player's character, whereas the character id in opponentInfo is the
    // opponent's.
    report.heroDefinitionId = player.TheCharacterDefinition().Id();
    return report;
}

engine::Promise<> CollectAchievementRewardBackendRequest::SendRequest(player::EPlayerStatTypes stat,
                                                                      bool withIndicator) {
    // The reward is still handled, but the empty Then keeps it from the caller.
    return SendForReward(routes.collectAchievementReward, {engine::EnumName(stat)}, withIndicator,
                         player::EConditionType::ACHIEVEMENT)
        .Then([] {});
}

engine::Promise<std::shared_ptr<player::Reward>> CollectFriendBonusBackendRequest::SendRequest(bool withIndicator) {
    return SendForReward(routes.collectFriendBonus, {}, withIndicator, player::EConditionType::FRIENDBONUS_REWARD);
}

engine::Promise<std::shared_ptr<player::Reward>> CollectIdleRewardBackendRequest::SendRequest(bool withIndicator) {
    return SendForReward(routes.collectIdleReward, {}, withIndicator, player::EConditionType::IDLE_REWARD);
}

engine::Promise<std::shared_ptr<player::Reward>> CollectWinCountRewardBackendRequest::SendRequest(bool withIndicator) {
    return SendForReward(routes.collectWinCountReward, {}, withIndicator, player::EConditionType::WIN_COUNT_REWARD);
}

engine::Promise<std::shared_ptr<player::Reward>> CollectMapRewardBackendRequest::SendRequest(
    const player::MapSlot& slot, bool withIndicator) {
    // Must precede the send, which reads the condition type from the active reward. The error
    // comes as a rejected promise, so callers meet it in the same place as a failed request.
    if (!slot.activeMapReward)
        return engine::Promise<std::shared_ptr<player::Reward>>::Rejected(engine::NullReferenceError("map reward"));
    return SendForReward(routes.collectMapReward, {slot.id}, withIndicator,
                         slot.activeMapReward->rewardDefinition->conditionType,
                         {{player::ERewardDetails::MapSlotId, slot.mapSlotDefinition->Id()}});
}

engine::Promise<> GenerateEndgameRewardRequest::SendRequest(const std::string& seasonId, bool withIndicator) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return Send(routes.generateEndgameReward, {seasonId}, {withIndicator, EFailureHandler::Log})
        .Then([handle](const BackendUser& answer) {
            // This snapshot has to be taken before HandleBackendUser applies the answer;
            // afterwards the old state would be lost and the transition would have nothing to
            // start from.
            meta::MapTransition transition{.previousState = player::PlayerProfileSnapshot(player::LocalUser()),
                                           .scrollToSource = true};
            transition.newState =
                player::PlayerProfileSnapshot(BackendResponseHandler::HandleBackendUser(handle, answer));
            // Uses the stage of the old state, so previousState must already be filled in.
            transition.positionGetter = meta::MapStagePositionGetter{transition.previousState.worldState.stageId};
            // Dispatched last, when both states and the position are set.
            core::GlobalContext::GetSignal<meta::ScheduleMapTransitionSignal>().Dispatch(transition);
        });
}

engine::Promise<std::shared_ptr<player::MatchReward>> GetMatchRewardBackendRequest::SendRequest(
    const std::string& matchId, match::EMatchTypes matchType, bool withIndicator) {
    // Find is called at the time of sending and gives no value if nothing is stored. The record is
    // sent whichever match it belongs to, as it carries a match id of its own.
    return SendForMatchReward(routes.matchReward, {matchId, LastMatchResult::Find()}, matchType, withIndicator);
}

engine::Promise<std::shared_ptr<player::MatchReward>> GetOfflineMatchRewardBackendRequest::SendRequest(
    const BackendOfflineMatchResult& report, match::EMatchTypes matchType, bool withIndicator) {
    // With None the caller has to deal with a failure, while the online request above keeps the
    // default handler.
    return SendForMatchReward(routes.offlineMatchReward, report, matchType, withIndicator, EFailureHandler::None);
}

}
