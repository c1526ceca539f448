/*
 * Decides which heroes may fill the slots of a quest and proposes a team. AutoFill keeps a main
 * hero who is already chosen or draws one at random, then gives the support slots the strongest
 * free heroes who fit. It only changes the passed slots; starting the quest is up to the caller.
 */
#include "meta/progression/quests/quest_slots.h"

#include <algorithm>
#include <span>

#include "engine/random.h"
#include "match/spells/spell_tree.h"
#include "player/game_state.h"

namespace quintara::meta {

using player::Hero;

bool IsAssignable(const Hero& hero, const match::ManaDefinition* manaType) {
    return !manaType || hero.Definition().spellTree->HasManaType(manaType);
}

bool IsFreeForQuest(const Hero& hero) { return !hero.IsLocked() && !player::LocalUser().GetRunningQuest(hero); }

// Among support slots of the same mana type, the last ones are filled.
static void MoveHeroesBack(std::span<QuestSlot> supportSlots) {
    for (std::size_t i = supportSlots.size(); i-- > 0;) {
        // With red, blue, red and a hero only in the first slot, the last slot skips the blue one
        // and takes him over.
        if (supportSlots[i].assignedHero) continue;
        for (std::size_t giver = i; giver-- > 0;) {
            if (!supportSlots[giver].assignedHero || supportSlots[giver].manaType != supportSlots[i].manaType) continue;
            std::swap(supportSlots[giver].assignedHero, supportSlots[i].assignedHero);
            break;
        }
    }
}

void AutoFill(const std::vector<std::shared_ptr<Hero>>& heroes, std::vector<QuestSlot>& slots, engine::Random& random) {
    if (slots.empty()) return;
    QuestSlot& mainSlot = slots.front();
    const std::span supportSlots(slots.begin() + 1, slots.end());
    for (QuestSlot& slot : supportSlots) slot.assignedHero = nullptr;

    std::vector<Hero*> available;
    for (const auto& hero : heroes) {
        if (IsFreeForQuest(*hero) && hero.get() != mainSlot.assignedHero) available.push_back(hero.get());
    }
    random.Shuffle(available);  // varies the choice among heroes of the same level
    if (available.empty()) return;
    if (!mainSlot.assignedHero) {
        // Taken before the sort by level, so the main hero is a random one and not the strongest.
        mainSlot.assignedHero = available.back();
        available.pop_back();
    }
    // A stable sort keeps the shuffled order among equal levels.
    std::ranges::stable_sort(available, std::greater(), &Hero::level);

    const auto fits = [](const QuestSlot& slot) {
        return [&](const Hero* hero) { return IsAssignable(*hero, slot.manaType); };
    };
    std::vector<QuestSlot*> order;
    for (QuestSlot& slot : supportSlots) order.push_back(&slot);
    random.Shuffle(order);
    // Slots with the fewest candidates choose first. Otherwise a slot that fits three heroes could
    // take the only one who fits its neighbour.
    std::ranges::stable_sort(order, {},
                             [&](const QuestSlot* slot) { return std::ranges::count_if(available, fits(*slot)); });
    for (QuestSlot* slot : order) {
        // The first match is the strongest one, as the heroes are sorted by falling level. Erasing
        // him keeps that order and prevents a second assignment.
        const auto best = std::ranges::find_if(available, fits(*slot));
        if (best == available.end()) continue;
        slot->assignedHero = *best;
        available.erase(best);
    }
    MoveHeroesBack(supportSlots);
}

}
