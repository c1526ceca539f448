/*
 * Divides the scales and positions below an object by a factor and multiplies the object's own
 * scale by it: with 2, a child of scale 2 at position 10 gets scale 1 and position 5.
 */
#include "meta/world/tab/descaler.h"

#include "engine/log.h"
#include "engine/scene_object.h"

namespace quintara::meta {

static void DescaleBelow(const engine::SceneObject& parent, float factor) {
    for (const auto& child : parent.Children()) {
        engine::Transform& transform = child->GetTransform();
        // An exact unit scale exempts this child, but not the objects below it.
        if (transform.LocalScale() == engine::Vector3{1, 1, 1}) {
            engine::Log::Message("Ignored: " + child->name);
        } else {
            transform.SetLocalScale(transform.LocalScale() * factor);
            transform.SetLocalPosition(transform.LocalPosition() * factor);
        }
        DescaleBelow(*child, factor);
    }
}

void Descaler::Describe(engine::Description<Descaler>& d) {
    d.Base<Component>().Fields<&Descaler::scaleValue>().Call<&Descaler::Descale>("Descale");
}

void Descaler::Descale() {
    // Zero has no reciprocal, so nothing is changed.
    if (scaleValue == 0) return;
    DescaleBelow(Object(), 1 / scaleValue);
    GetTransform().SetLocalScale(GetTransform().LocalScale() * scaleValue);
}

}
