#pragma once

#include <map>
#include <set>
#include <string>

#include "sdk/chat/chat_messages.h"
#include "server/link_server.h"
#include "server/store.h"

namespace quintara::server {

struct ChatServerClient : LinkClient {
    std::set<std::string, std::less<>> channels;
    std::set<std::string, std::less<>> watchedUsers;
    sdk::chat::SetStatus status;
};

// Forwards the messages of channels, private messages, and the status of players.
//
//     channel           who reads              who writes     history
//     UserFeed_<tag>    the player, friends    the player     20 messages
//     UserEvent_<tag>   the player, friends    the player     10 messages
//     Clan_<tag>        members                members        50 messages
//     ClanUpdate_<tag>  members                members        none
//
// The rights are checked for each subscription, publication and delivery. A former member of a clan whose game has not
// heard of his removal then gets the answer to a refused subscription. Friends and clan members can see each other's
// status if their game versions are equal. Anyone can send a short private message to any player who is online; it is
// not stored. More than 60 messages of a player in ten seconds are dropped. Each watched user counts as a message for
// the limit of `LinkServer`, because each can get an answer.
class ChatServer : public LinkServer<ChatServerClient> {
public:
    explicit ChatServer(Store& store) : store(store) {}

    void Admit(Guest guest);

private:
    using Client = ChatServerClient;
    struct Allowance {
        double since = 0;
        int messageCount = 0;
    };

    void Handle(Client& client, const engine::Bytes& bytes) override;
    void On(Client& client, const sdk::chat::Ping& ping);
    void On(Client& client, const sdk::chat::Subscribe& request);
    void On(Client& client, const sdk::chat::Unsubscribe& request);
    void On(Client& client, const sdk::chat::Publish& request);
    void On(Client& client, const sdk::chat::SendPrivate& request);
    void On(Client& client, const sdk::chat::SetStatus& request);
    void On(Client& client, const sdk::chat::Watch& request);
    void On(Client& client, const sdk::chat::Unwatch& request);
    void OnDropped(Client& client) override;

    void TellFormerMember(Client& client, const std::string& channel);
    bool TakeAllowance(const std::string& accountId);
    bool MayRead(const Client& client, std::string_view channel);
    bool MayWrite(const Client& client, std::string_view channel);
    std::set<std::string> FriendsAndClanMates(std::string_view tag);  // who may see this player's status
    const Client* FindOnline(std::string_view tag) const;             // the latest link of the account, or null
    void TellStatus(const Client& of, const sdk::chat::SetStatus& status);

    Store& store;
    std::map<std::string, Allowance> allowances;  // by account, so that reconnecting doesn't reset it
};

}
