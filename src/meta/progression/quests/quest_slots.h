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

// A slot for a hero on a quest that has not started. The first slot is for the main hero.
struct QuestSlot {
    const match::ManaDefinition* manaType = nullptr;  // null: any hero fits
    player::Hero* assignedHero = nullptr;
};

bool IsAssignable(const player::Hero& hero, const match::ManaDefinition* manaType);
bool IsFreeForQuest(const player::Hero& hero);  // unlocked, and not on a running quest

// Keeps the main hero, or chooses a random one, and fills all support slots anew. Slots that the fewest heroes fit come
// first. Each gets the fitting hero with the highest level.
void AutoFill(const std::vector<std::shared_ptr<player::Hero>>& heroes, std::vector<QuestSlot>& slots,
              engine::Random& random);

}
