#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "core/messaging/command.h"
#include "core/messaging/global_context.h"
#include "core/messaging/registry.h"

namespace quintara::core {

// What a configuration entry binds with, and what remembers it for the end of the context.
//
//     void ShopConfig::Bind(ContextBinder& binder) {
//         auto model = std::make_shared<ShopModel>();
//         binder.BindModel<IShopModel>(model);
//         binder.BindService<ShopService>(std::make_shared<ShopService>(model));
//         binder.BindCommand<BuyPackageSignal>(std::make_shared<BuyPackageCommand>(model));
//     }
class ContextBinder {
public:
    ContextBinder(Registry<IModel>& models, Registry<IService>& services) : models(models), services(services) {}

    template<class T> void BindModel(std::shared_ptr<T> model) {
        Record(modelBindings, engine::TypeKey::Of<T>());
        models.Bind<T>(std::move(model));
    }
    template<class T> void BindService(std::shared_ptr<T> service) {
        Record(serviceBindings, engine::TypeKey::Of<T>());
        services.Bind<T>(std::move(service));
    }
    template<class Signal, class Command> void BindCommand(std::shared_ptr<Command> command) {
        signalBinder.BindCommand(GlobalContext::GetSignal<Signal>(), std::move(command));
    }
    template<class Signal, class Command> void BindParameterlessCommand(std::shared_ptr<Command> command) {
        signalBinder.BindParameterlessCommand(GlobalContext::GetSignal<Signal>(), std::move(command));
    }
    SignalBinder& GetSignalBinder() { return signalBinder; }

    // Takes back commands, then models, then services. Goes through to the end, then reports the first error.
    void Unbind();

private:
    static void Record(std::vector<engine::TypeKey>& keys, engine::TypeKey key);

    Registry<IModel>& models;
    Registry<IService>& services;
    std::vector<engine::TypeKey> modelBindings;
    std::vector<engine::TypeKey> serviceBindings;
    SignalBinder signalBinder;
};

class ContextAlreadyStartedException : public engine::Error {
public:
    using engine::Error::Error;
};

// A named list of configuration entries. GlobalContext::InstallContext binds them in order.
class GameContext {
public:
    explicit GameContext(std::string uniqueContextName, ConfigEntries configs = {});
    virtual ~GameContext() = default;

    const std::string& Name() const { return name; }
    bool IsActive() const { return isActive; }

    // Adds entries; too late once the context has been installed.
    void Configure(ConfigEntries newConfigs);
    void Configure(std::shared_ptr<IConfigEntry> newConfig) { Configure(ConfigEntries{std::move(newConfig)}); }

    void InstallContext(ContextBinder& binder);

protected:
    virtual void OnContextInstalled() {}
    virtual ConfigEntries GetDefaultConfigs() { return {}; }  // bound before the others

private:
    std::string name;
    bool isActive = false;
    ConfigEntries configs;
};

}
