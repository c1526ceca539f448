#include "core/messaging/global_context.h"

#include <algorithm>
#include <exception>

#include "core/messaging/game_context.h"

namespace quintara::core::GlobalContext {

namespace {

struct Installed {
    std::string name;
    std::unique_ptr<ContextBinder> binder;
};

struct State {
    static constexpr bool isFirstInWorld = true;

    ~State() {  // while the registries can still be asked
        while (!contexts.empty()) {
            try {
                UninstallContext(contexts.back().name);
            } catch (const std::exception& exception) {
                engine::Log::Exception(exception, "GlobalContext");
            }
        }
    }

    const SignalRegistry& signals = engine::The<SignalRegistry>();  // outlives the commands that are bound to them
    engine::CallbackList<std::string> installed, beforeUninstall, uninstalled;
    std::vector<Installed> contexts;
    Registry<IModel> models;
    Registry<IService> services;
};

State& The() { return engine::The<State>(); }

auto Find(const std::string& name) {
    auto& contexts = The().contexts;
    return std::find_if(contexts.begin(), contexts.end(), [&](const auto& each) { return each.name == name; });
}

}

Registry<IModel>& Models() { return The().models; }
Registry<IService>& Services() { return The().services; }
engine::CallbackList<std::string>& OnContextInstalled() { return The().installed; }
engine::CallbackList<std::string>& OnBeforeUninstallContext() { return The().beforeUninstall; }
engine::CallbackList<std::string>& OnContextUninstalled() { return The().uninstalled; }

bool InstallContext(GameContext& context) {
    if (IsContextInstalled(context.Name())) return false;
    State& state = The();
    auto binder = std::make_unique<ContextBinder>(state.models, state.services);
    try {
        context.InstallContext(*binder);
    } catch (...) {
        const auto error = std::current_exception();
        try {
            binder->Unbind();
        } catch (const std::exception& second) {
            engine::Log::Exception(second, context.Name());
        }
        std::rethrow_exception(error);
    }
    state.contexts.push_back({context.Name(), std::move(binder)});
    state.installed(context.Name());
    return true;
}

bool UninstallContext(const std::string& contextName) {
    if (!IsContextInstalled(contextName)) return false;
    State& state = The();
    const std::string name = contextName;  // the caller's text may go with the context
    state.beforeUninstall(name);
    const auto context = Find(name);
    if (context == state.contexts.end()) return true;  // a handler has done it
    std::exception_ptr error;
    try {
        context->binder->Unbind();
    } catch (...) {
        error = std::current_exception();
    }
    state.contexts.erase(Find(name));
    state.uninstalled(name);
    if (error) std::rethrow_exception(error);
    return true;
}

bool IsContextInstalled(const std::string& contextName) { return Find(contextName) != The().contexts.end(); }

std::vector<std::string> InstalledContexts() {
    std::vector<std::string> names;
    for (const auto& context : The().contexts) names.push_back(context.name);
    return names;
}

ContextBinder* GetContextBinder(const std::string& contextName) {
    const auto found = Find(contextName);
    return found == The().contexts.end() ? nullptr : found->binder.get();
}

}
