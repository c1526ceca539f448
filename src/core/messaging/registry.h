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
        T* const typed = instance.get();
        Store(SlotOf<T>(), {engine::TypeKey::Of<T>(), std::move(instance), typed}, overrideBinding);
    }
    template<class T> void Bind() { Bind(std::make_shared<T>()); }
    // For a type that is known only at run time. To ask for it as a T throws when the instance is none.
    void Bind(engine::TypeKey key, std::shared_ptr<Object> instance, bool overrideBinding = false) {
        Store(SlotOf(key), {key, std::move(instance), nullptr}, overrideBinding);
    }

    // Null, with a warning, when nothing is bound. Who expects that asks HasBinding first.
    template<class T> engine::Ref<T> Get() const {
        const std::size_t slot = SlotOf<T>();
        if (slot < slots.size() && slots[slot]) [[likely]]
            return Typed<T>(*slots[slot]);
        WarnOfMissing(engine::TypeKey::Of<T>());
        return nullptr;
    }
    engine::Ref<Object> Get(engine::TypeKey key) const {
        if (IsFilled(SlotOf(key))) return slots[SlotOf(key)]->instance.get();
        WarnOfMissing(key);
        return nullptr;
    }
    template<class T> bool HasBinding() const { return IsFilled(SlotOf<T>()); }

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
        const std::size_t slot = SlotOf(key);
        return IsFilled(slot) ? std::exchange(slots[slot], std::nullopt)->instance : nullptr;
    }
    void UnbindAndDispose(engine::TypeKey key) {
        const auto instance = Unbind(key);
        engine::The<engine::Leftovers>().Keep(instance);  // it may be what is running
        if (auto* disposable = dynamic_cast<engine::IDisposable*>(instance.get())) disposable->Dispose();
    }
    void ClearBindings() {
        for (const engine::TypeKey key : GetBindings()) UnbindAndDispose(key);
    }

private:
    struct Entry {
        engine::TypeKey key;
        std::shared_ptr<Object> instance;
        void* typed;  // the instance as the type of its key; null when that was known only at run time
    };

    void Store(std::size_t slot, Entry entry, bool overrideBinding) {
        if (IsFilled(slot) && !overrideBinding) {
            engine::Log::Warning("There is already a binding defined for type '{0}'", entry.key.Name());
            return;
        }
        if (slot >= slots.size()) slots.resize(slot + 1);
        slots[slot] = std::move(entry);
    }
    bool IsFilled(std::size_t slot) const { return slot < slots.size() && slots[slot]; }
    static void WarnOfMissing(engine::TypeKey key) {
        engine::Log::Warning("There is no binding for the type '{0}'", key.Name());
    }

    template<class T> static engine::Ref<T> Typed(const Entry& entry) {
        if (entry.typed) [[likely]]
            return {static_cast<T*>(entry.typed), entry.instance->GetLife()};
        return {Cast<T>(entry), entry.instance->GetLife()};
    }
    template<class T> [[gnu::noinline]] static T* Cast(const Entry& entry) {
        if (T* const typed = dynamic_cast<T*>(entry.instance.get())) return typed;
        throw engine::InvalidCastError("The binding is no " + std::string(entry.key.Name()));
    }

    // A tick of a match asks dozens of times, so each type has a place of its own and nothing is searched.
    template<class T> static std::size_t SlotOf() {
        static const std::size_t slot = SlotOf(engine::TypeKey::Of<T>());
        return slot;
    }
    static std::size_t SlotOf(engine::TypeKey key) {
        static std::unordered_map<engine::TypeKey, std::size_t> places;
        return places.try_emplace(key, places.size()).first->second;
    }

    std::vector<std::optional<Entry>> slots;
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
