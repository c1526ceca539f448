#pragma once

#include <array>
#include <string_view>

#include "engine/scene_object.h"

namespace quintara::engine {

// A number of an object, or of one below it, that can be moved by its name:
//
//     "Panel/Icon:scale.x"        of the transform of the object with that path
//     "Panel/Icon:Image.color.a"  of a field of a component
//     "CanvasGroup.alpha"         of the object itself
//     "Panel:active"              0 or 1, like everything that is true or false
//
// Without its last part, as in "Icon:scale", the number goes to all parts. The component is told with OnFieldsSet.
class AnimatedProperty {
public:
    using Parts = std::array<float, 4>;  // only the first `partCount` entries are used

    AnimatedProperty(SceneObject& top, std::string_view path);

    bool Exists() const { return life && life->IsAlive(); }
    Parts Get() const;
    void Set(const Parts& value) const;  // hooks may run inside

private:
    enum class Kind { Active, Enabled, Bool, Int, Floats, Angle };

    LifeToken life;  // of the component, or the object
    SceneObject* object = nullptr;
    Component* component = nullptr;
    void* field = nullptr;
    Kind kind = Kind::Active;
    int part = 0;
    int partCount = 1;
};

}
