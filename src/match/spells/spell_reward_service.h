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

// Remembers which spells the player has received, so that a reward can show a spell as new. Spells are named by the
// ids of their slots in the spell trees.
class SpellRewardService : public core::IService {
public:
    SpellRewardService();

    bool IsNewSpell(int slotDefinitionId) const { return !unlockedSpellIds.contains(slotDefinitionId); }
    void MarkSpellAsReceived(int slotDefinitionId);

    // Whether some of the reward's spell points would be of no use, because a spell of these heroes has all it can
    // hold.
    bool IsSpellInventoryFull(const player::RewardDefinition& reward, const std::vector<player::Hero*>& heroes) const;
    bool IsSpellInventoryFull(const player::RewardDefinition& reward) const;  // of the heroes that it names, or all
    // Calls back when the player has confirmed, or never wants to be asked again.
    void ShowSpellInventoryFullWarning(engine::Callback<> onConfirmed, engine::Callback<> onCanceled) const;

private:
    void OnUserLoaded(const player::User& user);

    std::set<int> unlockedSpellIds;
};

}
