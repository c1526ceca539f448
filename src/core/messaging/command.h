#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/error.h"
#include "engine/leftovers.h"
#include "engine/signal.h"
#include "engine/world.h"

namespace quintara::core {

class IBaseCommand : public virtual engine::Living {};

// Work that a signal triggers. A command keeps what its configuration entry gave it, usually models, and no state.
template<class... A> class ICommand : public virtual IBaseCommand {
public:
    virtual void Execute(engine::Passed<A>... arguments) = 0;
};

// Remembers which commands of a context listen to which signals.
class SignalBinder {
public:
    // Two bindings of one command to one signal make one listener.
    template<class... A>
    void BindCommand(engine::ISignal<A...>& signal, std::type_identity_t<std::shared_ptr<ICommand<A...>>> command) {
        if (!command) throw engine::MissingArgumentError("command");
        Bind(signal, engine::Bind<&ICommand<A...>::Execute>(command.get()), command);
    }

    // Each binding makes a listener of its own, which ignores what the signal says.
    template<class... A>
    void BindParameterlessCommand(engine::ISignal<A...>& signal, std::shared_ptr<ICommand<>> command) {
        if (!command) throw engine::MissingArgumentError("command");
        Bind(
            signal, [execute = command.get()](engine::Passed<A>...) { execute->Execute(); }, command);
    }

    template<class... A> void Bind(engine::ISignal<A...>& signal, std::type_identity_t<engine::Callback<A...>> listener,
                                   std::shared_ptr<void> owned = nullptr) {
        signal.AddListener(listener);
        bindings.push_back({[&signal, listener] { signal.RemoveListener(listener); }, std::move(owned)});
    }

    void DisposeBindings() {
        for (auto& binding : std::exchange(bindings, {})) {
            binding.remove();
            engine::The<engine::Leftovers>().Keep(std::move(binding.owned));  // it may be the one that runs now
        }
    }

private:
    struct Binding {
        std::function<void()> remove;
        std::shared_ptr<void> owned;
    };
    std::vector<Binding> bindings;
};

}
