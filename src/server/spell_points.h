#pragma once

#include "player/reward_definitions.h"
#include "server/call.h"

namespace quintara::server {

struct SpellPointGrant {
    int amount;
    const app::ADefinition* named;                             // a spell, a hero or null
    const player::SpellpointRewardDetailsDefinition* details;  // or null
    int mainHeroId;                                            // of a quest, or -1
};

// The part of Grant that decides which spells get the points. Points unlock a locked spell, and those beyond a full
// inventory become gold.
void PaySpellPoints(Call& call, Account& account, const SpellPointGrant& grant, backend::BackendRewardResult& result);

}
