/*
 * Stages a repeatable test in which the opponent destroys a card that the local player has already
 * selected. First the grid is cleared and filled with known cards, then a second call finds them
 * by their cells and schedules the selections, the destruction and the lock-in over two ticks. The
 * second step therefore needs the cards of the first to be in place. Apart from this, a spell can
 * be cast without cards on the grid, and the grid forces can be inverted. The buttons check
 * `CanChangeMatch` first, while `ActivateSpell` leaves that check to its caller.
 */
#include "cheats/debug/match_destruction_debugger.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_conditions.h"
#include "match/engine/match_store.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/players/mana_definition.h"
#include "match/players/player_model.h"
#include "match/spells/cast_queue.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_entity.h"

namespace quintara::cheats {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using match::GridEntry;
using match::MakeInMatch;
using match::QuintaraPlayer;

static QuintaraPlayer* LocalPlayer() { return GetService<match::PlayerService>()->GetLocalPlayer(); }

// Takes only a column, no row. For cards in the same column, the order of the calls therefore
// matters.
static void SpawnEntry(match::AGridEntryAttachment* attachment, int column) {
    GetSignal<match::SpawnGridEntrySignal>().Dispatch({.source = match::ESpawnSources::Wave,
                                                       .spawnSourceId = -1,
                                                       .owner = LocalPlayer(),
                                                       .spawner = LocalPlayer(),
                                                       .attachment = attachment,
                                                       .coordinateX = column});
}

void MatchDestructionDebugger::Describe(engine::Description<MatchDestructionDebugger>& d) {
    using D = MatchDestructionDebugger;
    d.Base<Component>()
        .Fields<&D::otherMana, &D::chainMana, &D::destroyedSpell, &D::castSpell, &D::chainLength, &D::level>()
        .Call<&D::RespawnScenario>("RespawnScenario")
        .Call<&D::ExecuteTest>("ExecuteTest")
        .Call<&D::CastSpell>("CastSpell")
        .Call<&D::TurnGridsOver>("TurnGridsOver");
}

bool MatchDestructionDebugger::CanChangeMatch() {
    // The binding is tested first, because the model must not be fetched where none is bound. The
    // `&&` stops there outside a match.
    const bool isInMatch = core::GlobalContext::Models().HasBinding<match::MatchStateModel>() &&
                           GetModel<match::MatchStateModel>()->isMatchRunning;
    const bool canChange = isInMatch && match::CanDevelopersChange(*GetModel<match::PlayerModel>());
    if (!canChange) engine::Log::Warning("This needs a running match against a bot.");
    return canChange;
}

void MatchDestructionDebugger::RespawnScenario() {
    if (!CanChangeMatch()) return;
    // Checked before the grid is cleared, so an incomplete setup leaves the cards as they are.
    if (!otherMana || !chainMana || !destroyedSpell || !castSpell) return engine::Log::Warning("Cards are missing.");
    const auto mana = [](const match::ManaDefinition* type) {
        return MakeInMatch<match::ManaEntryAttachment>(type, 1, false);
    };
    const auto spell = [](const match::SpellDefinition* definition) {
        return MakeInMatch<match::SpellEntryAttachment>(definition, 1, false);
    };
    GetSignal<match::ClearGridSignal>().Dispatch(LocalPlayer(),
                                                 {match::EDestructionSources::Clear, LocalPlayer(), otherMana});
    // Columns fill in call order: column 0 gets `otherMana` and then `destroyedSpell`, column 1
    // gets `castSpell` and then `chainMana`. `ExecuteTest` relies on this when it looks for
    // `destroyedSpell` at {0, 1} and `castSpell` at {1, 0}. The mana in column 0 is there to raise
    // the spell to row 1, beside the mana at {1, 1}.
    SpawnEntry(mana(otherMana), 0);
    SpawnEntry(spell(destroyedSpell), 0);
    SpawnEntry(spell(castSpell), 1);
    for (const int column : {1, 2, 3}) SpawnEntry(mana(chainMana), column);
}

void MatchDestructionDebugger::ExecuteTest() {
    if (!CanChangeMatch()) return;
    const match::GameGrid& grid = GetService<match::GridService>()->GetLocalPlayerGrid();
    std::vector<GridEntry*> cards;
    // The cells are listed in the order of selection, and each one borders on the one before.
    // Index 0 is the card that gets destroyed, so a change of this order must also be made in the
    // indices below.
    for (const auto cell : {match::GridCoordinates{0, 1}, {1, 1}, {1, 0}, {2, 0}, {3, 0}}) {
        cards.push_back(grid.GetEntry(cell));
    }
    // Tests only that no cell is empty, not which cards lie there. After this the five pointers
    // can be used.
    if (std::ranges::count(cards, nullptr) > 0)
        return engine::Log::Warning("The test needs the cards of its scenario.");

    // The whole plan counts from this tick. If it is 100, the first two cards are selected and the
    // first is destroyed in tick 101. The other three are selected and the chain is locked in
    // during tick 102.
    const int tick = GetModel<match::MatchStateModel>()->currentTick;
    const auto act = [](match::PlayerAction action, int executionTick) {
        GetService<match::MatchActionService>()->ScheduleAction(LocalPlayer(), action, executionTick);
    };
    for (const int i : {0, 1}) act(match::SelectEntryAction(cards[i]->Id()), tick + 1);
    GetService<match::MatchTickService>()->ExecuteInTick(
        tick + 1, engine::Bind(this, [this, fireArc = cards[0]] { DestroyArc(fireArc); }));
    // These wait one tick longer, so that the chain is continued and locked in after it has lost
    // its first card.
    for (const int i : {2, 3, 4}) act(match::SelectEntryAction(cards[i]->Id()), tick + 2);
    act(match::LockInSelectionAction(), tick + 2);
}

void MatchDestructionDebugger::DestroyArc(GridEntry* fireArc) {
    QuintaraPlayer* const opponent = GetService<match::PlayerService>()->GetOpponentOfLocalPlayer();
    // The effect is attributed to the opponent, which is the case under test. The same card
    // destroyed in the local player's name would not show it.
    GetSignal<match::DestroyGridEntrySignal>().Dispatch(fireArc,
                                                        {match::EDestructionSources::Effect, opponent, otherMana});
}

void MatchDestructionDebugger::CastSpell() {
    // A missing spell is tested first and ends the call silently. The warning appears only if a
    // spell is set but the match cannot be changed.
    if (castSpell && CanChangeMatch()) ActivateSpell(LocalPlayer(), *castSpell, chainLength, level);
}

// Creates a chain of cards that are on no grid, only to calculate its power.
static match::SpellChain BuildSpellChain(QuintaraPlayer* target, const match::ISpellCard& card, int chainLength) {
    match::SpellChain chain(target);
    const auto add = [&](match::AGridEntryAttachment* attachment) {
        // The entry is told which grid it belongs to, but it is not placed there. Only the
        // returned chain refers to it.
        auto* const entry = MakeInMatch<GridEntry>(
            GetService<match::GridEntryService>()->GenerateEntryId(), GetModel<match::GridModel>()->GetGrid(target),
            attachment, match::ESpawnSources::Cast, GetModel<match::MatchStateModel>()->currentTick);
        attachment->AttachTo(entry);
        chain.entries.push_back(entry);
    };
    const match::SpellDefinition* const spell = card.SpellDefinition();
    // The spell card counts as the first link, and mana of its own type fills the rest. Length 3
    // gives one spell and two mana, and a length of 1 or less gives the spell alone.
    add(MakeInMatch<match::SpellEntryAttachment>(spell, card.Level(), false));
    for (int i = 1; i < chainLength; ++i) {
        add(MakeInMatch<match::ManaEntryAttachment>(spell->manaType, card.Level(), false));
    }
    return chain;
}

void MatchDestructionDebugger::ActivateSpell(QuintaraPlayer* target, const match::SpellDefinition& spell,
                                             int chainLength, int level) {
    const auto* const card = MakeInMatch<match::SimpleSpellCard>(level, &spell);
    // Power comes from the temporary chain, while the turn and duration come from the same kind of
    // services that know the target's casts. `chainLength` is also passed on unchanged, so it is
    // not taken from the number of entries built.
    auto* const cast = MakeInMatch<match::SpellCastVO>(
        card, target, GetService<match::MatchCastService>()->GetNextAvailableCastTurn(target),
        GetService<match::SpellDurationService>()->GetCastTicks(spell.castSpeed),
        GetService<match::SpellCalculationService>()->GetSpellPower(BuildSpellChain(target, *card, chainLength)),
        chainLength, false);
    // The entity needs the finished cast as its argument, so it can only be added afterwards. It
    // must be set before the signal hands the cast to the listeners.
    cast->spellEntity = MakeInMatch<match::SpellEntity>(cast, spell.sequence->effectEntries);
    GetSignal<match::ActivateSpellSignal>().Dispatch(*cast);
}

void MatchDestructionDebugger::TurnGridsOver() {
    if (CanChangeMatch()) GetService<match::GridForceService>()->InvertForceOfAllPlayers();
}

}
