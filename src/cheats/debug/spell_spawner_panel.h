#pragma once

#include "cheats/debug/selection_panels.h"
#include "engine/ui/input/slider.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {
class AGridEntryAttachment;
class SpellDefinition;
class SpellTooltipIconNamePanel;
}

namespace quintara::cheats {

// Lets the player drag the target with a finger.
class DragableUIPanel : public engine::Component, public engine::IPointerDrag {
public:
    static void Describe(engine::Description<DragableUIPanel>& d);
    void OnBeginDrag(const engine::Pointer&) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer&) override;

private:
    engine::Ref<engine::Transform> target;
    bool shouldReturn = false;  // whether it returns to its place afterwards
    engine::Vector2 startPosition;
};

// Puts cards on the local player's grid and casts spells. Only works if no other device takes part in the match.
class SpellSpawnerPanel : public engine::Component {
public:
    enum class EActionMode { Cast, Spawn };

    static void Describe(engine::Description<SpellSpawnerPanel>& d);

protected:
    void OnStarted() override;

private:
    void OnManaSelected(const match::ManaDefinition* mana);
    void OnSpellSelected(const match::SpellDefinition& spell) const;
    void Spawn(match::AGridEntryAttachment* attachment) const;

    engine::Ref<ManaCategorySelectionPanel> manaPanel;
    engine::Ref<SpawnableSelectionPanel> spawnablePanel;
    engine::Ref<TokenSelectionPanel> tokenPanel;
    engine::Ref<engine::Button> spawnButton, castButton;
    engine::Ref<engine::Slider> columnSlider, chainLengthSlider, spellLevelSlider;
    engine::Ref<ui::LocalizedTextComponent> columnTxt, chainLengthTxt, spellLevelTxt;
    engine::Ref<match::SpellTooltipIconNamePanel> chosenPanel;  // the last selection
    EActionMode mode = EActionMode::Spawn;
};

}
