/*
 * Shows the spell, level and values of the chain that the local player is building. The controller
 * hears signals about chains, input and effects and decides whether to show, refresh or hide the
 * panel. The first entry of the chain supplies the spell, and the last one supplies the place.
 * After each frame's updates the controller moves its own object to that last card, while the
 * panel only chooses its side and fills in the texts.
 */
#include "match/view/hud/spell_chain_info_panel.h"

#include "engine/scene_object.h"
#include "match/effects/damage.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_chain_info.h"
#include "match/view/grid/match_grid_projector.h"
#include "match/view/hear.h"
#include "match/view/hud/cast_panels.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

void SpellChainValuePanel::Describe(engine::Description<SpellChainValuePanel>& d) {
    d.Base<Component>().Fields<&SpellChainValuePanel::icon, &SpellChainValuePanel::valueTxt>();
}

void SpellChainInfoPanel::Describe(engine::Description<SpellChainInfoPanel>& d) {
    using D = SpellChainInfoPanel;
    d.Base<Component>()
        .Fields<&D::animator, &D::spellIcon, &D::spellLevelTxt, &D::mainValueTxt, &D::subPanels, &D::panel,
                &D::leftAnchor, &D::rightAnchor>();
}

void SpellChainInfoPanel::SetData(const SpellDefinition& spell, int spellLevel, const SpellChain& chain,
                                  bool isAnimated) {
    ShowSpellIcon(*spellIcon, spell);
    spellLevelTxt->SetText(ui::LocalizedNumber(spellLevel));
    animator->SetInteger("SpellCategory", spell.category->level);
    const std::vector<SpellChainInfoValue>& values = spell.spellChainInfo->values;
    // The first value is the main one and is read without a check, so each spell shown here needs
    // at least one.
    mainValueTxt->SetText(values[0].valueProvider->GetValue(chain));
    for (std::size_t i = 0; i < subPanels.size(); ++i) {
        // Sub panel i takes value i + 1. With three values and three sub panels, the first two
        // panels can show values 1 and 2 and the third is hidden. Values beyond the last sub panel
        // are left out.
        const bool isShown = i + 1 < values.size() && values[i + 1].showWhileSelecting;
        subPanels[i]->Object().SetActive(isShown);
        if (!isShown) continue;
        subPanels[i]->SetIcon(values[i + 1].valueDefinition->icon);
        subPanels[i]->SetColor(values[i + 1].valueDefinition->color);
        subPanels[i]->SetValue(values[i + 1].valueProvider->GetValue(chain));
    }
    if (isAnimated) animator->SetTrigger("UpdateMainValue");
}

void SpellChainInfoPanel::SetSide(bool isRight) {
    // The arrow is on the side that faces the card, opposite to the panel's own side.
    leftAnchor->SetActive(isRight);
    rightAnchor->SetActive(!isRight);
    engine::Vector3 position = panel->LocalPosition();
    // The position at creation counts as the right-hand one and is mirrored for the left, so 120
    // becomes -120. Using the stored value keeps repeated calls from flipping the panel back and
    // forth.
    position.x = isRight ? originalXPosition : -originalXPosition;
    panel->SetLocalPosition(position);
}

void SpellChainInfoPanelController::Describe(engine::Description<SpellChainInfoPanelController>& d) {
    d.Base<Component>().Fields<&SpellChainInfoPanelController::panel>();
}

template<class... Signals>
static void HearAll(SpellChainInfoPanelController* view, void (SpellChainInfoPanelController::*handler)()) {
    (Hear<Signals>(view, handler), ...);
}

void SpellChainInfoPanelController::OnStarted() {
    const auto hide = [](SpellChainInfoPanelController* view) { view->panel->SetVisible(false); };
    hide(this);
    // The owner is known only from here on. Until then Refresh returns at once.
    Hear<MatchStartedSignal>(
        this, [](SpellChainInfoPanelController* view) { view->owner = GetService<PlayerService>()->GetLocalPlayer(); });
    Hear<SpellChainUpdatedSignal>(this, &SpellChainInfoPanelController::OnSpellChainUpdated);
    Hear<SpellChainInterruptedSignal>(this, [hide](SpellChainInfoPanelController* view, QuintaraPlayer* player) {
        if (player != view->owner) return;
        const auto input = GetService<MatchInputService>();
        // The next chain may already be under way when the old one is interrupted. The panel then
        // belongs to that chain and must stay.
        const bool isNextChainBegun = input->IsSpellChainValid(input->GetCurrentPreviewSpellChain(player), false);
        if (!isNextChainBegun) hide(view);
    });
    Hear<SpellChainLockedInSignal>(this, [hide](SpellChainInfoPanelController* view, const SpellChain& chain) {
        // Running input means that the player has already begun another chain, so locking in the
        // old one must not hide the panel.
        const bool isNextChainBegun = GetModel<MatchPlayerInputModel>()->isInputRunning;
        if (chain.owner == view->owner && !isNextChainBegun) hide(view);
    });
    Hear<PlayerGridInputFinishedSignal>(this, hide);
    Hear<MatchFinishedSignal>(this, hide);
    // After these events the previewed values may differ although the chain is the same, so they
    // are computed anew.
    HearAll<GridEntryDestroyedSignal, UpdateGridsSignal, PlayerReceivedDamageSignal, SpellCastStartedSignal,
            SpellCastFinishedSignal, ActiveSpellEffectSetSignal, ActiveSpellEffectTimedOutSignal,
            ActiveSpellEffectCanceledSignal, TurnUpdatedSignal>(this, &SpellChainInfoPanelController::Refresh);
}

void SpellChainInfoPanelController::OnSpellChainUpdated(const SpellChain& chain, EActionTypes, int) {
    // Only a change of the chain itself plays the update animation. Refresh passes false and
    // changes the texts quietly.
    if (chain.owner == owner) Show(chain, true);
}

void SpellChainInfoPanelController::Refresh() {
    // Without the check for a spell being built, an effect that ends later could bring back a
    // hidden panel.
    if (!owner || !GetModel<MatchPlayerInputModel>()->GetPlayerInputState(owner).IsBuildingSpell()) return;
    Show(GetService<MatchInputService>()->GetCurrentPreviewSpellChain(owner), false);
}

// The panel follows the card when it falls.
void SpellChainInfoPanelController::OnLateFrame() {
    if (!lastCard) return;
    const auto* const view = GetModel<GridModel>()->gridProjector->GetGrid(owner).GetEntryVisualizer(lastCard);
    // A card without a visualizer leaves the panel where it was.
    if (view) GetTransform().SetPosition(view->GetTransform().Position());
}

void SpellChainInfoPanelController::Show(const SpellChain& chain, bool isAnimated) {
    // An empty chain has no first or last entry to read, so it has to be caught before the lines
    // below.
    if (chain.ChainLength() < 1) return panel->SetVisible(false);
    const auto* const card =
        chain.First()->Attachment() ? chain.First()->Attachment()->As<SpellEntryAttachment>() : nullptr;
    // If the first entry carries no spell, the panel keeps its present content and visibility.
    if (!card) return;
    lastCard = chain.Last();
    // The panel is on the right except in the last column. On a grid 7 wide, columns 0 to 5 put it
    // right and column 6 puts it left.
    panel->SetSide(lastCard->Coordinates().x < GetModel<GridModel>()->GridSize().x - 1);
    panel->SetData(*card->Spell(), card->Level(), chain, isAnimated);
    panel->SetVisible(true);
}

}
