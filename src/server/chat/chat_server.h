#pragma once

#include <map>
#include <set>
#include <string>

#include "sdk/chat/messages.h"
#include "server/link_server.h"
#include "server/store.h"

namespace quintara::server {

struct ChatServerClient : LinkClient {
    std::set<std::string, std::less<>> channels;
    std::set<std::string, std::less<>> watchedUsers;
    sdk::chat::SetStatus status;
};

// Passes on what players write in channels and privately, and what they are doing.
//
//     channel           who reads              who writes     history
//     UserFeed_<tag>    the player, friends    the player     20 messages
//     UserEvent_<tag>   the player, friends    the player     10 messages
//     Clan_<tag>        members                members        50 messages
//     ClanUpdate_<tag>  members                members        none
//
// The rights are checked at each subscription, publication and delivery. Friends and clan mates see each other's status
// if their games have the same version. Anybody can send anybody who is online a short private text, which is not
// stored. What a player sends beyond 60 messages in ten seconds is lost. Each user who is watched counts as a message
// to the LinkServer, because the database is asked about him.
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

    bool TakeAllowance(const std::string& accountId);
    bool MayRead(const Client& client, std::string_view channel);
    bool MayWrite(const Client& client, std::string_view channel);
    bool MaySeeStatus(std::string_view tag, std::string_view otherTag);
    const Client* FindOnline(std::string_view tag) const;  // the newest link of an account, or null
    void TellStatus(const Client& of, const sdk::chat::SetStatus& status);

    Store& store;
    std::map<std::string, Allowance> allowances;  // by account, so that a new link brings no new one
};

}
