/*
 * Runs the chat: channels of players and clans with a short stored history, private messages, and
 * the online status of friends and clan mates. Handle decodes a message and passes it to the
 * matching On overload, which checks the rights, changes the client's state or the database, and
 * answers through SendToClient. Rights are looked up in the database each time, so a subscription
 * alone does not entitle a client to later posts.
 */
#include "server/chat/chat_server.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/world.h"
#include "sdk/rooms/wire.h"
#include "server/clans.h"
#include "server/friends.h"

namespace quintara::server {

using namespace sdk::chat;

namespace {

// Publish and SendPrivate draw on the same allowance, which belongs to the account and so is
// shared by all its devices.
constexpr double allowanceSeconds = 10;
constexpr int maxMessagesOfPlayer = 60;
constexpr std::size_t maxPrivateBytes = 200;
constexpr std::size_t maxStatusBytes = 500;  // every friend receives it, again and again

// The history length limits both what is stored and what a subscriber can ask for. Length 0 means
// that posts reach only those who are subscribed at that moment.
struct ChannelKind {
    std::string_view prefix;
    int historyLength;
    bool isOfClan = false;
};
// No prefix is the start of another one, as the underscore ends each, so the order of the entries
// does not matter.
constexpr ChannelKind channelKinds[] = {
    {"UserFeed_", 20}, {"UserEvent_", 10}, {"Clan_", 50, true}, {"ClanUpdate_", 0, true}};

const ChannelKind* KindOf(std::string_view channel) {
    const auto* const kind = std::ranges::find_if(channelKinds, [&](auto& k) { return channel.starts_with(k.prefix); });
    return kind == std::end(channelKinds) ? nullptr : kind;
}

// The tag of the player or clan that owns the channel. Empty if the name is invalid.
std::string_view OwnerOf(std::string_view channel) {
    // "Clan_AB12" gives "AB12". A bare "Clan_" gives an empty owner, just like an unknown prefix.
    // The result points into the channel's name and must not outlive it.
    const ChannelKind* const kind = KindOf(channel);
    return kind ? channel.substr(kind->prefix.size()) : std::string_view();
}

void SendToClient(const Guest& guest, const ToClient& message) { guest.link->Send(sdk::Encode(message)); }

}

// The welcome has to come first, because Add takes the guest over and leaves nothing to send with.
void ChatServer::Admit(Guest guest) {
    SendToClient(guest, Welcome{guest.tag});
    Add(std::move(guest));
}

// The size is checked before decoding, so an oversized message costs no further work. The type of
// the decoded message selects the overload.
void ChatServer::Handle(Client& client, const engine::Bytes& bytes) {
    if (bytes.size() > maxChatMessageBytes) throw engine::DataError("A chat message is too large");
    std::visit([&](const auto& message) { On(client, message); }, sdk::Decode<ToServer>(bytes));
}

void ChatServer::On(Client& client, const Ping& ping) { SendToClient(client, ping); }

void ChatServer::On(Client& client, const Subscribe& request) {
    const bool isAllowed = MayRead(client, request.channel);
    // The answer precedes the history and is also sent on refusal, with false.
    SendToClient(client, Subscribed{request.channel, isAllowed});
    if (!isAllowed) return;
    client.channels.insert(request.channel);
    // MayRead has returned true, so the channel has a known kind. A request for 500 posts of a
    // clan gets 50, and a negative number becomes 0.
    const int length = std::clamp(request.historyLength, 0, KindOf(request.channel)->historyLength);
    auto history = store.Run(
        "SELECT number, sender, value FROM chat WHERE channel = ? AND number > ?"
        " ORDER BY number DESC LIMIT ?",
        {request.channel, request.lastNumber, length});
    // The query takes the newest posts first, so that the limit cuts off the oldest. With 30 new
    // posts and a limit of 20, it finds 30 down to 11, and the client receives 11 up to 30.
    std::ranges::reverse(history);
    for (const Store::Row& row : history) {
        const auto content = sdk::Decode<sdk::AnyValue>(engine::FromBase64(row.Text(2)));
        SendToClient(client, Published{request.channel, row.Number(0), row.Text(1), content});
    }
}

void ChatServer::On(Client& client, const Unsubscribe& request) {
    for (const std::string& channel : request.channels) client.channels.erase(channel);
    SendToClient(client, request);
}

void ChatServer::On(Client& client, const Publish& request) {
    // A refused post does not use up the allowance, and the sender hears of it only when a clan
    // subscription ends.
    if (!MayWrite(client, request.channel)) return TellFormerMember(client, request.channel);
    if (!TakeAllowance(client.accountId)) return;

    // Adding the post and trimming the history take effect together, and readers are told only
    // after the commit.
    Store::Transaction transaction(store);
    const std::string value = engine::ToBase64(sdk::Encode(request.content));
    const auto added = store.Run("INSERT INTO chat (channel, sender, value) VALUES (?, ?, ?) RETURNING number",
                                 {request.channel, client.tag, value});
    // Keeps the newest posts up to the history length. For length 20, the offset finds the 21st
    // newest, and it goes with everything older; if there are fewer, nothing is deleted. For
    // length 0 it finds the post just added, which is deleted at once but still sent below.
    store.Run(
        "DELETE FROM chat WHERE channel = ?1 AND number <="
        " (SELECT number FROM chat WHERE channel = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?2)",
        {request.channel, KindOf(request.channel)->historyLength});
    transaction.Commit();

    const Published post{request.channel, added.at(0).Number(0), client.tag, request.content};
    for (const auto& reader : clients) {
        if (reader->hasEnded || !reader->channels.contains(request.channel)) continue;
        // A reader may have left the clan or lost the friendship since subscribing. A former clan
        // member is unsubscribed, while a former friend is only skipped.
        if (MayRead(*reader, request.channel))
            SendToClient(*reader, post);
        else
            TellFormerMember(*reader, request.channel);
    }
}

// The name can be invalid here, since Publish calls this after any refusal. Erasing the
// subscription is part of the condition, so the client is told just once, and not at all if it was
// not subscribed.
void ChatServer::TellFormerMember(Client& client, const std::string& channel) {
    const ChannelKind* const kind = KindOf(channel);
    if (kind && kind->isOfClan && client.channels.erase(channel) > 0) SendToClient(client, Subscribed{channel, false});
}

// Goes to all connections of the receiver and is not stored, so a player who is offline misses it.
// A text that is too long is dropped before it counts towards the allowance.
void ChatServer::On(Client& client, const SendPrivate& request) {
    if (request.text.size() > maxPrivateBytes || !TakeAllowance(client.accountId)) return;
    for (const Client* receiver : LinksOf(request.receiver)) {
        SendToClient(*receiver, Private{client.tag, request.receiver, request.text});
    }
}

void ChatServer::On(Client& client, const SetStatus& request) {
    if (sdk::Encode(request).size() > maxStatusBytes) return;
    client.status = request;
    // With several connections, the last one speaks for the player. The others keep their status
    // without telling anybody.
    if (FindOnline(client.tag) == &client) TellStatus(client, request);
}

void ChatServer::On(Client& client, const Watch& request) {
    // Each named user can bring an answer of its own, so each counts, even those filtered out
    // below.
    client.messageCount += static_cast<int>(request.users.size());
    const auto allowed = FriendsAndClanMates(client.tag);
    for (const std::string& tag : request.users) {
        if (!allowed.contains(tag)) continue;
        client.watchedUsers.insert(tag);
        const Client* const watched = FindOnline(tag);
        const bool isVisible = watched && watched->gameVersion == client.gameVersion;
        // A player with another game version gets the same answer as one who is offline.
        SendToClient(client, isVisible ? Status{tag, watched->status.code, watched->status.message} : Status{tag});
    }
}

void ChatServer::On(Client& client, const Unwatch& request) {
    for (const std::string& tag : request.users) client.watchedUsers.erase(tag);
}

void ChatServer::OnDropped(Client& client) {
    // While the player has another connection, nobody is told. This relies on LinksOf no longer
    // returning the dropped client.
    if (!FindOnline(client.tag)) TellStatus(client, {});
}

// Goes by the player's present friends and clan mates, so an old entry in watchedUsers does not
// suffice to receive the status.
void ChatServer::TellStatus(const Client& of, const SetStatus& status) {
    for (const std::string& tag : FriendsAndClanMates(of.tag)) {
        for (const Client* watcher : LinksOf(tag)) {
            if (!watcher->watchedUsers.contains(of.tag) || watcher->gameVersion != of.gameVersion) continue;
            SendToClient(*watcher, Status{of.tag, status.code, status.message});
        }
    }
}

const ChatServerClient* ChatServer::FindOnline(std::string_view tag) const {
    const auto links = LinksOf(tag);
    return links.empty() ? nullptr : links.back();
}

bool ChatServer::MayRead(const Client& client, std::string_view channel) {
    const std::string_view owner = OwnerOf(channel);
    // An owner is found only for a known kind, so this check also protects the use of KindOf in
    // the next line.
    if (owner.empty()) return false;
    if (KindOf(channel)->isOfClan) return IsInClan(store, client.tag, owner);
    return owner == client.tag || AreFriends(store, client.tag, owner);
}

bool ChatServer::MayWrite(const Client& client, std::string_view channel) {
    const std::string_view owner = OwnerOf(channel);
    // An unknown channel must be caught first, as KindOf returns null for it. Channels of a player
    // can be written by that player only, though friends may read them.
    if (owner.empty() || !KindOf(channel)->isOfClan) return owner == client.tag;
    const auto utcNow = static_cast<Moment>(engine::The<engine::Clock>().UtcNow().UnixSeconds());
    return MayWriteToClan(store, utcNow, client.tag, owner);
}

std::set<std::string> ChatServer::FriendsAndClanMates(std::string_view tag) {
    std::set<std::string> tags;
    // Without the check for an empty clan, a player in no clan would match all others in none. A
    // clan member's own tag is among the results.
    for (Store::Row& row : store.Run("SELECT friend FROM friends WHERE player = ?1 UNION SELECT tag FROM accounts"
                                     " WHERE clan != '' AND clan = (SELECT clan FROM accounts WHERE tag = ?1)",
                                     {tag})) {
        tags.insert(std::move(row.columns[0]));
    }
    return tags;
}

bool ChatServer::TakeAllowance(const std::string& accountId) {
    // Removes the expired entries of all accounts, so the map does not keep everyone who ever
    // wrote. The time runs from the first message: an entry begun at second 5 goes at second 15,
    // and the next message starts a new one.
    std::erase_if(allowances, [&](const auto& entry) { return now - entry.second.since >= allowanceSeconds; });
    // An existing entry is kept and counted up. Refused messages count too, but do not extend the
    // time.
    return ++allowances.try_emplace(accountId, Allowance{now}).first->second.messageCount <= maxMessagesOfPlayer;
}

}
