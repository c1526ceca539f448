/*
 * Lets the player pick one of several spell decks and confirm the choice. Setup must come first,
 * as it supplies the decks and the callback; Show then opens the selection, and StartWaiting
 * replaces it with the waiting visuals. A choice runs through SelectDeck, which keeps the active
 * deck, the preview and the place of the confirm button in step.
 */
#include "pvp/matchmaking/match_deck_selection_widget.h"

#include "meta/progression/deck_selection_widget.h"
#include "meta/progression/spell_deck_preview_widget.h"

namespace quintara::pvp {

void MatchDeckSelectionWidget::Describe(engine::Description<MatchDeckSelectionWidget>& d) {
    using D = MatchDeckSelectionWidget;
    d.Base<Component>()
        .Fields<&D::deckSelectionWidget, &D::previewWidget, &D::timerProgressbars, &D::confirmButton, &D::animator,
                &D::confirmButtonContainers, &D::waitingVisuals>();
}

void MatchDeckSelectionWidget::OnCreated() {
    Hide(true);
    deckSelectionWidget->SetSelectionCallback(engine::Bind(this, [this](int deckIndex) {
        if (deckIndex != selectedDeck) SelectDeck(deckIndex);
    }));
    // Reads the callback at the time of the tap, so Setup can set it after this.
    confirmButton->AddListener(engine::Bind(this, [this] { confirmCallback(); }));
}

void MatchDeckSelectionWidget::Setup(engine::Callback<> onSelectionConfirmed,
                                     std::vector<match::SpellCardDeck> newDecks, int deckIndex) {
    confirmCallback = std::move(onSelectionConfirmed);
    decks = std::move(newDecks);
    confirmButton->SetVisible(true);
    SelectDeck(deckIndex);
}

void MatchDeckSelectionWidget::Show() {
    waitingVisuals->SetActive(false);
    deckSelectionWidget->SetVisible(true);
    animator->Play("Show");
}

void MatchDeckSelectionWidget::SelectDeck(int deckIndex) {
    // With three decks, index 3 is ignored and the earlier selection stays.
    if (deckIndex >= std::ssize(decks)) return;
    selectedDeck = deckIndex;
    // Needs a container for every deck that can be selected.
    confirmButton->Object().SetParent(confirmButtonContainers.at(deckIndex).Get(), false);
    deckSelectionWidget->SetActiveDeck(deckIndex, false);
    previewWidget->SetDeck(decks[deckIndex]);
}

void MatchDeckSelectionWidget::SetTimerProgress(float progress) {
    for (const auto& bar : timerProgressbars) bar->SetProgress(progress);
}

// Show undoes this except for the confirm button, which only Setup makes visible again.
void MatchDeckSelectionWidget::StartWaiting() {
    waitingVisuals->SetActive(true);
    confirmButton->SetVisible(false);
    deckSelectionWidget->SetVisible(false);
}

void MatchDeckSelectionButton::Describe(engine::Description<MatchDeckSelectionButton>& d) {
    d.Base<BaseButton>().Fields<&MatchDeckSelectionButton::selectedVisuals>();
}

}
