#pragma once

#include <string>
#include <vector>

#include "core/messaging/game_context.h"
#include "engine/assets.h"
#include "engine/component.h"

namespace quintara::core {

// Installs a context when its scene begins, and uninstalls it when that scene is unloaded.
class GameContextComponent : public engine::Component {
public:
    static void Describe(engine::Description<GameContextComponent>& d);
    void UninstallContext();

protected:
    virtual void OnBeforeInstallContext() {}
    virtual void OnContextInstalled() {}        // also when a context of that name was there already
    virtual void OnBeforeUninstallContext() {}  // also when the scene is unloaded and this component destroyed
    virtual ConfigEntries GetConfigs() { return {}; }

    void OnCreated() override;

private:
    void UninstallOnSceneUnload();

    bool crossScene = false;  // then it stays installed
    std::string contextName;
};

// Configuration entries on scene objects and in authored files. core::Unowned makes entries of them.
class AConfigComponent : public engine::Component, public IConfigEntry {
public:
    static void Describe(engine::Description<AConfigComponent>& d) { d.Base<Component>(); }
};
class AConfigDefinition : public engine::Asset, public IConfigEntry {
public:
    static void Describe(engine::Description<AConfigDefinition>& d) { d.Base<Asset>(); }
};

// An authored context: the entries that its class makes, then the authored ones.
class GameContextDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<GameContextDefinition>& d);

    const std::string& ContextName() const { return contextName; }
    GameContext CreateContext() const;

protected:
    void OnLoaded() override;
    virtual ConfigEntries GetConfigs() const { return {}; }

private:
    std::string contextName;
    std::vector<AConfigDefinition*> configs;
};

}
