#pragma once

#include "app/context/vellmora_game_context.h"
#include "app/services/papertrail_logger.h"

namespace quintara::app {

// What the game always has, whichever scene is shown: the services, models and commands that its table lists, and then
// the authored configurations.
class CoreContextDefinition : public core::GameContextDefinition {
public:
    static void Describe(engine::Description<CoreContextDefinition>& d);

    core::AConfigDefinition* databaseConfig = nullptr;
    core::AConfigDefinition* localizationConfig = nullptr;

protected:
    core::ConfigEntries GetConfigs() const override;
};

// Where the log lines of players go whom we follow. Without a host they stay on the device.
class LogReceiverConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<LogReceiverConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    std::string host;
    int port = PapertrailLogger::defaultPort;
};

class LoadingScreenContextComponent : public VellmoraGameContext {
public:
    static void Describe(engine::Description<LoadingScreenContextComponent>& d) { d.Base<VellmoraGameContext>(); }

protected:
    void OnContextInstalled() override;
};

}
