#include "engine/world.h"

#include "engine/error.h"

namespace quintara::engine {

World::World() = default;

World::~World() {
    const Use use(*this);
    for (; !beforeEnd.empty(); beforeEnd.pop_back()) beforeEnd.back()();
    while (!entries.empty()) {  // what a destructor asks for anew joins the list
        Entry last = std::move(entries.back());
        entries.pop_back();
        last.object.reset();
        slots[last.index] = nullptr;
    }
}

World& World::Current() {
    if (!current) throw Error("There is no world");
    return *current;
}

void* World::Keep(std::size_t index, std::shared_ptr<void> object) {
    if (index >= slots.size()) slots.resize(index + 1);
    slots[index] = object.get();
    entries.push_back({index, std::move(object)});
    return slots[index];
}

}
