/*
 * Works out what a package gives this particular player and shows the contents in the details
 * dialog. The free functions compare the package's contexts with the local user's heroes, skins
 * and spells at the moment of the call, so the same package can give another answer later. Widgets
 * that react to taps attach their listeners once in InitializeWidget; after that, SetPackage or
 * SetEmotes only changes what is shown, and Clear empties it.
 */
#include "meta/shop/packages/package_details_widgets.h"

#include "match/spells/owned_spell.h"
#include "match/view/arena/emote_anchor.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/progression/details_dialogs.h"
#include "meta/rewards/reward_helper.h"
#include "meta/shop/packages/shop_packages.h"
#include "meta/widgets/async_images.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/shared/currency_definition.h"
#include "player/shared/shop_package.h"

namespace quintara::meta {

// True for an ad whose reward includes keys, or for a Promo package with keys, but only while
// there is no space for free keys.
static bool BecomesGold(const ShopPackage& package) {
    const auto* const offer = package.GetContext<AdOfferShopPackageContext>();
    const bool isAd =
        offer && offer->reward && RewardHelper::GetRewardAmount(player::ERewardType::HERO_KEYS, *offer->reward) > 0;
    // The daily package of keys is different: it waits until there is space.
    const bool isGift =
        package.identity.type == player::EShopPackageType::Promo && package.HasContext<KeyShopPackageContext>();
    return (isAd || isGift) && !RewardHelper::HasSpaceForFreeKeys();
}

// If the player lacks the hero or the skin, the result is the pack's own amount. GetContentsText
// then finds that nothing is left over and uses the normal text.
static int FragmentsNeeded(const SkinFragmentShopPackageContext& pack) {
    const player::Hero* const hero = player::LocalUser().heroStorage.GetHero(pack.hero->Id());
    const player::HeroSkin* const skin = hero ? hero->skinStorage.GetSkin(pack.skin->Id()) : nullptr;
    return skin ? skin->RemainingFragments() : pack.amount;
}

ui::SharedText GetContentsText(const ShopPackage& package) {
    if (BecomesGold(package)) return ui::LocalizedText("label_shopPack_keysAreFull");
    if (const auto* const pack = package.GetContext<SkinFragmentShopPackageContext>()) {
        const int needed = FragmentsNeeded(*pack);
        // With 20 fragments in the pack and 12 still needed, the text gets 20 and 12. With 20 or
        // more needed, the package's own description is used.
        if (needed < pack->amount) return ui::LocalizedText("label_shop_skinFragmentsNeeded", pack->amount, needed);
    }
    const ui::LocalizedTextDefinition& contents = package.description.description;
    return contents.HasValue() ? contents.Create() : ui::SharedText();
}

// A null hero or mana in the book means no restriction. Heroes are compared by the address of
// their definition. Locked heroes are skipped, so a book for a locked hero gives false even if it
// has spells that could be unlocked.
bool WillUnlockSpell(const SpellbookShopPackageContext& book) {
    const auto isNew = [&](const std::shared_ptr<match::SpellVO>& spell) {
        return spell->UnlockPool() == match::ESpellUnlockPool::Default &&
               spell->GetUnlockState() == match::ESpellUnlockStates::Unlockable &&
               (!book.mana || book.mana == spell->SpellDefinition()->manaType);
    };
    return book.hasUnlock && std::ranges::any_of(player::LocalUser().heroStorage.GetHeroes(), [&](const auto& hero) {
               const bool isInBook = !hero->IsLocked() && (!book.hero || book.hero == &hero->Definition());
               return isInBook && std::ranges::any_of(hero->SpellTree().SpellList(), isNew);
           });
}

match::SpellVO* FindOwnSpell(const SpellpointShopPackageContext& context) {
    const player::Hero* const hero =
        context.character ? player::LocalUser().heroStorage.GetHero(context.character->Id()) : nullptr;
    // A locked hero counts as no hero, so the result is null although the hero object exists.
    return hero && !hero->IsLocked() ? hero->SpellTree().GetSpell(context.spell) : nullptr;
}

void CurrencyPackageDetailsWidget::Describe(engine::Description<CurrencyPackageDetailsWidget>& d) {
    d.Base<AWidget>().Fields<&CurrencyPackageDetailsWidget::icon, &CurrencyPackageDetailsWidget::amountTxt>();
}

void CurrencyPackageDetailsWidget::SetPackage(const player::ShopPackageDescription& description,
                                              const CurrencyShopPackageContext& context) {
    icon->SetSprite(context.currency->GetBunchSizeIcon(context.bunchSize));
    amountTxt->SetText(description.description.Create());
}

void SpellpointPackageDetailsWidget::Describe(engine::Description<SpellpointPackageDetailsWidget>& d) {
    using D = SpellpointPackageDetailsWidget;
    d.Base<AWidget>()
        .Fields<&D::spellCardVisualizer, &D::heroImage, &D::heroEmblem, &D::infoButton, &D::amountTxt,
                &D::unlockVisuals>();
}

void SpellpointPackageDetailsWidget::InitializeWidget() {
    infoButton->AddListener(engine::Bind<&SpellpointPackageDetailsWidget::OnInfoButtonClicked>(this));
}

void SpellpointPackageDetailsWidget::SetPackage(const player::ShopPackageDescription& description,
                                                const SpellpointShopPackageContext& newContext) {
    // Only the pointer is kept, for OnInfoButtonClicked, so the package's context must stay alive
    // until Clear or the next SetPackage.
    context = &newContext;
    spellCardVisualizer->SetSpell(*context->spell);
    amountTxt->SetText(description.description.Create());
    const match::SpellVO* const spell = FindOwnSpell(*context);
    // Active only if the player has the hero but not yet the spell. For a locked hero FindOwnSpell
    // returns null, which leaves it off.
    unlockVisuals->SetActive(spell && spell->IsLocked());
    heroEmblem->SetMainAsset(context->character->details.emblemReference);
    heroImage->SetMainAsset(context->character->details.marketingArtReference);
}

void SpellpointPackageDetailsWidget::Clear() {
    context = nullptr;
    heroEmblem->Clear();
    heroImage->Clear();
}

void SpellpointPackageDetailsWidget::OnInfoButtonClicked() {
    // The spell is looked up again at each tap, so the dialog shows its present state. After
    // Clear, or while the hero is locked, a tap does nothing.
    const match::SpellVO* const spell = context ? FindOwnSpell(*context) : nullptr;
    if (spell) ui::OpenDialog(SpellDetailsDialogContext::CreateFromSpellVo(*spell, ESpellDetailsInteraction::None));
}

void EmotePackageDetailsWidget::Cell::Describe(engine::Description<Cell>& d) {
    d.Fields<&Cell::button, &Cell::emote>();
}

void EmotePackageDetailsWidget::Describe(engine::Description<EmotePackageDetailsWidget>& d) {
    using D = EmotePackageDetailsWidget;
    d.Base<AWidget>().Fields<&D::heroEmblem, &D::cells, &D::layouter>();
}

void EmotePackageDetailsWidget::InitializeWidget() {
    for (const Cell& cell : cells) {
        // The lambda holds its own copy of the emote reference, because the loop variable is gone
        // by the time the button is tapped.
        cell.button->OnClick.Add(engine::Bind(this, [emote = cell.emote] { emote->Play(); }));
    }
}

void EmotePackageDetailsWidget::SetEmotes(const player::CharacterDefinition* hero,
                                          const std::vector<const player::EmoteDefinition*>& emotes) {
    heroEmblem->Object().SetActive(hero);
    if (hero) heroEmblem->SetMainAsset(hero->details.emblemReference);
    // With 4 cells and 1 emote, cell 0 is filled and cells 1 to 3 are hidden, which also removes
    // cells left over from a longer list.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const bool isUsed = i < emotes.size();
        cells[i].button->Object().SetActive(isUsed);
        if (isUsed) cells[i].emote->SetEmote("PackageDetails", emotes[i]->prefab, true);
    }
    // Comes last, after the loop has settled which cells are active.
    layouter->RebuildLayout();
}

void EmotePackageDetailsWidget::Clear() {
    heroEmblem->Clear();
    for (const Cell& cell : cells) cell.emote->Clear();
}

}
