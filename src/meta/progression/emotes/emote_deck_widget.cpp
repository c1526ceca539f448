/*
 * Shows an emote deck as a fixed row of slots. The widget reads the deck by slot index when
 * UpdateData or AnimateUpdate is called, so a change in the deck stays invisible until then.
 * SetDeck must come before either of them. Clicks are passed on as slot indices, and selecting a
 * slot is left to the owner.
 */
#include "meta/progression/emotes/emote_deck_widget.h"

#include "match/view/arena/emote_anchor.h"
#include "player/emotes.h"

namespace quintara::meta {

using engine::Bind;

void EmoteDeckSlotWidget::Describe(engine::Description<EmoteDeckSlotWidget>& d) {
    using D = EmoteDeckSlotWidget;
    d.Base<Component>().Fields<&D::emoteAnchor, &D::button, &D::animator>();
}

void EmoteDeckSlotWidget::OnCreated() { button->OnClick.Add(Bind<&EmoteDeckSlotWidget::OnClicked>(this)); }

bool EmoteDeckSlotWidget::SetEmote(const player::EmoteDefinition* newEmote) {
    // An unchanged emote returns early, so a refresh does not interrupt its animation.
    if (emote == newEmote) return false;
    emote = newEmote;
    animator->SetBool("Playing", false);
    animator->Play("Idle");
    if (emote)
        emoteAnchor->SetEmote("DeckSlot", emote->prefab, true);
    else
        emoteAnchor->Clear();
    return true;
}

void EmoteDeckSlotWidget::PlayAssignAnimation() {
    animator->SetTrigger("Assign");
    PlayEmoteAnimation();
}

void EmoteDeckSlotWidget::PlayEmoteAnimation() {
    if (!emote) return;
    animator->SetBool("Playing", true);
    emoteAnchor->Play(Bind<&EmoteDeckSlotWidget::OnPlayed>(this));
}

void EmoteDeckSlotWidget::StopEmoteAnimation() {
    animator->SetBool("Playing", false);
    emoteAnchor->ClearCallbacks();
    emoteAnchor->ShowStill();
}

void EmoteDeckWidget::Describe(engine::Description<EmoteDeckWidget>& d) {
    d.Base<AWidget>().Fields<&EmoteDeckWidget::slots, &EmoteDeckWidget::selectionOverlay>();
}

void EmoteDeckWidget::InitializeWidget() {
    for (int i = 0; i < std::ssize(slots); ++i) {
        // Reads the widget's callback at the click, so the owner may set it after this method has
        // run.
        slots[i]->clickCallback = Bind(this, [this, i] { clickCallback(i); });
    }
    selectionOverlay->SetActive(false);
}

void EmoteDeckWidget::SetDeck(const player::EmoteDeck& newDeck) {
    deck = &newDeck;
    UpdateData();
}

void EmoteDeckWidget::UpdateData() {
    for (int i = 0; i < std::ssize(slots); ++i) slots[i]->SetEmote(deck->Get(i));
}

void EmoteDeckWidget::AnimateUpdate() {
    for (int i = 0; i < std::ssize(slots); ++i) {
        // If just slot 2 differs from the deck, just slot 2 plays. A slot that has become empty
        // gets the trigger but has no emote to play.
        if (slots[i]->SetEmote(deck->Get(i))) slots[i]->PlayAssignAnimation();
    }
}

void EmoteDeckWidget::Clear() {
    ClearSelection(true);
    // The deck pointer stays, so a later UpdateData would fill the slots again.
    for (const auto& slot : slots) slot->SetEmote(nullptr);
}

void EmoteDeckWidget::Select(int slot) {
    // Stops the emotes of all slots, so that the chosen one plays alone.
    ClearSelection(true);
    selectedSlot = slot;
    slots.at(slot)->PlayEmoteAnimation();
    selectionOverlay->SetParent(&slots[slot]->Object(), false);
    selectionOverlay->SetActive(true);
}

void EmoteDeckWidget::ClearSelection(bool stopAnimations) {
    selectedSlot = -1;
    selectionOverlay->SetActive(false);
    // With false, an emote that is playing runs to its end although its slot is no longer
    // selected.
    if (!stopAnimations) return;
    for (const auto& slot : slots) slot->StopEmoteAnimation();
}

}
