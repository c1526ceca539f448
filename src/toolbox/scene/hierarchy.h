/*
 * Declares helpers for a scene object's children and its whole subtree.
 */
#pragma once

#include <string>
#include "engine/math.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

void DestroyChildren(engine::SceneObject& object);
void SetLayerRecursively(engine::SceneObject& root, const std::string& layer);

}
