#pragma once

#include "engine/event.h"
#include "engine/tween.h"
#include "engine/ui/graphic.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/sprites.h"

namespace quintara::engine {

// The look of a control in a certain state, compared to its normal look.
struct ControlLook {
    static void Describe(Description<ControlLook>& d);

    Color color;      // multiplies that of the graphic
    Sprite sprite;    // replaces the sprite of the image, unless empty
    float scale = 1;  // of the whole control
};

// The base of controls that can be pressed. It shows that on the graphic of its own object.
class Selectable : public Component, public IPointerPress, public IPointerOver, public IMeshModifier {
public:
    static void Describe(Description<Selectable>& d);

    // Also false if a CanvasGroup above it is not interactable. The control keeps its normal look then.
    bool IsInteractable() const;
    void SetInteractable(bool value);
    bool IsPressed() const { return isDown && isInside; }

    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerEnter(const Pointer& pointer) override;
    void OnPointerExit(const Pointer& pointer) override;
    void ModifyMesh(Mesh& mesh) final;

protected:
    void OnEnabled() override;  // overrides must call the base function
    void OnDisabled() override;
    void OnBeforeCopied() override;

private:
    void UpdateLook(float duration);
    void Show(Color newColor, float newScale);

    bool isInteractable = true;
    ControlLook pressed{{0.8f, 0.8f, 0.8f}, {}, 0.95f};
    ControlLook disabled{{0.55f, 0.55f, 0.55f, 0.8f}, {}, 1};
    float fadeTime = 0.08f;

    bool isDown = false, isInside = false;
    const ControlLook* look = nullptr;  // null: the normal look
    Color color;
    float scale = 1;
    Vector3 fullScale;
    Tween motion;
};

class Button : public Selectable, public IPointerClick {
public:
    static void Describe(Description<Button>& d);
    void OnPointerClick(const Pointer&) override;

    Event<> OnClick;
};

}
