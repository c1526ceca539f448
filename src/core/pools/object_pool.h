#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/logging/log_manager.h"
#include "engine/disposable.h"
#include "engine/error.h"
#include "engine/type_key.h"
#include "engine/world.h"

namespace quintara::core {

// What runs when an instance goes back to its pool.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void BeforePool() = 0;
};

// T says how an instance is held, and so who owns it while it is in use:
//
//     std::unique_ptr<SpellChain>   the caller
//     engine::Ref<SceneObject>      its scene
//     std::vector<int>              nobody: the value itself moves in and out
template<class T> class IObjectPool {
public:
    virtual ~IObjectPool() = default;
    virtual T Get() = 0;
    virtual void Pool(T instance) = 0;

    // Takes them all back, in order, and empties the list.
    void Pool(std::vector<T>& instances) {
        for (T& instance : std::exchange(instances, {})) Pool(std::move(instance));
    }
};

namespace detail {

template<class T>
concept Handle = requires(const T& instance) {
    *instance;
    static_cast<bool>(instance);
};

// A scene object that is being destroyed is there until the end of the frame, but not for a pool.
template<class T> bool Exists(const T& instance) {
    if constexpr (requires { instance->IsLeaving(); })
        return instance && !instance->IsLeaving();
    else if constexpr (Handle<T>)
        return static_cast<bool>(instance);
    else
        return true;
}

template<class T> auto& ObjectOf(T& instance) {
    if constexpr (Handle<T>)
        return *instance;
    else
        return instance;
}

template<class T> T MakeInstance() {
    if constexpr (Handle<T>)
        return T(new std::remove_reference_t<decltype(*std::declval<T&>())>());
    else
        return T();
}

}

// Keeps up to `Capacity` idle instances for their next use; the one that waited longest goes first. An idle instance
// that was destroyed from outside, with its scene for example, counts no more.
template<class T> class AObjectPool : public IObjectPool<T>, public engine::IDisposable {
public:
    using Object = std::remove_reference_t<decltype(detail::ObjectOf(std::declval<T&>()))>;
    using IObjectPool<T>::Pool;

    explicit AObjectPool(int capacity) : capacity(capacity) { idle.reserve(capacity); }

    T Get() override {
        std::optional<T> instance = TakeIdle();
        if (!instance) instance = CreateInstance();
        if (!detail::Exists(*instance)) {
            Logger().LogError("Instance is null! ObjectType: {0}", engine::SimpleName<Object>());
            Logger().LogWarning("Being a good Poolboy! Cleaning Pool!");
            Clear();
            instance = CreateInstance();
        }
        if (!detail::Exists(*instance)) {
            throw engine::Error("Cannot make an instance of " + std::string(engine::SimpleName<Object>()));
        }
        BeforeGet(detail::ObjectOf(*instance));
        return std::move(*instance);
    }

    void Pool(T instance) override {
        if (!IsValidInstance(instance)) return Logger().LogWarning("The instance to pool is invalid!");
        if (IsIdle(instance)) return Logger().LogWarning("The instance is already pooled!");
        BeforePool(detail::ObjectOf(instance));
        if (HasPoolCapacity())
            idle.push_back(std::move(instance));
        else
            DisposeInstance(detail::ObjectOf(instance));
    }

    int Capacity() const { return capacity; }
    void SetCapacity(int value) {
        DisposeIdle(value);
        capacity = value;
    }
    int PooledCount() const { return static_cast<int>(std::ranges::count_if(idle, detail::Exists<T>)); }
    bool HasPoolCapacity() const { return PooledCount() < capacity; }

    // Makes instances until so many are idle, and raises the capacity for them.
    void FillPool(int count) {
        if (capacity < count) SetCapacity(count);
        for (int missing = count - PooledCount(); missing > 0; --missing) Pool(CreateInstance());
    }
    void FillPool() { FillPool(capacity); }

    void Clear() { idle.clear(); }               // forgets the idle instances
    void Dispose() override { DisposeIdle(0); }  // ends them; the pool stays usable

protected:
    virtual T CreateInstance() = 0;
    virtual void BeforeGet(Object&) {}
    virtual void BeforePool(Object& instance) {
        if constexpr (std::derived_from<Object, IPoolable>) instance.BeforePool();
    }
    virtual void DisposeInstance(Object& instance) {
        if constexpr (std::is_polymorphic_v<Object>) {
            if (auto* disposable = dynamic_cast<engine::IDisposable*>(&instance)) disposable->Dispose();
        }
    }
    virtual bool IsValidInstance(const T& instance) const { return detail::Exists(instance); }

private:
    static IBrendixLogger& Logger() { return LogManager::GetLogger("AObjectPool"); }

    bool IsIdle(const T& instance) const {
        if constexpr (detail::Handle<T>)
            return std::ranges::find(idle, instance) != idle.end();
        else
            return false;  // a value that was given back is gone
    }

    std::optional<T> TakeIdle() {
        const auto oldest = std::ranges::find_if(idle, detail::Exists<T>);
        std::optional<T> instance;
        if (oldest != idle.end()) instance = std::move(*oldest);
        idle.erase(idle.begin(), oldest == idle.end() ? oldest : oldest + 1);
        return instance;
    }

    void DisposeIdle(int countToKeep) {
        while (PooledCount() > std::max(countToKeep, 0)) {
            T instance = *TakeIdle();
            DisposeInstance(detail::ObjectOf(instance));
        }
    }

    int capacity;
    std::vector<T> idle;  // in the order of coming back
};

// Its instances come from their default constructor.
template<class T> class SimplePool : public AObjectPool<T> {
public:
    using AObjectPool<T>::AObjectPool;

protected:
    T CreateInstance() override { return detail::MakeInstance<T>(); }
};

// Is told with functions what to do with its instances.
template<class T> class DelegatedPool : public AObjectPool<T> {
public:
    using Object = typename AObjectPool<T>::Object;

    DelegatedPool(std::function<T()> creationDelegate, int capacity)
        : AObjectPool<T>(capacity),
          creationDelegate(std::move(creationDelegate)) {
        if (!this->creationDelegate) throw engine::MissingArgumentError("creationDelegate");
    }

    std::function<void(Object&)> OnBeforeGetDelegate;
    std::function<void(Object&)> OnBeforePoolDelegate;
    std::function<void(Object&)> OnDisposeDelegate;

protected:
    T CreateInstance() override { return creationDelegate(); }
    void BeforeGet(Object& instance) override {
        if (OnBeforeGetDelegate) OnBeforeGetDelegate(instance);
    }
    void BeforePool(Object& instance) override {
        AObjectPool<T>::BeforePool(instance);
        if (OnBeforePoolDelegate) OnBeforePoolDelegate(instance);
    }
    void DisposeInstance(Object& instance) override {
        if (OnDisposeDelegate) OnDisposeDelegate(instance);
        AObjectPool<T>::DisposeInstance(instance);
    }

private:
    std::function<T()> creationDelegate;
};

// One pool per type that the whole game shares.
template<class T> class GlobalPool {
public:
    static T Get() { return Shared()->Get(); }
    static void Pool(T instance) { Shared()->Pool(std::move(instance)); }
    static void SetPoolCapacity(int capacity) { Shared()->SetCapacity(capacity); }
    static void OverridePool(std::unique_ptr<AObjectPool<T>> pool) { Shared() = std::move(pool); }

private:
    struct Slot {
        std::unique_ptr<AObjectPool<T>> pool = std::make_unique<SimplePool<T>>(10);
    };

    static std::unique_ptr<AObjectPool<T>>& Shared() { return engine::The<Slot>().pool; }
};

}
