/*
 * Draws whole numbers from a range that includes both ends.
 */
#pragma once

#include "engine/random.h"
#include "engine/world.h"

namespace quintara::cheats {

/* Int leaves out its upper bound, hence the + 1; most must be below the largest int. */
inline int RandomBetween(int least, int most) { return engine::The<engine::Random>().Int(least, most + 1); }

}
