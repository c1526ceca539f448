#pragma once

#include "engine/scene_object.h"
#include "engine/ui/graphic.h"

namespace quintara::meta {

// A hero as a figure, wherever he is shown.
class HeroView : public engine::Component {
public:
    static void Describe(engine::Description<HeroView>& d);

    engine::Transform* HeadAnchor() const { return headAnchor.Get(); }
    engine::Transform* CenterAnchor() const { return centerAnchor.Get(); }
    engine::Transform* FootAnchor() const { return footAnchor.Get(); }

    virtual void SetScale(float scale) = 0;
    virtual void SetVisible(bool isVisible) = 0;
    virtual void SetMaterial(const engine::Material* material) = 0;  // null: the default one
    virtual void SetAnimated(bool isAnimated) = 0;                   // else he stands still as he is

private:
    engine::Ref<engine::Transform> headAnchor, centerAnchor, footAnchor;
};

// Holds a hero by his feet, his head or his middle.
class HeroAnchor : public engine::Component {
public:
    enum class EAnchors { Foot, Head, Center };

    static void Describe(engine::Description<HeroAnchor>& d);

    void SetHero(HeroView* newView, float scale = -1);  // in place of the last one; without a scale, the anchor's own
    void ClearView() { view = nullptr; }                // somebody else destroys it
    void SetVisible(bool isVisible);

private:
    float heroScale = 1;
    EAnchors anchor = EAnchors::Foot;
    engine::Ref<HeroView> view;
};

}
