/*
 * Remembers the last reported status of each friend and the local player's own status, and passes
 * both on. A friend's report is stored and then dispatched as a signal with the status before it.
 * The own status is kept even while the chat is not ready, so UpdateOnlineStatus has to be called
 * again once the connection stands.
 */
#include "social/chat/chat_model.h"

#include "app/context/definition.h"
#include "backend/links.h"
#include "backend/shared/http.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "engine/world.h"
#include "sdk/rooms/custom_value.h"
#include "social/friends/player_status_message.h"

namespace quintara::social {

// During the first seconds after the start, a first status counts as unchanged: the friend was online before us.
constexpr double startSeconds = 5;

ChatModel::ChatModel() : chatClient(backend::MakeDialer(std::string(backend::NetworkTypes::PATH_CHAT))) {}

void ChatModel::Connect(sdk::IChatListener& listener) {
    if (chatClient.IsConnected()) return;
    // Statuses of an earlier connection may be outdated. Without them, the next report on each
    // friend counts as his first.
    friendStates.clear();
    // The client drops an earlier registration of the same listener, so connecting again does not
    // double its calls.
    chatClient.AddChatListener(listener);
    chatClient.Connect(app::GameVersion::PhotonVersion());
}

player::FriendOnlineStatus ChatModel::GetOnlineStatus(const std::string& tag) const {
    const auto found = friendStates.find(tag);
    return found == friendStates.end() ? player::FriendOnlineStatus{.friendTag = tag} : found->second;
}

void ChatModel::SetFriendStatus(const std::string& tag, player::SharedStatus status) {
    const bool isJustStarted = engine::The<engine::Clock>().SecondsSinceStart() < startSeconds;
    const bool isFirstReport = !friendStates.contains(tag);
    // A friend first reported as online at second 3 gets online as his previous status too, so no
    // change shows. At second 20 the previous status is offline, and he appears to have just come
    // online.
    const player::SharedStatus previous = isFirstReport && isJustStarted ? status : GetOnlineStatus(tag).status;
    const player::FriendOnlineStatus changed{tag, std::move(status), previous};
    friendStates[tag] = changed;
    core::GlobalContext::GetSignal<player::FriendOnlineStatusChangedSignal>().Dispatch(changed);
}

void ChatModel::SetClientStatus(player::SharedStatus status) {
    currentStatus = std::move(status);
    core::Logger<ChatModel>().LogDebug("Client status updated to {0}", currentStatus->Type());
    UpdateOnlineStatus();
}

void ChatModel::UpdateOnlineStatus() {
    if (!chatClient.IsConnectedAndReady()) return;
    chatClient.SetUserStatus(static_cast<int>(currentStatus->Type()),
                             engine::The<sdk::CustomTypes>().Pack(PlayerStatusMessage{currentStatus}));
}

}
