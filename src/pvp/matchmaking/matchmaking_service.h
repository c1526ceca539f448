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
    // The room of a ranked match for the local player's active hero, without a time budget.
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

// Nothing raises these two: a lobby sends no list of its rooms. The signals that follow the room client stand in
// pvp/connection/connection_state.h.
class RoomListUpdatedSignal : public engine::Signal<> {};
class MatchmakingStateUpdatedSignal : public engine::Signal<EMatchmakingStates> {};

}
