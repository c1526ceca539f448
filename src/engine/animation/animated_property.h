#pragma once

#include <array>
#include <string_view>

#include "engine/scene_object.h"

namespace quintara::engine {

// A value that animations can change, found by its name below an object:
//
//     "Panel/Icon:scale.x"        of the transform of the object with that path
//     "Panel/Icon:Image.color.a"  of a field of a component
//     "CanvasGroup.alpha"         of the object itself
//     "Panel:active"              0 or 1, like everything that is true or false
//
// Without the last part, as in "Icon:scale", the value is set for all parts. After a field has changed, the component's
// OnFieldsSet is called.
class AnimatedProperty {
public:
    using Parts = std::array<float, 4>;  // only the first `partCount` entries are used

    AnimatedProperty(SceneObject& top, std::string_view path);

    bool Exists() const { return life && life->IsAlive(); }
    Parts Get() const;
    void Set(const Parts& value) const;  // may call hooks of the object and its components

private:
    enum class Kind { Active, Enabled, Bool, Int, Floats, Angle };

    LifeToken life;  // of the component or object that has the value
    SceneObject* object = nullptr;
    Component* component = nullptr;
    void* field = nullptr;
    Kind kind = Kind::Active;
    int part = 0;
    int partCount = 1;
};

}
