#include "engine/world.h"

#include "engine/error.h"

namespace quintara::engine {

World::World() : slots(1) {}

World::~World() {
    const Use use(*this);
    for (; !beforeEnd.empty(); beforeEnd.pop_back()) beforeEnd.back()();
    while (!entries.empty()) {  // a destructor may create further objects
        const Entry last = entries.back();
        entries.pop_back();
        last.destroy(last.object);
        slots[last.index] = nullptr;
    }
}

void World::ThrowNoWorld() { throw Error("There is no world"); }

void* World::Keep(std::size_t index, void* object, void (*destroy)(void* object)) {
    if (index >= slots.size()) slots.resize(index + 1);
    slots[index] = object;
    entries.push_back({index, object, destroy});
    return object;
}

}
