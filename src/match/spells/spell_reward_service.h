#pragma once

#include <set>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/callback.h"

namespace quintara::player {
class Hero;
class RewardDefinition;
struct User;
}

namespace quintara::match {

// Remembers which spells the player has received, so that rewards can mark a spell as new. Spells are identified by
// their slot ids in the spell trees.
class SpellRewardService : public core::IService {
public:
    SpellRewardService();

    bool IsNewSpell(int slotDefinitionId) const { return !unlockedSpellIds.contains(slotDefinitionId); }
    void MarkSpellAsReceived(int slotDefinitionId);

    // Whether some of the reward's spell points would be lost, because a spell of these heroes can't hold more.
    bool IsSpellInventoryFull(const player::RewardDefinition& reward, const std::vector<player::Hero*>& heroes) const;
    // Checks the heroes that the reward names, or else all.
    bool IsSpellInventoryFull(const player::RewardDefinition& reward) const;
    // Calls `onConfirmed` when the player has confirmed the warning, or if he has disabled it.
    void ShowSpellInventoryFullWarning(engine::Callback<> onConfirmed, engine::Callback<> onCanceled) const;

private:
    void OnUserLoaded(const player::User& user);

    std::set<int> unlockedSpellIds;
};

}
