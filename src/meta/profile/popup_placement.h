#pragma once

#include "engine/transform.h"

namespace quintara::meta {

// Moves the panel of a modal dialog to a point of the world, and from there as little as it takes to keep the panel,
// its title and its close button inside the safe area. The panel's parent must fill the screen.
void PlacePanelAt(engine::Transform& panel, engine::Vector2 point);

}
