/*
 * A card widget that shares ownership of its spell and redraws on request: SetSpell replaces the
 * spell, and UpdateUI shows changes within the one it has.
 */
#pragma once

#include "match/view/grid/spell_card_visualizer.h"
#include "meta/progression/aspell_widget.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// The card in a slot of a deck, with the spell's level and its progress to the next one.
class SpellDeckSlotCardWidget : public ASpellWidget {
public:
    static void Describe(engine::Description<SpellDeckSlotCardWidget>& d);

    const std::shared_ptr<match::SpellVO>& Spell() const { return spell; }
    void SetSpell(std::shared_ptr<match::SpellVO> value, bool forceUpdate) override;
    void UpdateUI(bool forceUpdate) override;

protected:
    void InitializeWidget() override { card->SetCategoryGemVisible(false); }

private:
    // The texts and the bar keep their old values here; UpdateUnlockedState sets them again when
    // it turns these visuals on.
    void UpdateLockedState() { unlockedVisuals->SetActive(false); }
    void UpdateUnlockedState(bool forceUpdate);

    engine::Ref<match::SpellCardVisualizer> card;
    engine::Ref<ui::LocalizedTextComponent> levelTxt, spellPointsTxt;
    engine::Ref<toolbox::ProgressBar> levelProgressBar;
    engine::Ref<engine::SceneObject> unlockedVisuals, maxLevelVisuals, upradeVisuals, purchaseableVisuals;
    // Empty until SetSpell is called. The two state methods read it unchecked or assume it is set,
    // so UpdateUI tests it first.
    std::shared_ptr<match::SpellVO> spell;
};

}
