#pragma once

#include <map>
#include <string>

#include "core/messaging/binding.h"
#include "meta/menu/menu_action_service.h"

namespace quintara::backend {
struct BackendMessages;
struct BackendUserMessage;
}

namespace quintara::player {

// The backend sends them by name.
enum class EMessageType { Popup, Reward, FriendInvite, ClanInvite, GameEventReward };

// Shows the backend's messages as popups in the menu. Only the popup's button marks a message as read and collects its
// reward, so one that the player has not confirmed comes again with the next login.
class UserMessageService : public core::IService {
public:
    void OnReceivedNewMessages(const backend::BackendMessages& messages);  // a broken one is logged and skipped

private:
    void HandleMessage(const backend::BackendUserMessage& record);

    // By message. Those of an earlier login may still wait for the menu.
    std::map<std::string, meta::MenuActionHandle> popups;
};

}
