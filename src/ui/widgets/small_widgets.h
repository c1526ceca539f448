#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "engine/particles/particle_system.h"
#include "engine/ui/world_graphics.h"
#include "ui/widgets/awidget.h"

namespace quintara::engine {
struct Pointer;
}

namespace quintara::ui {

// Hears of touches everywhere else, so that a menu can close.
class QuickTouchOutside : public engine::Component {
public:
    static void Describe(engine::Description<QuickTouchOutside>& d);

    engine::Event<> OnTapOutside, OnTouchStartOutside;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool IsOverMe(const engine::Pointer& pointer) const;
    void OnPressed(const engine::Pointer& pointer);
    void OnReleased(const engine::Pointer& pointer);
};

// Shows and hides sprites and particles together.
class MultiComponentToggleWidget : public AWidget {
public:
    static void Describe(engine::Description<MultiComponentToggleWidget>& d);

    void FetchComponents();  // takes all that are active below it
    void ToggleComponents(bool state);

protected:
    void InitializeWidget() override;

private:
    std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers;
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
    bool fillArraysOnInit = false;
};

// Gives the mesh beside it a place in the order, by the name of its layer.
class ChangeSortingLayer : public engine::Component {
public:
    static void Describe(engine::Description<ChangeSortingLayer>& d);

protected:
    void OnCreated() override;

private:
    std::string sortingLayerName = "Default";
    int sortingOrder = 0;
};

// Passes parameters on to all animators that were active below it when it was created.
class AbstractTemplate : public engine::Component {
public:
    static void Describe(engine::Description<AbstractTemplate>& d);

    void Trigger(const std::string& id);
    void SetState(const std::string& id, bool isTrue);

protected:
    void OnCreated() override;

private:
    std::vector<engine::Ref<engine::Animator>> animationControllers;
};

// Goes to where the object with a tag says: its anchored position counts as a point of the screen.
class RectTransformLink : public engine::Component {
public:
    static void Describe(engine::Description<RectTransformLink>& d);

protected:
    void OnStarted() override;

private:
    std::string linkTag = "undefined";
};

}
