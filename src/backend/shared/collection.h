#pragma once

#include <functional>

#include "player/currency.h"

namespace quintara::app {
class ADefinition;
}
namespace quintara::match {
struct SpellTreeSpell;
}
namespace quintara::player {
class CharacterDatabase;
class CharacterDefinition;
class RewardDefinition;
}

namespace quintara::backend::rules {

// What a player has collected, and so what is still of use to him. The server refuses to sell anything else, and pays
// gold in its place; the game doesn't offer it.
struct Collection {
    bool HasLockedSpell() const;  // of any hero and any area; otherwise unlock tokens are of no use
    // Null stands for a random thing of this type. A random hero, skin or emote always counts as useful.
    bool IsOfUse(player::ERewardType type, const app::ADefinition* thing) const;
    bool IsSoldOut(const player::RewardDefinition& package) const;  // true if nothing in it is of use

    const player::CharacterDatabase& heroes;
    std::function<bool(const app::ADefinition*)> isOwned;  // for heroes, skins and emotes
    // The level that the spell's points pay for, or 0 if it is locked.
    std::function<int(const player::CharacterDefinition&, const match::SpellTreeSpell&)> spellLevel;
};

}
