#pragma once

#include "engine/animation/animator.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/progression/aspell_widget.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// A spell of the collection, with its level and its progress to the next one, or with what is needed to unlock it.
//
// The animator has the integer "State": -1 not released, 0 locked, 1 to be unlocked, 2 unlocked, 3 in the active deck;
// and the bools "IsUpgradeable", "IsPurchaseable" and "IsMaxLevel".
class SpellWidget : public ASpellWidget {
public:
    static void Describe(engine::Description<SpellWidget>& d);

    const std::shared_ptr<match::SpellVO>& Spell() const { return spell; }
    void SetSpell(std::shared_ptr<match::SpellVO> value, bool forceUpdate) override;
    void UpdateUI(bool forceUpdate) override;

protected:
    void OnEnabled() override { UpdateUI(false); }  // an inactive animator forgets its parameters

private:
    void UpdateState();
    void UpdateLevel();

    engine::Ref<engine::Animator> animator;
    engine::Ref<match::SpellCardVisualizer> card;
    engine::Ref<ui::LocalizedTextComponent> levelTxt, spellPointsTxt, notUnlockableTxt, unlockableTxt;
    engine::Ref<toolbox::ProgressBar> levelProgressBar;
    engine::Ref<engine::SceneObject> unlockPurchaseableVisuals, eventPoolVisuals;
    std::shared_ptr<match::SpellVO> spell;
};

}
