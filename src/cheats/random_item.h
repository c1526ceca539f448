#pragma once

#include <vector>

#include "engine/random.h"
#include "engine/world.h"

namespace quintara::cheats {

inline int RandomBetween(int least, int most) { return engine::The<engine::Random>().Int(least, most + 1); }

// Any of the items, which are pointers or hold them. Null when there is none.
template<class T> T RandomItem(const std::vector<T>& items) {
    return items.empty() ? T{} : items[RandomBetween(0, static_cast<int>(items.size()) - 1)];
}

}
