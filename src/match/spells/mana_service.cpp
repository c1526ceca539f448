/*
 * Loads the match look of a mana type on first request and answers later requests from a map.
 */
#include "app/assets/asset_loading_service.h"
#include "core/messaging/global_context.h"
#include "match/players/mana_definition.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"

namespace quintara::match {

const ManaMatchDefinition* ManaService::GetMatchDefinition(const ManaDefinition* mana) {
    if (!mana) return nullptr;
    // Whatever the load returns is kept, so each mana pointer is loaded once.
    const auto [entry, isNew] = matchDefinitions.try_emplace(mana);
    if (isNew) {
        entry->second = core::GlobalContext::GetService<app::AssetLoadingService>()->LoadAsset<ManaMatchDefinition>(
            mana->matchDefinition);
    }
    return entry->second;
}

}
