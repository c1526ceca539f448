#pragma once

#include <vector>

#include "meta/progression/deck_selection_widget.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

class LabelButton;

// The bar above the deck: chooses one of the hero's decks, copies it over another one, and explains the slots.
class SpellDeckInteractionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellDeckInteractionWidget>& d);

    void SetDeckSelectionCallback(engine::Callback<int> callback);
    void SetDeckCopyCallback(engine::Callback<int, int> callback) { copyDeckCallback = std::move(callback); }
    void SetInteractionBarEnabled(bool isEnabled, bool isDeckSelectionEnabled);
    void SetActiveDeck(int deckIndex, bool instant);

protected:
    void InitializeWidget() override;

private:
    void OnCopyDeck();
    void EquipDeck(int targetIndex);

    engine::Ref<engine::SceneObject> interactionBar;
    engine::Ref<ui::BaseButton> copyButton, infoButton;
    engine::Ref<ui::PopupWidgetVisualizer> infoPopup, equipPopup;
    engine::Ref<DeckSelectionWidget> deckSelectionWidget;
    std::vector<engine::Ref<LabelButton>> equipDeckButtons;  // one for each deck

    engine::Callback<int, int> copyDeckCallback;  // the source, the target
    int currentDeckIndex = -1;
};

}
