/*
 * Runs the client's side of the room protocol as a state machine that is served once per frame on
 * the main thread. Operations check the state, send a message and change the local copy or the
 * state at once; the server's answers are read in Serve, decoded and passed to the overload of On
 * for their type, which updates the room and notifies the listeners. Since a listener may call
 * back into the client, the code tests the state or the link again after a notification before it
 * goes on.
 */
#include "sdk/rooms/room_client.h"

#include <cmath>
#include <list>
#include <map>
#include <utility>

#include "engine/enum_names.h"
#include "engine/log.h"
#include "engine/main_thread.h"
#include "engine/time.h"
#include "engine/world.h"
#include "sdk/rooms/heartbeat.h"
#include "sdk/rooms/room_messages.h"
#include "sdk/rooms/wire.h"

namespace quintara::sdk {

namespace {

using namespace messages;
using enum EClientState;

// OnLinkLost compares this with the heartbeat's time, which Dial restarts with every attempt.
constexpr double redialInterval = 0.25;  // in seconds

// Another player may send calls to a receiver for which nobody ever listens, so the waiting calls are limited. The
// limit is higher than what a room keeps.
constexpr std::size_t maxWaitingCallBytes = 2 * 1024 * 1024;

class RoomClient : public IRoomClient, public virtual engine::Living {
public:
    explicit RoomClient(Dialer dial) : dial(std::move(dial)) {}

    void AddListener(IRoomListener& listener) override {
        // Prevents a second entry; a listener that is added again moves to the end of the order.
        RemoveListener(listener);
        listeners.push_back({&listener, listener.GetLife()});
    }
    void RemoveListener(IRoomListener& listener) override {
        // Entries are matched by life token, and those of listeners that have ended are cleared
        // out in the same pass.
        std::erase_if(listeners, [&](const Listener& l) { return l.life == listener.GetLife() || !l.life->IsAlive(); });
    }

    EClientState State() const override { return state; }
    const Room* CurrentRoom() const override { return IsInRoom() ? &room : nullptr; }
    const RoomPlayer& LocalPlayer() const override { return localPlayer; }
    int RoundTripTime() const override { return static_cast<int>(std::lround(roundTrip)); }
    int RoundTripTimeVariance() const override { return static_cast<int>(std::lround(roundTripVariance)); }

    bool Connect(std::string version) override {
        if (state != Disconnected) return false;
        gameVersion = std::move(version);
        Dial(ERequest::None);
        return true;
    }

    bool Rejoin() override {
        // The name is empty until the first Joined has arrived, so there is no seat to ask for
        // before that.
        if (state != Disconnected || room.name.empty()) return false;
        Dial(ERequest::Rejoin);
        return true;
    }

    bool Disconnect() override {
        if (state == Disconnected || state == Disconnecting) return false;
        // Nothing more is read or sent from here on. OnDisconnected follows from the next Serve,
        // not from inside this call.
        link.reset();
        SetState(Disconnecting);
        return true;
    }

    bool JoinRandomRoom(std::string lobby, std::uint8_t maxPlayers, std::string filter) override {
        return AskForRoom(ERequest::Join, JoinRandom{std::move(lobby), maxPlayers, std::move(filter), localPlayer});
    }
    bool CreateRoom(std::string lobby, RoomOptions options) override {
        return AskForRoom(ERequest::Create, Create{std::move(lobby), std::move(options), localPlayer});
    }

    bool LeaveRoom() override {
        // The message has to go out before the state changes, because SendInRoom refuses it in any
        // state but InRoom.
        if (!SendInRoom(Leave{})) return false;
        SetState(Leaving);
        return true;
    }

    bool SetRoomVisible(bool isVisible) override { return SetFlag({FlagChange::EFlag::Visible, isVisible}); }
    bool SetRoomOpen(bool isOpen) override { return SetFlag({FlagChange::EFlag::Open, isOpen}); }

    bool SetRoomProperties(Properties changed) override {
        // The limits apply to the merged result, while only the changes are sent. If either step
        // fails, the local copy stays as it was.
        Properties merged = Merged(room.properties, changed);
        if (!FitsLimits(merged) || !SendInRoom(RoomChange{std::move(changed)})) return false;
        room.properties = std::move(merged);
        return true;
    }

    bool SetPlayerProperties(Properties changed) override {
        return ChangeLocalPlayer({localPlayer.nickName, std::move(changed)});
    }
    // Leaves `changed` empty, so the properties stay. In return, SetPlayerProperties has to pass
    // the current name, because a PlayerChange always replaces it.
    bool SetNickName(std::string name) override { return ChangeLocalPlayer({std::move(name)}); }

    bool RaiseEvent(std::uint8_t code, AnyValue content, RaiseEventOptions options) override {
        return SendInRoom(Raise{code, std::move(content), std::move(options)});
    }
    bool Call(int receiver, std::string method, std::vector<AnyValue> arguments) override {
        return SendInRoom(RoomCall{receiver, std::move(method), std::move(arguments)});
    }
    void ListenToCalls(int receiver, engine::Callback<const RoomCall&> listener) override {
        // Calls that already wait for this receiver are not delivered here, but by the next
        // DeliverCalls.
        callListeners[receiver] = std::move(listener);
    }

private:
    enum class ERequest { None, Create, Join, Rejoin };

    struct Listener {
        IRoomListener* object;
        engine::LifeToken life;
    };

    void SetState(EClientState next) {
        state = next;
        if (settings.logLevel != EClientLogLevel::ErrorsOnly) {
            engine::Log::Message("Room client: {0}", engine::EnumName(state));
        }
        // Every other state drops the actor number and the waiting calls, so both belong to a
        // single stay in a room.
        if (state == InRoom) return;
        localPlayer.actorNumber = noActor;
        waitingCalls.clear();
        waitingCallBytes = 0;
    }

    // Starts an attempt for Connect or Rejoin, and again for each redial. Assigning the link
    // destroys the previous one.
    void Dial(ERequest first) {
        link = dial(gameVersion);
        SetState(Connecting);
        request = first;
        heartbeat.Restart();
        // Sent without waiting for Welcome; Joined or JoinFailed then ends the Connecting state.
        // The name is qualified because Rejoin alone would mean the member function.
        if (request == ERequest::Rejoin) Send(messages::Rejoin{room.name});
        ServeNextFrame();
    }

    // Needs a link, so callers check the state first. False means that the message is too large; a
    // link that has ended is only noticed in Serve.
    bool Send(const ToServer& message) {
        engine::Bytes bytes = Encode(message);
        if (bytes.size() > maxMessageBytes) return false;
        link->Send(std::move(bytes));
        return true;
    }
    bool SendInRoom(const ToServer& message) { return IsInRoom() && Send(message); }

    bool AskForRoom(ERequest kind, const ToServer& message) {
        if (state != Ready || !Send(message)) return false;
        SetState(Joining);
        request = kind;
        return true;
    }

    bool SetFlag(const FlagChange& change) {
        if (!SendInRoom(change)) return false;
        change.ApplyTo(room);
        return true;
    }

    // In a room the change must be sent before it is applied, so a failed Send leaves both copies
    // untouched. Outside of a room only the local player changes, and On(Joined) compares him with
    // the server's version later.
    bool ChangeLocalPlayer(const PlayerChange& change) {
        Properties merged = Merged(localPlayer.properties, change.changed);
        if (change.nickName.size() > maxNameBytes || !FitsLimits(merged)) return false;
        if (IsInRoom() && !Send(change)) return false;
        localPlayer.nickName = change.nickName;
        localPlayer.properties = std::move(merged);
        // The lookup can't fail: On(Joined) only accepts a room that contains the local player,
        // and PlayerGone is ignored for his number.
        if (IsInRoom()) *room.FindPlayer(localPlayer.actorNumber) = localPlayer;
        return true;
    }

    // Keeps at most one callback posted, however often Dial asks for it. The callback posts its
    // successor until the client is Disconnected.
    void ServeNextFrame() {
        if (std::exchange(isServicePosted, true)) return;
        engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), [this] {
            isServicePosted = false;
            if (state == Disconnected) return;
            // Posted before Serve, so the chain would go on even if an exception left Serve.
            ServeNextFrame();
            Serve();
        }));
    }

    // Any listener may call Disconnect, which destroys the link.
    void Serve() {
        if (state == Disconnecting) {
            // Set before the notification, so that a listener can call Connect or Rejoin from
            // OnDisconnected.
            SetState(Disconnected);
            return Notify(&IRoomListener::OnDisconnected);
        }
        heartbeat.CountFrame();
        // Serves listeners that were registered since the last frame, even when no new message
        // arrives.
        DeliverCalls();
        while (link) {
            const auto bytes = link->Receive();
            if (!bytes) break;
            heartbeat.Hear();
            Read(*bytes);
        }
        if (!link) return;
        // Checked after the inbox is drained, so that the last messages before the end of a link
        // still count.
        if (link->HasEnded() || heartbeat.IsPeerSilent()) return OnLinkLost();
        if (heartbeat.TakePing()) Send(Ping{Milliseconds()});
    }

    // Handles a link that has ended or fallen silent. A Rejoin that isn't refused stays Connecting
    // and dials again without telling the listeners; until the interval has passed, each frame
    // ends up here and returns. Otherwise the loss is reported and the client becomes
    // Disconnected.
    void OnLinkLost() {
        // Both are read now, because Disconnect changes the state and destroys the link.
        const bool wasConnecting = IsConnecting(), isRefused = link->State() == ELinkState::Refused;
        if (wasConnecting && request == ERequest::Rejoin && !isRefused) {
            if (heartbeat.SecondsSinceStart() >= redialInterval) Dial(ERequest::Rejoin);
            return;
        }
        // The order of the tests matters: a link that hasn't ended got here through the heartbeat,
        // so it is a Timeout even while connecting.
        const EDisconnectCause cause = isRefused           ? EDisconnectCause::Refused
                                       : !link->HasEnded() ? EDisconnectCause::Timeout
                                       : wasConnecting     ? EDisconnectCause::ServerNotReachable
                                                           : EDisconnectCause::ClosedByServer;
        if (settings.networkLogging != ENetworkLogLevel::Off) {
            engine::Log::Warning("Room client: the link is lost: {0}", engine::EnumName(cause));
        }
        // Moves to Disconnecting, so a Connect from the first notification is refused. It is
        // accepted from OnDisconnected, after the state is set below.
        Disconnect();
        Notify(wasConnecting ? &IRoomListener::OnFailedToConnect : &IRoomListener::OnConnectionFail, cause);
        SetState(Disconnected);
        Notify(&IRoomListener::OnDisconnected);
    }

    void Read(const engine::Bytes& bytes) {
        ToClient message;
        try {
            message = Decode<ToClient>(bytes);
        } catch (const engine::DataError& error) {
            // A broken message costs only itself; the link stays open and the next one is read.
            return engine::Log::Warning("A message of the room server is dropped: {0}", error.what());
        }
        // Each type in ToClient needs an overload of On, or this doesn't compile. The content
        // isn't const, so that Joined can give away its room.
        std::visit([this](auto& content) { On(content); }, message);
    }

    void On(const Ping& ping) {
        // Converted before subtracting, since the difference of two arbitrary 64-bit integers
        // could overflow.
        const double sample = static_cast<double>(Milliseconds()) - static_cast<double>(ping.sentAt);
        if (sample < 0 || sample > 60'000) return;
        // The first sample sets the average, so it doesn't have to climb from zero.
        if (roundTrip == 0) roundTrip = sample;
        // Uses the average from before this sample. With an average of 100, a variance of 0 and a
        // sample of 140, the variance becomes 10 and the average 105.
        roundTripVariance += (std::abs(sample - roundTrip) - roundTripVariance) / 4;
        roundTrip += (sample - roundTrip) / 8;
    }

    void On(const Welcome& welcome) {
        localPlayer.userId = welcome.userId;
        // A rejoining client counts as connected when the server has answered.
        if (!IsConnecting() || request == ERequest::Rejoin) return;
        SetState(Ready);
        Notify(&IRoomListener::OnConnected);
        AnnounceReady();
    }

    // Enters the room for Create, JoinRandom and Rejoin alike. An answer without an open request,
    // or a room that lacks the local player, is ignored.
    void On(Joined& joined) {
        const RoomPlayer* const own = joined.room.FindPlayer(joined.actor);
        if (request == ERequest::None || !own) return;
        // True if the player was changed after the request was sent, or before a Rejoin, which
        // carries only the room's name.
        const bool isOutdated = own->nickName != localPlayer.nickName || own->properties != localPlayer.properties;
        room = std::move(joined.room);
        localPlayer.actorNumber = joined.actor;
        SetState(InRoom);
        // Needs the actor number and the InRoom state set above, as it sends the change and
        // overwrites the player's entry in the room.
        if (isOutdated) ChangeLocalPlayer({localPlayer.nickName, localPlayer.properties});

        // Cleared before the listeners run. Each later notification checks IsInRoom, because a
        // listener before it may have left or disconnected.
        const ERequest answered = std::exchange(request, ERequest::None);
        if (answered == ERequest::Rejoin) Notify(&IRoomListener::OnConnected);
        if (IsInRoom() && answered != ERequest::Rejoin && settings.autoJoinLobby) Notify(&IRoomListener::OnLeftLobby);
        if (IsInRoom() && answered == ERequest::Create) Notify(&IRoomListener::OnCreatedRoom);
        if (IsInRoom()) Notify(&IRoomListener::OnJoinedRoom);
    }

    void On(const JoinFailed& failed) {
        // Cleared first, since a listener may at once ask for another room; clearing it afterwards
        // would erase that new request.
        const ERequest answered = std::exchange(request, ERequest::None);
        if (answered == ERequest::None) return;
        SetState(Ready);
        if (answered == ERequest::Create) return Notify(&IRoomListener::OnCreateRoomFailed, failed.failure);
        if (answered == ERequest::Join) return Notify(&IRoomListener::OnRandomJoinFailed, failed.failure);
        Notify(&IRoomListener::OnConnected);
        // The link is null if a listener disconnected during OnConnected; then this failure is no
        // longer reported.
        if (link) Notify(&IRoomListener::OnJoinRoomFailed, failed.failure);
    }

    void On(const Left&) {
        if (state != Leaving) return;
        SetState(Ready);
        Notify(&IRoomListener::OnLeftRoom);
        AnnounceReady();
    }

    // Both conditions look at the current state, as a listener of the preceding notification may
    // already have asked for a room or disconnected.
    void AnnounceReady() {
        if (state == Ready) Notify(&IRoomListener::OnConnectedToMaster);
        if (IsInLobby()) Notify(&IRoomListener::OnJoinedLobby);
    }

    // Messages that the server sent before it learned that the client has left are ignored.

    void On(const PlayerJoined& joined) {
        if (!IsInRoom()) return;
        // Appended without sorting, so the order by actor number relies on newcomers having the
        // highest number.
        room.players.push_back(joined.player);
        Notify(&IRoomListener::OnPlayerConnected, joined.player);
    }

    void On(const PlayerGone& gone) {
        const RoomPlayer* const known = FindOtherPlayer(gone.actor);
        if (!known) return;
        // Copied, because the listeners are told after the entry is gone.
        const RoomPlayer player = *known;
        std::erase_if(room.players, [&](const RoomPlayer& p) { return p.actorNumber == gone.actor; });
        Notify(&IRoomListener::OnPlayerDisconnected, player);
    }

    void On(const MasterChange& change) {
        if (!IsInRoom() || !room.FindPlayer(change.actor)) return;
        room.masterActor = change.actor;
        // A copy, so that a listener which changes the local player doesn't alter what the next
        // listeners are given.
        Notify(&IRoomListener::OnMasterClientSwitched, RoomPlayer(*room.FindPlayer(change.actor)));
    }

    // Needs no state check: outside of a room it only touches the kept copy, which the next Joined
    // replaces.
    void On(const FlagChange& change) { change.ApplyTo(room); }

    void On(const RoomChange& change) {
        if (!IsInRoom()) return;
        room.properties = Merged(std::move(room.properties), change.changed);
        Notify(&IRoomListener::OnRoomPropertiesChanged, change.changed);
    }

    void On(const PlayerChange& change) {
        RoomPlayer* const player = FindOtherPlayer(change.actor);
        if (!player) return;
        player->nickName = change.nickName;
        player->properties = Merged(std::move(player->properties), change.changed);
        Notify(&IRoomListener::OnPlayerPropertiesChanged, RoomPlayer(*player), change.changed);
    }

    void On(const RoomEvent& event) {
        if (IsInRoom()) Notify(&IRoomListener::OnEvent, event);
    }

    void On(const RoomCall& call) {
        engine::Bytes bytes = Encode(call);  // encoded, so that its size is known
        // A call that would exceed the limit is dropped: with 2,000,000 bytes waiting, one of
        // 100,000 makes 2,100,000, more than the 2,097,152 allowed.
        if (!IsInRoom() || waitingCallBytes + bytes.size() > maxWaitingCallBytes) return;
        waitingCallBytes += bytes.size();
        // Queued even if a listener exists, so that it can't overtake earlier calls to the same
        // receiver.
        waitingCalls[call.receiver].push_back(std::move(bytes));
        DeliverCalls();
    }

    // Null outside of a room, for an unknown number and for the local player, whose own copy takes
    // precedence over the server's messages.
    RoomPlayer* FindOtherPlayer(int actor) {
        return IsInRoom() && actor != localPlayer.actorNumber ? room.FindPlayer(actor) : nullptr;
    }

    void DeliverCalls() {
        for (const auto& [receiver, listener] : callListeners) {
            while (listener.IsAlive() && !waitingCalls[receiver].empty()) {
                // Looked up anew for every call, because a listener that leaves the room clears
                // `waitingCalls` and with it this queue.
                auto& queue = waitingCalls[receiver];
                const auto call = Decode<RoomCall>(queue.front());
                waitingCallBytes -= queue.front().size();
                // Removed before the listener runs, so a call whose listener throws isn't
                // repeated.
                queue.pop_front();
                // Runs a copy of the callback, since the listener may replace itself through
                // ListenToCalls.
                Guarded([&call, running = listener] { running(call); });
            }
        }
    }

    template<class... P, class... A> void Notify(void (IRoomListener::*method)(P...), const A&... arguments) {
        // Loops over a copy, so listeners may add or remove others meanwhile. One that is added
        // now misses this notification; one that is removed but still alive gets it.
        for (const Listener& listener : std::vector(listeners)) {
            if (listener.life->IsAlive()) Guarded([&] { (listener.object->*method)(arguments...); });
        }
    }

    // Catches only what derives from std::exception; anything else passes through to the caller.
    static void Guarded(const auto& call) try { call(); } catch (const std::exception& exception) {
        engine::Log::Exception(exception, "RoomClient");
    }

    static std::int64_t Milliseconds() { return std::llround(engine::The<engine::Clock>().SecondsSinceStart() * 1000); }

    const Dialer dial;
    std::string gameVersion;
    std::unique_ptr<ILink> link;  // null while Disconnecting and Disconnected
    EClientState state = Disconnected;
    // Stays None during a plain Connect, and decides which listeners hear about Joined or
    // JoinFailed.
    ERequest request = ERequest::None;  // the request that the server has not answered yet
    bool isServicePosted = false;
    Heartbeat heartbeat;
    double roundTrip = 0, roundTripVariance = 0;

    // Outlives rooms and connections; only the actor number is reset outside of a room.
    RoomPlayer localPlayer;
    Room room;  // kept after leaving, for `Rejoin`

    std::vector<Listener> listeners;
    std::map<int, engine::Callback<const RoomCall&>> callListeners;
    std::map<int, std::list<engine::Bytes>> waitingCalls;  // by receiver
    // The sum of the sizes in `waitingCalls`; both have to change together.
    std::size_t waitingCallBytes = 0;
};

}

std::unique_ptr<IRoomClient> MakeRoomClient(Dialer dial) { return std::make_unique<RoomClient>(std::move(dial)); }

}
