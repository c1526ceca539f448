#pragma once

#include <memory>
#include <unordered_map>

#include "core/messaging/binding.h"
#include "engine/type_key.h"

namespace quintara::app {

// State of a feature that survives changes of scenes and reloads.
class IRuntimeState {
public:
    virtual ~IRuntimeState() = default;
};

// Holds one state per class.
class RuntimeStateModel : public core::IModel {
public:
    template<class T> T& GetRuntimeState() {  // creates it if necessary
        auto& state = states[engine::TypeKey::Of<T>()];
        if (!state) state = std::make_unique<T>();
        return static_cast<T&>(*state);
    }
    template<class T> T* GetRuntimeStateIfAvailable() const {  // or null
        const auto found = states.find(engine::TypeKey::Of<T>());
        return found == states.end() ? nullptr : static_cast<T*>(found->second.get());
    }

private:
    std::unordered_map<engine::TypeKey, std::unique_ptr<IRuntimeState>> states;
};

}
