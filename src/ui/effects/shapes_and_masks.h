#pragma once

#include <vector>

#include "ui/effects/effects.h"

namespace quintara::ui {

// Moves the corners of a plain graphic to these places in its rectangle. Works while disabled, too.
class SkewedUIRect : public UIMeshEffect {
public:
    static void Describe(engine::Description<SkewedUIRect>& d);
    void ModifyMesh(engine::Mesh& mesh) override;

private:
    engine::Vector2 LowerLeft{0, 0}, UpperLeft{0, 1}, UpperRight{1, 1}, LowerRight{1, 0};
};

// Leaves a frame of a graphic, and nothing with a thickness of 0. Works while disabled, too.
class UIRectBorder : public UIMeshEffect {
public:
    static void Describe(engine::Description<UIRectBorder>& d);
    void ModifyMesh(engine::Mesh& mesh) override;

private:
    float thickness = 0;
};

// Cuts a graphic off at the edges of another element, wherever that is in the hierarchy.
class RectTransformMask : public UIMeshEffect {
public:
    static void Describe(engine::Description<RectTransformMask>& d);

    engine::Transform* Container() const { return container.Get(); }
    void SetContainer(engine::Transform* value);
    void UpdateMask() { SetVerticesDirty(); }  // after one of the two has moved

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    engine::Ref<engine::Transform> container;
};

// Shows a part of a graphic's picture over its whole rectangle.
class ImageUVMask : public UIMeshEffect {
public:
    static void Describe(engine::Description<ImageUVMask>& d);
    void SetNativeSize();  // gives an image the size of that part

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    float left = 0, right = 0, bottom = 0, top = 0;  // as a share of the picture
};

// Lets touches through a graphic, but only in these areas.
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
