#pragma once

#include "engine/scene_object.h"
#include "engine/ui/graphic.h"

namespace quintara::match {

// Which point of a hero lies on the anchor's position.
enum class EHeroAnchors { Foot, Head, Center };

// The figure of a hero, both in the arena and in the menu.
class HeroView : public engine::Component {
public:
    static void Describe(engine::Description<HeroView>& d);

    engine::Transform* HeadAnchor() const { return headAnchor.Get(); }
    engine::Transform* CenterAnchor() const { return centerAnchor.Get(); }
    engine::Transform* FootAnchor() const { return footAnchor.Get(); }
    engine::Transform* GetAnchor(EHeroAnchors anchor) const;

    // Scales the figure, and moves it so that the given point of it lies on its parent's pivot.
    void Place(EHeroAnchors anchor, float scale);

    virtual void SetScale(float scale) = 0;
    virtual void SetVisible(bool isVisible) = 0;
    virtual void SetMaterial(const engine::Material* material) = 0;  // null: the default one
    virtual void SetAnimated(bool isAnimated) = 0;                   // false freezes the current pose

    // Shows the figure in other colours, to tell the opponent apart when both players have the same one.
    void ShowMirrored();
    const std::string& MirroredPicture() const { return mirroredPicture; }
    virtual std::shared_ptr<const engine::Picture> GetPicture() const = 0;

private:
    virtual void SetPicture(std::shared_ptr<const engine::Picture> picture) = 0;

    engine::Ref<engine::Transform> headAnchor, centerAnchor, footAnchor;
    std::string mirroredPicture;
};

// Holds a hero who is already loaded. AsyncHeroAnchor loads the hero itself.
class HeroAnchor : public engine::Component {
public:
    using EAnchors = EHeroAnchors;

    static void Describe(engine::Description<HeroAnchor>& d);

    bool HasHero() const { return static_cast<bool>(heroView); }
    float HeroScale() const { return heroScale; }

    // Destroys the previous hero. A scale of 0 or less stands for `heroScale`.
    void SetHero(HeroView* view, float scale = -1) { SetHero(view, anchor, scale); }
    void SetHero(HeroView* view, EAnchors heldAt, float scale);
    void SetVisible(bool isVisible);
    void DestroyHero(bool pool);
    void ClearView() { heroView = nullptr; }  // for a hero whom his owner destroys

private:
    float heroScale = 1;
    EAnchors anchor = EAnchors::Foot;
    engine::Ref<HeroView> heroView;
};

}
