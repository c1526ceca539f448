#pragma once

#include <array>

#include "engine/component.h"
#include "engine/math.h"

namespace quintara::engine {

// Place, size, rotation and scale of an object. Every object has one, as its first component.
//
// The rectangle is attached to two anchors, which are fractions of the parent's rectangle. The anchored position is
// that of its pivot, relative to the anchors. If the parent has no size, the object is simply placed in the parent's
// space. The y axis points up.
class Transform final : public Component {
public:
    static void Describe(Description<Transform>& d);

    // The stored values. Everything else is derived from them.
    Vector2 AnchorMin() const { return anchorMin; }
    Vector2 AnchorMax() const { return anchorMax; }
    Vector2 Pivot() const { return pivot; }
    Vector2 AnchoredPosition() const { return {position.x, position.y}; }
    Vector2 SizeDelta() const { return sizeDelta; }  // the size beyond the distance of the anchors
    Vector3 LocalScale() const { return scale; }
    Quaternion LocalRotation() const { return rotation; }

    void SetAnchors(Vector2 min, Vector2 max);             // keeps position and size delta as numbers
    void SetAnchorsKeepingRect(Vector2 min, Vector2 max);  // keeps the rectangle where it is
    void SetPivot(Vector2 value);
    void SetAnchoredPosition(Vector2 value);
    void SetSizeDelta(Vector2 value);
    void SetLocalScale(Vector3 value);
    void SetLocalRotation(const Quaternion& value);

    // In the parent's space, measured from the parent's pivot.
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 value);

    Vector2 Size() const;
    void SetSize(Vector2 value);  // keeps the anchors
    void SetWidth(float value) { SetSize({value, Size().y}); }
    void SetHeight(float value) { SetSize({Size().x, value}); }
    Rect LocalRect() const;  // relative to its pivot
    void FillParent();       // anchors at the corners, no offsets

    Vector3 Position() const;  // in the world
    void SetPosition(Vector3 value);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& value);
    Vector3 LossyScale() const;
    void SetWorldPlaceLike(const Transform& other);
    void SetWorldPlace(Vector3 position, const Quaternion& rotation, Vector3 lossyScale);
    Vector3 Up() const { return Rotation() * Vector3{0, 1, 0}; }

    const Matrix& LocalToWorld() const;
    Matrix WorldToLocal() const { return LocalToWorld().Inverse(); }
    std::array<Vector3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right

    void OnFieldsSet() override { Changed(); }

    // Increases whenever the size changes, so that layouts and texts know when they are outdated.
    int SizeVersion() const;

private:
    friend class SceneObject;
    friend class SceneSystem;

    Transform* ParentTransform() const;
    Vector2 AnchorPoint() const;  // of the pivot, in the parent's space
    void Changed() const;
    void Refresh() const;

    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector3 position;
    Vector2 sizeDelta;
    Vector3 scale{1, 1, 1};
    Quaternion rotation;

    mutable bool isFresh = false;  // whether the values below are up to date; if so, those of all ancestors are, too
    mutable Vector2 size;
    mutable Matrix localToWorld;
    mutable int sizeVersion = 0;
};

}
