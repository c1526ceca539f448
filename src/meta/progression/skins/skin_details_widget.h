#pragma once

#include "engine/animation/animator.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::engine {
class Material;
}
namespace quintara::player {
enum class ESkinStates;
class HeroSkin;
class RarityDefinition;
class SkinCreatorDefinition;
}
namespace quintara::ui {
class BaseButton;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;
class LabelButton;
class LabelWithCurrencyButton;
class SkinFragmentWidget;

void ShowRarity(ui::LocalizedTextComponent& text, const player::RarityDefinition& rarity);  // sets the text's material

class SkinCreatorWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SkinCreatorWidget>& d);
    void SetCreator(const player::SkinCreatorDefinition* creator);  // null hides the widget

private:
    engine::Ref<ui::LocalizedTextComponent> creatorNameTxt, creationCategoryTxt;
};

// Shows one skin large, with its hero, rarity, the player's fragments, and buttons to activate or buy it. The animator
// has the integer "State", an ESkinStates.
class SkinDetailsWidget : public ui::AWidget {
public:
    class IDelegate {
    public:
        virtual ~IDelegate() = default;
        virtual bool OnActivateSkin() = 0;  // returns whether the skin was activated
        virtual void OnBuyFragments(int amount) = 0;
    };

    static void Describe(engine::Description<SkinDetailsWidget>& d);

    player::HeroSkin* Skin() const { return skin; }
    void SetSkin(player::HeroSkin& newSkin);
    void ApplySkinValues();  // shows the player's current fragments and state
    void SetState(player::ESkinStates state);
    void SetFragments(int count);
    void Clear();

    IDelegate* Delegate = nullptr;

protected:
    void InitializeWidget() override;
    void OnEnabled() override;

private:
    void OnSelect();
    void OnBuyFragment();
    void OnBuyAll();

    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, skinNameTxt, rarityTxt, descriptionTxt, fragmentsTxt,
        notFoundTxt;
    engine::Ref<LabelButton> selectButton;
    engine::Ref<LabelWithCurrencyButton> buyFragmentButton;
    engine::Ref<ui::BaseButton> buyAllButton;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<engine::Animator> animator;
    engine::Ref<SkinCreatorWidget> creatorWidget;
    const engine::Material* notFoundMaterial = nullptr;
    const engine::Material* defaultMaterial = nullptr;

    player::HeroSkin* skin = nullptr;
};

// Animates a purchase: the fragments fly in one by one, and the currency bar counts the price down.
class SkinDetailsAnimator : public engine::Component {
public:
    static void Describe(engine::Description<SkinDetailsAnimator>& d);

    void Animate(int previousFragments, int receivedFragments, int previousCredits, int newCredits,
                 engine::Callback<> callback);
    void StopAnimations();  // without calling the callback

protected:
    void OnCreated() override;

private:
    void OnFragmentAdded() { detailsWidget->SetFragments(++currentFragments); }
    void OnAddingFinished() { std::exchange(finishedCallback, nullptr)(); }

    engine::Ref<SkinFragmentWidget> fragmentWidget;
    engine::Ref<SkinDetailsWidget> detailsWidget;

    int currentFragments = 0;
    engine::Callback<> finishedCallback;
};

}
