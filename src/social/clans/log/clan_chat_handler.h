#pragma once

#include <string>

#include "social/chat/photon_chat_client.h"
#include "social/clans/clan_updates.h"
#include "social/clans/log/clan_log.h"

namespace quintara::social {

class SpellPointRequestObserver;

// The two channels of the player's clan: what arrives there becomes entries of the log and changes of the clan.
class ClanChatHandler : public sdk::IChatListener {
public:
    ClanChatHandler(ClanLog& log, SpellPointRequestObserver& spellRequestObserver)
        : log(log),
          spellRequestObserver(spellRequestObserver) {}

    bool IsConnected() const { return chatChannel != nullptr; }
    const std::string& ClanTag() const { return clanTag; }
    void Connect();  // to the clan of the local player
    void Disconnect();

    // These do nothing while it is not connected.
    void SendMessage(ClanLogContent message);
    void SendUpdateMessage(ClanUpdate update);
    void SendKickMessage(const std::string& userTag);

private:
    void OnChatMessageReceived(const ChatMessage& chatMessage);
    void OnUpdateMessageReceived(const ChatMessage& chatMessage);
    void OnPrivateMessageReceived(const IChatUser& user, const ChatMessage& chatMessage);
    void OnUserStatusChanged(const IChatUser& user, const ChatUserStatus& previousStatus);
    void OnSubscribed(const std::string& channel, bool isAllowed) override;
    void OnDisconnected() override;

    void RemoveBattleRequests(std::string_view memberTag);  // of all members without a tag

    ClanLog& log;
    SpellPointRequestObserver& spellRequestObserver;
    std::string clanTag;                    // of the clan whose channels are open, or empty
    IChatChannel* chatChannel = nullptr;    // of the log
    IChatChannel* updateChannel = nullptr;  // of changes
    bool hasHistory = false;
    int logMessageIndex = 0;
    engine::DateTime lastSent;
};

}
