/*
 * Filters the damage results of the running match and writes the accepted ones to the log. Both
 * log methods read the same list, which is empty outside a match, and ask the same filter. One
 * walks forward and logs each hit, the other walks backward and stops at the first.
 */
#include "cheats/debug/match_damage_debugger.h"

#include <ranges>

#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "match/effects/damage.h"
#include "match/players/quintara_player.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"
#include "player/player_profile.h"

namespace quintara::cheats {

using match::DamageResult;

void MatchDamageDebugger::Describe(engine::Description<MatchDamageDebugger>& d) {
    using D = MatchDamageDebugger;
    d.Base<Component>()
        .Fields<&D::matchPlayerId, &D::requiredDamage, &D::minCategory>()
        .Call<&D::LogDamage>("LogDamage")
        .Call<&D::LogLastDamage>("LogLastDamage");
}

bool MatchDamageDebugger::Accepts(const DamageResult& result) const {
    // Only negative ids switch this filter off, so 0 selects a player.
    if (matchPlayerId >= 0 && result.target->MatchPlayerId() != matchPlayerId) return false;
    if (requiredDamage > 0 && result.receivedDamage < requiredDamage) return false;
    if (!minCategory) return true;
    const match::ISpellCard* const spell = result.source.spell;
    // Once a category is required, damage that came from no spell is rejected. A spell of exactly
    // the required level passes.
    return spell && spell->SpellDefinition()->category->level >= minCategory->level;
}

// The empty list is static because the function returns a reference, which must outlive the call.
static const std::vector<const DamageResult*>& DamageOfMatch() {
    static const std::vector<const DamageResult*> none;
    const bool isInMatch = core::GlobalContext::Models().HasBinding<match::MatchDamageModel>();
    return isInMatch ? core::GlobalContext::GetModel<match::MatchDamageModel>()->DamageResults() : none;
}

static void LogLine(const DamageResult& result) {
    engine::Log::Message("{0} -> {1} with {2}", result.damageDealer->PlayerProfile().PlayerName(),
                         result.target->PlayerProfile().PlayerName(), result.appliedDamage);
}

void MatchDamageDebugger::LogDamage() {
    for (const DamageResult* result : DamageOfMatch()) {
        if (Accepts(*result)) LogLine(*result);
    }
}

void MatchDamageDebugger::LogLastDamage() {
    for (const DamageResult* result : DamageOfMatch() | std::views::reverse) {
        if (Accepts(*result)) return LogLine(*result);
    }
}

}
