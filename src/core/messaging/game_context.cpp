#include "core/messaging/game_context.h"

#include <algorithm>
#include <exception>
#include <iterator>

#include "engine/text.h"

namespace quintara::core {

void ContextBinder::Record(std::vector<engine::TypeKey>& keys, engine::TypeKey key) {
    if (std::find(keys.begin(), keys.end(), key) == keys.end()) keys.push_back(key);
}

void ContextBinder::Unbind() {
    std::exception_ptr firstError;
    const auto goOnAfter = [&](const auto& step) {
        try {
            step();
        } catch (...) {
            if (!firstError) firstError = std::current_exception();
        }
    };
    goOnAfter([&] { signalBinder.DisposeBindings(); });
    for (const auto key : std::exchange(modelBindings, {})) goOnAfter([&] { models.UnbindAndDispose(key); });
    for (const auto key : std::exchange(serviceBindings, {})) goOnAfter([&] { services.UnbindAndDispose(key); });
    if (firstError) std::rethrow_exception(firstError);
}

GameContext::GameContext(std::string uniqueContextName, ConfigEntries configs) : name(std::move(uniqueContextName)) {
    if (name.empty()) {
        throw engine::MissingArgumentError("uniqueContextName", "The name of the context can not be null or empty!");
    }
    Configure(std::move(configs));
}

void GameContext::Configure(ConfigEntries newConfigs) {
    if (isActive) {
        throw ContextAlreadyStartedException(
            engine::Format("The context '{0}' has already been started!", engine::SimpleName(typeid(*this))));
    }
    configs.insert(configs.end(), std::make_move_iterator(newConfigs.begin()),
                   std::make_move_iterator(newConfigs.end()));
}

void GameContext::InstallContext(ContextBinder& binder) {
    for (const auto& entry : GetDefaultConfigs()) entry->Bind(binder);
    // By index, because an entry may add others while it is bound.
    for (std::size_t i = 0; i < configs.size(); ++i) configs[i]->Bind(binder);
    isActive = true;
    OnContextInstalled();
}

}
