/*
 * Shows one spell with its values and lets the player select, upgrade or unlock it.
 * OnContextChanged takes the spell, the player's own instance and the allowed interactions from
 * the context; ShowSpell then draws what the definition fixes, and UpdateUI what can change.
 * OnOpen does what needs a finished layout and listens to signals until OnClose. The click
 * handlers check the state again before they act, and a finished upgrade returns through
 * OnSpellUpgraded, which replaces this dialog with the next.
 */
#include "meta/progression/spells/spell_details_dialog.h"

#include <algorithm>
#include <functional>

#include "backend/network_service.h"
#include "engine/ui/layout/layout.h"
#include "match/players/mana_definition.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/main_dialog_contexts.h"
#include "meta/profile/detailed_information_widget.h"
#include "meta/profile/text_tooltip_widget.h"
#include "meta/progression/spells/spell_sharing_request_widget.h"
#include "meta/progression/spells/spell_upgrade_dialog.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_offer_notification_widget.h"
#include "meta/shop/shop_signals.h"
#include "meta/shop/visit_shop_dialog.h"
#include "meta/widgets/buttons.h"
#include "meta/widgets/popup_widget.h"
#include "player/game_state.h"
#include "toolbox/scene/hierarchy.h"
#include "toolbox/views/progress_bar.h"
#include "ui/dialogs/popup.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using match::ECategoryValueTypes;
using player::ERewardType;
using ui::LocalizedNumber;
using ui::LocalizedText;

void SpellDetailsDialog::Footer::Describe(engine::Description<Footer>& d) {
    d.Fields<&Footer::container, &Footer::upgradeReward, &Footer::upgradeButton, &Footer::missingSpellPointsButton>()
        .Fields<&Footer::unlockButton, &Footer::notUpgradableButton, &Footer::selectButton,
                &Footer::upgradeRewardTxt>();
}

void SpellDetailsDialog::Describe(engine::Description<SpellDetailsDialog>& d) {
    using D = SpellDetailsDialog;
    d.Base<ADialog>()
        .Fields<&D::underlayImage, &D::spellCard, &D::eventPoolVisuals, &D::spellNameTxt, &D::spellLevelTxt,
                &D::categoryTxt, &D::manaTypeTxt, &D::categoryIcon, &D::categoryBackground, &D::manaTypeIcon>()
        .Fields<&D::spellPointsTxt, &D::levelProgressBar, &D::animator, &D::footer, &D::shopOfferNotification,
                &D::requestWidget>()
        .Fields<&D::dialogContentContainer, &D::entryTemplate, &D::detailsEntryContainer, &D::secondaryEntryContainer,
                &D::detailsPopup, &D::detailedInformationWidget, &D::categoryTooltip>();
}

void SpellDetailsDialog::InitializeView() {
    using D = SpellDetailsDialog;
    // Kept because OnContextChanged overwrites the alpha; a context without underlayOpacity gets
    // this value back.
    authoredUnderlayOpacity = underlayImage->GetColor().a;
    footer.selectButton->SetLabel(LocalizedText("button_select_spellDetails"));
    footer.selectButton->AddListener(Bind<&D::OnSelect>(this));
    footer.upgradeButton->SetLabel(LocalizedText("button_upgrade_spellDetails"));
    footer.upgradeButton->AddListener(Bind<&D::OnUpgrade>(this));
    footer.missingSpellPointsButton->SetLabel(LocalizedText("button_upgrade_spellDetails"));
    // Stays this way, since the button appears only while spell points are missing. Its click
    // still goes to OnUpgrade, which sends the player to where he can get them.
    footer.missingSpellPointsButton->SetPurchaseable(false);
    footer.missingSpellPointsButton->AddListener(Bind<&D::OnUpgrade>(this));
    footer.notUpgradableButton->SetLabel(LocalizedText("button_upgrade_spellDetails"));
    footer.notUpgradableButton->AddListener(Bind<&D::OnNotUpgradable>(this));
    footer.unlockButton->SetLabel(LocalizedText("button_unlock_spellDetails"));
    footer.unlockButton->SetCurrency(GetService<CurrencyService>()->GetCurrencyDefinition(ERewardType::UNLOCK_TOKENS));
    footer.unlockButton->AddListener(Bind<&D::OnUnlock>(this));
    shopOfferNotification->SetClickCallback(Bind<&D::OnShopOffer>(this));
}

// The local player's own spell; null if he doesn't have the hero.
static std::shared_ptr<match::SpellVO> FindOwnSpell(const player::CharacterDefinition& hero,
                                                    const match::SpellDefinition& spell) {
    // The lookup takes two steps: GetSpell finds the spell by its definition but yields a raw
    // pointer, so its slot id then serves to get the shared pointer that the dialog keeps.
    const player::Hero* const owner = player::LocalUser().heroStorage.GetHero(hero.Id());
    const match::SpellVO* const own = owner ? owner->SpellTree().GetSpell(&spell) : nullptr;
    return own ? owner->SpellTree().GetSpellBySlotId(own->SpellSlotDefinitionId()) : nullptr;
}

void SpellDetailsDialog::OnContextChanged() {
    const auto* const shown = GetContext<SpellDetailsDialogContext>();
    // A context of another type changes nothing here; OnOpen closes the dialog in that case.
    if (!shown) return;
    spell = shown->spell;
    // With null the dialog just presents the definition: ShownLevel falls back to givenLevel, the
    // progress bar is hidden, and selecting and upgrading are not offered.
    ownSpell = shown->useSpellInstance ? FindOwnSpell(*shown->hero, *spell) : nullptr;
    givenLevel = shown->spellLevel;
    interactions = shown->interactions;
    currencyBar = ui::CurrencyBarContext{.isVisible = shown->showCurrencyBar, .isDimmed = true};
    underlayImage->SetColor(
        underlayImage->GetColor().WithAlpha(shown->underlayOpacity.value_or(authoredUnderlayOpacity)));
    ShowSpell();
    // Forces UpdateUI to rebuild the entries. A new spell can have the same level and upgrade
    // state as the last one, so comparing the pair alone would keep the old lines.
    shownEntries.reset();
    UpdateUI();
}

void SpellDetailsDialog::OnOpen() {
    if (!GetContext<SpellDetailsDialogContext>()) return RequestClose();
    engine::RebuildNow(*dialogContentContainer);  // popups need the positions of the lines
    UpdateProgress();                             // the bar's length depends on the layout
    detailsPopup->Hide(true);
    categoryTooltip->Hide(true);
    GetSignal<match::SpellUpgradedSignal>().AddListener(Bind<&SpellDetailsDialog::OnSpellUpgraded>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind<&SpellDetailsDialog::OnUserUpdated>(this));
    GetSignal<UpdateShopPackagesSignal>().AddListener(Bind<&SpellDetailsDialog::UpdateShopAvailability>(this));
}

void SpellDetailsDialog::OnClose() {
    // Each Bind has to name the same method and object as in OnOpen, or the listener isn't
    // recognized and stays registered.
    GetSignal<match::SpellUpgradedSignal>().RemoveListener(Bind<&SpellDetailsDialog::OnSpellUpgraded>(this));
    GetSignal<player::UserUpdatedSignal>().RemoveListener(Bind<&SpellDetailsDialog::OnUserUpdated>(this));
    GetSignal<UpdateShopPackagesSignal>().RemoveListener(Bind<&SpellDetailsDialog::UpdateShopAvailability>(this));
}

// Treats the interactions as bit flags: a value of 5 allows the flag 4, as 5 & 4 is 4, but not the
// flag 2, as 5 & 2 is 0.
bool SpellDetailsDialog::Allows(ESpellDetailsInteraction interaction) const {
    return (static_cast<int>(interactions) & static_cast<int>(interaction)) != 0;
}

bool SpellDetailsDialog::IsUpgradeAvailable() const { return ownSpell && ownSpell->HasUpgradeAvailable(); }

// A locked spell is shown at level 1, whatever its Level() says; without an own spell the level
// comes from the context.
int SpellDetailsDialog::ShownLevel() const {
    if (!ownSpell) return givenLevel;
    return ownSpell->IsLocked() ? 1 : ownSpell->Level();
}

void SpellDetailsDialog::ShowSpell() {
    spellNameTxt->SetKey(spell->description->name);
    spellCard->SetSpell(*spell);
    eventPoolVisuals->SetActive(spell->theme == match::ESpellTheme::Event);
    categoryIcon->SetSprite(spell->category->uiIcon);
    categoryTxt->SetKey(spell->category->categoryName);
    categoryBackground->SetColor(spell->category->color.WithAlpha(categoryBackground->GetColor().a));
    manaTypeIcon->SetSprite(spell->manaType->coloredIcon);
    manaTypeTxt->SetKey(spell->manaType->name);
}

// Null for entries that only have a name.
static ui::SharedText ValueText(const match::SpellDetailsEntry& entry, int level, bool upgradeAvailable) {
    if (entry.category->valueType == ECategoryValueTypes::CategoryOnly) return {};
    if (entry.category->valueType == ECategoryValueTypes::Text) return LocalizedText(entry.value);
    // A text that can't be parsed shows as "NaN", so a mistake in the data is visible and doesn't
    // stop the dialog.
    const auto number = entry.ParseNumber();
    if (!number) return ui::FixedLocalizedText("NaN");
    if (entry.category->valueType == ECategoryValueTypes::Numeric) return LocalizedNumber(*number);
    const int power = match::SpellDefinition::GetCalculatedPower(level, *number);
    if (!upgradeAvailable) return LocalizedNumber(power);
    // Both powers are whole numbers before the subtraction, so the shown sum is exact: 120 now and
    // 132 at the next level give 120 and a gain of 12.
    const int nextPower = match::SpellDefinition::GetCalculatedPower(level + 1, *number);
    return ui::LocalizedTextChain("    ", LocalizedNumber(power),
                                  LocalizedText("label_valueUpgrade", nextPower - power));
}

// One level-scaled parameter is enough to mark the whole text as growing.
static bool GrowsWithLevel(const match::LocalizedSpellText& text) {
    constexpr auto scaled = match::SpellTextParameter::ETypes::LevelScaledNumber;
    return std::ranges::count(text.parameters, scaled, &match::SpellTextParameter::parameterType) > 0;
}

void SpellDetailsDialog::ShowEntries(int level, bool upgradeAvailable) {
    // The lines are built anew and not updated, which is why UpdateUI calls this only when the
    // level or the upgrade state differs from shownEntries.
    toolbox::DestroyChildren(*detailsEntryContainer);
    // A copy, as sorting must not touch the shared definition. The stable sort keeps the authored
    // order among entries that compare equal.
    std::vector<match::SpellDetailsEntry> entries = spell->description->detailEntries;
    std::ranges::stable_sort(entries, std::less());
    for (const auto& entry : entries) {
        SpellDetailsEntryWidget& widget = AddEntry(*detailsEntryContainer);
        widget.SetDetails(nullptr);
        widget.Setup(*entry.category, ValueText(entry, level, upgradeAvailable));
        widget.SetUpgradeable(upgradeAvailable && entry.category->valueType == ECategoryValueTypes::LeveledPower);
    }

    toolbox::DestroyChildren(*secondaryEntryContainer);
    for (const auto& entry : spell->description->secondaryEffectDetailEntries) {
        SpellDetailsEntryWidget& widget = AddEntry(*secondaryEntryContainer);
        const bool isName = entry.category->valueType == ECategoryValueTypes::CategoryOnly;
        widget.SetDetails(entry.detailedInformation);
        widget.Setup(*entry.category, isName ? ui::SharedText() : entry.value.CreateText(level, upgradeAvailable));
        widget.SetUpgradeable(upgradeAvailable && GrowsWithLevel(entry.value));
    }
}

SpellDetailsEntryWidget& SpellDetailsDialog::AddEntry(engine::SceneObject& container) {
    auto& widget = ui::WidgetInstantiator::Instantiate(*entryTemplate, &container);
    widget.Delegate = this;
    return widget;
}

void SpellDetailsDialog::UpdateUI() {
    // The entries depend on just this pair, while progress and footer also change with points and
    // gold; so only the entries are skipped when the pair is the same. After a reset shownEntries
    // is empty and differs from any pair.
    const std::pair entries{ShownLevel(), IsUpgradeAvailable()};
    if (shownEntries != entries) ShowEntries(entries.first, entries.second);
    shownEntries = entries;
    UpdateProgress();
    UpdateFooter();
    UpdateShopAvailability();
    // The widget gets the spell only if requests are allowed; otherwise it gets null, as it does
    // for a spell that the player doesn't have.
    requestWidget->SetSpell(Allows(ESpellDetailsInteraction::Request) ? ownSpell : nullptr);
}

void SpellDetailsDialog::UpdateProgress() {
    spellLevelTxt->SetKey("label_level_spellDetails", ShownLevel());
    const bool isOwned = ownSpell && !ownSpell->IsLocked();
    levelProgressBar->Object().SetActive(isOwned);
    // Null when there is no next level. This gives the three cases below: not owned, owned with a
    // next level, and owned at the last level.
    const match::SpellUpgradeCost* const cost = ownSpell ? ownSpell->GetUpgradeCost(ShownLevel()) : nullptr;
    if (!isOwned) {
        spellPointsTxt->SetText(ui::EmptyText());
        levelProgressBar->SetProgress(0, false);
    } else if (cost) {
        spellPointsTxt->SetKey("label_spellPoints_spellDetails", LocalizedNumber(ownSpell->spellPoints),
                               cost->spellPoints);
        // Spare points can lift the progress above 1, which is cut to a full bar.
        levelProgressBar->SetProgress(std::min(ownSpell->GetUpgradeProgress(), 1.0f), false);
    } else {
        spellPointsTxt->SetText(LocalizedNumber(ownSpell->spellPoints));
        levelProgressBar->SetProgress(1, true);
    }
    const bool canPay = cost && player::LocalUser().softCurrency.Amount() >= cost->softCurrency;
    animator->SetBool("IsPurchasable", IsUpgradeAvailable() && canPay);
    animator->SetBool("HasNextLevel", cost != nullptr);
    animator->SetBool("IsUpgradeable", IsUpgradeAvailable());
    // A locked spell can have a cost too, so this asks for ownership as well, unlike
    // "HasNextLevel".
    animator->SetBool("HasUpgrade", cost && isOwned);
}

void SpellDetailsDialog::UpdateFooter() {
    const bool canSelect =
        Allows(ESpellDetailsInteraction::Select) && ownSpell && !ownSpell->IsLocked() && !ownSpell->IsInActiveDeck();
    // Both are called ahead of the conditions that use them, because each also updates its
    // buttons; inside the `||` below, a true operand would skip the calls after it.
    const bool canUpgrade = UpdateUpgrading(), canUnlock = UpdateUnlocking();
    footer.selectButton->SetVisible(canSelect);
    footer.container->SetActive(canSelect || canUpgrade || canUnlock);
}

// Shows at most one of three buttons: the explaining one if the upgrade isn't allowed, the upgrade
// if the points suffice, or the one for missing points. Returns true even if the upgrade isn't
// allowed, so that the footer stays visible for the button that explains it.
bool SpellDetailsDialog::UpdateUpgrading() {
    const bool isOffered = Allows(ESpellDetailsInteraction::Upgrade) && ownSpell && !ownSpell->IsLocked();
    const match::SpellUpgradeCost* const cost = isOffered ? ownSpell->GetUpgradeCost() : nullptr;
    const bool isAllowed = cost && ownSpell->IsUpgradeAllowed();
    // With a cost of 50 points, 30 owned leave 20 missing; 60 owned give -10, which counts as
    // enough.
    const int missingPoints = cost ? cost->spellPoints - ownSpell->spellPoints : 0;
    footer.notUpgradableButton->SetVisible(cost && !isAllowed);
    footer.upgradeButton->SetVisible(isAllowed && missingPoints <= 0);
    footer.missingSpellPointsButton->SetVisible(isAllowed && missingPoints > 0);
    footer.upgradeReward->SetActive(isAllowed);
    if (isAllowed) {
        footer.upgradeRewardTxt->SetText(LocalizedNumber(cost->xpForHero, true));
        footer.upgradeButton->SetAmount(cost->softCurrency);
        // Missing gold changes only the state of this button, while missing points swap the
        // button. In both cases the click goes to OnUpgrade.
        footer.upgradeButton->SetPurchaseable(player::LocalUser().softCurrency.Amount() >= cost->softCurrency);
        footer.missingSpellPointsButton->SetAmount(missingPoints);
    }
    return cost != nullptr;
}

bool SpellDetailsDialog::UpdateUnlocking() {
    const auto tokens = GetService<UnlockTokenService>();
    const bool canUnlock =
        Allows(ESpellDetailsInteraction::Unlock) && tokens->IsSpellUnlockPurchaseable(ownSpell.get());
    footer.unlockButton->SetVisible(canUnlock);
    // Dereferences ownSpell, and so relies on the service having refused a null spell above.
    if (canUnlock) footer.unlockButton->SetAmount(tokens->GetRequiredTokens(*ownSpell));
    return canUnlock;
}

void SpellDetailsDialog::UpdateShopAvailability() {
    const bool isSold = ownSpell && GetService<ShopContentService>()->IsSpellPurchaseable(*ownSpell);
    shopOfferNotification->SetVisible(isSold, false);
    // A sale is marked even in a dialog without interactions, but the mark can be clicked only if
    // at least one is allowed.
    shopOfferNotification->SetInteractable(isSold && interactions != ESpellDetailsInteraction::None);
}

void SpellDetailsDialog::OnSelect() {
    if (!IsForeground() || !ownSpell) return;
    const auto tree = std::make_shared<SpellTreeDialogContext>(*ownSpell->owner->owner);
    // This dialog doesn't touch the deck: it hands the spell to the spell tree dialog as its
    // target and closes.
    tree->targetSpell = ownSpell;
    ui::OpenDialog(tree);
    RequestClose();
}

// A successful upgrade or unlock opens its own dialog in front of this one. Checking IsForeground keeps a double tap
// from paying twice.
void SpellDetailsDialog::OnUpgrade() {
    const match::SpellUpgradeCost* const cost = IsForeground() && ownSpell ? ownSpell->GetUpgradeCost() : nullptr;
    if (!cost) return;
    // Points are checked before gold, so a player who lacks both is sent for the points first.
    if (ownSpell->spellPoints < cost->spellPoints) return SendToSpellPoints();
    const auto currencies = GetService<CurrencyService>();
    // A cost of 500 with 420 owned leaves 80, the amount handed to the shop dialog; zero or less
    // means that the gold suffices.
    const int missingGold = cost->softCurrency - currencies->GetPlayerSoftCurrency();
    if (missingGold > 0) {
        const player::CurrencyDefinition& gold = *currencies->GetCurrencyDefinition(ERewardType::SOFT_CURRENCY);
        return ui::OpenDialog(VisitShopContext::ForCurrency(gold, missingGold));
    }
    // Checked last, as only the upgrade itself waits for the network and not the hints above.
    if (!GetService<backend::NetworkService>()->InternetReachable(true, false)) return;
    // Only asks for the upgrade; the dialog reacts when SpellUpgradedSignal reaches
    // OnSpellUpgraded.
    GetSignal<match::UpgradeSpellSignal>().Dispatch(ownSpell.get());
}

// Sends the player to a shop package that fits the spell. Spells in EVENT_POOL get a context with
// its own texts instead, whose button leads to the world map.
void SpellDetailsDialog::SendToSpellPoints() {
    if (ownSpell->SpellSlotDefinition().status != match::ESpellSlotState::EVENT_POOL) {
        return ui::OpenDialog(VisitShopContext::ForPackage(ERewardType::SPELL_POINTS, SpellPointSelector(*ownSpell)));
    }
    const auto events = std::make_shared<VisitShopContext>();
    events->rewardType = ERewardType::SPELL_POINTS;
    events->headerText = LocalizedText("label_header_eventSpell_visitShopDialog");
    events->messageText = LocalizedText("label_msg_eventSpell_visitShopDialog");
    events->buttonKey = "button_showEvents_spellDetails";
    // Captures nothing, so it doesn't depend on this dialog still being there when the button is
    // pressed.
    events->showDestination = [] { ShowMainDialog(std::make_shared<MainDialogContext>(EMainDialogTabs::WorldMap)); };
    ui::OpenDialog(events);
}

void SpellDetailsDialog::OnSpellUpgraded(const match::SpellUpgradeResult& result) {
    // The signal can concern another spell, so the upgraded one is compared with the one shown
    // here.
    if (result.spell != ownSpell.get()) return;
    ui::OpenDialog(std::make_shared<SpellUpgradeDialogContext>(result));
    RequestClose();
}

void SpellDetailsDialog::OnUnlock() {
    const auto tokens = GetService<UnlockTokenService>();
    if (!IsForeground() || !tokens->IsSpellUnlockable(ownSpell.get())) return;
    // The same order as in OnUpgrade: amount first, then network. With 5 tokens required and 3
    // owned, the shop dialog is opened for 2.
    const int missingTokens = tokens->GetRequiredTokens(*ownSpell) - tokens->GetUnlockTokens();
    if (missingTokens > 0) {
        const auto* const seals = GetService<CurrencyService>()->GetCurrencyDefinition(ERewardType::UNLOCK_TOKENS);
        return ui::OpenDialog(VisitShopContext::ForCurrency(*seals, missingTokens));
    }
    if (GetService<backend::NetworkService>()->InternetReachable(true, false)) tokens->UnlockSpell(ownSpell);
}

// Reached from the button that UpdateUpgrading shows when a next level exists but IsUpgradeAllowed
// refuses it; the notice tells the player why.
void SpellDetailsDialog::OnNotUpgradable() {
    ui::ShowNotice("SpellDetailsDialog-spellLvlDiff", LocalizedText("label_spellLvlDifference_popUpHeader"),
                   LocalizedText("label_spellLvlDifference_popUpMessage"));
}

void SpellDetailsDialog::OnShopOffer() {
    if (!ownSpell) return;
    // Chosen at the click and not when the mark was drawn, so it follows the packages on sale by
    // then.
    const auto package = GetService<ShopContentService>()->GetBestFittingPackage(SpellPointSelector(*ownSpell));
    ShowMainDialog(std::make_shared<ShowShopMainDialogContext>(package, player::EShopPackageCategory::Spellbooks));
}

void SpellDetailsDialog::OnShowDetails(engine::Vector2 position, const match::ASpellDetailsDefinition& details) {
    // Further requests are ignored while the popup is visible, so its content doesn't change under
    // the reader.
    if (detailsPopup->IsVisible()) return;
    // The message is made for ShownLevel, and so agrees with the numbers in the lines.
    detailedInformationWidget->SetData(LocalizedText(details.header),
                                       ui::FixedLocalizedText(details.LocalizeMessage(ShownLevel())), details.Icon());
    detailsPopup->Show(&details, position);
}

void SpellDetailsDialog::OnShowTooltip(engine::Vector2 position,
                                       const match::SpellDetailsCategoryDefinition& category) {
    categoryTooltip->SetContent(LocalizedText(category.categoryName), LocalizedText(category.categoryDescription))
        .Show(position);
}

}
