/*
 * Looks up the sharing limits and earnings of a spell category. The public getters each pick one
 * number from the entry that `EntryOf` finds, so the rule for categories without an entry lives in
 * that one place.
 */
#include "player/shared/spell_sharing_definition.h"

#include <algorithm>

#include "match/spells/spell_category_definition.h"

namespace quintara::player {

void SpellSharingDefinition::CategoryEntry::Describe(engine::Description<CategoryEntry>& d) {
    using D = CategoryEntry;
    d.Fields<&D::category, &D::requestSize, &D::pointsPerSpending, &D::incomePerPoint>();
}

void SpellSharingDefinition::Describe(engine::Description<SpellSharingDefinition>& d) {
    using D = SpellSharingDefinition;
    d.Base<Asset>().Fields<&D::softCurrencyCap, &D::categories>();
}

int SpellSharingDefinition::GetRequestSize(const match::SpellCategoryDefinition& category) const {
    return EntryOf(category).requestSize;
}

int SpellSharingDefinition::GetPointsPerSpending(const match::SpellCategoryDefinition& category) const {
    return EntryOf(category).pointsPerSpending;
}

int SpellSharingDefinition::GetIncomePerPoint(const match::SpellCategoryDefinition& category) const {
    return EntryOf(category).incomePerPoint;
}

// Compares the address of the category, so an equal copy of a definition would not be found. The
// result is returned by value because a missing category yields a temporary entry, whose zeros
// then mean no requests, no sharing and no income.
SpellSharingDefinition::CategoryEntry SpellSharingDefinition::EntryOf(
    const match::SpellCategoryDefinition& category) const {
    const auto found = std::ranges::find(categories, &category, &CategoryEntry::category);
    return found == categories.end() ? CategoryEntry{} : *found;
}

}
