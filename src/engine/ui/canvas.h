#pragma once

#include "engine/component.h"
#include "engine/ui/graphic.h"
#include "engine/ui/screen.h"

namespace quintara::engine {

// Draws the graphics below it. A disabled canvas hides them, but calls none of their hooks.
//
// A canvas without another above it fills the screen: it sets its object's rectangle, which has 1080 x 1920 units and
// more on screens of another shape. Canvases below others are for sorting and hiding parts of a screen.
class Canvas : public Component {
public:
    static void Describe(Description<Canvas>& d);

    bool IsRoot() const;  // no other is above it
    Canvas& Root();

    // A canvas below another is drawn in its place in the hierarchy, unless it has its own sorting.
    bool HasOwnSorting() const { return hasOwnSorting; }
    void SetOwnSorting(bool value) { hasOwnSorting = value; }
    Sorting GetSorting() const { return sorting; }
    void SetSorting(Sorting value) { sorting = value; }

    // Null: the canvas does not move with a camera. Only the camera of a root canvas counts.
    void SetCamera(Camera* value);
    View GetView() const;

    void FillScreen();  // called in each frame for a root

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    bool hasOwnSorting = false;
    Sorting sorting;
    Ref<Camera> camera;
};

// Sets the opacity of everything below it, and whether it reacts to touches. The opacities of nested groups are
// multiplied.
class CanvasGroup : public Component {
public:
    static void Describe(Description<CanvasGroup>& d);

    float Alpha() const { return alpha; }
    void SetAlpha(float value) { alpha = value; }
    bool IsInteractable() const { return isInteractable; }  // whether buttons and the like below it react
    void SetInteractable(bool value) { isInteractable = value; }
    bool BlocksTouches() const { return blocksTouches; }  // whether graphics below it can be touch targets
    void SetBlocksTouches(bool value) { blocksTouches = value; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    float alpha = 1;
    bool isInteractable = true;
    bool blocksTouches = true;
};

// Whether all canvas groups on the object and above it are interactable.
bool IsInteractable(const SceneObject& object);

// Hides what lies below it in the hierarchy and outside of its rectangle, which may have round corners.
class Mask : public Component {
public:
    static void Describe(Description<Mask>& d);

    float CornerRadius() const { return cornerRadius; }
    void SetCornerRadius(float value) { cornerRadius = value; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    float cornerRadius = 0;
};

}
