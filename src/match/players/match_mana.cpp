/*
 * Turns cast spells and cleared blocked cards into experience, and binds the levels that this
 * experience fills. For a spell, the chain's first card names the spell, its calculation gives the
 * charge, the owner's modifiers change it, and the result goes to `EarnXp`. Signals for the
 * visible drops are sent separately and carry no amount.
 */
#include "match/players/match_mana.h"

#include "core/messaging/bind_signal.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_bindings.h"
#include "match/engine/match_signals.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_cast.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void MatchLevelingDefinition::Describe(engine::Description<MatchLevelingDefinition>& d) {
    d.Base<Asset>().Fields<&MatchLevelingDefinition::requiredLevelUpXp, &MatchLevelingDefinition::startLevel>();
}

// Levels count from 1, so the index is one less. With the entries {10, 20} the maximal level is 3:
// level 1 needs 10, level 2 needs 20, and level 3 gives 0. A level below 1 makes `at` throw.
int MatchLevelingDefinition::GetRequiredLevelUpXp(int currentLevel) const {
    return currentLevel < MaximalPlayerLevel() ? requiredLevelUpXp.at(currentLevel - 1) : 0;
}

float PlayerLevelService::GetProgressOfNextLevel(const QuintaraPlayer* player) const {
    const int required = GetRequiredXpPerLevel(player);
    // A requirement of 0 means the maximal level, and must not be divided by. The casts avoid
    // integer division: 5 of 20 gives 0.25.
    return required > 0 ? static_cast<float>(player->XP()) / static_cast<float>(required) : 1;
}

// The spell of the card that begins the chain, or null.
static const SpellDefinition* SpellOf(const SpellChain& chain) {
    const auto* card = chain.First() ? chain.First()->Attachment()->As<SpellEntryAttachment>() : nullptr;
    return card ? card->Spell() : nullptr;
}

static int ApplyModifiers(const QuintaraPlayer* player, int mana) {
    return GetModel<ChargeBarModifierModel>()->GetModifier(player, mana);
}

int MatchManaService::GetSpellMana(const SpellChain& chain) const {
    const SpellDefinition* spell = SpellOf(chain);
    return spell ? ApplyModifiers(chain.owner, spell->spellChargeCalculation->CalculateSpellCharge(chain)) : 0;
}

int MatchManaService::EarnSpellMana(const SpellChain& chain) const {
    const int mana = GetSpellMana(chain);
    ApplyManaChange(chain.owner, mana);
    return mana;
}

int MatchManaService::ModifyMana(QuintaraPlayer* player, int mana) const {
    const int modified = ApplyModifiers(player, mana);
    ApplyManaChange(player, modified);
    return modified;
}

// Adds the amount unchanged. Both callers in the service have applied the modifiers already, so
// doing it here would apply them twice. Negative amounts are passed on, too.
void MatchManaService::ApplyManaChange(QuintaraPlayer* player, int mana) const {
    if (mana != 0) player->EarnXp(mana);
}

// Adds the experience first, then shows the mana drops. The first card gives no drop.
static void EarnSpellCastMana(const SpellChain& chain) {
    const SpellDefinition* spell = SpellOf(chain);
    if (!spell) return;
    if (GetService<MatchManaService>()->EarnSpellMana(chain) < 1) {
        return GetSignal<NoManaForSpellCastSignal>().Dispatch(chain.owner);
    }
    // The number of drops follows the chain's length and not the mana: 4 entries give 3 drops.
    for (std::size_t i = 1; i < chain.entries.size(); ++i) {
        GetSignal<DropManaSignal>().Dispatch(
            {chain.owner, chain.entries[i], spell->spellChargeCalculation->customProjector});
    }
}

static void EarnBlockedGridClearMana(const BlockedGridClearVO& cleared) {
    // Unlike for a spell, the drops come before the experience, and are sent whatever the
    // modifiers leave. Each cleared card is worth 1 before modifiers, so 3 cards pass 3 to
    // `ModifyMana`.
    for (const GridEntry* entry : cleared.gridEntries) GetSignal<DropManaSignal>().Dispatch({cleared.player, entry});
    GetService<MatchManaService>()->ModifyMana(cleared.player, static_cast<int>(cleared.gridEntries.size()));
}

void BindManaSystem(core::ContextBinder& binder) {
    binder.BindService(std::make_shared<MatchManaService>());
    core::BindSignal<SpellCreatedSignal>(binder, engine::Bind<&EarnSpellCastMana>());
    core::BindSignal<BlockedGridClearedSignal>(binder, engine::Bind<&EarnBlockedGridClearMana>());
}

void BindPlayerLevels(core::ContextBinder& binder, const MatchLevelingDefinition& levels) {
    // The service keeps this pointer, so `levels` must outlive it. The handler below copies the
    // start level instead.
    binder.BindService(std::make_shared<PlayerLevelService>(&levels));
    const int startLevel = levels.StartLevel();
    if (startLevel < 2) return;
    core::BindSignal<MatchStartedSignal>(binder, [startLevel] {
        for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) player->SetLevel(startLevel);
    });
}

}
