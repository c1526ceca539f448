#pragma once

#include "player/reward_definitions.h"
#include "server/call.h"

namespace quintara::server {

struct SpellPointGrant {
    int amount;
    const app::ADefinition* named;                             // a spell or hero, or null
    const player::SpellpointRewardDetailsDefinition* details;  // may be null
    int mainHeroId;                                            // the main hero of a quest, or -1
};

// The part of `Grant` that distributes spell points. Points unlock locked spells; those that exceed a full inventory
// are replaced by gold.
void PaySpellPoints(Call& call, Account& account, const SpellPointGrant& grant, backend::BackendRewardResult& result);

}
