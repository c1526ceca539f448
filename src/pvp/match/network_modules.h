#pragma once

#include <memory>

#include "match/modes/game_mode.h"

namespace quintara::pvp {

class IMatchmakingController;

// Connects a match to its room: the turn handshakes and, for a match that has a connection, the MatchService.
class PhotonMatchGameModule : public engine::WithoutFields<PhotonMatchGameModule, match::AGameModuleDefinition> {
public:
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const match::GameMode& gameMode) const override;
};

// Travels with a mode, and names the controller that has found its match.
class MatchMakingSettingsModule : public match::IGameModule {
public:
    explicit MatchMakingSettingsModule(std::weak_ptr<IMatchmakingController> controller)
        : controller(std::move(controller)) {}

    std::weak_ptr<IMatchmakingController> controller;  // weak, because the controller holds the mode
};

bool IsOfflineMode(const match::GameMode& gameMode);
bool IsOfflinePlayAllowed(const match::GameMode& gameMode);  // by the mode, and by the local user's tickets

// The same mode for a match without a connection: it records no replay, and asks for the offline reward.
std::shared_ptr<const match::GameMode> BuildOfflineGameMode(const std::shared_ptr<const match::GameMode>& gameMode);

}
