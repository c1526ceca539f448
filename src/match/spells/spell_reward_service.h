#pragma once

#include <set>

#include "core/messaging/binding.h"

namespace quintara::player {
struct User;
}

namespace quintara::match {

// Remembers which spells the player has received, so that a reward can show a spell as new. Spells are named by the
// ids of their slots in the spell trees.
class SpellRewardService : public core::IService {
public:
    SpellRewardService();

    bool IsNewSpell(int slotDefinitionId) const { return !unlockedSpellIds.contains(slotDefinitionId); }
    void MarkSpellAsReceived(int slotDefinitionId);

private:
    void OnUserLoaded(const player::User& user);

    std::set<int> unlockedSpellIds;
};

}
