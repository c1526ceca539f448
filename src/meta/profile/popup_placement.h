#pragma once

#include "engine/transform.h"

namespace quintara::meta {

// Moves the panel of a modal dialog to a world position, and then as far as necessary to keep the panel, its title and
// its close button inside the safe area. The panel's parent must fill the screen.
void PlacePanelAt(engine::Transform& panel, engine::Vector2 point);

}
