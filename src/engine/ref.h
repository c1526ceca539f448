#pragma once

#include <concepts>
#include <cstddef>

#include "engine/error.h"
#include "engine/life.h"
#include "engine/type_key.h"

namespace quintara::engine {

// Refers to an object without owning it, and reads as null once the object is gone. T may be an interface.
template<class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : target(object) {
        if (!object) return;
        if constexpr (std::derived_from<T, Living>) {
            life = object->GetLife();
        } else {
            life = dynamic_cast<const Living&>(*object).GetLife();
        }
    }
    Ref(T* object, LifeToken life) : target(object), life(std::move(life)) {}
    template<class U>
    requires(std::convertible_to<U*, T*> && !std::same_as<U, T>) Ref(const Ref<U>& other)
        : target(other.Get()),
          life(target ? other.GetLife() : nullptr) {}

    T* Get() const { return life && life->IsAlive() ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* object = Get()) [[likely]]
            return *object;
        ThrowNull();
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

    // Tells which object is meant, also after its end.
    const LifeToken& GetLife() const { return life; }

private:
    [[noreturn, gnu::noinline, gnu::cold]] static void ThrowNull() { throw NullReferenceError(SimpleName<T>()); }

    T* target = nullptr;
    LifeToken life;
};

}
