#pragma once

#include "engine/ui/mesh.h"

namespace quintara::ui {

// What effects on meshes share.
namespace VertexHelperUtility {

engine::Rect GetMeshBounds(const engine::Mesh& mesh);  // the place of the object included
engine::Rect GetUVRect(const engine::Mesh& mesh);

// Where a point lies, as a share of an area.
engine::Vector2 GetVertexUV(engine::Vector2 position, const engine::Rect& area);
// The point there.
engine::Vector2 GetPoint(engine::Vector2 share, const engine::Rect& area);

// A part of an area over which the picture is stretched.
void AddQuad(engine::Mesh& mesh, const engine::Rect& part, const engine::Rect& area, engine::Color color,
             const engine::Rect& uv = {0, 0, 1, 1});

// Fades out on the left side of the way between two vertices. Slanted edges would be ragged without it.
void SoftenEdge(engine::Mesh& mesh, int from, int to);

}

}
