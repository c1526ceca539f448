#pragma once

#include <memory>
#include <vector>

namespace quintara::engine {
class Random;
}
namespace quintara::match {
class ManaDefinition;
}
namespace quintara::player {
class Hero;
}

namespace quintara::meta {

// A place for a hero on a quest that has not begun. The first one is that of the main hero.
struct QuestSlot {
    const match::ManaDefinition* manaType = nullptr;  // null takes any hero
    player::Hero* assignedHero = nullptr;
};

bool IsAssignable(const player::Hero& hero, const match::ManaDefinition* manaType);
bool IsFreeForQuest(const player::Hero& hero);  // unlocked, and not on a running quest

// Fills the slots: those that fewest heroes fit come first, and each gets the highest of them. A main hero whom the
// player has chosen stays; any other hero may be sent elsewhere.
void AutoFill(const std::vector<std::shared_ptr<player::Hero>>& heroes, std::vector<QuestSlot>& slots,
              engine::Random& random);

}
