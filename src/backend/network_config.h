#pragma once

#include <memory>
#include <string>

#include "backend/connection.h"
#include "backend/connection_info.h"
#include "core/messaging/game_context.h"
#include "core/messaging/scene_context.h"

namespace quintara::backend {

// The authored settings of a connection. The functions of this base class return null.
class AAssetConnectionProvider : public engine::Asset {
public:
    static void Describe(engine::Description<AAssetConnectionProvider>& d);

    virtual std::shared_ptr<IBackendConnetion> RequestConnection() const { return nullptr; }
    virtual std::shared_ptr<AwsConnectionInfo> GetAwsConnectionInfo() const { return nullptr; }
};

// Connects to the current world's server (see transport.h).
class BestHttpAwsConnectionProvider : public AAssetConnectionProvider {
public:
    static void Describe(engine::Description<BestHttpAwsConnectionProvider>& d);

    std::shared_ptr<IBackendConnetion> RequestConnection() const override;
    std::shared_ptr<AwsConnectionInfo> GetAwsConnectionInfo() const override;

private:
    float connectionTimeout = 2, requestTimeout = 10;
    int retryCount = 3;
};

// Settings for a DevOfflineBackendConnection. It does not make the connection: a developer binds that by hand.
class DevConnectionProvider : public AAssetConnectionProvider {
public:
    static void Describe(engine::Description<DevConnectionProvider>& d);

    float connectionDelay = 3, requestDelay = 0.5f;
    bool failConnection = false;
};

// Binds the connection, and sends failed requests to the error service.
class NetworkConfigDefinition : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<NetworkConfigDefinition>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    const AAssetConnectionProvider* liveConnectionProvider = nullptr;
};

// Binds a service to an existing context, so that it ends with that context.
template<class Service> class BindServiceCommand : public core::ICommand<std::shared_ptr<Service>, std::string> {
public:
    void Execute(const std::shared_ptr<Service>& service, const std::string& contextName) override {
        core::ContextBinder* const binder = core::GlobalContext::GetContextBinder(contextName);
        if (!binder) throw engine::Error("There is no context '" + contextName + "'");
        binder->BindService<Service>(service);
    }
};

}
