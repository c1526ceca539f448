#pragma once

#include <memory>
#include <vector>

#include "backend/shared/hero_records.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::player {

// The spell points of a reward that the player wants to convert into unlock tokens.
class SpellConversionRequest {
public:
    struct Entry {
        std::shared_ptr<match::SpellVO> spell;
        int spellPoints = 0;
        bool wasUpgradeable = false;  // when the spell was added
    };

    explicit SpellConversionRequest(int sourceId) : sourceId(sourceId) {}

    void AddSpell(const std::shared_ptr<match::SpellVO>& spell, int spellPoints);
    const std::vector<Entry>& GetEntries() const { return entries; }  // one per spell
    int GetTotalPoints() const;
    std::vector<backend::BackendSpellConversionData> GetBackendEntries() const;  // without empty entries

    const int sourceId;  // the id of the RewardDefinition

private:
    std::vector<Entry> entries;
};

}
