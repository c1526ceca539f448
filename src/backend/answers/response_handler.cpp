/*
 * Brings backend answers into the local user's data and announces the changes by signals.
 * RegisterUserUpdate numbers a request, and HandleBackendUser compares that number with the newest
 * one to decide whether the answer's user is applied or skipped. Rewards, including those of
 * matches and purchases, pass through it first and then add their own data even after a skip. A
 * skipped user may lead to a new request once no others are open. Friend lists and clans take no
 * handle; a clan is checked by its tag and member version instead.
 */
#include "backend/answers/response_handler.h"

#include "backend/answers/match_parser.h"
#include "backend/answers/parse_list.h"
#include "backend/answers/reward_parser.h"
#include "backend/answers/user_parser.h"
#include "backend/connection.h"
#include "backend/requests/account_requests.h"
#include "player/game_state.h"
#include "player/shared/clan.h"

namespace quintara::backend::BackendResponseHandler {

using core::GlobalContext::GetSignal;
using player::EConditionType;
using player::LocalUser;

namespace {

// Belongs to the world instead of a context, so that the count continues after a reload.
struct UserUpdates {
    // Ids start at 1, so 0 means that nothing was sent or applied yet.
    int newestId = 0, appliedId = 0;
    std::vector<std::string> friendTags;  // the friends when the newest request was sent
    bool isBehind = false;                // no user was applied since the last one that was skipped
};

core::IBrendixLogger& Log() { return core::Logger<"BackendResponseHandler">(); }

bool HasUser(const BackendRewardResult& result) { return result.user && !result.user->id.empty(); }

void ApplyUser(UserUpdateHandle handle, const BackendUser& record) {
    engine::The<UserUpdates>().appliedId = handle.id;
    // A newer user makes catching up needless: a callback that still waits for the open requests
    // finds false and sends nothing.
    engine::The<UserUpdates>().isBehind = false;
    NetworkParser::UpdateUser(LocalUser(), record);
    GetSignal<player::UserUpdatedSignal>().Dispatch(LocalUser());
}

// The parser ignores an empty friend list.
BackendUser WithoutFriends(BackendUser record) {
    record.friendList = {};
    return record;
}

// The skipped user may contain a reward. If all newer requests fail, no other answer contains it. Then the game asks
// for the user, because the skipped one may lack what the player has changed meanwhile.
void CatchUpAfterNewerRequests() {
    engine::The<UserUpdates>().isBehind = true;
    if (!core::GlobalContext::Services().HasBinding<IBackendConnetion>()) return;
    core::GlobalContext::GetService<IBackendConnetion>()->WhenNoOpenRequests().Done([] {
        // Several skipped answers may each leave a callback here. The first one resets the flag
        // and sends the request, and the others return.
        if (!std::exchange(engine::The<UserUpdates>().isBehind, false)) return;
        // The request takes a handle like any other, so its answer is skipped in turn if the
        // player changes something before it arrives.
        const UserUpdateHandle handle = RegisterUserUpdate();
        GetUserBackendRequest::SendRequest(false, EFailureHandler::Warn)
            .Done([handle](const BackendUser& user) { HandleBackendUser(handle, user); }, [](const std::exception&) {});
    });
}

std::shared_ptr<player::Clan> NewClan(const BackendClan& record) {
    auto clan = std::make_shared<player::Clan>();
    clan->Update(record);
    return clan;
}

}

UserUpdateHandle RegisterUserUpdate() {
    auto& updates = engine::The<UserUpdates>();
    // Overwritten by each request, so the tags belong to newestId, the only id whose user can
    // still be applied.
    updates.friendTags = NetworkParser::FriendTags();
    const int id = ++updates.newestId;
    Log().LogDebug("Registering User update '{0}'", id);
    return {id};
}

player::User& HandleBackendUser(UserUpdateHandle handle, const BackendUser& record) {
    const auto& updates = engine::The<UserUpdates>();
    if (record.id.empty()) {
        Log().LogDebug("User update '{0}' is skipped because the answer holds no user", handle.id);
    } else if (handle.id < updates.newestId) {
        Log().LogDebug("User update '{0}' is skipped because the current update id is '{1}'", handle.id,
                       updates.newestId);
        // Say that 4 was applied and 5 and 6 are open. If 5 is answered first, it is newer than 4,
        // so its user may hold something unknown. If 6 was applied first, 5 is older and can be
        // dropped. An equal id counts too, because the results of one purchase answer share a
        // handle.
        if (handle.id >= updates.appliedId) CatchUpAfterNewerRequests();
    } else {
        Log().LogDebug("Updating user by request '{0}'", handle.id);
        // If a friend was added or removed in the meantime, the answer may be older than that.
        ApplyUser(handle, NetworkParser::FriendTags() == updates.friendTags ? record : WithoutFriends(record));
    }
    return LocalUser();
}

std::shared_ptr<player::Reward> HandleBackendReward(UserUpdateHandle handle, EConditionType condition,
                                                    const BackendRewardResult& result,
                                                    std::vector<player::RewardDetail> details) {
    // Must be taken before the user is handled, because the local user is changed in place and the
    // old values would be gone.
    const player::PlayerProfileSnapshot before(LocalUser());
    // A result without a user becomes a record with an empty id, which is skipped. The snapshots
    // before and after then show the same user.
    const player::User& user = HandleBackendUser(handle, result.user.value_or(BackendUser()));
    const auto reward = std::make_shared<player::Reward>(result.definitionId, condition, before,
                                                         player::PlayerProfileSnapshot(user), std::move(details));
    // Comes after the update, so that the rewards are read against the user as it is now.
    NetworkParser::ParseBackendRewardResult(result, user, reward->rewards);
    GetSignal<player::RewardsReceivedSignal>().Dispatch(reward);
    return reward;
}

std::shared_ptr<player::MatchReward> HandleBackendMatchReward(UserUpdateHandle handle, const BackendMatchReward& answer,
                                                              match::EMatchTypes matchType) {
    const auto reward = std::make_shared<player::MatchReward>();
    reward->consumedTeamBonus = answer.consumedTeamBonus;
    reward->newHighestRankReached = answer.newHighestRankReached;
    reward->consumedKey = answer.consumedKey;
    const std::vector<player::RewardDetail> details{{player::ERewardDetails::MatchType, matchType}};
    // Without a user, the reward stays null, and listeners of MatchRewardReceivedSignal must
    // expect that.
    if (HasUser(answer.rewards)) {
        reward->reward = HandleBackendReward(handle, EConditionType::MATCH_REWARD, answer.rewards, details);
    }
    // A missing definition id is read as 0, so the id alone does not prove that there is an opponent reward.
    if (answer.opponentRewardDefinitionId >= 0 && HasUser(answer.opponentReward)) {
        reward->opponentRewardDefinitionId = answer.opponentRewardDefinitionId;
        // Handled second with the same handle, so its snapshot from before already contains what
        // the match reward changed.
        reward->opponentReward =
            HandleBackendReward(handle, EConditionType::OPPONENT_REWARD, answer.opponentReward, details);
    }
    GetSignal<player::MatchRewardReceivedSignal>().Dispatch(reward);
    return reward;
}

IAPResponse HandleBackendIAPResponse(UserUpdateHandle handle, const BackendIAPResponse& answer) {
    const auto handleResult = [handle](const BackendIAPResult& entry) -> player::IAPResult {
        if (entry.error || !HasUser(entry.reward)) return {.productId = entry.productId, .error = true};
        // Without a transaction id, the product is listed without an error, but its user and
        // reward are not applied.
        if (entry.transactionId.empty()) return {.productId = entry.productId};
        return {entry.productId, entry.transactionId, entry.trackingPrice,
                HandleBackendReward(handle, EConditionType::SHOP, entry.reward), entry.isTestPayment};
    };
    return {answer.isTestPayment, NetworkParser::ParseList(answer.resultList, handleResult)};
}

void HandleBackendFriendList(const BackendFriendList& answer) {
    if (answer.friendList.empty()) return;
    NetworkParser::UpdateFriendList(LocalUser().friends, answer);
    GetSignal<player::UserUpdatedSignal>().Dispatch(LocalUser());
}

std::shared_ptr<player::PublicProfile> HandleBackendPublicProfile(const BackendPublicProfile& record) {
    // The flag tells the profile whether it is the local player's own.
    auto profile = std::make_shared<player::PublicProfile>(record.tag == LocalUser().playerTag);
    NetworkParser::UpdatePublicProfile(*profile, record);
    return profile;
}

std::shared_ptr<player::Clan> HandleBackendClan(const BackendClan& record, bool isPlayerClan, bool createClan) {
    player::User& user = LocalUser();
    if (!isPlayerClan || record.tag.empty()) return NewClan(record);
    if (!createClan) {  // the answer may be late
        // The player may have left or changed the clan since the request, so the answer must not
        // bring the old one back.
        if (!user.clan || user.clan->tag != record.tag) return NewClan(record);
        // With version 7 known, an answer with 6 changes nothing and the known clan is returned,
        // while another 7 is applied.
        if (record.memberVersion < user.clan->memberVersion) return user.clan;
    }
    // Only reached without a clan when one is being created, since the check above returns
    // otherwise.
    if (!user.clan) user.Score()->clanTag = record.tag;
    NetworkParser::UpdateClan(user, record);
    const auto clan = user.clan;  // a copy, because a listener may leave the clan
    GetSignal<player::ClanUpdatedSignal>().Dispatch();
    return clan;
}

std::vector<std::shared_ptr<player::Clan>> HandleBackendClanList(const BackendClanList& answer) {
    return NetworkParser::ParseList(answer.value, NewClan);
}

std::vector<std::shared_ptr<player::MatchData>> HandleBackendMatchList(const std::vector<BackendMatch>& matches) {
    auto parsed = NetworkParser::ParseList(matches, NetworkParser::TryParseBackendMatch);
    // TryParseBackendMatch gives null for an unreadable match. The others keep their order, but
    // their indexes may no longer fit those of the records.
    std::erase(parsed, nullptr);
    return parsed;
}

}
