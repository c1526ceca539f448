/*
 * Keeps an on/off state in a base class and leaves its display to subclasses: one picks a sprite,
 * the other switches two objects. Requests go through SetActive, which calls UpdateUI on a change.
 */
#pragma once

#include "engine/ui/image.h"

namespace quintara::toolbox {

// Shows one of two states. Buttons call its operations by name.
class AToggleComponent : public engine::Component {
public:
    static void Describe(engine::Description<AToggleComponent>& d);

    bool IsActive() const { return isActive; }
    void SetActive(bool value);
    void Activate() { SetActive(true); }
    void Deactivate() { SetActive(false); }
    void Toggle() { SetActive(!isActive); }

protected:
    virtual void UpdateUI(bool active) = 0;

    // Calls UpdateUI directly, because SetActive(isActive) would return early and the display
    // would not be brought in line with the initial value.
    void OnCreated() override { UpdateUI(isActive); }

private:
    bool isActive = false;
};

class ToggleImage : public AToggleComponent {
public:
    static void Describe(engine::Description<ToggleImage>& d);

protected:
    void UpdateUI(bool isActive) override { image->SetSprite(isActive ? active : inactive); }

private:
    engine::Sprite active, inactive;
    engine::Ref<engine::Image> image;
};

class ToggleableSceneObject : public AToggleComponent {
public:
    static void Describe(engine::Description<ToggleableSceneObject>& d);

protected:
    void UpdateUI(bool isActive) override;

private:
    engine::Ref<engine::SceneObject> activeState, inactiveState;
};

}
