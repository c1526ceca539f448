#pragma once

#include <memory>
#include <vector>

#include "backend/links.h"
#include "core/messaging/binding.h"
#include "engine/description.h"
#include "engine/ref.h"
#include "pvp/connection/connection_analyzer.h"
#include "pvp/connection/photon_listener.h"

namespace quintara::app {
struct PhotonConfig;
}

// The game's single connection to the room server. Queries and room operations use `backend::GetRoomClient()`. Events
// and notifications go through `PhotonGameObject`, which encrypts and decrypts the events.
namespace quintara::pvp {

class PhotonGameObject : private sdk::IRoomListener {
public:
    static PhotonGameObject& Instance();  // the one of the bound `PhotonPlugin`
    PhotonGameObject();

    // A notification reaches the listeners that were added before it began. A listener that is added twice is called
    // twice.
    void AddListener(IPhotonListener& listener);
    void RemoveListener(IPhotonListener& listener);

    // Sends an event reliably. If the client can't send it, it is dropped without an error.
    void RaiseEvent(std::uint8_t code, const EventContent& content,
                    sdk::RaiseEventOptions options = {.receivers = sdk::EReceiverGroup::All});

    int viewId = 0;  // set by the connect task; unused by remote calls

private:
    using Listeners = std::vector<engine::Ref<IPhotonListener>>;

    void OnConnected() override;
    void OnConnectedToMaster() override;
    void OnFailedToConnect(sdk::EDisconnectCause cause) override;
    void OnConnectionFail(sdk::EDisconnectCause cause) override;
    void OnDisconnected() override;
    void OnCreatedRoom() override;
    void OnJoinedRoom() override;
    void OnLeftRoom() override;
    void OnCreateRoomFailed(const sdk::RoomFailure& failure) override;
    void OnRandomJoinFailed(const sdk::RoomFailure& failure) override;
    void OnJoinRoomFailed(const sdk::RoomFailure& failure) override;
    void OnPlayerConnected(const sdk::RoomPlayer& player) override;
    void OnPlayerDisconnected(const sdk::RoomPlayer& player) override;
    void OnMasterClientSwitched(const sdk::RoomPlayer& player) override;
    void OnEvent(const sdk::RoomEvent& event) override;
    void OnJoinedLobby() override;  // this one and the next three only write to the log
    void OnLeftLobby() override;
    void OnRoomPropertiesChanged(const sdk::Properties& changed) override;
    void OnPlayerPropertiesChanged(const sdk::RoomPlayer& player, const sdk::Properties& changed) override;

    template<auto notification, class... A> void FanOut(const A&... arguments);

    std::shared_ptr<const Listeners> listeners;  // replaced on each change, so that `FanOut` needs no copy
    PhotonConnectionAnalyzer analyzer;
};

class PhotonPlugin : public core::IService {
public:
    PhotonPlugin();

    PhotonGameObject& GameObject() { return gameObject; }
    void UpdateConfig(const app::PhotonConfig& config);

private:
    PhotonGameObject gameObject;
};

class PhotonPluginConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<PhotonPluginConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

// Registers the codes of the game's binary records in `sdk::CustomTypes`.
class PhotonSerializerConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<PhotonSerializerConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
