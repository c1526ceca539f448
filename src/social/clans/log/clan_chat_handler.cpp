#include "social/clans/log/clan_chat_handler.h"

#include <algorithm>
#include <utility>

#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "sdk/rooms/custom_value.h"
#include "social/chat/chat_model.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_update_service.h"
#include "social/clans/log/spell_point_request_observer.h"
#include "social/friends/player_status_message.h"

namespace quintara::social {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using player::LocalUser;

namespace {

constexpr int messagesFromHistory = 50;
constexpr char playerKickedMessage[] = "kickedFromClan";

PhotonChatClient& Chat() { return GetModel<IChatModel>()->ChatClient(); }
const sdk::CustomTypes& Records() { return engine::The<sdk::CustomTypes>(); }

std::string LogChannel(const std::string& clanTag) { return "Clan_" + clanTag; }

// Applies the rules of the input field again, because a manipulated game can send any text.
void Limit(std::string& text) {
    std::erase_if(text, [](unsigned char byte) { return byte < ' '; });
    int characters = 0;
    const auto isTooMuch = [&](char byte) {
        return (byte & 0xC0) != 0x80 && ++characters > player::ClanConstants::ChatMessageCharLimit;
    };
    text.erase(std::ranges::find_if(text, isTooMuch), text.end());
}

}

void ClanChatHandler::Connect() {
    const auto clan = LocalUser().clan;
    if (IsConnected() || !clan) return;
    clanTag = clan->tag;
    PhotonChatClient& chat = Chat();
    chat.onUserStatus.Add(Bind<&ClanChatHandler::OnUserStatusChanged>(this));
    chat.onPrivateMessage.Add(Bind<&ClanChatHandler::OnPrivateMessageReceived>(this));
    chat.AddChatListener(*this);
    chatChannel = &chat.SubscribeToChannel(LogChannel(clanTag), *this, messagesFromHistory);
    chatChannel->onMessage.Add(Bind<&ClanChatHandler::OnChatMessageReceived>(this));
    updateChannel = &chat.SubscribeToChannel("ClanUpdate_" + clanTag, *this, 0);
    updateChannel->onMessage.Add(Bind<&ClanChatHandler::OnUpdateMessageReceived>(this));
    GetService<ChatService>()->UpdateFriends();
}

void ClanChatHandler::Disconnect() {
    if (!IsConnected()) return;
    clanTag.clear();
    hasHistory = false;
    lastUnseen.reset();
    unconfirmedUpdates = 0;
    IChatChannel* const messages = std::exchange(chatChannel, nullptr);
    IChatChannel* const updates = std::exchange(updateChannel, nullptr);
    PhotonChatClient& chat = Chat();
    chat.onUserStatus.Remove(Bind<&ClanChatHandler::OnUserStatusChanged>(this));
    chat.onPrivateMessage.Remove(Bind<&ClanChatHandler::OnPrivateMessageReceived>(this));
    chat.RemoveChatListener(*this);
    messages->onMessage.Remove(Bind<&ClanChatHandler::OnChatMessageReceived>(this));
    updates->onMessage.Remove(Bind<&ClanChatHandler::OnUpdateMessageReceived>(this));
    chat.UnSubscribeFromChannel(messages->Name(), *this);
    chat.UnSubscribeFromChannel(updates->Name(), *this);
    GetService<ChatService>()->UpdateFriends();
}

// Usually adds the message to the log at once, even while the link is down. The copy that comes back from the channel
// is then ignored as a duplicate. Two kinds of messages are added only when they come back: anchors, and everything
// that is sent before the channel has delivered its history, since it must stand below the history. What is sent until
// the last of these is back must stand below them.
void ClanChatHandler::SendMessage(ClanLogContent message) {
    if (!IsConnected()) return;
    const player::User& user = LocalUser();
    // The log treats two entries of the same member, kind and timestamp as one, so each message gets a timestamp of its
    // own.
    lastSent = std::max(engine::The<engine::Clock>().UtcNow(), lastSent + engine::TimeSpan(1));
    const SharedClanLogMessage entry(
        new ClanLogMessage{{lastSent, user.playerTag, user.PlayerName()}, std::move(message), ++logMessageIndex});
    if (!hasHistory || lastUnseen)
        lastUnseen = lastSent;
    else if (entry->Type() != EClanLogTypes::SpellRequestAnchor)
        log.AddMessage(entry);
    chatChannel->PublishMessage(Records().Pack(*entry));
}

void ClanChatHandler::SendUpdateMessage(ClanUpdate update) {
    if (!IsConnected()) return;
    ++unconfirmedUpdates;
    updateChannel->PublishMessage(Records().Pack(ClanUpdateMessage{std::move(update)}));
}

void ClanChatHandler::SendKickMessage(const std::string& userTag) {
    Chat().GetUser(userTag).SendMessage(playerKickedMessage);
}

// The chat server guarantees `chatMessage.sender`. A message that names another sender is forged and dropped.
void ClanChatHandler::OnChatMessageReceived(const ChatMessage& chatMessage) {
    auto message = Records().Unpack<ClanLogMessage>(chatMessage.message);
    if (!message || message->sender.tag != chatMessage.sender) return;
    message->messageIndex = ++logMessageIndex;
    if (message->sender.tag == LocalUser().playerTag && message->sender.timestamp == lastUnseen) lastUnseen.reset();
    if (message->Type() == EClanLogTypes::SpellRequestAnchor)
        return spellRequestObserver.UpdateAnchor(message->sender.tag, message->messageIndex);
    if (auto* const text = std::get_if<TextClanLogMessage>(&message->content)) Limit(text->message);
    // A broken link may have lost the update that belongs to a farewell.
    const auto* const event = message->Get<EventClanLogMessage>();
    const bool isFarewell = event && event->eventType == EClanLogEvents::Leave;
    if (isFarewell && GetService<ClanService>()->GetMemberOfPlayerClan(event->targetUserTag))
        GetService<ClanUpdateService>()->UpdatePlayerClan(false);
    log.AddMessage(std::make_shared<ClanLogMessage>(*std::move(message)));
}

void ClanChatHandler::OnUpdateMessageReceived(const ChatMessage& chatMessage) {
    if (chatMessage.sender == LocalUser().playerTag) {
        unconfirmedUpdates = std::max(unconfirmedUpdates - 1, 0);
        return;
    }
    const auto message = Records().Unpack<ClanUpdateMessage>(chatMessage.message);
    if (message) GetService<ClanUpdateService>()->ExecuteClanUpdate(chatMessage.sender, message->update);
}

// The message may be false, so the backend is asked whether the player was removed.
void ClanChatHandler::OnPrivateMessageReceived(const IChatUser&, const ChatMessage& chatMessage) {
    const auto* const text = std::get_if<std::string>(&chatMessage.message);
    if (!text || *text != playerKickedMessage || chatMessage.sender == LocalUser().playerTag) return;
    if (GetService<ClanService>()->GetMemberOfPlayerClan(chatMessage.sender))
        GetService<ClanUpdateService>()->UpdatePlayerClan(true);
}

void ClanChatHandler::OnUserStatusChanged(const IChatUser& user, const ChatUserStatus&) {
    const auto member = GetService<ClanService>()->GetMemberOfPlayerClan(user.Id());
    if (!member) return;
    const auto record = Records().Unpack<PlayerStatusMessage>(user.Status().message);
    const player::SharedStatus status = record ? record->status : player::OfflinePlayerStatus::Instance();
    member->status = {member->tag, status, member->status.status};
    GetSignal<player::ClanMemberStatusUpdatedSignal>().Dispatch(*member);

    RemoveBattleRequests([&](const std::string& tag) { return tag == member->tag; });
    if (status->Type() != player::EPlayerStatus::CLAN_MATCHMAKING) return;
    log.AddMessage(
        SharedClanLogMessage(new ClanLogMessage{{engine::The<engine::Clock>().UtcNow(), member->tag, member->Name()},
                                                BattleRequestClanLogMessage{member},
                                                ++logMessageIndex}));
}

// The server refuses the channel to a player who was removed while he was offline. Otherwise, the clan may have changed
// since the login or the last connection: its updates have no history. If a broken connection has lost an update of
// this player, an empty one makes the other members fetch the clan.
void ClanChatHandler::OnSubscribed(const std::string& channel, bool isAllowed) {
    if (channel != LogChannel(clanTag)) return;
    const auto updates = GetService<ClanUpdateService>();
    if (!isAllowed) return updates->UpdatePlayerClan(true);
    updates->UpdatePlayerClan(false);
    if (!std::exchange(hasHistory, true)) return;
    if (std::exchange(unconfirmedUpdates, 0) > 0) SendUpdateMessage(SpellSharedClanUpdate{});
}

void ClanChatHandler::OnDisconnected() {
    RemoveBattleRequests([](const std::string&) { return true; });
}

// The status of a former member is no longer reported.
void ClanChatHandler::RemoveRequestsOfFormerMembers() {
    RemoveBattleRequests([](const std::string& tag) { return !GetService<ClanService>()->GetMemberOfPlayerClan(tag); });
}

void ClanChatHandler::RemoveBattleRequests(const std::function<bool(const std::string& memberTag)>& isOver) {
    log.RemoveMessages([&](const ClanLogMessage& entry) {
        return entry.Type() == EClanLogTypes::BattleRequest && isOver(entry.sender.tag);
    });
}

}
