#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class ISpellCard;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;
class AsyncRawImage;
class SpellDeckPreviewWidget;

// Shows something about a locked hero, such as his mana or his deck, once his unlocking has progressed far enough.
// `SetHero` must be called first.
class BaseHeroUnlockWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<BaseHeroUnlockWidget>& d) { d.Base<AWidget>(); }

    virtual void SetHero(const player::CharacterDefinition&) {}
    virtual void ActivateInstantly() = 0;
    virtual void Activate(engine::Callback<> shown) = 0;
    virtual void Deactivate() = 0;
    virtual void Clear() {}
};

// The animator has the bool "IsVisible" and the states "Show" and "Idle".
class AnimatedHeroUnlockWidget : public BaseHeroUnlockWidget {
public:
    static void Describe(engine::Description<AnimatedHeroUnlockWidget>& d);

    void ActivateInstantly() override;
    void Activate(engine::Callback<> shown) override;
    void Deactivate() override { animator->SetBool("IsVisible", false); }

protected:
    void InitializeWidget() override;

private:
    void OnShown() { std::exchange(shownCallback, nullptr)(); }

    engine::Ref<engine::Animator> animator;
    engine::Callback<> shownCallback;
};

// Switches between two objects.
class GameObjectHeroUnlockWidget : public BaseHeroUnlockWidget {
public:
    static void Describe(engine::Description<GameObjectHeroUnlockWidget>& d);

    void ActivateInstantly() override { SetActive(true); }
    void Activate(engine::Callback<> shown) override;
    void Deactivate() override { SetActive(false); }

private:
    void SetActive(bool isActive);

    engine::Ref<engine::SceneObject> inactiveVisuals, activeVisuals;
};

// The hero's figure, at first as a silhouette.
class HeroInstanceHeroUnlockWidget : public BaseHeroUnlockWidget {
public:
    static void Describe(engine::Description<HeroInstanceHeroUnlockWidget>& d);

    void SetHero(const player::CharacterDefinition& hero) override;
    void ActivateInstantly() override;
    void Activate(engine::Callback<> shown) override;
    void Deactivate() override;

private:
    const engine::Material* inactiveMaterial = nullptr;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
};

// The hero's deck. A tap on a spell explains it.
class HeroUnlockDeckWidget : public AnimatedHeroUnlockWidget {
public:
    static void Describe(engine::Description<HeroUnlockDeckWidget>& d);
    void SetHero(const player::CharacterDefinition& value) override;

protected:
    void InitializeWidget() override;

private:
    void OnSpellClicked(const std::shared_ptr<match::ISpellCard>& card);

    engine::Ref<SpellDeckPreviewWidget> deckPreview;
    const player::CharacterDefinition* hero = nullptr;
};

// The hero's mana types.
class HeroUnlockManaWidget : public AnimatedHeroUnlockWidget {
public:
    static void Describe(engine::Description<HeroUnlockManaWidget>& d);
    void SetHero(const player::CharacterDefinition& hero) override;

private:
    std::vector<engine::Ref<engine::Image>> manaSlots;
};

// The hero's portrait.
class HeroUnlockMarketingArtWidget : public AnimatedHeroUnlockWidget {
public:
    static void Describe(engine::Description<HeroUnlockMarketingArtWidget>& d);
    void SetHero(const player::CharacterDefinition& hero) override;
    void Clear() override;

private:
    engine::Ref<AsyncRawImage> heroImage;
};

}
