/*
 * Sends objects off in a random heading and colours meshes by height. The heading is drawn once
 * and kept in the rotation, from which OnFrame derives each step.
 */
#include "ui/effects/random_looks.h"

#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/ui/world_graphics.h"

namespace quintara::ui {

using engine::Color;
using engine::The;
using engine::Vector3;

void RandomMovement::OnStarted() {
    GetTransform().SetRotation(engine::Quaternion::FromAngles({0, The<engine::Random>().Float(0, 360)}));
}

void RandomMovement::OnFrame() {
    const Vector3 forward = GetTransform().Rotation() * Vector3{0, 0, 1};
    // A tenth of a unit per frame, whatever the frame rate.
    GetTransform().SetPosition(GetTransform().Position() + forward / 10);
}

void RandomColor::OnStarted() {
    auto* const filter = Object().Get<engine::MeshFilter>();
    if (!filter || !filter->GetMesh()) return;
    // A copy, because other objects may use the same mesh.
    auto colored = std::make_shared<engine::SharedMesh>(*filter->GetMesh());
    for (engine::Vertex& vertex : colored->mesh.vertices) {
        // The height is the mesh's own, not the world's: 0.25 gives (0.75, 0.25, 0).
        vertex.color = Lerp(Color{1, 0, 0}, Color{0, 1, 0}, vertex.position.y);
    }
    filter->SetMesh(std::move(colored));
}

}
