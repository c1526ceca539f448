/*
 * Turns a text path into a direct pointer to a value once, in the constructor, so that later reads
 * and writes need no search. Get and Set then translate between that value and a few floats,
 * according to the kind that was found. The life token is set last on each way through the
 * constructor, so a path that fails at some step leaves a property that does not exist. Get does
 * not check this itself; ask Exists first.
 */
#include "engine/animation/animated_property.h"

#include <algorithm>
#include <cctype>

namespace quintara::engine {

namespace {

// Returns the text up to the next dot, and removes both from `path`.
std::string_view NextPart(std::string_view& path) {
    // From "color.a" this returns "color" and leaves "a". From "alpha", which has no dot, it
    // returns the whole text and leaves nothing; the minimum keeps the cut within the text.
    const auto part = path.substr(0, path.find('.'));
    path.remove_prefix(std::min(part.size() + 1, path.size()));
    return part;
}

Component* FindComponent(const SceneObject& object, std::string_view className) {
    for (const auto& component : object.Components()) {
        if (Classes::Of(*component).name == className) return component.get();
    }
    return nullptr;
}

}

AnimatedProperty::AnimatedProperty(SceneObject& top, std::string_view path) {
    const auto colon = path.find(':');
    // For "Panel/Icon:scale.x" the object is looked up by "Panel/Icon", and "scale.x" remains.
    object = colon == path.npos ? &top : top.Find(path.substr(0, colon));
    if (!object) return;
    if (colon != path.npos) path.remove_prefix(colon + 1);
    if (path == "active") {
        life = object->GetLife();
        return;
    }
    // A capital first letter tells a class from a field: "Image.color.a" looks for an Image, while
    // "scale.x" goes straight to the transform.
    const bool namesClass = !path.empty() && std::isupper(static_cast<unsigned char>(path[0]));
    component = namesClass ? FindComponent(*object, NextPart(path)) : &object->GetTransform();
    if (!component) return;
    const auto fieldName = NextPart(path);
    if (fieldName == "enabled") {
        kind = Kind::Enabled;
        life = component->GetLife();
        return;
    }

    // The cast yields the address of the most derived object, whichever base the pointer has.
    void* data = dynamic_cast<void*>(component);
    const auto* const described = Classes::Of(*component).FindField(fieldName, data);
    if (!described) return;
    field = described->at(data);
    // A field of a type that is not listed here cannot be animated, and the property stays without
    // life.
    const struct {
        TypeKey type;
        Kind kind;
        int parts;
    } kinds[] = {
        {TypeKey::Of<float>(), Kind::Floats, 1},     {TypeKey::Of<Vector2>(), Kind::Floats, 2},
        {TypeKey::Of<Vector3>(), Kind::Floats, 3},   {TypeKey::Of<Color>(), Kind::Floats, 4},
        {TypeKey::Of<bool>(), Kind::Bool, 1},        {TypeKey::Of<int>(), Kind::Int, 1},
        {TypeKey::Of<Quaternion>(), Kind::Angle, 3},
    };
    for (const auto& each : kinds) {
        if (each.type != described->type->key) continue;
        kind = each.kind;
        partCount = each.parts;
        if (kind == Kind::Angle && path.empty()) path = "z";  // the rotation of a picture is the one about the z axis
        if (!path.empty()) {
            const auto letters = each.parts == 4 ? std::string_view("rgba") : std::string_view("xyz");
            // The position of the letter is the index of the float: "a" gives 3 in a color. An
            // unknown letter becomes -1, and "z" gives 2, which is too much for a Vector2; both
            // are refused.
            part = static_cast<int>(letters.find(path));
            if (part < 0 || part >= each.parts) return;
            partCount = 1;
        }
        life = component->GetLife();
    }
}

AnimatedProperty::Parts AnimatedProperty::Get() const {
    Parts parts{};
    switch (kind) {
        case Kind::Active:
            parts[0] = object->IsActive();
            break;
        case Kind::Enabled:
            parts[0] = component->IsEnabled();
            break;
        case Kind::Bool:
            parts[0] = *static_cast<const bool*>(field);
            break;
        case Kind::Int:
            parts[0] = static_cast<float>(*static_cast<const int*>(field));
            break;
        case Kind::Floats:
            // The parts lie one after another as floats. For "color.a" a single one is copied,
            // from index 3 of the field to entry 0 of the result.
            std::copy_n(static_cast<const float*>(field) + part, partCount, parts.begin());
            break;
        case Kind::Angle: {
            const Vector3 angles = static_cast<const Quaternion*>(field)->Angles();
            parts[0] = part == 0 ? angles.x : part == 1 ? angles.y : angles.z;
        }
    }
    return parts;
}

// A hook that runs in here may destroy the owner of this property, so nothing is used after such a call.
void AnimatedProperty::Set(const Parts& value) const {
    if (!Exists()) return;
    // Blended values between 0 and 1 need a limit: 0.4 is off, 0.5 is on.
    const bool isOn = value[0] >= 0.5f;
    switch (kind) {
        case Kind::Active:
            // No field has been written in this case or the next, so both return without
            // OnFieldsSet.
            object->SetActive(isOn);
            return;
        case Kind::Enabled:
            if (component->IsEnabled() != isOn) component->SetEnabled(isOn);
            return;
        case Kind::Bool:
            // Animations write again and again, so an unchanged value must not call OnFieldsSet.
            // The same goes for the numbers below, but not for angles.
            if (*static_cast<bool*>(field) == isOn) return;
            *static_cast<bool*>(field) = isOn;
            break;
        case Kind::Int: {
            // Halves are rounded away from zero: 2.5 gives 3, and -2.5 gives -3.
            const int rounded = static_cast<int>(std::lround(value[0]));
            if (*static_cast<int*>(field) == rounded) return;
            *static_cast<int*>(field) = rounded;
            break;
        }
        case Kind::Floats: {
            float* const first = static_cast<float*>(field) + part;
            if (std::equal(first, first + partCount, value.begin())) return;
            std::copy_n(value.begin(), partCount, first);
            break;
        }
        case Kind::Angle: {
            auto& rotation = *static_cast<Quaternion*>(field);
            // The other two angles are read back from the rotation, so that only the chosen axis
            // changes.
            Vector3 angles = rotation.Angles();
            (part == 0 ? angles.x : part == 1 ? angles.y : angles.z) = value[0];
            rotation = Quaternion::FromAngles(angles);
        }
    }
    component->OnFieldsSet();
}

}
