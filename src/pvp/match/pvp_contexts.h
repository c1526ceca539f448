#pragma once

#include "core/messaging/scene_context.h"

// The real-time match as configuration entries, for scenes without game modules. The game's modes use
// `PhotonMatchGameModule` instead; with both, every handshake would be sent twice.
namespace quintara::pvp {

class PvPMatchCoreConfig : public core::IConfigEntry {
public:
    void Bind(core::ContextBinder&) override {}
};

class PvPMatchPhotonConfig : public core::IConfigEntry {
public:
    void Bind(core::ContextBinder& binder) override;
};

class PvPMatchContextComponent : public engine::WithoutFields<PvPMatchContextComponent, core::GameContextComponent> {
protected:
    core::ConfigEntries GetConfigs() override { return {std::make_shared<PvPMatchCoreConfig>()}; }
};

class MultiplayerMatchContext : public core::GameContext {
public:
    static constexpr char ContextName[] = "MultiplayerMatchContext";
    MultiplayerMatchContext() : GameContext(ContextName) {}

protected:
    core::ConfigEntries GetDefaultConfigs() override { return {std::make_shared<PvPMatchCoreConfig>()}; }
};

}
