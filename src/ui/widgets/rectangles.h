#pragma once

#include "engine/scene_object.h"
#include "engine/ui/canvas.h"

namespace quintara::ui {

// The rectangle from its lower left to its upper right corner, in world space.
engine::Rect GetWorldRect(const engine::Transform& target);

// Copies everything except the position in the hierarchy.
void CopyProperties(const engine::Transform& source, engine::Transform& target, bool copySize);
void ExpandToParent(engine::Transform& target);

// Converts an area of the screen to world space. `handleInverse` is for platforms that count the area from the top.
engine::Rect PixelToScreenRect(const engine::Camera& camera, engine::Rect area, bool handleInverse);

// The outermost canvas above the component, or null.
engine::Canvas* GetRootCanvas(const engine::Component& component);

// Converts a world position that a camera sees into a position in a rectangle of the canvas.
engine::Vector2 WorldToLocalPointInRectTransform(const engine::Canvas& canvas, const engine::Camera& camera,
                                                 const engine::Transform& rectTransform, engine::Vector3 worldPosition);

}
