#pragma once

#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "core/messaging/registry.h"
#include "engine/callback_list.h"

namespace quintara::core {

class GameContext;

// Where features find each other: services, models and signals by type, at the moment of need.
//
//     GlobalContext::GetService<TimerService>()->AddTimer(...);
//     GlobalContext::GetSignal<UserUpdatedSignal>().Dispatch();
//
// Models and services come and go with the installed contexts; a signal is always there.
namespace GlobalContext {

Registry<IModel>& Models();
Registry<IService>& Services();

template<class T> engine::Ref<T> GetModel() { return Models().Get<T>(); }
template<class T> engine::Ref<T> GetService() { return Services().Get<T>(); }
template<class T> T& GetSignal() { return SignalRegistry::Get<T>(); }

// False when a context of that name is installed already, or none is.
bool InstallContext(GameContext& context);
bool UninstallContext(const std::string& contextName);

bool IsContextInstalled(const std::string& contextName);
std::vector<std::string> InstalledContexts();

// Binds services later on that end with an installed context; null when there is no such context.
ContextBinder* GetContextBinder(const std::string& contextName);

// Told with the context's name.
engine::CallbackList<std::string>& OnContextInstalled();
engine::CallbackList<std::string>& OnBeforeUninstallContext();
engine::CallbackList<std::string>& OnContextUninstalled();

}

}
