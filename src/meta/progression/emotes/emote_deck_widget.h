#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class EmoteAnchor;
}
namespace quintara::player {
class EmoteDeck;
class EmoteDefinition;
}

namespace quintara::meta {

class EmoteDeckSlotWidget : public engine::Component {
public:
    static void Describe(engine::Description<EmoteDeckSlotWidget>& d);

    bool SetEmote(const player::EmoteDefinition* newEmote);  // null: empty; returns whether it has changed
    void PlayAssignAnimation();
    void PlayEmoteAnimation();
    void StopEmoteAnimation();

    engine::Callback<> clickCallback;

protected:
    void OnCreated() override;

private:
    void OnClicked() { clickCallback(); }
    void OnPlayed() { animator->SetBool("Playing", false); }

    engine::Ref<match::EmoteAnchor> emoteAnchor;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Animator> animator;

    const player::EmoteDefinition* emote = nullptr;
};

// Shows the emotes that a hero takes into a match. At most one slot is selected.
class EmoteDeckWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EmoteDeckWidget>& d);

    void SetDeck(const player::EmoteDeck& newDeck);  // keeps a reference
    void UpdateData();                               // shows the current content of the deck
    void AnimateUpdate();                            // also plays the emotes of changed slots
    void Clear();

    int SelectedSlotIndex() const { return selectedSlot; }  // or -1
    void Select(int slot);
    void ClearSelection(bool stopAnimations);
    engine::Vector3 GetSlotPosition(int slot) const { return slots.at(slot)->GetTransform().Position(); }

    engine::Callback<int> clickCallback;

protected:
    void InitializeWidget() override;

private:
    std::vector<engine::Ref<EmoteDeckSlotWidget>> slots;
    engine::Ref<engine::SceneObject> selectionOverlay;

    const player::EmoteDeck* deck = nullptr;
    int selectedSlot = -1;
};

}
