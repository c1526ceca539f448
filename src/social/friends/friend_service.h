#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "social/player_status.h"

namespace quintara::player {
enum class EGameStates;
}

namespace quintara::social {

class Friend;

// The player's friends, with what they are doing. A challenge by one of them shows as a banner, which waits for the
// menu during a match.
class FriendService : public core::IService {
public:
    FriendService();

    Friend* GetFriend(std::string_view tag) const;  // or null
    bool HasFriends() const;
    bool IsConnectedToFacebook() const;
    const std::string& GetFriendVersion() const;  // of the local player's game, as friends are told

    std::vector<FriendOnlineStatus> GetFriendStates() const;  // in the order of the friend list, as are the others
    int GetOnlineFriendCount() const;
    std::vector<const Friend*> GetFriendsWithStatus(EPlayerStatus type) const;
    bool HasFriendsWithStatus(EPlayerStatus type) const { return !GetFriendsWithStatus(type).empty(); }

    void RemoveFriend(const Friend& removed) const;  // asks the player first
    void SendRemoveRequest(const std::string& tag) const;

private:
    void OnGameStateUpdated(player::EGameStates state);
    void OnFriendStatusChanged(const FriendOnlineStatus& changed);
};

// Asks the backend to make the two friends. A popup tells the player how that ended.
void AddFriendCommand(const std::string& tag, const std::string& friendToken);

// Opens the matchmaking for a friendly match, against any friend or against this one.
void ChallengeFriend(const std::string& friendTag = "");

}
