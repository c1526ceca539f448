#include "pvp/match/match_rpc_handler.h"

#include "backend/links.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/engine/handshake_model.h"
#include "match/engine/match_service.h"
#include "match/players/match_emotes.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using core::GlobalContext::GetSignal;

// A device is at most one turn ahead of the other, so only its last two handshakes can be missing there.
constexpr std::size_t repeatedHandshakes = 3;

MatchRpcHandler::MatchRpcHandler() { GetRoomClient().AddListener(*this); }

void MatchRpcHandler::ListenIfBound() {
    if (!core::GlobalContext::Services().HasBinding<MatchRpcHandler>()) return;
    MatchRpcHandler* const handler = core::GlobalContext::GetService<MatchRpcHandler>().Get();
    GetRoomClient().ListenToCalls(handshakeViewId, engine::Bind<&MatchRpcHandler::TransmitHandshakeRPC>(handler));
    GetRoomClient().ListenToCalls(emoteViewId, engine::Bind<&MatchRpcHandler::StartEmoteRPC>(handler));
}

void MatchRpcHandler::TransmitHandshake(const match::TurnHandshakeVO& handshake) {
    lastHandshakes.push_back(engine::The<sdk::CustomTypes>().Pack(handshake));
    if (lastHandshakes.size() > repeatedHandshakes) lastHandshakes.pop_front();
    GetRoomClient().Call(handshakeViewId, handshakeMethod, {lastHandshakes.back()});
}

// After a rejoin, repeats the last handshakes: they may have been lost with the connection, and the peer waits for
// them.
void MatchRpcHandler::OnJoinedRoom() {
    if (!core::GlobalContext::GetService<match::MatchService>()->IsPvPMatch()) return;
    for (const auto& handshake : lastHandshakes) GetRoomClient().Call(handshakeViewId, handshakeMethod, {handshake});
}

void MatchRpcHandler::TransmitHandshakeRPC(const sdk::RoomCall& call) {
    std::optional<match::TurnHandshakeVO> handshake;
    if (call.method == handshakeMethod && call.arguments.size() == 1) {
        handshake = engine::The<sdk::CustomTypes>().Unpack<match::TurnHandshakeVO>(call.arguments[0]);
    }
    if (!handshake || handshake->matchPlayerId != call.sender) {
        return core::Logger<MatchRpcHandler>().LogWarning("Dropped a broken or forged handshake of player {0}",
                                                          call.sender);
    }
    GetSignal<match::TurnHandshakeReceivedSignal>().Dispatch(*handshake);
}

// After a rejoin, the room repeats all calls. The third argument is a serial number by which receivers ignore repeated
// emotes.
void MatchRpcHandler::TransmitEmote(int matchPlayerId, int emoteId) {
    GetRoomClient().Call(emoteViewId, emoteMethod, {matchPlayerId, emoteId, ++sentEmotes});
}

void MatchRpcHandler::StartEmoteRPC(const sdk::RoomCall& call) {
    const auto isNumber = [](const sdk::AnyValue& value) { return std::holds_alternative<int>(value); };
    const auto& arguments = call.arguments;
    if (call.method != emoteMethod || arguments.size() != 3 || !std::ranges::all_of(arguments, isNumber)) return;
    const int serial = std::get<int>(arguments[2]);
    if (serial <= receivedEmotes[call.sender]) return;
    receivedEmotes[call.sender] = serial;
    GetSignal<match::MatchEmoteReceivedSignal>().Dispatch(call.sender, std::get<int>(arguments[0]),
                                                          std::get<int>(arguments[1]));
}

}
