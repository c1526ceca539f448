#pragma once

#include <string>
#include "engine/transform.h"

namespace quintara::core {

// Places of the scenes that others find by name.
namespace PivotDatabase {

// The name is valid as long as the transform exists and no other one takes it.
void UseAsPivot(engine::Transform& transform, const std::string& name);
void UnregisterPivot(const std::string& name);
engine::Transform* GetPivot(const std::string& name);  // null, with a warning, when there is none

}

}
