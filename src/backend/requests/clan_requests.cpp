/*
 * Sends the clan calls to the server and turns their answers into clans, rewards or a plain
 * completion. Each SendRequest picks a route, fills the body in braces and chooses how a failure
 * is handled. Answers that join a clan with a user or a reward go through the two templates below,
 * which register a user update before the send and pass its handle on with the answer. The other
 * calls give the answer straight to a clan handler or attach no handler.
 */
#include "backend/requests/clan_requests.h"

#include "backend/requests/user_updates.h"
#include "match/spells/owned_spell.h"

namespace quintara::backend {

using UserAndClan = BackendGenericPair<BackendUser, BackendClan>;
using ClanAndReward = BackendGenericPair<BackendClan, BackendRewardResult>;

// Body is deduced from the route alone: std::type_identity_t keeps the second parameter out of the
// deduction, so callers can pass a braced list such as {clanTag, token}. Creating and joining pass
// true for createClan, asking for spell points passes false.
template<class Body> static auto SendForUserAndClan(const Route<Body, UserAndClan>& route,
                                                    const std::type_identity_t<Body>& body,
                                                    const RequestOptions& options, bool createClan) {
    // Registered before the send and captured by value, because the handler can run after this
    // function has returned.
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return Send(route, body, options).Then([handle, createClan](const UserAndClan& answer) {
        // The user is applied before the clan, and the clan that comes back becomes the value of
        // the promise. The fixed true is the argument that GetClanRequest fills with isPlayerClan.
        BackendResponseHandler::HandleBackendUser(handle, answer.valueOne);
        return BackendResponseHandler::HandleBackendClan(answer.valueTwo, true, createClan);
    });
}

// Here the clan is valueOne and the reward valueTwo, whereas UserAndClan has the clan second.
template<class Body> static auto SendForSharing(const Route<Body, ClanAndReward>& route,
                                                const std::type_identity_t<Body>& body, const RequestOptions& options) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return SendBody(route, body, options).Then([handle](const ClanAndReward& answer) {
        // The reward is kept in a local, because the clan must still be applied before the promise
        // resolves with the reward.
        auto reward =
            BackendResponseHandler::HandleBackendReward(handle, player::EConditionType::SPELL_SHARING, answer.valueTwo);
        BackendResponseHandler::HandleBackendClan(answer.valueOne, true, false);
        return reward;
    });
}

engine::Promise<std::shared_ptr<player::Clan>> CreateClanRequest::SendRequest(
    const std::string& clanName, const player::ClanModificationData& settings, bool withIndicator) {
    return SendForUserAndClan(routes.createClan, {clanName, settings.ToBackend()}, {withIndicator}, true);
}

engine::Promise<std::shared_ptr<player::Clan>> JoinClanRequest::SendRequest(const std::string& clanTag,
                                                                            const std::string& token,
                                                                            bool withIndicator) {
    return SendForUserAndClan(routes.joinClan, {clanTag, token}, {withIndicator, EFailureHandler::None}, true);
}

engine::Promise<> LeaveClanRequest::SendRequest(bool withIndicator) {
    // No answer handler is attached, so this function itself changes neither the user nor the
    // clan.
    return Send(routes.leaveClan, {withIndicator, EFailureHandler::None});
}

engine::Promise<> ModifyClanRequest::SendRequest(const player::ClanModificationData& settings, bool withIndicator) {
    return Send(routes.modifyClan, settings.ToBackend(), {withIndicator, EFailureHandler::None});
}

engine::Promise<std::shared_ptr<player::Clan>> GetClanRequest::SendRequest(const std::string& clanTag,
                                                                           bool isPlayerClan, int memberVersion,
                                                                           bool withIndicator) {
    return Send(routes.getClan, {clanTag, memberVersion}, {withIndicator, EFailureHandler::Log})
        .Then([isPlayerClan](const BackendClan& answer) {
            return BackendResponseHandler::HandleBackendClan(answer, isPlayerClan, false);
        });
}

engine::Promise<std::vector<std::shared_ptr<player::Clan>>> FindClansRequest::SendRequest(
    const player::ClanFilter& filter, bool withIndicator, EFailureHandler onFailure) {
    return Send(routes.findClans, filter.ToBackend(), {withIndicator, onFailure})
        .Then(&BackendResponseHandler::HandleBackendClanList);
}

engine::Promise<std::vector<std::shared_ptr<player::Clan>>> GetTopClansRequest::SendRequest(int limit,
                                                                                            bool withIndicator) {
    return Send(routes.getTopClans, {limit}, {withIndicator, EFailureHandler::Log})
        .Then(&BackendResponseHandler::HandleBackendClanList);
}

engine::Promise<> SetClanMemberLevelRequest::SendRequest(const std::string& memberTag, int level, bool withIndicator) {
    // The body takes the level before the tag, the reverse of the parameters: removing member
    // "ABC" sends {-1, "ABC"}.
    return Send(routes.setMemberLevel, {level, memberTag}, {withIndicator, EFailureHandler::None});
}

engine::Promise<> RequestSpellPointsRequest::SendRequest(const std::string& heroId, int spellSlotId, bool withIndicator,
                                                         EFailureHandler onFailure) {
    // The helper resolves with the clan. The empty Then drops that value, so the caller only
    // learns that user and clan have been applied.
    return SendForUserAndClan(routes.requestSpellPoints, {heroId, spellSlotId}, {withIndicator, onFailure}, false)
        .Then([] {});
}

engine::Promise<std::shared_ptr<player::Reward>> ShareSpellPointsRequest::SendRequest(
    const player::SpellSharingData& share, bool withIndicator, EFailureHandler onFailure) {
    // Both targetMember and requestedSpell must be set, since they are dereferenced while the body
    // is built, before anything is sent.
    return SendForSharing(routes.shareSpellPoints,
                          {share.targetMember->tag, share.requestedSpell->SpellSlotDefinitionId(), share.amount},
                          {withIndicator, onFailure});
}

engine::Promise<std::shared_ptr<player::Reward>> CollectSharedSpellPointsRequest::SendRequest(
    bool withIndicator, EFailureHandler onFailure) {
    return SendForSharing(routes.collectSpellPoints, {}, {withIndicator, onFailure});
}

}
