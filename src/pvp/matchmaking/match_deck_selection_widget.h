#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "match/spells/spell_card.h"
#include "toolbox/views/progress_bar.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {
class DeckSelectionWidget;
class SpellDeckPreviewWidget;
}

namespace quintara::pvp {

// Lets the player choose a deck before a match: it shows the decks, the cards of the selected one, a countdown and a
// confirm button, which moves to the selected deck. Its animator has the states "Show", "Hide" and "Hidden".
class MatchDeckSelectionWidget : public engine::Component {
public:
    static void Describe(engine::Description<MatchDeckSelectionWidget>& d);

    void Setup(engine::Callback<> onSelectionConfirmed, std::vector<match::SpellCardDeck> newDecks, int deckIndex);
    void Show();
    void SelectDeck(int deckIndex);
    int SelectedDeck() const { return selectedDeck; }
    void SetTimerProgress(float progress);
    void StartWaiting();  // until the opponent has chosen
    void Hide(bool instant) { animator->Play(instant ? "Hidden" : "Hide"); }

protected:
    void OnCreated() override;

private:
    engine::Ref<meta::DeckSelectionWidget> deckSelectionWidget;
    engine::Ref<meta::SpellDeckPreviewWidget> previewWidget;
    std::vector<engine::Ref<toolbox::ProgressBar>> timerProgressbars;
    engine::Ref<ui::BaseButton> confirmButton;
    engine::Ref<engine::Animator> animator;
    // The position of the confirm button for each deck.
    std::vector<engine::Ref<engine::SceneObject>> confirmButtonContainers;
    engine::Ref<engine::SceneObject> waitingVisuals;

    engine::Callback<> confirmCallback;
    std::vector<match::SpellCardDeck> decks;
    int selectedDeck = 0;
};

// A button that can be marked as selected.
class MatchDeckSelectionButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<MatchDeckSelectionButton>& d);
    void SetSelected(bool isSelected) { selectedVisuals->SetActive(isSelected); }

private:
    engine::Ref<engine::SceneObject> selectedVisuals;
};

}
