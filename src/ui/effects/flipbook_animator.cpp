/*
 * Chooses a cell of the sheet from the time since the scene started and narrows the texture
 * coordinates to it. OnFrame stores the index and marks the graphic dirty only when it changes;
 * ChangeMesh reads that index when the mesh is built.
 */
#include "ui/effects/flipbook_animator.h"

#include <algorithm>

#include "engine/scenes.h"
#include "engine/time.h"

namespace quintara::ui {

using engine::The;
using engine::Vector2;

void FlipbookAnimator::Describe(engine::Description<FlipbookAnimator>& d) {
    using D = FlipbookAnimator;
    d.Base<Component>().Field<&D::uvTieX>("_uvTieX").Field<&D::uvTieY>("_uvTieY").Field<&D::fps>("_fps");
}

void FlipbookAnimator::OnStarted() {
    if (!Object().Get<engine::Graphic>()) SetEnabled(false);
}

void FlipbookAnimator::OnFrame() {
    const double time = The<engine::Clock>().GameTime() - Object().GetScene()->StartTime();
    // The remainder repeats the sequence: with 4 by 2 cells and 10 fps, 1.35 seconds give 13 % 8 =
    // 5.
    const int index = static_cast<int>(static_cast<std::int64_t>(time * fps) % std::max(uvTieX * uvTieY, 1));
    if (index == lastIndex) return;
    lastIndex = index;
    SetVerticesDirty();
}

void FlipbookAnimator::ChangeMesh(engine::Mesh& mesh, const engine::Rect&) {
    const int index = std::max(lastIndex, 0), columns = std::max(uvTieX, 1);
    const Vector2 size{1 / static_cast<float>(columns), 1 / static_cast<float>(std::max(uvTieY, 1))};
    // Rows count downwards but the coordinates upwards: index 5 of 4 by 2 cells gives the offset
    // (0.25, 0).
    const Vector2 offset{size.x * static_cast<float>(index % columns),
                         1 - size.y * static_cast<float>(index / columns + 1)};
    for (engine::Vertex& vertex : mesh.vertices) vertex.uv = offset + vertex.uv * size;
}

}
