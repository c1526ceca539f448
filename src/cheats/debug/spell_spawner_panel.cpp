/*
 * Places mana, tokens and spells on the grid, or casts spells, from lists and sliders, and also
 * holds a helper for dragging UI. Choosing a mana fills the second list with that mana card and
 * its spells, and each entry carries the function that runs when it is picked. Spells obey the
 * mode set by the two buttons, whereas mana and tokens are placed in either mode. The sliders are
 * read at the moment of the action, not stored.
 */
#include "cheats/debug/spell_spawner_panel.h"

#include "cheats/debug/match_destruction_debugger.h"
#include "core/messaging/global_context.h"
#include "engine/ui/screen.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/view/hud/interface_parts.h"
#include "player/game_database.h"

namespace quintara::cheats {

using engine::Bind;
using match::MakeInMatch;

void DragableUIPanel::Describe(engine::Description<DragableUIPanel>& d) {
    d.Base<Component>().Fields<&DragableUIPanel::target, &DragableUIPanel::shouldReturn>();
}

void DragableUIPanel::OnBeginDrag(const engine::Pointer&) { startPosition = target->AnchoredPosition(); }
void DragableUIPanel::OnDrag(const engine::Pointer& pointer) {
    // Measured from where the press began, not from the last event, so no errors add up. A move of
    // 100 pixels at 2 pixels per unit shifts the target by 50 units.
    const engine::Vector2 way = pointer.position - pointer.pressPosition;
    target->SetAnchoredPosition(startPosition + way / engine::The<engine::Screen>().PixelsPerUnit());
}
void DragableUIPanel::OnEndDrag(const engine::Pointer&) {
    if (shouldReturn) target->SetAnchoredPosition(startPosition);
}

void SpellSpawnerPanel::Describe(engine::Description<SpellSpawnerPanel>& d) {
    using D = SpellSpawnerPanel;
    d.Base<Component>()
        .Fields<&D::manaPanel, &D::spawnablePanel, &D::tokenPanel, &D::spawnButton, &D::castButton, &D::columnSlider,
                &D::chainLengthSlider, &D::spellLevelSlider, &D::columnTxt, &D::chainLengthTxt, &D::spellLevelTxt,
                &D::chosenPanel>();
}

// Rounds to the nearest whole number for values from 0 up, since the cast cuts off the fraction:
// 2.6 becomes 3.1 and then 3, 2.4 becomes 2.9 and then 2.
static int Whole(const engine::Slider& slider) { return static_cast<int>(slider.Value() + 0.5f); }

void SpellSpawnerPanel::OnStarted() {
    const auto label = [this](engine::Slider& slider, ui::LocalizedTextComponent& text, const char* name) {
        // The references go to the components themselves, not to the parameters of label, so they
        // can be used after label returns. The argument is ignored, as the slider is read afresh.
        const auto show = [&slider, &text, name](float) {
            text.SetText(ui::FixedLocalizedText(name + std::to_string(Whole(slider))));
        };
        slider.OnValueChanged.Add(Bind(this, show));
        // Sets the first text, which would otherwise wait for the slider to move.
        show(0);
    };
    label(*columnSlider, *columnTxt, "Column ");
    label(*chainLengthSlider, *chainLengthTxt, "Chain ");
    label(*spellLevelSlider, *spellLevelTxt, "Level ");
    const auto choose = [this](EActionMode newMode) {
        mode = newMode;
        // The button of the current mode is disabled, so it shows what is active and only the
        // other can be clicked.
        spawnButton->SetInteractable(mode != EActionMode::Spawn);
        castButton->SetInteractable(mode != EActionMode::Cast);
    };
    spawnButton->OnClick.Add(Bind(this, [choose] { choose(EActionMode::Spawn); }));
    castButton->OnClick.Add(Bind(this, [choose] { choose(EActionMode::Cast); }));
    choose(mode);

    const auto& database = player::Database().spellDatabase;
    manaPanel->selectedSignal.AddListener(Bind<&SpellSpawnerPanel::OnManaSelected>(this));
    tokenPanel->selectedSignal.AddListener(Bind(this, [this](const match::TokenDefinition* token) {
        chosenPanel->SetUp(token->Path(), token->icon);
        if (!MatchDestructionDebugger::CanChangeMatch()) return;
        auto* const player = core::GlobalContext::GetService<match::PlayerService>()->GetLocalPlayer();
        Spawn(MakeInMatch<match::TokenEntryAttachment>(player, token, Whole(*spellLevelSlider), false));
    }));
    spawnablePanel->selectedSignal.AddListener(Bind(this, [](const SpawnableData& data) { data.spawnFunction(); }));
    manaPanel->SetCollection(database.manaDefinitions);
    tokenPanel->SetCollection(database.tokens);
    // Starts with the first mana, so the database must hold at least one.
    OnManaSelected(database.manaDefinitions.front());
}

// Offers a mana card of this type, and the spells that need it.
void SpellSpawnerPanel::OnManaSelected(const match::ManaDefinition* mana) {
    chosenPanel->SetUp(mana->Path(), mana->coloredIcon);
    // The functions run on a later click, so they keep a pointer to the definition and ask only
    // then whether the match can be changed.
    std::vector<SpawnableData> spawnables{{mana->coloredIcon, [this, mana] {
                                               if (!MatchDestructionDebugger::CanChangeMatch()) return;
                                               Spawn(MakeInMatch<match::ManaEntryAttachment>(mana, 1, false));
                                           }}};
    for (const match::SpellDefinition* spell : player::Database().spellDatabase.spells) {
        if (spell->manaType != mana) continue;
        spawnables.push_back({spell->visuals.icon, [this, spell] { OnSpellSelected(*spell); }});
    }
    spawnablePanel->SetCollection(spawnables);
}

void SpellSpawnerPanel::OnSpellSelected(const match::SpellDefinition& spell) const {
    chosenPanel->SetUp(spell.Path(), spell.visuals.icon);
    if (!MatchDestructionDebugger::CanChangeMatch()) return;
    const int level = Whole(*spellLevelSlider);
    // Placing uses the column slider and casting the chain slider; both use the level.
    if (mode == EActionMode::Spawn) return Spawn(MakeInMatch<match::SpellEntryAttachment>(&spell, level, false));
    auto* const player = core::GlobalContext::GetService<match::PlayerService>()->GetLocalPlayer();
    MatchDestructionDebugger::ActivateSpell(player, spell, Whole(*chainLengthSlider), level);
}

// Each caller checks CanChangeMatch first, and a new one has to do so too. The local player is
// both owner and spawner.
void SpellSpawnerPanel::Spawn(match::AGridEntryAttachment* attachment) const {
    auto* const player = core::GlobalContext::GetService<match::PlayerService>()->GetLocalPlayer();
    core::GlobalContext::GetSignal<match::SpawnGridEntrySignal>().Dispatch({.source = match::ESpawnSources::Effect,
                                                                            .spawnSourceId = -1,
                                                                            .owner = player,
                                                                            .spawner = player,
                                                                            .attachment = attachment,
                                                                            .entryOverrideAllowed = true,
                                                                            .coordinateX = Whole(*columnSlider)});
}

}
