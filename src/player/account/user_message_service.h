#pragma once

#include "core/messaging/binding.h"

namespace quintara::backend {
struct BackendMessages;
}

namespace quintara::player {

// The backend sends them by name.
enum class EMessageType { Popup, Reward, FriendInvite, ClanInvite, GameEventReward };

// Shows the backend's messages as popups in the menu. Only the popup's button marks a message as read and collects its
// reward, so one that the player has not confirmed comes again with the next login.
class UserMessageService : public core::IService {
public:
    void OnReceivedNewMessages(const backend::BackendMessages& messages) const;  // a broken one is logged and skipped
};

}
