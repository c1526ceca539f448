#pragma once

#include <vector>

#include "ui/effects/effects.h"

namespace quintara::ui {

// Moves the corners of a rectangular graphic to these positions, relative to its rectangle. Also works while
// disabled.
class SkewedUIRect : public UIMeshEffect {
public:
    static void Describe(engine::Description<SkewedUIRect>& d);
    void ModifyMesh(engine::Mesh& mesh) override;

private:
    engine::Vector2 LowerLeft{0, 0}, UpperLeft{0, 1}, UpperRight{1, 1}, LowerRight{1, 0};
};

// Leaves only a frame of a graphic; with a thickness of 0, nothing. Also works while disabled.
class UIRectBorder : public UIMeshEffect {
public:
    static void Describe(engine::Description<UIRectBorder>& d);
    void ModifyMesh(engine::Mesh& mesh) override;

private:
    float thickness = 0;
};

// Clips a graphic at the edges of another element, independent of the hierarchy.
class RectTransformMask : public UIMeshEffect {
public:
    static void Describe(engine::Description<RectTransformMask>& d);

    engine::Transform* Container() const { return container.Get(); }
    void SetContainer(engine::Transform* value);
    void UpdateMask() { SetVerticesDirty(); }  // call this after one of the two has moved

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    engine::Ref<engine::Transform> container;
};

// Shows a part of a graphic's picture over its whole rectangle.
class ImageUVMask : public UIMeshEffect {
public:
    static void Describe(engine::Description<ImageUVMask>& d);
    void SetNativeSize();  // gives an image the size of the visible part

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    float left = 0, right = 0, bottom = 0, top = 0;  // relative to the picture
};

// Lets touches pass through a graphic in these areas.
class InteractableAreaMask : public engine::Component, public engine::ITouchFilter {
public:
    static void Describe(engine::Description<InteractableAreaMask>& d);

    void ClearArea() { interactableAreas.clear(); }
    void AddArea(engine::Transform& area) { interactableAreas.push_back(&area); }
    void RemoveArea(const engine::Transform& area);
    bool AcceptsTouch(engine::Vector2 screenPoint) override;

private:
    std::vector<engine::Ref<engine::Transform>> interactableAreas;
};

}
