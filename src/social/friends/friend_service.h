#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "player/shared/player_status.h"

namespace quintara::player {
enum class EGameStates;
class Friend;
}

namespace quintara::social {

// The player's friends and their status. When one of them challenges the player, a banner appears, during a match only
// after its end.
class FriendService : public core::IService {
public:
    FriendService();

    player::Friend* GetFriend(std::string_view tag) const;  // or null
    bool HasFriends() const;
    bool IsConnectedToFacebook() const;
    const std::string& GetFriendVersion() const;  // the version of the local player's game, as friends see it

    // Like the next ones, in the order of the friend list.
    std::vector<player::FriendOnlineStatus> GetFriendStates() const;
    int GetOnlineFriendCount() const;
    std::vector<const player::Friend*> GetFriendsWithStatus(player::EPlayerStatus type) const;
    bool HasFriendsWithStatus(player::EPlayerStatus type) const { return !GetFriendsWithStatus(type).empty(); }

    void RemoveFriend(const player::Friend& removed) const;  // asks for confirmation first
    void SendRemoveRequest(const std::string& tag) const;

private:
    void AnnounceChallenge(const player::Friend& challenger);
    void WithdrawChallenge(const player::Friend& challenger);
    void OnGameStateUpdated(player::EGameStates state);
    void OnFriendStatusChanged(const player::FriendOnlineStatus& changed);
    void OnFriendRemoved(const std::shared_ptr<player::Friend>& removed);

    std::map<std::string, player::SharedStatus> statuses;  // the last one of each friend, by tag
    std::map<int, std::string> challengers;  // by the id of their banner, which friends of the same name share
};

// Asks the backend to make the two players friends. A popup shows the result.
void AddFriendCommand(const std::string& tag, const std::string& friendToken);

}
