#pragma once

#include <any>
#include <exception>

#include "core/common/untyped_value.h"
#include "engine/disposable.h"
#include "engine/promise.h"

namespace quintara::core {

// Tells its owner how a promise ended, until it is disposed. A promise that is settled already tells it at once.
template<class T = void> class PromiseListener : public virtual engine::Living, public engine::IDisposable {
public:
    using ResolveCallback = std::conditional_t<std::is_void_v<T>, engine::Callback<>, engine::Callback<T>>;

    PromiseListener(const engine::Promise<T>& promise, ResolveCallback onResolved, engine::FailureHandler onRejected) {
        promise.Done(engine::Bind(this, std::move(onResolved)), engine::Bind(this, std::move(onRejected)));
    }
    PromiseListener(const PromiseListener&) = delete;
    PromiseListener& operator=(const PromiseListener&) = delete;

    void Dispose() override { EndLife(); }
};

// Settles a promise for code that does not know the type of its value.
class IPromiseResolver {
public:
    virtual ~IPromiseResolver() = default;
    virtual void Resolve(std::any value = {}) = 0;
    virtual void Reject(std::exception_ptr failure) = 0;
};

// Without a value the promise is resolved with the preset one.
template<class T = void> class PromiseResolver : public IPromiseResolver {
public:
    explicit PromiseResolver(engine::Promise<T> promise, T preset = {})
        : promise(std::move(promise)),
          preset(std::move(preset)) {}

    void Resolve(std::any value) override { promise.Resolve(FromUntyped(std::move(value), preset)); }
    void Reject(std::exception_ptr failure) override { promise.Reject(std::move(failure)); }

private:
    engine::Promise<T> promise;
    T preset;
};

template<> class PromiseResolver<void> : public IPromiseResolver {
public:
    explicit PromiseResolver(engine::Promise<> promise) : promise(std::move(promise)) {}

    void Resolve(std::any) override { promise.Resolve(); }
    void Reject(std::exception_ptr failure) override { promise.Reject(std::move(failure)); }

private:
    engine::Promise<> promise;
};

}
