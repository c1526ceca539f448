/*
 * Runs the chat connection from a timer that starts with the first user update. Each tick connects
 * if the chat is needed, drives the client, and reloads the friend lists if a notice or a new
 * connection has asked for it. Changes of the friend list are turned into a new watch list for the
 * client and a notice to the other player. Statuses that come back go to the model, which tells
 * the rest of the game.
 */
#include "social/chat/chat_service.h"

#include <algorithm>
#include <utility>

#include "app/context/application_signals.h"
#include "app/services/timer_service.h"
#include "backend/network_service.h"
#include "backend/requests/account_requests.h"
#include "backend/requests/social_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "sdk/rooms/custom_value.h"
#include "social/friends/facebook_signals.h"
#include "social/friends/friend_service.h"
#include "social/friends/player_status_message.h"
#include "social/links/sharing_service.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

// The receiving game compares these texts literally, so games that talk to each other must use the
// same ones.
constexpr char friendAddedNotice[] = "friendAddedNotification", friendRemovedNotice[] = "friendRemovedNotification";
constexpr float firstUpdateDelay = 1, updateInterval = 0.25f;

// Any player can send notices in any number, so the reloads that they cause are limited.
constexpr double secondsBetweenReloads = 3;

// How long the chat may take to connect after a break of the link or a sleep of the device, or when it is first needed,
// before the player is told that he is offline.
constexpr double secondsToConnect = 3;

auto& ChatLog() { return core::Logger<ChatService>(); }

}

ChatService::ChatService(std::shared_ptr<ChatModel> model) : model(std::move(model)) {
    // Once only, because a second call would add another timer and subscribe to the friends again.
    GetSignal<player::UserUpdatedSignal>().AddListenerOnce(Bind<&ChatService::OnFirstUserUpdate>(this));
    // A loaded user shows that the backend accepts the account, so Update may connect again.
    GetSignal<player::UserLoadedSignal>().AddListener(
        Bind(this, [this](const player::User&) { isAccountInDoubt = false; }));
    GetSignal<app::GameFromBackgroundSignal>().AddListener(
        Bind(this, [this](engine::TimeSpan) { AllowTimeToConnect(); }));
    // The parameter of the same name has been moved from and is empty here, so the member must be
    // named with this.
    GetSignal<player::ChangeClientOnlineStatusSignal>().AddListener(
        Bind<&ChatModel::SetClientStatus>(this->model.get()));
}

// Farewells are messages still waiting in channels that nobody here reads any more. They keep the
// connection needed until they are sent, even if the player has just left his clan and has no
// friends.
bool ChatService::RequiresChatConnection() const {
    const auto friends = GetService<FriendService>();
    return friends->HasFriends() || friends->IsConnectedToFacebook() || player::LocalUser().clan ||
           GetService<SharingService>()->HasCreatedSharingLink() || model->ChatClient().HasFarewells();
}

// Without friends and a clan nobody reads what the player writes, and the chat may stay disconnected.
bool ChatService::LacksConnection() const {
    const PhotonChatClient& chat = model->ChatClient();
    if (chat.IsConnectedAndReady() || !RequiresChatConnection()) return false;
    // A connection that is not ready yet counts as lacking, and so does a doubtful account.
    // Otherwise the chat is only missed while the internet is reachable, so Update makes no
    // attempts without it.
    return chat.IsConnected() || isAccountInDoubt ||
           GetService<backend::NetworkService>()->InternetReachable(false, false);
}

// Update calls this on each tick on which nothing is lacking, so the time runs from the last good
// tick. If that was at second 100, IsReachable still answers true until 103.
void ChatService::AllowTimeToConnect() {
    offlineAt = engine::The<engine::Clock>().SecondsSinceStart() + secondsToConnect;
}

bool ChatService::IsReachable() const {
    const auto network = GetService<backend::NetworkService>();
    if (!network->InternetReachable(true, false)) return false;
    const bool isReachable = !LacksConnection() || engine::The<engine::Clock>().SecondsSinceStart() < offlineAt;
    if (!isReachable) network->ShowNoInternetPopup(false);
    return isReachable;
}

void ChatService::OnFirstUserUpdate(const player::User&) {
    GetService<app::TimerService>()->AddTimer(Bind<&ChatService::Update>(this), updateInterval, true, firstUpdateDelay);
    model->Connect(*this);
    // The chat has only begun to connect, and without this the player would count as offline at
    // once.
    AllowTimeToConnect();
    player::LocalUser().friends.SubscribeOnAdd(Bind<&ChatService::OnFriendAdded>(this));
    player::LocalUser().friends.SubscribeOnRemove(Bind<&ChatService::OnFriendRemoved>(this));
}

// Runs every 0.25 seconds. While the account is in doubt, no new connection is tried, but the
// client is still updated.
void ChatService::Update() {
    if (!LacksConnection())
        AllowTimeToConnect();
    else if (!model->ChatClient().IsConnected() && !isAccountInDoubt)
        model->ChatClient().IsRefused() ? CheckAccount() : Connect();
    model->ChatClient().Update();
    // After a reload at second 10, notices at 11 and 12 only set the flag again, and a single
    // reload at about 13 serves both.
    if (isReloadWanted && engine::The<engine::Clock>().SecondsSinceStart() >= nextReloadAt) ReloadFriendLists();
}

void ChatService::Connect() {
    ChatLog().LogInfo("Not connected! Connecting to chat server...");
    model->Connect(*this);
}

// The account is banned or in use on another device, and the failure of any request tells the player so. After that,
// only the next login brings the chat back.
void ChatService::CheckAccount() {
    // Returns before the flag is set, so the next tick of Update tries again.
    if (!GetService<backend::NetworkService>()->CanSendMenuRequests()) return;
    // Set before the request goes out, or Update would send another one on each tick until the
    // answer comes.
    isAccountInDoubt = true;
    const auto goOn = [this] {
        isAccountInDoubt = false;
        Connect();
    };
    // The empty handler leaves the account in doubt after a failure, which keeps Update from
    // connecting.
    backend::GetUserBackendRequest::SendRequest(false).Done(Bind(this, goOn), [](const std::exception&) {});
}

void ChatService::ReloadFriendLists() {
    ChatLog().LogInfo("Reloading Friend Lists from Server");
    // Cleared before the request is sent, so that a notice which arrives meanwhile leads to
    // another reload.
    isReloadWanted = false;
    nextReloadAt = engine::The<engine::Clock>().SecondsSinceStart() + secondsBetweenReloads;
    backend::GetFriendListBackendRequest::SendRequest(false);
    GetSignal<ReloadFacebookFriendsSignal>().Dispatch();
}

void ChatService::OnConnected() {
    ChatLog().LogDebug("Update chat state");
    model->UpdateOnlineStatus();
    UpdateFriends();
    // The queue is emptied before the loop, because SendNotice puts a notice back into it if the
    // chat is no longer ready.
    for (const Notice& notice : std::exchange(queuedNotices, {})) SendNotice(notice);
    // Notices may have been missed while the chat was disconnected, so each new connection fetches
    // the lists once.
    isReloadWanted = true;
}

// Collects friends and clan mates without duplicates and without the player himself: friends A and
// B with clan mates B and C give A, B and C. The excluded tags keep out a removed friend whom the
// list may still hold.
void ChatService::UpdateFriends(const std::vector<std::string>& excludedTags) {
    ChatLog().LogInfo("Updating friends. {0} excluded entries.", excludedTags.size());
    const player::User& user = player::LocalUser();
    std::vector<std::string> tags;
    const auto add = [&](const std::string& tag) {
        if (!std::ranges::count(excludedTags, tag) && !std::ranges::count(tags, tag)) tags.push_back(tag);
    };
    for (const auto& known : user.friends.Value()) add(known->Tag());
    if (user.clan) {
        for (const auto& member : user.clan->memberStorage.GetMembers()) {
            if (member->tag != user.playerTag) add(member->tag);
        }
    }
    // This replaces the whole set of watched users, so the tags must be complete and not just the
    // new ones.
    model->ChatClient().SetFriends(tags);
    // Tells the listeners the status known so far, since the server may report on a user only
    // later.
    for (const std::string& tag : tags) {
        GetSignal<player::FriendOnlineStatusChangedSignal>().Dispatch(model->GetOnlineStatus(tag));
    }
}

void ChatService::OnFriendAdded(const std::shared_ptr<player::Friend>& added) {
    ChatLog().LogInfo("Friend added: {0}", added->Tag());
    UpdateFriends();
    SendNotice({added->Tag(), friendAddedNotice});
    GetSignal<FriendListChangedSignal>().Dispatch();
}

void ChatService::OnFriendRemoved(const std::shared_ptr<player::Friend>& removed) {
    ChatLog().LogInfo("Friend removed: {0}", removed->Tag());
    // Must be set here, because the client ignores status reports on users who are no longer
    // friends, and the old status would stay.
    model->SetFriendStatus(removed->Tag(), player::OfflinePlayerStatus::Instance());
    UpdateFriends({removed->Tag()});
    SendNotice({removed->Tag(), friendRemovedNotice});
    GetSignal<FriendListChangedSignal>().Dispatch();
}

// A notice can wait in two places: here until the chat is ready, then in the client's user until
// he is online.
void ChatService::SendNotice(const Notice& notice) {
    PhotonChatClient& chat = model->ChatClient();
    if (!chat.IsConnectedAndReady()) return queuedNotices.push_back(notice);
    chat.GetUser(notice.targetUser).SendMessage(notice.message);
}

// Each game that learns of a change sends the other a notice. To end that exchange, a notice about a friend who is in
// the list already is ignored.
void ChatService::OnPrivateMessage(const std::string& sender, const std::string& text, const std::string& channelName) {
    ChatLog().LogInfo("OnPrivateMessage: {0} > {1} in {2}", sender, text, channelName);
    const bool isNews = text == friendAddedNotice && !player::LocalUser().GetFriend(sender);
    // A removal is accepted even if the sender is not in the list. The reload then removes nobody,
    // so no further notice follows and the exchange ends.
    if (!isNews && text != friendRemovedNotice) return;
    ChatLog().LogDebug("Poll server by user request: {0}", sender);
    isReloadWanted = true;
}

void ChatService::OnStatusUpdate(const std::string& userId, int code, const sdk::AnyValue& message) {
    ChatLog().LogInfo("OnStatusUpdate: {0} > {1}", userId, code);
    const auto record = engine::The<sdk::CustomTypes>().Unpack<PlayerStatusMessage>(message);
    // A status without a readable record, such as that of a user who has left, counts as offline.
    model->SetFriendStatus(userId, record ? record->status : player::OfflinePlayerStatus::Instance());
}

}
