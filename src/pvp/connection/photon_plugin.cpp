/*
 * Stands between the room client and the game's listeners. PhotonGameObject registers itself with
 * the client, logs what arrives and passes most notifications on through FanOut, which walks a
 * snapshot of the listener list. Events take a longer path: OnEvent checks the sender, opens the
 * envelope and only then fans out, while RaiseEvent seals content on the way out. PhotonPlugin
 * owns that object and writes the client's settings, and the config entries bind the plugin and
 * register the record types.
 */
#include "pvp/connection/photon_plugin.h"

#include <algorithm>

#include "app/services/remote_config.h"
#include "backend/shared/room_events.h"
#include "backend/transport.h"
#include "core/logging/log_manager.h"
#include "core/messaging/game_context.h"
#include "match/engine/turn_handshake.h"
#include "match/modes/match_configuration_model.h"
#include "player/match_profiles.h"
#include "pvp/spell_photon_vo.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using L = IPhotonListener;

// Built anew for each event, so sealing and opening use the key that GetServerKeys gives at that
// moment.
static backend::EventEnvelope Envelope() { return backend::EventEnvelope(backend::GetServerKeys().roomEvents); }

// Codes that OnEvent accepts from the plugin alone. A new plugin answer belongs in this list, or
// the same code sent by a player would reach the listeners.
static bool IsPluginAnswer(std::uint8_t code) {
    using namespace backend::RoomEvents;
    constexpr std::uint8_t answers[] = {decks, finishMatch, replaceWithBot, matchData, matchId, nobodyCame, error};
    return std::ranges::count(answers, code) > 0;
}

PhotonGameObject& PhotonGameObject::Instance() { return core::GlobalContext::GetService<PhotonPlugin>()->GameObject(); }

PhotonGameObject::PhotonGameObject() : listeners(std::make_shared<Listeners>()) { GetRoomClient().AddListener(*this); }

// Works on a copy, because a FanOut further up the stack may still be walking the current list.
// Entries whose listener has been destroyed are dropped here, so the list doesn't grow with dead
// references.
void PhotonGameObject::AddListener(IPhotonListener& listener) {
    auto changed = *listeners;
    std::erase_if(changed, [](const auto& other) { return !other; });
    changed.emplace_back(&listener);
    listeners = std::make_shared<Listeners>(std::move(changed));
}

// Takes out one entry, so a listener added twice is still called once afterwards. A FanOut already
// under way keeps its old list and can still call the removed listener, if that is alive.
void PhotonGameObject::RemoveListener(IPhotonListener& listener) {
    auto changed = *listeners;
    const auto found = std::ranges::find(changed, &listener, [](const auto& other) { return other.Get(); });
    if (found == changed.end()) return;
    changed.erase(found);
    listeners = std::make_shared<Listeners>(std::move(changed));
}

void PhotonGameObject::RaiseEvent(std::uint8_t code, const EventContent& content, sdk::RaiseEventOptions options) {
    GetRoomClient().RaiseEvent(code, Envelope().Seal(content), std::move(options));
}

template<auto notification, class... A> void PhotonGameObject::FanOut(const A&... arguments) {
    constexpr std::string_view name = engine::detail::MethodName<notification>();
    // Events are left out because OnEvent has already logged them with their code.
    if constexpr (name != "OnPhotonEvent") core::Logger<PhotonGameObject>().LogInfo(name);
    // Shares ownership of the list, which a listener may replace by adding or removing one during
    // the loop.
    const auto called = listeners;
    for (const auto& listener : *called) {
        // The try block is inside the loop, so a listener that throws doesn't keep the later ones
        // from being called.
        try {
            // The reference is tested right before the call, since an earlier listener may have
            // destroyed this one.
            if (listener) (listener.Get()->*notification)(arguments...);
        } catch (const std::exception& exception) {
            core::Logger<PhotonGameObject>().LogException(name, exception);
        }
    }
}

// The analyzer is restarted before the listeners run, and OnDisconnected stops it before they hear
// of the end.
void PhotonGameObject::OnConnected() {
    analyzer.Reset();
    analyzer.Start();
    FanOut<&L::OnConnectedToPhoton>();
}

void PhotonGameObject::OnDisconnected() {
    analyzer.Stop();
    FanOut<&L::OnDisconnectedFromPhoton>();
}

void PhotonGameObject::OnConnectedToMaster() { FanOut<&L::OnConnectedToMaster>(); }
void PhotonGameObject::OnFailedToConnect(sdk::EDisconnectCause cause) { FanOut<&L::OnFailedToConnectToPhoton>(cause); }
void PhotonGameObject::OnConnectionFail(sdk::EDisconnectCause cause) { FanOut<&L::OnConnectionFail>(cause); }
void PhotonGameObject::OnCreatedRoom() { FanOut<&L::OnCreatedRoom>(); }
void PhotonGameObject::OnJoinedRoom() { FanOut<&L::OnJoinedRoom>(); }
void PhotonGameObject::OnLeftRoom() { FanOut<&L::OnLeftRoom>(); }
void PhotonGameObject::OnCreateRoomFailed(const sdk::RoomFailure& why) { FanOut<&L::OnPhotonCreateRoomFailed>(why); }
void PhotonGameObject::OnRandomJoinFailed(const sdk::RoomFailure& why) { FanOut<&L::OnPhotonRandomJoinFailed>(why); }
void PhotonGameObject::OnJoinRoomFailed(const sdk::RoomFailure& why) { FanOut<&L::OnPhotonJoinRoomFailed>(why); }
void PhotonGameObject::OnPlayerConnected(const sdk::RoomPlayer& who) { FanOut<&L::OnPhotonPlayerConnected>(who); }
void PhotonGameObject::OnPlayerDisconnected(const sdk::RoomPlayer& who) { FanOut<&L::OnPhotonPlayerDisconnected>(who); }
void PhotonGameObject::OnMasterClientSwitched(const sdk::RoomPlayer& who) { FanOut<&L::OnMasterClientSwitched>(who); }

static void LogNotification(std::string_view name) { core::Logger<PhotonGameObject>().LogInfo(name); }
void PhotonGameObject::OnJoinedLobby() { LogNotification("OnJoinedLobby"); }
void PhotonGameObject::OnLeftLobby() { LogNotification("OnLeftLobby"); }
void PhotonGameObject::OnRoomPropertiesChanged(const sdk::Properties&) { LogNotification("OnRoomPropertiesChanged"); }
void PhotonGameObject::OnPlayerPropertiesChanged(const sdk::RoomPlayer&, const sdk::Properties&) {
    LogNotification("OnPlayerPropertiesChanged");
}

void PhotonGameObject::OnEvent(const sdk::RoomEvent& event) {
    auto& logger = core::Logger<PhotonGameObject>();
    const int code = event.code;
    logger.LogInfo("OnPhotonEvent: {0}", code);
    // Checked before decryption, so a player's event with a plugin code is dropped even if its
    // envelope would open.
    if (IsPluginAnswer(event.code) && event.sender != sdk::pluginActor) {
        return logger.LogWarning("Dropped event {0} of player {1}: only the plugin sends it", code, event.sender);
    }
    EventContent content;
    try {
        content = Envelope().Open(event.content);
    } catch (const engine::DataError& error) {
        // Content that can't be opened costs only this event; the error doesn't travel back into
        // the room client.
        return logger.LogWarning("Dropped event {0} of actor {1}: {2}", code, event.sender, error.what());
    }
    FanOut<&L::OnPhotonEvent>(event.code, content, event.sender);
    if (event.code != backend::RoomEvents::matchId) return;
    // Sent after the listeners have had the event. Content that is not text gives an empty match
    // id.
    core::GlobalContext::GetSignal<match::SetMatchIdSignal>().Dispatch(TextOf(content) ? *TextOf(content) : "");
}

// These settings hold until UpdateConfig, which replaces the protocol but leaves the background
// timeout as it is.
PhotonPlugin::PhotonPlugin() {
    GetRoomClient().settings = {.protocol = sdk::EConnectionProtocol::Tcp, .backgroundTimeout = 10};
}

void PhotonPlugin::UpdateConfig(const app::PhotonConfig& config) {
    using enum sdk::EClientLogLevel;
    using Network = sdk::ENetworkLogLevel;
    // Indexed by `core::EBrendixLogType`.
    constexpr std::pair<sdk::EClientLogLevel, Network> levels[] = {{Full, Network::All},
                                                                   {Informational, Network::Info},
                                                                   {Informational, Network::Warning},
                                                                   {ErrorsOnly, Network::Error},
                                                                   {ErrorsOnly, Network::Off}};
    sdk::RoomClientSettings& settings = GetRoomClient().settings;
    settings.protocol = static_cast<sdk::EConnectionProtocol>(config.protocol);
    // A level outside the table keeps the current log settings. With five entries, 2 gives
    // Informational and Warning, while 5 or -1 changes nothing.
    if (config.logLevel >= 0 && config.logLevel < std::ssize(levels)) {
        std::tie(settings.logLevel, settings.networkLogging) = levels[config.logLevel];
    }
    core::Logger<PhotonPlugin>().LogInfo("Setting Photon Protocol to {0}", settings.protocol);
}

void PhotonPluginConfig::Bind(core::ContextBinder& binder) { binder.BindService(std::make_shared<PhotonPlugin>()); }

void PhotonSerializerConfig::Bind(core::ContextBinder&) {
    auto& types = engine::The<sdk::CustomTypes>();
    types.Register<SpellPhotonVO>(1);
    types.Register<player::PhotonPlayerProfile>(2);
    types.Register<match::PlayerId>(3);
    types.Register<match::TurnHandshakeVO>(4);
    // Codes 5 to 9 are used in social/chat/chat_records.cpp.
}

}
