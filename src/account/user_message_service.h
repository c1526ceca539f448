#pragma once

#include <map>
#include <string>

#include "core/messaging/binding.h"
#include "meta/menu/menu_action_service.h"

namespace quintara::backend {
struct BackendMessages;
struct BackendUserMessage;
}

namespace quintara::account {

// The backend sends these by name.
enum class EMessageType { Popup, Reward, FriendInvite, ClanInvite, GameEventReward };

// Shows messages of the backend as popups in the menu. A message is only marked as read, and its reward collected, when
// the player taps the popup's button. Otherwise it appears again after the next login.
class UserMessageService : public core::IService {
public:
    void OnReceivedNewMessages(const backend::BackendMessages& messages);  // an invalid message is logged and skipped

private:
    void HandleMessage(const backend::BackendUserMessage& record);

    // By message id. Popups from an earlier login may still be waiting for the menu.
    std::map<std::string, meta::MenuActionHandle> popups;
};

}
