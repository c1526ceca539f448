#pragma once

#include <vector>

#include "engine/assets.h"

namespace quintara::match {
class SpellCategoryDefinition;
}

namespace quintara::player {

// How many spell points clan members can request and share in an area, and how much sharing earns.
class SpellSharingDefinition : public engine::Asset {
public:
    struct CategoryEntry {
        static void Describe(engine::Description<CategoryEntry>& d);

        const match::SpellCategoryDefinition* category = nullptr;
        int requestSize = 0;
        int pointsPerSpending = 0;  // the maximum for each time a player shares
        int incomePerPoint = 0;     // in soft currency
    };
    static void Describe(engine::Description<SpellSharingDefinition>& d);

    // These return 0 for a category without an entry.
    int GetRequestSize(const match::SpellCategoryDefinition& category) const;
    int GetPointsPerSpending(const match::SpellCategoryDefinition& category) const;
    int GetIncomePerPoint(const match::SpellCategoryDefinition& category) const;

    int softCurrencyCap = 0;  // the maximum income from sharing until the next reset
    std::vector<CategoryEntry> categories;

private:
    CategoryEntry EntryOf(const match::SpellCategoryDefinition& category) const;
};

}
