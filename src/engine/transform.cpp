/*
 * Places a rectangle relative to its parent by anchors, pivot, position, size, rotation and scale,
 * and caches the resulting size and world matrix. Setters store a value and call Changed, which
 * marks the transform and its descendants as outdated; getters of cached values call Refresh,
 * which recomputes on demand from the topmost outdated ancestor down. World setters convert their
 * value into the parent's space and use the local setters.
 */
#include "engine/transform.h"

#include "engine/scene_object.h"

namespace quintara::engine {

void Transform::Describe(Description<Transform>& d) {
    using D = Transform;
    // The stored "size" is sizeDelta, not the cached size, which is derived and left out.
    d.Fields<&D::anchorMin, &D::anchorMax, &D::pivot, &D::position>()
        .Field<&D::sizeDelta>("size")
        .Fields<&D::scale, &D::rotation>();
}

Transform* Transform::ParentTransform() const {
    SceneObject* parent = Object().Parent();
    return parent ? &parent->GetTransform() : nullptr;
}

// Relies on a rule that Refresh keeps: a fresh transform has fresh ancestors. An outdated one
// therefore has no fresh descendants, and repeated changes cost little. Clearing the flag anywhere
// else without visiting the children would break this.
void Transform::Changed() const {
    if (!isFresh) return;  // then everything below it is outdated, too
    isFresh = false;
    for (const auto& child : Object().Children()) child->GetTransform().Changed();
}

void Transform::Refresh() const {
    if (isFresh) return;
    const Transform* parent = ParentTransform();
    // The parent comes first, since its size and matrix are used below.
    if (parent) parent->Refresh();
    // Anchors that lie apart take a share of the parent: with a parent 200 wide, anchors at 0.25
    // and 0.75 and a delta of 10, the width is 110. Without a parent the delta is the size.
    const Vector2 newSize = (parent ? (anchorMax - anchorMin) * parent->size : Vector2()) + sizeDelta;
    if (newSize != size) {
        size = newSize;
        // Counts real changes of size alone, so moving or rotating leaves the version as it was.
        ++sizeVersion;
    }
    const Vector3 place = Vector3(AnchorPoint()) + position;
    const Matrix local = Matrix::From(place, rotation, scale);
    localToWorld = parent ? parent->localToWorld * local : local;
    isFresh = true;
}

Vector2 Transform::AnchorPoint() const {
    const Transform* parent = ParentTransform();
    if (!parent) return {};
    // The point between the anchors that the pivot selects, measured from the parent's pivot. In a
    // parent 100 wide with its pivot at 0.5, both anchors at 1 give 100 * (1 - 0.5) = 50, the
    // right edge.
    return parent->Size() * (anchorMin + (anchorMax - anchorMin) * pivot - parent->pivot);
}

void Transform::SetAnchors(Vector2 min, Vector2 max) {
    anchorMin = min;
    anchorMax = max;
    Changed();
}

void Transform::SetAnchorsKeepingRect(Vector2 min, Vector2 max) {
    // Size and local position both depend on the anchors, so they are read before the anchors
    // change and then turned back into a new delta and offset.
    const Vector2 oldSize = Size();
    const Vector3 oldPosition = LocalPosition();
    SetAnchors(min, max);
    SetSize(oldSize);
    SetLocalPosition(oldPosition);
}

void Transform::SetPivot(Vector2 value) {
    // The position is kept, so the rectangle shifts around it: with equal anchors and a width of
    // 100, going from pivot 0 to 1 moves it 100 to the left.
    pivot = value;
    Changed();
}

void Transform::SetAnchoredPosition(Vector2 value) {
    if (value == AnchoredPosition()) return;
    position = {value.x, value.y, position.z};
    Changed();
}

void Transform::SetSizeDelta(Vector2 value) {
    if (value == sizeDelta) return;
    sizeDelta = value;
    Changed();
}

void Transform::SetLocalScale(Vector3 value) {
    if (value == scale) return;
    scale = value;
    Changed();
}

void Transform::SetLocalRotation(const Quaternion& value) {
    rotation = value;
    Changed();
}

Vector3 Transform::LocalPosition() const { return Vector3(AnchorPoint()) + position; }

void Transform::SetLocalPosition(Vector3 value) {
    position = value - Vector3(AnchorPoint());
    Changed();
}

Vector2 Transform::Size() const {
    Refresh();
    return size;
}

void Transform::SetSize(Vector2 value) {
    const Transform* parent = ParentTransform();
    // The reverse of the sum in Refresh: a width of 150 in a parent 200 wide, with anchors at 0
    // and 1, needs a delta of -50.
    SetSizeDelta(parent ? value - (anchorMax - anchorMin) * parent->Size() : value);
}

Rect Transform::LocalRect() const {
    const Vector2 current = Size();
    // The pivot is the origin: a size of 100 by 40 with a centred pivot starts at -50, -20.
    return {-pivot.x * current.x, -pivot.y * current.y, current.x, current.y};
}

// Covers the parent's rectangle whatever the pivots are, as long as rotation and scale are
// neutral; those two, the pivot and the depth are kept.
void Transform::FillParent() {
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    position = {0, 0, position.z};
    sizeDelta = {};
    Changed();
}

const Matrix& Transform::LocalToWorld() const {
    Refresh();
    return localToWorld;
}

int Transform::SizeVersion() const {
    // A pending change is counted first, or the caller would see the old version.
    Refresh();
    return sizeVersion;
}

Vector3 Transform::Position() const { return LocalToWorld().origin; }

void Transform::SetPosition(Vector3 value) {
    const Transform* parent = ParentTransform();
    SetLocalPosition(parent ? parent->WorldToLocal().Point(value) : value);
}

Quaternion Transform::Rotation() const {
    const Transform* parent = ParentTransform();
    return parent ? parent->Rotation() * rotation : rotation;
}

void Transform::SetRotation(const Quaternion& value) {
    const Transform* parent = ParentTransform();
    SetLocalRotation(parent ? parent->Rotation().Inverse() * value : value);
}

// Multiplies the scales up the chain without regard to rotations between them.
Vector3 Transform::LossyScale() const {
    const Transform* parent = ParentTransform();
    return parent ? parent->LossyScale() * scale : scale;
}

void Transform::SetWorldPlaceLike(const Transform& other) {
    SetWorldPlace(other.Position(), other.Rotation(), other.LossyScale());
}

void Transform::SetWorldPlace(Vector3 worldPosition, const Quaternion& worldRotation, Vector3 lossyScale) {
    const Transform* parent = ParentTransform();
    const Vector3 above = parent ? parent->LossyScale() : Vector3{1, 1, 1};
    // Below a parent scaled to 0 no local scale can reach the wanted one, so 0 is used instead of
    // dividing. Otherwise a wanted 2 under a parent scale of 4 gives 0.5.
    const auto divide = [](float a, float b) { return b == 0 ? 0 : a / b; };
    SetLocalScale({divide(lossyScale.x, above.x), divide(lossyScale.y, above.y), divide(lossyScale.z, above.z)});
    SetRotation(worldRotation);
    SetPosition(worldPosition);
}

// The corners go around the edge from the least x and y, first along y, then along x.
std::array<Vector3, 4> Transform::WorldCorners() const {
    const Rect rect = LocalRect();
    const Matrix& world = LocalToWorld();
    return {world.Point(rect.Min()), world.Point({rect.x, rect.y + rect.height}), world.Point(rect.Max()),
            world.Point({rect.x + rect.width, rect.y})};
}

}
