#pragma once

#include <memory>
#include <vector>

#include "engine/ui/input/button.h"
#include "meta/progression/decks/shared_spell_deck.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::match {
class SpellCardVisualizer;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;
class AsyncImage;
class LabelButton;
class PopupWidget;
class ShareWidget;
class SpellDeckDialog;

// The deck's hero must exist in this version of the game. ShowSpellDeckCommand checks this.
struct SpellDeckDialogContext : ui::DialogContext<SpellDeckDialog> {
    explicit SpellDeckDialogContext(std::shared_ptr<const SharedSpellDeck> deck) : deck(std::move(deck)) {}

    std::shared_ptr<const SharedSpellDeck> deck;
};

// Opens the dialog, or a popup if the deck is invalid.
void ShowSpellDeckCommand(const std::shared_ptr<const SharedSpellDeck>& deck);

// A card of the deck, with a lock if the local player doesn't have the spell (template progression/spells/shared_card).
class SpellDeckSpellWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellDeckSpellWidget>& d);

    void SetSpell(const match::SpellDefinition& newSpell, bool isUnlocked, int newLevel);
    void SetClickCallback(engine::Callback<const match::SpellDefinition&, int> callback) {
        clickCallback = std::move(callback);
    }

protected:
    void InitializeWidget() override;

private:
    engine::Ref<match::SpellCardVisualizer> card;
    engine::Ref<engine::Button> button;
    engine::Ref<ui::LocalizedTextComponent> levelTxt;
    engine::Ref<engine::SceneObject> lockedVisuals;

    engine::Callback<const match::SpellDefinition&, int> clickCallback;
    const match::SpellDefinition* spell = nullptr;
    int level = 0;
};

// Shows the deck of another player. A player who has the hero and enough of the spells can copy it into one of his own
// decks.
class SpellDeckDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<SpellDeckDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    player::Hero* OwnHero() const;  // the hero to copy the deck to, or null
    void ShowOwner();
    void ShowCards();
    void SetupInteractionUI();
    void HidePopups();
    void OnSpellClicked(const match::SpellDefinition& spell, int level);
    void OnEquipClicked();
    void EquipDeck(int deckIndex);
    void OnShareClicked();

    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<AsyncImage> heroEmblem;
    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, heroNameTxt, heroLevelTxt, heroHealthTxt, infoTxt;
    engine::Ref<engine::SceneObject> heroInfoGroup;  // the level and the hit points
    std::vector<engine::Ref<SpellDeckSpellWidget>> spellWidgets;
    engine::Ref<engine::SceneObject> interactionContainer, unequipableOverlay, unshareableOverlay;
    engine::Ref<ui::BaseButton> shareButton, equipButton;
    engine::Ref<ShareWidget> shareWidget;
    engine::Ref<PopupWidget> equipPopup;
    std::vector<engine::Ref<LabelButton>> equipDeckButtons;  // one for each deck of a hero

    std::shared_ptr<const SharedSpellDeck> sharedDeck;
    const player::CharacterDefinition* heroDefinition = nullptr;
};

}
