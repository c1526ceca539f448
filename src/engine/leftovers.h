#pragma once

#include <memory>
#include <utility>
#include <vector>

namespace quintara::engine {

// Keeps objects whose code may still be running, such as a command that ends its own context, until the end of the
// frame.
class Leftovers {
public:
    void Keep(std::shared_ptr<void> object) { objects.push_back(std::move(object)); }
    void Free() {
        while (!objects.empty()) std::exchange(objects, {});  // a destructor may leave something behind, too
    }

private:
    std::vector<std::shared_ptr<void>> objects;
};

}
