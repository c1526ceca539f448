#include "app/contracts/asset_loading_service.h"
#include "core/messaging/global_context.h"
#include "match/players/contracts/mana_definition.h"
#include "match/spells/contracts/mana_match_definition.h"
#include "match/spells/contracts/spell_calculation.h"

namespace quintara::match {

const ManaMatchDefinition* ManaService::GetMatchDefinition(const ManaDefinition* mana) {
    if (!mana) return nullptr;
    const auto [entry, isNew] = matchDefinitions.try_emplace(mana);
    if (isNew) {
        entry->second = core::GlobalContext::GetService<app::AssetLoadingService>()->LoadAsset<ManaMatchDefinition>(
            mana->matchDefinition);
    }
    return entry->second;
}

}
