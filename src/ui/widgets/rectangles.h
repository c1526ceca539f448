#pragma once

#include "engine/scene_object.h"
#include "engine/ui/canvas.h"

namespace quintara::ui {

// From the lower left to the upper right corner.
engine::Rect GetWorldRect(const engine::Transform& target);

// Everything but the place in the hierarchy.
void CopyProperties(const engine::Transform& source, engine::Transform& target, bool copySize);
void ExpandToParent(engine::Transform& target);

// An area of the screen as one of the world. The areas of some platforms are counted from the top: handleInverse.
engine::Rect PixelToScreenRect(const engine::Camera& camera, engine::Rect area, bool handleInverse);

// The outermost of the canvases that show the component; null when there is none.
engine::Canvas* GetRootCanvas(const engine::Component& component);

// Where in a rectangle of the canvas something stands that a camera sees in the world.
engine::Vector2 WorldToLocalPointInRectTransform(const engine::Canvas& canvas, const engine::Camera& camera,
                                                 const engine::Transform& rectTransform, engine::Vector3 worldPosition);

}
