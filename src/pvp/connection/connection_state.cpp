/*
 * Translates callbacks of the Photon room client into the game's signals and tracks a simple
 * connection state from them. A callback arrives at `PhotonCallbackComponent`, which logs it and
 * usually dispatches a signal. Some of these signals are bound to `ConnectionModel`, which changes
 * its state and announces that in turn. `PhotonCallbacksConfig::Bind` creates both objects and
 * connects them.
 */
#include "pvp/connection/connection_state.h"

#include "app/context/definition.h"
#include "backend/links.h"
#include "core/messaging/bind_signal.h"
#include "engine/log.h"
#include "engine/time.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using core::GlobalContext::GetSignal;

// These questions go to the client directly, while `ConnectionState` returns the value that the
// last handled signal left. The two can differ for a moment.
bool IConnectionModel::IsConnected() const { return GetRoomClient().IsConnectedAndReady(); }
bool IConnectionModel::IsConnecting() const { return GetRoomClient().IsConnecting(); }
bool IConnectionModel::InLobby() const { return GetRoomClient().IsInLobby(); }
bool IConnectionModel::InRoom() const { return GetRoomClient().IsInRoom(); }

namespace {

// Formats the text first and then passes it on as an argument, so braces in the finished text
// aren't taken for placeholders.
template<class... A> void PhotonLog(std::string_view format, const A&... arguments) {
    const auto time = static_cast<float>(engine::The<engine::Clock>().GameTime());
    engine::Log::Message("[Photon][{0}] {1}", time, engine::Format(format, arguments...));
}

// Receives events from the client and holds no state. The connection state belongs to the model,
// which hears of events only through signals.
class PhotonCallbackComponent : public core::IService, public sdk::IRoomListener {
    void OnConnected() override { PhotonLog("Connected to photon"); }
    // Only logged: the model waits for the lobby or a room before it changes its state.
    void OnConnectedToMaster() override { PhotonLog("Connected to master"); }
    // A failed attempt to connect and the failure of a connection have separate signals, so
    // listeners can react differently. Neither is bound to the model here.
    void OnFailedToConnect(sdk::EDisconnectCause cause) override {
        PhotonLog("Failed to connect to photon: {0}", cause);
        GetSignal<ConnectToPhotonFailedSignal>().Dispatch(cause);
    }
    void OnConnectionFail(sdk::EDisconnectCause cause) override {
        PhotonLog("Connection failed: {0}", cause);
        GetSignal<ConnectionFailedSignal>().Dispatch(cause);
    }
    void OnDisconnected() override { Announce<DisconnectedFromPhotonSignal>("Disconnected to photon"); }
    void OnJoinedLobby() override { Announce<JoinedLobbySignal>("Joined lobby"); }
    void OnLeftLobby() override { Announce<LeftLobbySignal>("Left lobby"); }
    void OnCreatedRoom() override { Announce<RoomCreatedSignal>("Created room"); }
    void OnJoinedRoom() override {
        // The room can be null, in which case the log shows an empty name and the signal is still
        // sent.
        const sdk::Room* const room = GetRoomClient().CurrentRoom();
        Announce<JoinedRoomSignal>("Joined room: " + (room ? room->name : ""));
    }
    void OnLeftRoom() override { Announce<LeftRoomSignal>("Left room"); }
    // Passes on the code alone; the message of the failure is neither logged nor sent.
    void OnCreateRoomFailed(const sdk::RoomFailure& failure) override {
        Announce<RoomCreationFailedSignal>("Creating room failed", failure.code);
    }
    // Has its own signal, apart from `OnJoinRoomFailed`, so that a listener can tell a failed
    // random search from a failed join of a certain room.
    void OnRandomJoinFailed(const sdk::RoomFailure& failure) override {
        PhotonLog("Joining random room failed: {0} -> {1}", failure.code, failure.message);
        GetSignal<RandomRoomJoinFailedSignal>().Dispatch(failure.code);
    }
    void OnJoinRoomFailed(const sdk::RoomFailure& failure) override {
        GetSignal<RoomJoinFailedSignal>().Dispatch(failure.code);
    }
    void OnPlayerConnected(const sdk::RoomPlayer& player) override {
        Announce<PhotonPlayerConnectedSignal>("Player connected: " + player.nickName, player);
    }
    void OnPlayerDisconnected(const sdk::RoomPlayer& player) override {
        Announce<PhotonPlayerDisconnectedSignal>("Player disconnected: " + player.nickName, player);
    }
    // Only logged, so no part of the game learns of the switch through a signal from here.
    void OnMasterClientSwitched(const sdk::RoomPlayer& player) override {
        PhotonLog("Master client switched to: {0}", player.nickName);
    }
    void OnRoomPropertiesChanged(const sdk::Properties& changed) override {
        Announce<CustomRoomPropertiesUpdatedSignal>("Custom room properties updated", changed);
    }
    void OnPlayerPropertiesChanged(const sdk::RoomPlayer& player, const sdk::Properties& changed) override {
        Announce<CustomPlayerPropertiesUpdatedSignal>("Custom player properties updated: " + player.nickName, player,
                                                      changed);
    }

    // Logs before it dispatches, so that the event stands in the log ahead of whatever its
    // listeners write. The message goes in as an argument because it may contain a player's name,
    // whose braces must not act as placeholders.
    template<class Signal, class... A> static void Announce(const std::string& message, const A&... arguments) {
        PhotonLog("{0}", message);
        GetSignal<Signal>().Dispatch(arguments...);
    }
};

class ConnectionModel : public IConnectionModel {
public:
    EConnectionState ConnectionState() const override { return state; }

    // The state is set before the signal goes out, so listeners that ask the model already get the
    // new value. The signal is also sent when the state stays the same.
    void Enter(EConnectionState newState) {
        state = newState;
        GetSignal<ConnectionStateUpdatedSignal>().Dispatch(state);
    }
    // Serves both leaving a room and losing the connection, and asks the client which it was.
    void Leave() {
        if (!GetRoomClient().IsConnected()) return Enter(EConnectionState::NotConnected);
        // Still connected but not in the lobby, for example between a room and the lobby, the old
        // state stays. After a room that is `Room`, until `JoinedLobbySignal` changes it to
        // `Lobby`.
        Enter(InLobby() ? EConnectionState::Lobby : state);
    }
    // Only starts the connection, hence const. The state changes later, when the client reports
    // that it has joined the lobby.
    void ConnectToLobby() const {
        // Keeps repeated requests from starting a second attempt while one is running.
        if (InLobby() || IsConnecting()) return;
        // Has to be set before connecting: with it the client enters the lobby by itself once it
        // reaches the master server.
        GetRoomClient().settings.autoJoinLobby = true;
        // Photon keeps players with different version strings apart, so they don't meet in rooms.
        GetRoomClient().Connect(app::GameVersion::PhotonVersion());
    }

private:
    EConnectionState state = EConnectionState::NotConnected;
};

}

void PhotonCallbacksConfig::Bind(core::ContextBinder& binder) {
    // The handlers below capture the shared pointer, so the model lives as long as any of them
    // does.
    const auto model = std::make_shared<ConnectionModel>();
    binder.BindModel<IConnectionModel>(model);
    core::BindSignal<JoinedLobbySignal>(binder, [model] { model->Enter(EConnectionState::Lobby); });
    core::BindSignal<JoinedRoomSignal>(binder, [model] { model->Enter(EConnectionState::Room); });
    core::BindSignal<LeftRoomSignal>(binder, [model] { model->Leave(); });
    // Sent without a `LeftRoomSignal` before it.
    core::BindSignal<DisconnectedFromPhotonSignal>(binder, [model] { model->Leave(); });
    core::BindSignal<ConnectToLobbySignal>(binder, [model] { model->ConnectToLobby(); });
    const auto callbacks = std::make_shared<PhotonCallbackComponent>();
    // The client gets a plain reference and no share in the ownership. The binding as a service
    // below keeps the listener alive after this function returns.
    GetRoomClient().AddListener(*callbacks);
    binder.BindService(callbacks);
}

}
