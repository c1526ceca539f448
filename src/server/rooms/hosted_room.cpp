/*
 * Keeps the seats, the shared state and the recent calls of one room, and passes messages between
 * its members. A change is applied to `shared` and sent to the other active members, whose copies
 * follow it. Raised events go to the plugin first, and are passed on only if it doesn't take them.
 * A seat outlives its connection: Leave only marks it, Rejoin fills it again, and Update removes
 * it when its time is over. Update must therefore be called regularly.
 */
#include "server/rooms/hosted_room.h"

#include <algorithm>

#include "engine/secrets.h"
#include "sdk/rooms/wire.h"

namespace quintara::server {

using namespace sdk::messages;

constexpr int maxRoomSeats = 4, maxRoomTtl = 60'000;
constexpr std::size_t maxLobbyKeys = 32, maxKeptCallBytes = 1024 * 1024;
constexpr std::size_t maxKeptCalls = 4096;  // as many as 15 minutes of turns; each rejoin sends all of them

// Invalid UTF-8 becomes longer when it is decoded, so the encoded size is checked again. An oversized message would
// close the receivers' links.
static engine::Bytes EncodeToPassOn(const ToClient& message) {
    engine::Bytes bytes = sdk::Encode(message);
    if (bytes.size() > sdk::maxMessageBytes) throw engine::DataError("The message is too large to pass on");
    return bytes;
}

// The constructor doesn't check these limits again, so this has to be asked first. Lifetimes are
// still in milliseconds here, and 0 is allowed. A request without plugins passes.
bool HostedRoom::Accepts(const Create& request) {
    const sdk::RoomOptions& options = request.options;
    const auto isTtl = [](int milliseconds) { return milliseconds >= 0 && milliseconds <= maxRoomTtl; };
    return options.maxPlayers >= 1 && options.maxPlayers <= maxRoomSeats && isTtl(options.playerTtl) &&
           isTtl(options.emptyRoomTtl) && sdk::FitsLimits(options.properties) &&
           options.lobbyKeys.size() <= maxLobbyKeys && request.lobby.size() <= sdk::maxNameBytes &&
           std::ranges::all_of(options.plugins, MatchPlugin::Serves);
}

// Lifetimes become seconds: 1500 ms is 1.5. The plugin is declared last in the class, so the other
// members exist when it is given the room.
HostedRoom::HostedRoom(Server& server, const Create& request, const Guest& creator)
    : shared{engine::RandomHex(32), request.options.isVisible, request.options.isOpen, request.options.maxPlayers},
      gameVersion(creator.gameVersion),
      creatorId(creator.accountId),
      lobby(request.lobby),
      lobbyKeys(request.options.lobbyKeys),
      playerTtl(request.options.playerTtl / 1000.0),
      emptyRoomTtl(request.options.emptyRoomTtl / 1000.0),
      plugin(server, *this, request.lobby, request.options.properties) {
    SetProperties(sdk::Merged({}, request.options.properties));
}

bool HostedRoom::HasActiveMember() const { return std::ranges::any_of(members, &Member::guest); }

const HostedRoom::Member* HostedRoom::FindMember(const std::string& accountId) const {
    const auto member = std::ranges::find(members, accountId, &Member::accountId);
    return member == members.end() ? nullptr : &*member;
}

HostedRoom::Member& HostedRoom::MemberOf(const Guest& guest) {
    // The guest must have a seat, as the result of the search is used unchecked.
    return *std::ranges::find(members, guest.accountId, &Member::accountId);
}

// Inactive members still take up seats: a room for two with one active and one inactive member is
// full. The filter sees only the properties chosen for the lobby, and is evaluated last, after the
// simpler checks.
bool HostedRoom::IsOfferedTo(const Guest& guest, const JoinRandom& request, const Filter& filter) const {
    return shared.isVisible && shared.isOpen && std::ssize(members) < shared.maxPlayers &&
           shared.maxPlayers == request.maxPlayers && lobby == request.lobby && gameVersion == guest.gameVersion &&
           HasActiveMember() && !FindMember(guest.accountId) && filter.Matches(lobbyProperties);
}

void HostedRoom::Join(Guest& guest, const sdk::RoomPlayer& player) {
    // Numbers only go up and are not reused after a seat is removed. So appending keeps `members`
    // sorted by actor, which ChooseMaster relies on.
    const int actor = ++lastActor;
    members.push_back({actor, guest.accountId, &guest});
    shared.players.push_back({actor, player.nickName, guest.tag, sdk::Merged({}, player.properties)});
    SendToOthers(actor, EncodeToPassOn(PlayerJoined{shared.players.back()}));
    Greet(members.back());
}

void HostedRoom::Rejoin(Guest& guest) {
    Member& member = MemberOf(guest);
    member.guest = &guest;
    Greet(member);
}

void HostedRoom::Greet(const Member& member) {
    // The master is chosen first, so that the Joined message already names the right one. The
    // newcomer is left out of the separate MasterChange.
    ChooseMaster(member.actor);
    SendTo(member.actor, Joined{shared, member.actor});
    // Replays the calls from the oldest to the latest. The member's own calls are left out.
    for (const KeptCall& call : keptCalls) {
        if (call.sender != member.actor) member.guest->link->Send(call.message);
    }
}

void HostedRoom::Leave(const Guest& guest, double now) {
    Member& member = MemberOf(guest);
    // The seat must be marked as inactive before a master is chosen, or the leaving member could
    // stay master.
    member.guest = nullptr;
    member.leftAt = now;
    ChooseMaster();
}

void HostedRoom::ChooseMaster(int newcomer) {
    // The master is the active member with the lowest number. If 1 of the members 1, 2 and 3
    // leaves, 2 takes over, and 1 becomes master again when he rejoins. If nobody is active, the
    // old number stays.
    const auto first = std::ranges::find_if(members, &Member::guest);
    if (first == members.end() || first->actor == shared.masterActor) return;
    shared.masterActor = first->actor;
    SendToOthers(newcomer, EncodeToPassOn(MasterChange{first->actor}));
}

void HostedRoom::On(const Guest& guest, const FlagChange& change, double) {
    // Nothing resets isClosedByPlugin, so the room stays closed for good. Other flags can still be
    // changed.
    if (isClosedByPlugin && change.flag == FlagChange::EFlag::Open) return;
    change.ApplyTo(shared);
    SendToOthers(MemberOf(guest).actor, EncodeToPassOn(change));
}

// Ignores a change that would make the table too large. The sender's link stays open, because another member may have
// filled the table.
void HostedRoom::On(const Guest& guest, const RoomChange& change, double) {
    // Encoded before anything is changed: if the message is too large, the exception leaves the
    // room as it was.
    const engine::Bytes message = EncodeToPassOn(change);
    sdk::Properties merged = sdk::Merged(shared.properties, change.changed);
    if (!sdk::FitsLimits(merged)) return;
    SetProperties(std::move(merged));
    SendToOthers(MemberOf(guest).actor, message);
}

void HostedRoom::On(const Guest& guest, PlayerChange& change, double) {
    // The number in the message is overwritten, so that members can change only their own entry.
    change.actor = MemberOf(guest).actor;
    const engine::Bytes message = EncodeToPassOn(change);
    sdk::RoomPlayer& player = *shared.FindPlayer(change.actor);
    sdk::Properties merged = sdk::Merged(player.properties, change.changed);
    if (!sdk::FitsLimits(merged) || change.nickName.size() > sdk::maxNameBytes) return;
    player.nickName = change.nickName;
    player.properties = std::move(merged);
    SendToOthers(change.actor, message);
}

void HostedRoom::On(const Guest& guest, const Raise& raise, double now) {
    const sdk::RoomEvent event{raise.code, raise.content, MemberOf(guest).actor};
    if (plugin.Takes(event, guest, now)) return;
    // A list of targets overrides the group, and may include the sender. Without one, the event
    // goes to the master, to everybody, or to everybody but the sender.
    const auto isReceiver = [&](int actor) {
        if (!raise.to.targetActors.empty()) return std::ranges::count(raise.to.targetActors, actor) > 0;
        if (raise.to.receivers == sdk::EReceiverGroup::MasterClient) return actor == shared.masterActor;
        return raise.to.receivers == sdk::EReceiverGroup::All || actor != event.sender;
    };
    const engine::Bytes message = EncodeToPassOn(event);
    for (const Member& member : members) {
        if (member.guest && isReceiver(member.actor)) member.guest->link->Send(message);
    }
}

// If there are too many calls, the oldest are dropped, because a rejoining player needs the latest.
void HostedRoom::On(const Guest& guest, sdk::RoomCall& call, double) {
    // The sender is set from his seat, whatever the message claims.
    const int sender = call.sender = MemberOf(guest).actor;
    engine::Bytes message = EncodeToPassOn(std::move(call));
    SendToOthers(sender, message);
    keptCallBytes += message.size();
    keptCalls.push_back({sender, std::move(message)});
    // Both limits count. When the 4097th call arrives, the first is dropped, even if the bytes
    // would still fit.
    while (keptCallBytes > maxKeptCallBytes || keptCalls.size() > maxKeptCalls) {
        keptCallBytes -= keptCalls.front().message.size();
        keptCalls.pop_front();
    }
    // Comes last because it may store something and throw. By then the call has been passed on and
    // kept.
    plugin.NoteCall(sender);
}

void HostedRoom::SendTo(int actor, const ToClient& message) const {
    const auto member = std::ranges::find(members, actor, &Member::actor);
    if (member != members.end() && member->guest) member->guest->link->Send(sdk::Encode(message));
}

void HostedRoom::SendToOthers(int actor, const engine::Bytes& message) const {
    for (const Member& member : members) {
        if (member.guest && member.actor != actor) member.guest->link->Send(message);
    }
}

void HostedRoom::Close() {
    isClosedByPlugin = true;
    shared.isOpen = false;
    SendToOthers(sdk::pluginActor, EncodeToPassOn(FlagChange{FlagChange::EFlag::Open, false}));
}

void HostedRoom::SetProperties(sdk::Properties properties) {
    // The lobby's copy is rebuilt from the whole table on each change, so that searches see
    // current values of the chosen keys.
    lobbyProperties = shared.properties = std::move(properties);
    std::erase_if(lobbyProperties, [&](const auto& entry) { return std::ranges::count(lobbyKeys, entry.first) == 0; });
}

void HostedRoom::Update(double now) {
    const auto hasExpired = [&](const Member& member) { return !member.guest && now - member.leftAt >= playerTtl; };
    // With a lifetime of 10 seconds, a member who left at 100 loses his seat in the first update
    // from 110 on. Searching goes on from the iterator that erase returns, as the old one is
    // invalid.
    for (auto gone = members.begin(); (gone = std::find_if(gone, members.end(), hasExpired)) != members.end();) {
        const int actor = gone->actor;
        gone = members.erase(gone);
        std::erase_if(shared.players, [&](const sdk::RoomPlayer& player) { return player.actorNumber == actor; });
        SendToOthers(actor, EncodeToPassOn(PlayerGone{actor}));
        // The lifetime of the empty room starts when the last seat is removed, not when the last
        // member leaves.
        if (members.empty()) emptySince = now;
    }
    // Runs after the removals, so that the plugin no longer waits for the deck of somebody whose
    // seat is gone.
    plugin.Update(now);
}

}
