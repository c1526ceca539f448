/*
 * Connects the buttons of the deck bar with its popups and callbacks. Copying takes two steps:
 * OnCopyDeck opens a popup with the target decks, and EquipDeck hides it and reports source and
 * target to copyDeckCallback. Both steps use currentDeckIndex, so SetActiveDeck has to follow each
 * change of deck.
 */
#include "meta/progression/spells/spell_deck_interaction_widget.h"

#include "meta/profile/share_widget.h"
#include "meta/progression/decks/spell_deck_sharing.h"
#include "meta/widgets/buttons.h"
#include "player/game_state.h"

namespace quintara::meta {

void SpellDeckInteractionWidget::Describe(engine::Description<SpellDeckInteractionWidget>& d) {
    using D = SpellDeckInteractionWidget;
    d.Base<AWidget>()
        .Fields<&D::interactionBar, &D::copyButton, &D::infoButton, &D::infoPopup, &D::equipPopup>()
        .Fields<&D::deckSelectionWidget, &D::equipDeckButtons, &D::shareButton, &D::shareWidget>();
}

void SpellDeckInteractionWidget::InitializeWidget() {
    infoButton->AddListener(engine::Bind(this, [this] { infoPopup->Toggle(this); }));
    copyButton->AddListener(engine::Bind<&SpellDeckInteractionWidget::OnCopyDeck>(this));
    shareButton->AddListener(engine::Bind<&SpellDeckInteractionWidget::OnShareDeck>(this));
    // The lambda captures `this` and not the hero, so a later SetHero takes effect at its next
    // call. The hero has to be set before it runs.
    ShareDecksWith(*shareWidget, [this] { return SharedSpellDeck::FromHero(*hero); });
    for (int i = 0; i < std::ssize(equipDeckButtons); ++i) {
        // Indices start at 0 but labels at 1, so the button "1" copies to deck 0.
        equipDeckButtons[i]->SetLabel(ui::LocalizedNumber(i + 1));
        equipDeckButtons[i]->AddListener(engine::Bind(this, [this, i] { EquipDeck(i); }));
    }
}

void SpellDeckInteractionWidget::SetDeckSelectionCallback(engine::Callback<int> callback) {
    deckSelectionWidget->SetSelectionCallback(std::move(callback));
}

void SpellDeckInteractionWidget::SetInteractionBarEnabled(bool isEnabled, bool isDeckSelectionEnabled) {
    interactionBar->SetActive(isEnabled);
    deckSelectionWidget->SetVisible(isDeckSelectionEnabled);
    copyButton->SetVisible(isDeckSelectionEnabled);
}

void SpellDeckInteractionWidget::SetActiveDeck(int deckIndex, bool instant) {
    currentDeckIndex = deckIndex;
    deckSelectionWidget->SetActiveDeck(deckIndex, instant);
}

void SpellDeckInteractionWidget::OnShareDeck() {
    shareWidget->SetClanShareEnabled(player::LocalUser().clan != nullptr);
    shareWidget->Show(this);
}

void SpellDeckInteractionWidget::OnCopyDeck() {
    // Keeps a deck from being copied to itself: with currentDeckIndex 1, the button "2" is
    // disabled. At the initial -1 all buttons stay enabled.
    for (int i = 0; i < std::ssize(equipDeckButtons); ++i) equipDeckButtons[i]->SetInteractable(i != currentDeckIndex);
    equipPopup->Toggle(this);
}

void SpellDeckInteractionWidget::EquipDeck(int targetIndex) {
    equipPopup->Hide(false);
    copyDeckCallback(currentDeckIndex, targetIndex);
}

}
