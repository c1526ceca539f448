/*
 * Shows a single skin in detail and animates the arrival of bought fragments. SetSkin writes what
 * follows from the skin's definition, then ApplySkinValues writes what changes with the player's
 * progress. Clicks are passed on to Delegate, which must be set before the first one and does the
 * actual activating and buying. The animator component drives the same fragment label, counting it
 * up with the events of the fragment widget.
 */
#include "meta/progression/skins/skin_details_widget.h"

#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/rewards/pages/skin_fragment_widget.h"
#include "meta/shop/currency_service.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/buttons.h"
#include "player/hero.h"

namespace quintara::meta {

using engine::Bind;
using player::ESkinStates;

void ShowRarity(ui::LocalizedTextComponent& text, const player::RarityDefinition& rarity) {
    const std::string& material = rarity.fontMaterial;
    engine::Label& label = text.TextComponent();
    label.SetColor(rarity.color);
    // The call is made for an empty name too, with null, because labels are reused and would
    // otherwise keep the material of the previous rarity.
    label.SetMaterial(material.empty() ? nullptr : &engine::The<engine::Assets>().Load<engine::Material>(material));
}

void SkinCreatorWidget::Describe(engine::Description<SkinCreatorWidget>& d) {
    d.Base<AWidget>().Fields<&SkinCreatorWidget::creatorNameTxt, &SkinCreatorWidget::creationCategoryTxt>();
}

void SkinCreatorWidget::SetCreator(const player::SkinCreatorDefinition* creator) {
    Object().SetActive(creator != nullptr);
    if (!creator) return;
    creatorNameTxt->SetText(ui::FixedLocalizedText(creator->creatorName));
    creationCategoryTxt->SetKey(creator->creationCategory);
}

// The default material may stay unset. SetState then passes null to the anchor for skins that are
// found.
void SkinDetailsWidget::Describe(engine::Description<SkinDetailsWidget>& d) {
    using D = SkinDetailsWidget;
    d.Base<AWidget>()
        .Fields<&D::heroNameTxt, &D::skinNameTxt, &D::rarityTxt, &D::descriptionTxt, &D::fragmentsTxt,
                &D::notFoundTxt>()
        .Fields<&D::selectButton, &D::buyFragmentButton, &D::buyAllButton, &D::heroAnchor, &D::animator>()
        .Fields<&D::creatorWidget, &D::notFoundMaterial>()
        .OptionalFields<&D::defaultMaterial>();
}

void SkinDetailsWidget::InitializeWidget() {
    selectButton->SetLabel(ui::LocalizedText("button_select_skinDialog"));
    selectButton->AddListener(Bind<&SkinDetailsWidget::OnSelect>(this));
    buyFragmentButton->SetLabel(ui::LocalizedText("button_buyFragment_skinDialog"));
    buyFragmentButton->SetCurrency(
        core::GlobalContext::GetService<CurrencyService>()->GetCurrencyDefinition(player::ERewardType::CREDITS));
    buyFragmentButton->AddListener(Bind<&SkinDetailsWidget::OnBuyFragment>(this));
    buyAllButton->AddListener(Bind<&SkinDetailsWidget::OnBuyAll>(this));
}

void SkinDetailsWidget::SetSkin(player::HeroSkin& newSkin) {
    // For the same object only the player's values can differ, so the texts and the hero are not
    // set again. Clear resets the pointer, which makes the next call fill in everything.
    if (skin == &newSkin) return ApplySkinValues();
    skin = &newSkin;
    const player::SkinDefinition& definition = *skin->Definition();
    const player::CharacterDefinition& hero = skin->Hero()->Definition();
    creatorWidget->SetCreator(definition.creator);
    heroNameTxt->SetKey(hero.details.characterName);
    // The first skin has the hero's name, which would stand there twice.
    heroNameTxt->Object().SetActive(definition.skinName != hero.details.characterName);
    skinNameTxt->SetKey(definition.skinName);
    descriptionTxt->SetKey(definition.skinDescription);
    rarityTxt->SetKey(definition.rarity->rarityName);
    ShowRarity(*rarityTxt, *definition.rarity);
    heroAnchor->SetSkinUI("SkinDetailsWidget", &definition, hero.defaultSkin);
    // The button sells one fragment at a time, so its amount is the price of one.
    buyFragmentButton->SetAmount(definition.pricePerFragment);
    ApplySkinValues();
}

// Needs a skin, because both calls dereference it. It must not run between Clear and the next
// SetSkin.
void SkinDetailsWidget::ApplySkinValues() {
    SetState(skin->GetState());
    SetFragments(skin->fragments);
}

void SkinDetailsWidget::SetState(ESkinStates state) {
    heroAnchor->SetMaterial(state == ESkinStates::NotFound ? notFoundMaterial : defaultMaterial);
    const bool isHeroLocked = skin->Hero()->IsLocked();
    notFoundTxt->SetKey(isHeroLocked ? "label_lockedHero_skinDialog" : "label_notFound_skinDialog");
    buyFragmentButton->SetVisible(!isHeroLocked);
    buyFragmentButton->SetPurchaseable(skin->CanFragmentsBePurchased());
    // Widened before multiplying, so that a large price cannot overflow an int. With 7 fragments
    // missing at 150 each the full price is 1050: the button is hidden at 1000 credits and shown
    // at 1050, if the hero is unlocked and the skin is not.
    const std::int64_t fullPrice = std::int64_t{skin->RemainingFragments()} * skin->Definition()->pricePerFragment;
    const int credits = core::GlobalContext::GetService<CurrencyService>()->GetPlayerCredits();
    buyAllButton->SetVisible(!isHeroLocked && !skin->isUnlocked && fullPrice <= credits);
    animator->SetInteger("State", static_cast<int>(state));
}

// An animator forgets its parameters while its object is inactive.
void SkinDetailsWidget::OnEnabled() {
    if (skin) ApplySkinValues();
}

// Changes the label only, not the skin. During an animation the label may therefore lag behind the
// skin's real count.
void SkinDetailsWidget::SetFragments(int count) {
    fragmentsTxt->SetKey("label_fragments_skinDetails", count, skin->Definition()->requiredFragments);
}

void SkinDetailsWidget::Clear() {
    // Skin() returns null from here on, by which SkinDialog can tell that a late purchase no
    // longer belongs to the shown skin.
    skin = nullptr;
    heroAnchor->Clear();
}

void SkinDetailsWidget::OnSelect() {
    if (Delegate->OnActivateSkin()) heroAnchor->PlaySelectAnimation();
}

void SkinDetailsWidget::OnBuyFragment() {
    if (skin->RemainingFragments() > 0) Delegate->OnBuyFragments(1);
}

void SkinDetailsWidget::OnBuyAll() {
    // The number is taken at the click, so it covers just what is still missing then.
    if (skin->RemainingFragments() > 0) Delegate->OnBuyFragments(skin->RemainingFragments());
}

void SkinDetailsAnimator::Describe(engine::Description<SkinDetailsAnimator>& d) {
    d.Base<Component>().Fields<&SkinDetailsAnimator::fragmentWidget, &SkinDetailsAnimator::detailsWidget>();
}

void SkinDetailsAnimator::OnCreated() {
    fragmentWidget->FragmentAddedEvent.Add(Bind<&SkinDetailsAnimator::OnFragmentAdded>(this));
    fragmentWidget->AddingFinishedEvent.Add(Bind<&SkinDetailsAnimator::OnAddingFinished>(this));
}

void SkinDetailsAnimator::Animate(int previousFragments, int receivedFragments, int previousCredits, int newCredits,
                                  engine::Callback<> callback) {
    // Must come before the new callback is stored, since it clears the stored one.
    StopAnimations();
    // The starting point for OnFragmentAdded, which raises it by one per event. With 3 previous
    // and 2 received fragments the label shows 3, then 4, then 5.
    currentFragments = previousFragments;
    finishedCallback = std::move(callback);
    detailsWidget->SetFragments(previousFragments);
    // Takes the new balance and the change. Going from 500 to 300 credits sends 300 and -200.
    core::GlobalContext::GetSignal<AnimateCurrencyCollectionSignal>().Dispatch(
        CurrencyAnimationData::CreateStatic().Add(player::ERewardType::CREDITS, newCredits,
                                                  newCredits - previousCredits));
    fragmentWidget->AddFragments(receivedFragments);
}

void SkinDetailsAnimator::StopAnimations() {
    finishedCallback = nullptr;
    fragmentWidget->Stop();
}

}
