#pragma once

#include <concepts>
#include <memory>
#include <memory_resource>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/messaging/global_context.h"
#include "engine/life.h"

namespace quintara::match {

// Owns what lives as long as a match: players, cards, casts, running effects. They refer to each other by plain
// pointers, and none is freed before all of them, so no rule depends on who still holds whom.
//
//     auto* cast = store.Make<CastVo>(caster, spell);
//
// The match context holds the store, and so does what outlives the match: its result, a replay that is being saved.
class MatchStore : public core::IModel, public engine::IDisposable, public std::enable_shared_from_this<MatchStore> {
public:
    MatchStore() = default;
    MatchStore(const MatchStore&) = delete;
    MatchStore& operator=(const MatchStore&) = delete;
    ~MatchStore() override {
        for (auto object = objects.rbegin(); object != objects.rend(); ++object) object->destroy(object->address);
    }

    template<class T, class... A> T* Make(A&&... arguments) {
        T* object = new (memory.allocate(sizeof(T), alignof(T))) T(std::forward<A>(arguments)...);
        if constexpr (!std::is_trivially_destructible_v<T>) {
            objects.push_back({object, [](void* o) { static_cast<T*>(o)->~T(); }, &EndLife<T>});
        }
        return object;
    }

    // Called at the end of the match. Ends the life of its objects, so that their listeners are no longer called.
    void Dispose() override {
        for (const auto& object : objects) object.endLife(object.address);
    }

private:
    struct Object {
        void* address;
        void (*destroy)(void*);
        void (*endLife)(void*);
    };

    template<class T> static void EndLife(void* object) {
        if constexpr (std::derived_from<T, engine::Living>) static_cast<T*>(object)->GetLife()->End();
    }

    std::pmr::monotonic_buffer_resource memory{64 * 1024};
    std::vector<Object> objects;  // in the order of creation
};

// Makes an object of the running match, in its store.
template<class T, class... A> T* MakeInMatch(A&&... arguments) {
    return core::GlobalContext::GetModel<MatchStore>()->Make<T>(std::forward<A>(arguments)...);
}

}
