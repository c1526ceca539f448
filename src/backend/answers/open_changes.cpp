/*
 * Remembers in one world-wide multiset which parts have open requests, so that Contain can answer
 * by address alone.
 */
#include "backend/answers/open_changes.h"

#include <set>

#include "engine/world.h"

namespace quintara::backend::OpenChanges {

struct ChangedParts {
    std::multiset<const void*> parts;  // a part is listed once for each open request
};

engine::Promise<> Await(const void* part, const engine::Promise<>& request) {
    engine::The<ChangedParts>().parts.insert(part);
    const auto end = [part] {
        auto& parts = engine::The<ChangedParts>().parts;
        // Erases a single entry; erasing by value would also end the part's other open requests.
        parts.erase(parts.find(part));
    };
    return request.Catch([end](const std::exception&) { end(); }).Then(end);
}

bool Contain(const void* part) { return engine::The<ChangedParts>().parts.contains(part); }

}
