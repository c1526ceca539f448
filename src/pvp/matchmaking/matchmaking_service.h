#pragma once

#include <memory>
#include <string>

#include "app/context/vellmora_game_context.h"
#include "core/messaging/game_context.h"

namespace quintara::match {
class GameMode;
}

namespace quintara::pvp {

class ArenaMatchRoomInfo;

class MatchmakingService : public core::IService {
public:
    std::string GetPlayerName() const;
    int GetLocalPlayerElo() const;
    // Describes the room of a ranked match for the local player's active hero. The time limit is not set yet.
    std::shared_ptr<ArenaMatchRoomInfo> CreateRoomInfo(const match::GameMode& gameMode) const;
};

class MatchmakingConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<MatchmakingConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

// The context of the scene "Matchmaking".
class MatchmakingContextComponent
    : public engine::WithoutFields<MatchmakingContextComponent, app::VellmoraGameContext> {
protected:
    core::ConfigEntries GetConfigs() override { return {std::make_shared<MatchmakingConfig>()}; }
};

enum class EMatchmakingStates {
    Disconnected,
    Connecting,
    ConnectedToMaster,
    Lobby,
    TryToJoinRandomRoom,
    CreatingRoom,
    MasterOfRoom,
    ClientOfRoom,
    MatchStarted
};

// These two are never sent, because a lobby has no list of rooms. Signals of the room client are in
// pvp/connection/connection_state.h.
class RoomListUpdatedSignal : public engine::Signal<> {};
class MatchmakingStateUpdatedSignal : public engine::Signal<EMatchmakingStates> {};

}
