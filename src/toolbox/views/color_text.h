#pragma once

#include <string>

#include "engine/math.h"

namespace quintara::toolbox {

std::string ToHexString(engine::Color color);  // such as "#FF7F00", without alpha

}
