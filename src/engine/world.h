#pragma once

#include <cstddef>
#include <functional>
#include <vector>

namespace quintara::engine {

// Holds what exists once per running game: registries, signals, clocks, scenes, pools, loaded assets.
// The game makes one; a test makes a fresh one, and two for a match between two devices.
class World {
public:
    World();
    ~World();  // destroys the objects in reverse order of creation
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current() {
        if (!current) ThrowNoWorld();
        return *current;
    }
    static bool HasCurrent() { return current != nullptr; }

    // The one T of this world, made on first use. The class with an `isFirstInWorld` has a fixed place: a tick of a
    // match asks for it dozens of times.
    template<class T> T& Get() {
        if constexpr (requires { T::isFirstInWorld; }) {
            if (slots.front()) [[likely]]
                return *static_cast<T*>(slots.front());
            return *static_cast<T*>(Keep(0, new T, [](void* object) { delete static_cast<T*>(object); }));
        }
        static const std::size_t index = nextIndex++;
        if (index < slots.size() && slots[index]) return *static_cast<T*>(slots[index]);
        return *static_cast<T*>(Keep(index, new T, [](void* object) { delete static_cast<T*>(object); }));
    }

    // Registers a call for the end of the world, before any of its objects is destroyed. The calls run in reverse
    // order.
    void BeforeEnd(std::function<void()> call) { beforeEnd.push_back(std::move(call)); }

    // Makes a world the current one for a scope.
    class Use {
    public:
        explicit Use(World& world) : before(current) { current = &world; }
        ~Use() { current = before; }
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;

    private:
        World* before;
    };

private:
    struct Entry {
        std::size_t index;
        void* object;
        void (*destroy)(void* object);
    };

    [[noreturn]] static void ThrowNoWorld();
    void* Keep(std::size_t index, void* object, void (*destroy)(void* object));

    std::vector<void*> slots;
    std::vector<std::function<void()>> beforeEnd;
    std::vector<Entry> entries;  // in the order of making

    static inline std::size_t nextIndex = 1;  // place 0 belongs to `isFirstInWorld`
    static inline World* current = nullptr;
};

// The one T of the current world.
template<class T> T& The() { return World::Current().Get<T>(); }

}
