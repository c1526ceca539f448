#pragma once

#include <functional>
#include <optional>
#include <string>

#include "social/chat/photon_chat_client.h"
#include "social/clans/clan_updates.h"
#include "social/clans/log/clan_log.h"

namespace quintara::social {

class SpellPointRequestObserver;

// Connects the two chat channels of the player's clan with the clan's log and with `ClanUpdateService`.
class ClanChatHandler : public sdk::IChatListener {
public:
    ClanChatHandler(ClanLog& log, SpellPointRequestObserver& spellRequestObserver)
        : log(log),
          spellRequestObserver(spellRequestObserver) {}

    bool IsConnected() const { return chatChannel != nullptr; }
    const std::string& ClanTag() const { return clanTag; }
    void Connect();  // opens the channels of the local player's clan
    void Disconnect();

    // `SendMessage` and `SendUpdateMessage` do nothing while disconnected.
    void SendMessage(ClanLogContent message);
    void SendUpdateMessage(ClanUpdate update);
    void SendKickMessage(const std::string& userTag);

    void RemoveRequestsOfFormerMembers();  // must be called after each change of the clan

private:
    void OnChatMessageReceived(const ChatMessage& chatMessage);
    void OnUpdateMessageReceived(const ChatMessage& chatMessage);
    void OnPrivateMessageReceived(const IChatUser& user, const ChatMessage& chatMessage);
    void OnUserStatusChanged(const IChatUser& user, const ChatUserStatus& previousStatus);
    void OnSubscribed(const std::string& channel, bool isAllowed) override;
    void OnDisconnected() override;

    void RemoveBattleRequests(const std::function<bool(const std::string& memberTag)>& isOver);

    ClanLog& log;
    SpellPointRequestObserver& spellRequestObserver;
    std::string clanTag;                    // the clan whose channels are open; empty while disconnected
    IChatChannel* chatChannel = nullptr;    // for entries of the log
    IChatChannel* updateChannel = nullptr;  // for ClanUpdateMessage
    bool hasHistory = false;
    int unconfirmedUpdates = 0;  // which the server has not sent back yet
    int logMessageIndex = 0;
    engine::DateTime lastSent;
    std::optional<engine::DateTime> lastUnseen;  // when the last message was sent that the log doesn't show yet
};

}
