#pragma once

#include <vector>

#include "meta/progression/deck_selection_widget.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::player {
class Hero;
}

namespace quintara::meta {

class LabelButton;
class ShareWidget;

// The bar above the deck. It selects one of the hero's decks, copies it to another one, shares it, and explains the
// slots.
class SpellDeckInteractionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellDeckInteractionWidget>& d);

    void SetDeckSelectionCallback(engine::Callback<int> callback);
    void SetDeckCopyCallback(engine::Callback<int, int> callback) { copyDeckCallback = std::move(callback); }
    void SetHero(const player::Hero& value) { hero = &value; }
    void SetInteractionBarEnabled(bool isEnabled, bool isDeckSelectionEnabled);
    void SetActiveDeck(int deckIndex, bool instant);

protected:
    void InitializeWidget() override;

private:
    void OnShareDeck();
    void OnCopyDeck();
    void EquipDeck(int targetIndex);

    engine::Ref<engine::SceneObject> interactionBar;
    engine::Ref<ui::BaseButton> shareButton, copyButton, infoButton;
    engine::Ref<ShareWidget> shareWidget;
    engine::Ref<ui::PopupWidgetVisualizer> infoPopup, equipPopup;
    engine::Ref<DeckSelectionWidget> deckSelectionWidget;
    std::vector<engine::Ref<LabelButton>> equipDeckButtons;  // one for each deck

    engine::Callback<int, int> copyDeckCallback;  // the indices of the source and the target
    const player::Hero* hero = nullptr;
    int currentDeckIndex = -1;
};

}
