#include "match/spells/spell_reward_service.h"

#include "match/spells/owned_spell.h"
#include "player/game_state.h"

namespace quintara::match {

SpellRewardService::SpellRewardService() {
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        engine::Bind<&SpellRewardService::OnUserLoaded>(this));
}

void SpellRewardService::MarkSpellAsReceived(int slotDefinitionId) {
    if (!unlockedSpellIds.insert(slotDefinitionId).second) return;
    core::Logger<SpellRewardService>().LogDebug("Spell marked as unlocked: {0}", slotDefinitionId);
}

void SpellRewardService::OnUserLoaded(const player::User& user) {
    for (const auto& hero : user.heroStorage.GetHeroes()) {
        for (const auto& spell : hero->SpellTree().SpellList()) {
            if (!spell->IsLocked() || spell->IsDefaultSpell()) unlockedSpellIds.insert(spell->SpellSlotDefinitionId());
        }
    }
    core::Logger<SpellRewardService>().LogDebug("{0} spells unlocked.", unlockedSpellIds.size());
}

}
