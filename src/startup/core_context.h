#pragma once

#include "app/context/vellmora_game_context.h"
#include "app/services/papertrail_logger.h"

namespace quintara::startup {

// The context that exists in every scene: the services, models and commands in its table, followed by the authored
// configurations.
class CoreContextDefinition : public core::GameContextDefinition {
public:
    static void Describe(engine::Description<CoreContextDefinition>& d);

    core::AConfigDefinition* databaseConfig = nullptr;
    core::AConfigDefinition* localizationConfig = nullptr;

protected:
    core::ConfigEntries GetConfigs() const override;
};

// The server that receives the log lines of observed players. Without a host they stay on the device.
class LogReceiverConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<LogReceiverConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    std::string host;
    int port = app::PapertrailLogger::defaultPort;
};

class LoadingScreenContextComponent : public app::VellmoraGameContext {
public:
    static void Describe(engine::Description<LoadingScreenContextComponent>& d) { d.Base<app::VellmoraGameContext>(); }

protected:
    void OnContextInstalled() override;
};

}
