/*
 * Collects spell points per spell and turns them into records for the backend. `AddSpell` merges
 * repeated spells, so the totals and records see one entry per spell.
 */
#include "player/shared/spell_conversion_request.h"

#include <algorithm>

#include "match/spells/owned_spell.h"
#include "player/hero.h"

namespace quintara::player {

// Spells are matched by pointer, and `spell` must not be null. Adding 3 and then 4 points gives
// one entry with 7; its `wasUpgradeable` keeps the value from the first call.
void SpellConversionRequest::AddSpell(const std::shared_ptr<match::SpellVO>& spell, int spellPoints) {
    const auto found = std::ranges::find(entries, spell, &Entry::spell);
    if (found == entries.end())
        entries.push_back({spell, spellPoints, spell->HasUpgradeAvailable()});
    else
        found->spellPoints += spellPoints;
}

int SpellConversionRequest::GetTotalPoints() const {
    int sum = 0;
    for (const Entry& entry : entries) sum += entry.spellPoints;
    return sum;
}

std::vector<backend::BackendSpellConversionData> SpellConversionRequest::GetBackendEntries() const {
    std::vector<backend::BackendSpellConversionData> records;
    for (const Entry& entry : entries) {
        // An entry with 0 points stays visible in `GetEntries` but isn't sent.
        if (entry.spellPoints < 1) continue;
        records.push_back({entry.spell->owner->owner->id, entry.spell->SpellSlotDefinitionId(), entry.spellPoints});
    }
    return records;
}

}
