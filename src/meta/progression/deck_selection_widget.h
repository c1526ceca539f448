#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// Its animator has the flag "IsActive" and the states "Active" and "Inactive".
class DeckSelectionButton : public ui::AWidget {
public:
    static void Describe(engine::Description<DeckSelectionButton>& d);

    int DeckIndex() const { return deckIndex; }
    void SetDeckIndex(int index) { deckIndex = index; }
    void SetClickCallback(engine::Callback<int> callback) { clickCallback = std::move(callback); }
    void SetActive(bool active, bool instant);

protected:
    void InitializeWidget() override;
    void OnEnabled() override { SetActive(isActive, true); }  // an inactive animator forgets its state

private:
    engine::Ref<ui::BaseButton> button;
    engine::Ref<engine::Animator> animator;
    engine::Callback<int> clickCallback;
    int deckIndex = 0;
    bool isActive = false;
};

// One button for each of a hero's decks (template widgets/deck_selection). A tap only calls back; the owner of the
// widget then sets the active deck.
class DeckSelectionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<DeckSelectionWidget>& d);

    void SetSelectionCallback(engine::Callback<int> callback) { selectionCallback = std::move(callback); }
    void SetActiveDeck(int deckIndex, bool instant);
    void SetVisible(bool isVisible) { Object().SetActive(isVisible); }

protected:
    void InitializeWidget() override;

private:
    std::vector<engine::Ref<DeckSelectionButton>> deckButtons;
    engine::Callback<int> selectionCallback;
};

}
