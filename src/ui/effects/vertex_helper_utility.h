#pragma once

#include "engine/ui/mesh.h"

namespace quintara::ui {

// Helper functions for mesh effects.
namespace VertexHelperUtility {

engine::Rect GetMeshBounds(const engine::Mesh& mesh);  // includes the position of the object
engine::Rect GetUVRect(const engine::Mesh& mesh);

// The position of a point relative to an area, from 0 to 1.
engine::Vector2 GetVertexUV(engine::Vector2 position, const engine::Rect& area);
// The inverse of `GetVertexUV`.
engine::Vector2 GetPoint(engine::Vector2 share, const engine::Rect& area);

// Adds a part of an area. The picture is stretched over the whole area.
void AddQuad(engine::Mesh& mesh, const engine::Rect& part, const engine::Rect& area, engine::Color color,
             const engine::Rect& uv = {0, 0, 1, 1});

// Adds a soft border on the left side of the line between two vertices. Without it, slanted edges would be ragged.
void SoftenEdge(engine::Mesh& mesh, int from, int to);

}

}
