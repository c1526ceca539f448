#include "backend/requests/social_requests.h"

#include "backend/answers/user_parser.h"
#include "backend/requests/user_updates.h"

namespace quintara::backend {

static auto ScoresOn(player::ELeaderboardType board) {
    return
        [board](const BackendPlayerScoreList& answer) { return player::PlayerScore::ParseList(answer.value, board); };
}

engine::Promise<std::shared_ptr<player::Friend>> AddFriendBackendRequest::SendRequest(
    const std::string& targetUserTag, const std::string& targetUserToken, bool withIndicator) {
    return Send(routes.addFriend, {targetUserTag, targetUserToken}, {withIndicator, EFailureHandler::Log})
        .Then([](const BackendGenericPair<BackendFriend, BackendPlayerScore>& answer) {
            const auto added = NetworkParser::ParseBackendFriend(answer.valueOne, answer.valueTwo);
            if (!player::LocalUser().GetFriend(added->Tag())) {
                player::LocalUser().friends.Add(added);
                core::GlobalContext::GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
            }
            return added;
        });
}

engine::Promise<> RemoveFriendRequest::SendRequest(const std::string& friendTag, bool withIndicator) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return Send(routes.removeFriend, {friendTag}, {withIndicator, EFailureHandler::Log})
        .Then([handle](const BackendUser& answer) {
            // Applying the user ignores an empty friend list, so it would never remove the last friend.
            if (!answer.id.empty()) NetworkParser::UpdateFriendList(player::LocalUser().friends, answer.friendList);
            BackendResponseHandler::HandleBackendUser(handle, answer);
        });
}

engine::Promise<> GetFriendListBackendRequest::SendRequest(bool withIndicator) {
    return Send(routes.getFriendList, {withIndicator, EFailureHandler::Log})
        .Then([withIndicator, known = NetworkParser::FriendTags()](const BackendFriendList& answer) {
            // A friend was added or removed in the meantime, so the answer may be older than that.
            if (NetworkParser::FriendTags() != known) return SendRequest(withIndicator);
            NetworkParser::UpdateFriendList(player::LocalUser().friends, answer);
            core::GlobalContext::GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
            return engine::Promise<>::Resolved();
        });
}

engine::Promise<BackendFriendList> AddFacebookFriendsBackendRequest::SendRequest(
    const std::vector<std::string>& facebookIds, bool withIndicator) {
    return Send(routes.addFacebookFriends, {facebookIds}, {withIndicator, EFailureHandler::Log});
}

engine::Promise<> UpdatePublicProfileBackendRequest::SendRequest(const player::Friend& publicProfile,
                                                                 bool withIndicator) {
    return Send(routes.updateFriend, {.facebookId = publicProfile.facebookId}, {withIndicator, EFailureHandler::Log});
}

engine::Promise<player::PublicPlayerProfile> GetPublicProfileBackendRequest::SendRequest(const std::string& userTag,
                                                                                         bool withIndicator) {
    return Send(routes.getPublicProfile, {userTag}, {withIndicator, EFailureHandler::Log})
        .Then([](const BackendPublicProfileResponse& answer) {
            player::PublicPlayerProfile profile{
                BackendResponseHandler::HandleBackendPublicProfile(answer.publicProfile),
                std::make_shared<player::PlayerScore>(answer.score)};
            if (answer.clan.name.empty()) return profile;
            profile.clan = {answer.clan.name, answer.clan.memberLevel};
            if (answer.clan.icon) profile.clan->clanIcon.Update(*answer.clan.icon);
            return profile;
        });
}

engine::Promise<std::vector<std::shared_ptr<player::PlayerScore>>> GetTopPlayerListBackendRequest::SendRequest(
    player::ELeaderboardType board, const std::string& country, int limit, bool withIndicator) {
    const std::vector query{player::LeaderboardType::NameOf(board), country, std::to_string(limit)};
    return Send(routes.getTopPlayerList, {query}, {withIndicator, EFailureHandler::Log}).Then(ScoresOn(board));
}

engine::Promise<std::vector<std::shared_ptr<player::PlayerScore>>> GetPlayerListByScoreRangeRequest::SendRequest(
    const player::LeaderboardSettings& settings, bool withIndicator) {
    return Send(routes.getPlayerListByScore, settings.ToBackend(), {withIndicator, EFailureHandler::Log})
        .Then(ScoresOn(settings.board));
}

engine::Promise<BackendRewardResult> ReadMessageBackendRequest::SendRequest(const std::string& messageId,
                                                                            bool withIndicator) {
    return Send(routes.readMessage, {messageId}, {withIndicator, EFailureHandler::Warn});
}

}
