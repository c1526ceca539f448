/*
 * Turns taps on a set of buttons into deck indexes and shows which deck is active. Each button
 * gets its position as its index; a tap passes this index to the widget's callback and from there
 * to selectionCallback.
 */
#include "meta/progression/deck_selection_widget.h"

#include <limits>

namespace quintara::meta {

void DeckSelectionButton::Describe(engine::Description<DeckSelectionButton>& d) {
    d.Base<AWidget>().Fields<&DeckSelectionButton::button, &DeckSelectionButton::animator>();
}

void DeckSelectionButton::InitializeWidget() {
    button->AddListener(engine::Bind(this, [this] { clickCallback(deckIndex); }));
}

void DeckSelectionButton::SetActive(bool active, bool instant) {
    isActive = active;
    animator->SetBool("IsActive", isActive);
    if (!instant) return;
    animator->Play(isActive ? "Active" : "Inactive");
    // Advances by the smallest positive float, so that the state just played is applied at once
    // with practically no time passing.
    animator->Advance(std::numeric_limits<float>::denorm_min());
}

void DeckSelectionWidget::Describe(engine::Description<DeckSelectionWidget>& d) {
    d.Base<AWidget>().Fields<&DeckSelectionWidget::deckButtons>();
}

void DeckSelectionWidget::InitializeWidget() {
    for (int i = 0; i < std::ssize(deckButtons); ++i) {
        deckButtons[i]->SetDeckIndex(i);
        deckButtons[i]->SetClickCallback(engine::Bind(this, [this](int deckIndex) { selectionCallback(deckIndex); }));
    }
}

void DeckSelectionWidget::SetActiveDeck(int deckIndex, bool instant) {
    // Exactly one button matches a valid index; an index such as -1 turns all of them off.
    for (int i = 0; i < std::ssize(deckButtons); ++i) deckButtons[i]->SetActive(i == deckIndex, instant);
}

}
