#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/disposable.h"
#include "engine/leftovers.h"
#include "engine/log.h"
#include "engine/ref.h"
#include "engine/signal.h"
#include "engine/type_key.h"
#include "engine/world.h"

namespace quintara::core {

// What is bound by type: at most one instance per key. The key is the type that was named when binding, no base and no
// interface of it.
template<class Object> class Registry {
public:
    // A key that is bound already keeps its instance, unless it is to be overridden.
    template<class T>
    requires std::derived_from<T, Object>
    void Bind(std::shared_ptr<T> instance, bool overrideBinding = false) {
        const auto key = engine::TypeKey::Of<T>();
        if (HasBinding<T>() && !overrideBinding) {
            engine::Log::Warning("There is already a binding defined for type '{0}'", key.Name());
            return;
        }
        T* const typed = instance.get();
        if (SlotOf<T>() >= slots.size()) slots.resize(SlotOf<T>() + 1);
        slots[SlotOf<T>()] = Entry{key, std::move(instance), typed};
    }

    // Null, with a warning, when nothing is bound. Who expects that asks HasBinding first.
    template<class T> engine::Ref<T> Get() const {
        if (HasBinding<T>()) return Typed<T>(*slots[SlotOf<T>()]);
        engine::Log::Warning("There is no binding for the type '{0}'", engine::TypeKey::Of<T>().Name());
        return nullptr;
    }
    template<class T> bool HasBinding() const { return SlotOf<T>() < slots.size() && slots[SlotOf<T>()]; }

    // The first whose key has this simple name, without a warning.
    std::shared_ptr<Object> GetBindingByName(std::string_view typeName) const {
        for (const auto& entry : slots) {
            if (entry && entry->key.Name() == typeName) return entry->instance;
        }
        return nullptr;
    }
    std::vector<engine::TypeKey> GetBindings() const {
        std::vector<engine::TypeKey> keys;
        for (const auto& entry : slots) {
            if (entry) keys.push_back(entry->key);
        }
        return keys;
    }

    std::shared_ptr<Object> Unbind(engine::TypeKey key) {
        for (auto& entry : slots) {
            if (entry && entry->key == key) return std::exchange(entry, std::nullopt)->instance;
        }
        return nullptr;
    }
    void UnbindAndDispose(engine::TypeKey key) {
        const auto instance = Unbind(key);
        engine::The<engine::Leftovers>().Keep(instance);  // it may be what is running
        if (auto* disposable = dynamic_cast<engine::IDisposable*>(instance.get())) disposable->Dispose();
    }

private:
    struct Entry {
        engine::TypeKey key;
        std::shared_ptr<Object> instance;
        void* typed;  // the instance as the type of its key
    };

    template<class T> static engine::Ref<T> Typed(const Entry& entry) {
        return engine::Ref<T>(static_cast<T*>(entry.typed), entry.instance->GetLife());
    }

    // A tick of a match asks dozens of times, so each type has a place of its own and nothing is searched.
    template<class T> static std::size_t SlotOf() {
        static const std::size_t slot = slotCount++;
        return slot;
    }

    std::vector<std::optional<Entry>> slots;
    static inline std::size_t slotCount = 0;
};

// Knows every signal class that was asked for in this world. A signal is made by the first request and never removed.
class SignalRegistry {
public:
    template<class T>
    requires std::derived_from<T, engine::IBaseSignal>
    static T& Get() { return engine::The<Registered<T>>().signal; }

    template<class T> bool HasBinding() const { return Find(engine::TypeKey::Of<T>().Name()) != nullptr; }
    engine::IBaseSignal* GetBindingByName(std::string_view typeName) const { return Find(typeName); }

    struct Binding {
        engine::TypeKey type;
        std::unique_ptr<engine::IBaseSignal> signal;
    };
    const std::vector<Binding>& GetBindings() const { return bindings; }

private:
    template<class T> struct Registered {
        Registered() : signal(*new T) { engine::The<SignalRegistry>().Keep(engine::TypeKey::Of<T>(), signal); }
        T& signal;
    };

    void Keep(engine::TypeKey type, engine::IBaseSignal& signal) {
        bindings.push_back({type, std::unique_ptr<engine::IBaseSignal>(&signal)});
    }

    engine::IBaseSignal* Find(std::string_view typeName) const {
        for (const auto& binding : bindings) {
            if (binding.type.Name() == typeName) return binding.signal.get();
        }
        return nullptr;
    }

    std::vector<Binding> bindings;
};

// A table of names, one per type.
template<class T> class NamedSingletonRegistry {
public:
    static void Bind(std::string name, T instance) { Entries()[std::move(name)] = std::move(instance); }
    static T Get(const std::string& name, T defaultValue = {}) {
        const auto found = Entries().find(name);
        return found == Entries().end() ? defaultValue : found->second;
    }
    static void Dispose() { Entries().clear(); }

private:
    struct Table {
        std::unordered_map<std::string, T> entries;
    };
    static auto& Entries() { return engine::The<Table>().entries; }
};

}
