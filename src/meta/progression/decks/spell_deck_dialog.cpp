/*
 * Shows a shared deck with its owner and cards, and lets the player copy it to an own hero or
 * share it further. ShowSpellDeckCommand validates the deck and opens the dialog. OnContextChanged
 * then stores the deck and its hero before it fills the view, because the methods that follow read
 * both fields. OwnHero decides which actions are offered, and EquipDeck copies the cards and moves
 * on to the spell tree.
 */
#include "meta/progression/decks/spell_deck_dialog.h"

#include "app/features/feature_service.h"
#include "backend/requests/progression_requests.h"
#include "match/spells/owned_spell.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/profile/share_widget.h"
#include "meta/progression/decks/spell_deck_builder.h"
#include "meta/progression/decks/spell_deck_sharing.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/spell_deck_preview_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/buttons.h"
#include "player/account_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static const player::CharacterDefinition* HeroOf(const SharedSpellDeck& deck) {
    return player::Database().characterDatabase.GetCharacter(deck.heroDefinitionId);
}

void ShowSpellDeckCommand(const std::shared_ptr<const SharedSpellDeck>& deck) {
    const player::CharacterDefinition* const hero = HeroOf(*deck);
    // The hero is tested before its spell tree is used, as the id in the deck may be unknown here.
    // The dialog relies on this check: it dereferences the hero and the spell of each card without
    // testing them again.
    if (hero && SpellDeckBuilder::IsValidHeroDeck(*hero->spellTree, deck->cards)) {
        return ui::OpenDialog(std::make_shared<SpellDeckDialogContext>(deck));
    }
    ui::ShowNotice("ShowSpellDeckCommand-InvalidDeck", ui::LocalizedText("label_invalidSpelldeck_popUpHeader"),
                   ui::LocalizedText("label_invalidSpelldeck_popUpDesc"));
}

void SpellDeckSpellWidget::Describe(engine::Description<SpellDeckSpellWidget>& d) {
    using D = SpellDeckSpellWidget;
    d.Base<AWidget>().Fields<&D::card, &D::button, &D::levelTxt, &D::lockedVisuals>();
}

void SpellDeckSpellWidget::InitializeWidget() {
    // Reads spell and level at the time of the click, so the listener is added once and follows
    // later calls of SetSpell. SetSpell must have run before the first click, as the pointer is
    // dereferenced.
    button->OnClick.Add(Bind(this, [this] { clickCallback(*spell, level); }));
}

void SpellDeckSpellWidget::SetSpell(const match::SpellDefinition& newSpell, bool isUnlocked, int newLevel) {
    // Keeps only a pointer, so the definition must live as long as the widget can be clicked.
    spell = &newSpell;
    level = newLevel;
    card->SetSpell(*spell);
    levelTxt->SetText(ui::LocalizedNumber(level));
    lockedVisuals->SetActive(!isUnlocked);
}

void SpellDeckDialog::Describe(engine::Description<SpellDeckDialog>& d) {
    using D = SpellDeckDialog;
    d.Base<ADialog>()
        .Fields<&D::heroAnchor, &D::heroEmblem, &D::playerNameTxt, &D::heroNameTxt, &D::heroLevelTxt, &D::heroHealthTxt,
                &D::infoTxt, &D::heroInfoGroup, &D::spellWidgets>()
        .Fields<&D::interactionContainer, &D::unequipableOverlay, &D::unshareableOverlay, &D::shareButton,
                &D::equipButton, &D::shareWidget, &D::equipPopup, &D::equipDeckButtons>();
}

void SpellDeckDialog::InitializeView() {
    for (const auto& widget : spellWidgets) widget->SetClickCallback(Bind<&SpellDeckDialog::OnSpellClicked>(this));
    equipButton->AddListener(Bind<&SpellDeckDialog::OnEquipClicked>(this));
    for (int i = 0; i < std::ssize(equipDeckButtons); ++i) {
        // Labels count from 1 and indexes from 0: the button labelled 2 calls EquipDeck(1).
        equipDeckButtons[i]->SetLabel(ui::LocalizedNumber(i + 1));
        equipDeckButtons[i]->AddListener(Bind(this, [this, i] { EquipDeck(i); }));
    }
    shareButton->AddListener(Bind<&SpellDeckDialog::OnShareClicked>(this));
    // The lambda reads sharedDeck when it is called, so setting it up once also serves decks that
    // are shown later. It returns a copy of the deck.
    ShareDecksWith(*shareWidget, [this] { return *sharedDeck; });
}

void SpellDeckDialog::OnContextChanged() {
    const auto* const context = GetContext<SpellDeckDialogContext>();
    if (!context) return;
    sharedDeck = context->deck;
    heroDefinition = HeroOf(*sharedDeck);
    ShowOwner();
    ShowCards();
    SetupInteractionUI();
}

void SpellDeckDialog::OnOpen() {
    // OnContextChanged leaves the view unfilled without a context, so the dialog closes instead of
    // showing old content.
    if (!GetContext<SpellDeckDialogContext>()) RequestClose();
}

void SpellDeckDialog::OnClose() {
    HidePopups();
    heroAnchor->Clear();
}

player::Hero* SpellDeckDialog::OwnHero() const {
    // The deck of a boss bot counts as having no own hero, even if the player has the hero with
    // that id. This also removes the actions and the lock marks.
    return sharedDeck->isBossBot ? nullptr : player::LocalUser().heroStorage.GetHero(sharedDeck->heroDefinitionId);
}

void SpellDeckDialog::ShowOwner() {
    const player::CharacterDetailsDefinition& details = heroDefinition->details;
    const bool isOfPlayer = !sharedDeck->isBossBot && !heroDefinition->isNpc;
    // The first line shows the player's name and the second the hero. For a boss, an NPC or an
    // empty player name, the first line takes the boss or character name and the second stays
    // empty.
    if (isOfPlayer && !sharedDeck->playerName.empty()) {
        playerNameTxt->SetText(ui::PlayerText(sharedDeck->playerName));
        heroNameTxt->SetKey(details.characterName);
    } else {
        playerNameTxt->SetKey(sharedDeck->isBossBot ? details.bossName : details.characterName);
        heroNameTxt->SetText(ui::EmptyText());
    }

    // A level of 0 hides the group, a level of 1 shows it.
    heroInfoGroup->SetActive(sharedDeck->heroLevel > 0);
    heroLevelTxt->SetKey("label_level_levelWidget", sharedDeck->heroLevel);
    heroHealthTxt->SetText(
        ui::LocalizedNumber(heroDefinition->GetHealthPoints(static_cast<float>(sharedDeck->heroLevel))));

    heroAnchor->SetSkinUI("SpellDeckDialog", heroDefinition->GetSkin(sharedDeck->skinDefinitionId, true));
    heroAnchor->SetAnimated(false);
    const bool hasEmblem = isOfPlayer && details.emblemReference.IsSet();
    heroEmblem->Object().SetActive(hasEmblem);
    if (hasEmblem) heroEmblem->SetMainAsset(details.emblemReference);
}

void SpellDeckDialog::ShowCards() {
    const player::Hero* const ownHero = OwnHero();
    // The cards are sorted for display only, so the position of a widget is not a slot index.
    // EquipDeck works with the unsorted deck.
    const auto cards = SortedCards(sharedDeck->cards);
    for (std::size_t i = 0; i < spellWidgets.size(); ++i) {
        // Widgets without a card are switched off: with 8 widgets and 6 cards these are the
        // indexes 6 and 7.
        spellWidgets[i]->Object().SetActive(i < cards.size());
        if (i >= cards.size()) continue;
        const match::SpellDefinition& spell = *cards[i]->SpellDefinition();
        const match::SpellVO* const ownSpell = ownHero ? ownHero->SpellTree().GetSpell(&spell) : nullptr;
        // Without an own hero there is nothing to compare with, so no card is marked as locked.
        // With one, a spell that its tree does not return counts as locked.
        const bool isUnlocked =
            !ownHero || (ownSpell && ownSpell->GetUnlockState() == match::ESpellUnlockStates::Unlocked);
        spellWidgets[i]->SetSpell(spell, isUnlocked, cards[i]->Level());
    }
}

void SpellDeckDialog::SetupInteractionUI() {
    const player::Hero* const ownHero = OwnHero();
    HidePopups();
    // Either the actions or the overlay is active, never both. The rest of the method needs the
    // hero and is skipped without it.
    interactionContainer->SetActive(ownHero);
    unshareableOverlay->SetActive(!ownHero);
    if (!ownHero) return;
    const bool isCopyable = SpellDeckBuilder::IsDeckCopyable(ownHero->SpellTree(), sharedDeck->cards);
    // The hero itself must be unlocked and enough of the deck's spells too. If both conditions
    // fail, the text below names the locked hero as the reason.
    const bool isEquipable = !ownHero->IsLocked() && isCopyable;
    equipButton->SetVisible(isEquipable);
    unequipableOverlay->SetActive(!isEquipable);
    if (!isEquipable) {
        infoTxt->SetKey(ownHero->IsLocked() ? "label_heroLocked_spellDeckDialog"
                                            : "label_tooManySpellsLocked_spellDeckDialog");
    }
}

void SpellDeckDialog::HidePopups() {
    equipPopup->Hide(true);
    shareWidget->Hide(true);
}

void SpellDeckDialog::OnSpellClicked(const match::SpellDefinition& spell, int level) {
    // Passes the level of the shared card, which can differ from the level of the player's own
    // spell.
    ui::OpenDialog(std::make_shared<SpellDetailsDialogContext>(*heroDefinition, spell, level));
}

void SpellDeckDialog::OnEquipClicked() {
    using namespace app;
    // Only with several decks is there a choice to offer; otherwise the copy goes straight to the
    // first deck, index 0.
    if (GetService<FeatureService>()->HasStatus(EFeatures::MULTI_DECKS, EFeatureStatus::UNLOCKED))
        equipPopup->Show(this);
    else
        EquipDeck(0);
}

void SpellDeckDialog::EquipDeck(int deckIndex) {
    player::Hero* const ownHero = OwnHero();
    player::HeroSpellDeck* const target = ownHero ? ownHero->DeckStorage().GetSpellDeck(deckIndex) : nullptr;
    // Covers both a missing hero and an index for which the storage has no deck; the dialog then
    // stays open.
    if (!target) return;
    // The signal and the request are sent only after a successful copy, and in this order: first
    // the game, then the backend.
    if (SpellDeckBuilder::BuildDeck(*target, sharedDeck->cards)) {
        GetSignal<player::SpellDeckUpdatedSignal>().Dispatch(*ownHero);
        backend::SetSelectedSpellBackendRequest::SendRequest(*target, false);
    }
    RequestClose();
    const auto context = std::make_shared<SpellTreeDialogContext>(*ownHero);
    // Opens the spell tree at the deck that was just chosen.
    context->deckIndex = deckIndex;
    ui::OpenDialog(context);
}

void SpellDeckDialog::OnShareClicked() {
    // Read on each click, so joining or leaving a clan takes effect the next time the widget is
    // shown.
    shareWidget->SetClanShareEnabled(player::LocalUser().clan != nullptr);
    shareWidget->Show(this);
}

}
