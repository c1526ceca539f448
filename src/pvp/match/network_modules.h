#pragma once

#include <memory>

#include "match/modes/game_mode.h"

namespace quintara::pvp {

class IMatchmakingController;

// Connects a match to its room: it binds the turn handshakes and, if there is a connection, the `MatchService`.
class PhotonMatchGameModule : public engine::WithoutFields<PhotonMatchGameModule, match::AGameModuleDefinition> {
public:
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const match::GameMode& gameMode) const override;
};

// Is added to a game mode to refer to the controller that found the match.
class MatchMakingSettingsModule : public match::IGameModule {
public:
    explicit MatchMakingSettingsModule(std::weak_ptr<IMatchmakingController> controller)
        : controller(std::move(controller)) {}

    std::weak_ptr<IMatchmakingController> controller;  // weak, because the controller holds the mode
};

bool IsOfflineMode(const match::GameMode& gameMode);
bool CanPlayOffline(const match::GameMode& gameMode);

// A copy of the mode for a match without a connection: it records no replay, and requests the offline reward.
std::shared_ptr<const match::GameMode> BuildOfflineGameMode(const std::shared_ptr<const match::GameMode>& gameMode);

}
