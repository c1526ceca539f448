/*
 * Stores each friendship as two rows, one per direction, and answers the requests about friends. A
 * friendship starts in AddFriend with the other player's token, or in AddSocialFriends when two
 * players have named each other's social ids. NameSocialFriends and UpdateSocialId both end in
 * AddSocialFriends, so the friendship is made by whichever player completes the pair.
 */
#include "server/friends.h"

#include <algorithm>

#include "engine/secrets.h"
#include "server/game_events.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;

namespace {

constexpr std::int64_t maxFriends = 50;
// Limits the ids that an account can name, not its friendships. Further ids are dropped without an
// error.
constexpr std::size_t maxSocialFriends = 200;

// Accounts that have proven this id of the social network, by the secret with which they were linked.
std::vector<Account*> FindLinkedAccounts(Call& call, const std::string& socialId) {
    // Several accounts can be linked to one id, hence a list.
    std::vector<Account*> accounts;
    for (const Store::Row& row :
         call.store.Run("SELECT account FROM logins WHERE hash = ?", {"facebookEmail " + socialId})) {
        if (Account* const account = call.FindById(row.Text(0))) accounts.push_back(account);
    }
    return accounts;
}

bool HasRoom(Store& store, const Account& account) {
    // A count query returns exactly one row, so the index is valid even for a player without
    // friends. With 49 friends there is room for one more, with 50 there is none.
    return store.Run("SELECT count(*) FROM friends WHERE player = ?", {account.tag})[0].Number(0) < maxFriends;
}

void Befriend(Call& call, const Account& one, const Account& other) {
    // AddSocialFriends also calls this for players who are already friends. OR IGNORE drops such
    // repeats only if the table has a unique key on player and friend.
    call.store.Run("INSERT OR IGNORE INTO friends (player, friend, added_at) VALUES (?1, ?2, ?3), (?2, ?1, ?3)",
                   {one.tag, other.tag, call.now});
}

// Requires the other player's token, because friends can read each other's feeds.
decltype(routes.addFriend)::Answer AddFriend(Call& call, const BackendFriendRequest& body) {
    const Account& account = call.Caller();
    const Account* const other = call.FindByTag(body.targetUserTag);
    // An unknown tag and a wrong token give the same error.
    Require(other && engine::IsSameSecret(body.targetUserToken, other->identity.friendToken),
            EBackendErrorCode::InvalidToken);
    // Compares addresses, so it relies on the call using one object for each account, as does the
    // search in UpdateSocialId.
    Require(other != &account);
    // Existing friends skip the check for room, so a repeated request succeeds even with a full
    // list.
    if (!AreFriends(call.store, account.tag, other->tag)) {
        Require(HasRoom(call.store, account) && HasRoom(call.store, *other), EBackendErrorCode::FriendListFull);
        Befriend(call, account, *other);
    }
    return {ToBackendFriend(call, *other), ToBackendScore(call, *other)};
}

// Changes the token, because the former friend may still have an invitation with the old one.
BackendUser RemoveFriend(Call& call, const BackendString& body) {
    Account& account = call.Caller();
    account.identity.friendToken = NewFriendToken();
    for (Account* const player : {&account, call.FindByTag(body.value)}) {
        // The other account may not be found. The caller's teams and the rows are still updated.
        if (player) ChangeEventTeams(call, *player, meta::ETeamType::FRIENDS, player->id);
    }
    // Deletes both directions, because AreFriends looks at only one of them.
    call.store.Run("DELETE FROM friends WHERE (player = ?1 AND friend = ?2) OR (player = ?2 AND friend = ?1)",
                   {account.tag, body.value});
    return ToBackendUser(call, account);
}

// The game sends only ids that are not friends yet, so earlier ones are kept.
BackendFriendList NameSocialFriends(Call& call, const BackendStringList& body) {
    Account& account = call.Caller();
    auto& named = account.identity.socialFriends;
    for (const std::string& id : body.value) {
        if (named.size() < maxSocialFriends && !std::ranges::count(named, id)) named.push_back(id);
    }
    AddSocialFriends(call, account);
    return FriendsOf(call, account);
}

// An id is only accepted from a player who has linked that account. An empty id hides the player after he has signed
// out of the social network.
void UpdateSocialId(Call& call, const BackendFriend& body) {
    Account& account = call.Caller();
    // An id that the caller has not linked is ignored without an error, and the old one stays.
    // After an empty id, AddSocialFriends returns at once, and existing friendships remain.
    if (body.facebookId.empty() || std::ranges::count(FindLinkedAccounts(call, body.facebookId), &account)) {
        account.identity.socialId = body.facebookId;
        AddSocialFriends(call, account);
    }
}

}

// One direction is enough, since Befriend writes both rows and RemoveFriend deletes both.
bool AreFriends(Store& store, std::string_view tag, std::string_view otherTag) {
    return !store.Run("SELECT 1 FROM friends WHERE player = ? AND friend = ?", {tag, otherTag}).empty();
}

std::vector<std::string> FriendTagsOf(Store& store, std::string_view tag) {
    std::vector<std::string> tags;
    for (const Store::Row& row : store.Run("SELECT friend FROM friends WHERE player = ? ORDER BY added_at", {tag})) {
        tags.push_back(row.Text(0));
    }
    return tags;
}

BackendFriend ToBackendFriend(const Call& call, const Account& account) {
    const Timers& timers = account.timers;
    return {.userVersion = account.identity.version,
            .tag = account.tag,
            .facebookId = account.identity.socialId,
            .score = Score(call, account),
            .friendBonusScore = timers.friendBonusScore,
            .friendBonusTimeLeft = TimeLeft(call, timers.friendBonusEndsAt),
            .friendBonusCollected = timers.isFriendBonusCollected};
}

// Both lists are filled in step, so the same index means the same player. The join leaves out
// friends without an account.
BackendFriendList FriendsOf(Call& call, const Account& account) {
    BackendFriendList list;
    for (const Store::Row& row : call.store.Run("SELECT document FROM friends JOIN accounts ON tag = friend"
                                                " WHERE player = ? ORDER BY added_at",
                                                {account.tag})) {
        const Account other = call.Peek(row.Text(0));
        list.friendList.push_back(ToBackendFriend(call, other));
        list.scoreList.push_back(ToBackendScore(call, other));
    }
    return list;
}

void AddSocialFriends(Call& call, const Account& account) {
    const std::string& ownId = account.identity.socialId;
    if (ownId.empty()) return;
    for (const std::string& id : account.identity.socialFriends) {
        for (const Account* other : FindLinkedAccounts(call, id)) {
            // If A has the id "a" and names "b", nothing happens until B uses the id "b" and has
            // named "a". The first test is needed because a player can name his own id.
            const bool isMutual = other != &account && other->identity.socialId == id &&
                                  std::ranges::count(other->identity.socialFriends, ownId);
            // Counted anew for each pair, because every friendship made in this loop takes up
            // room.
            if (isMutual && HasRoom(call.store, account) && HasRoom(call.store, *other)) {
                Befriend(call, account, *other);
            }
        }
    }
}

void BindFriends(Handlers& handlers) {
    handlers.Bind(routes.addFriend, AddFriend);
    handlers.Bind(routes.removeFriend, RemoveFriend);
    handlers.Bind(routes.getFriendList, [](Call& call) { return FriendsOf(call, call.Caller()); });
    handlers.Bind(routes.addFacebookFriends, NameSocialFriends);
    handlers.Bind(routes.updateFriend, UpdateSocialId);
    handlers.Bind(routes.collectFriendBonus, CollectFriendBonus);
}

}
