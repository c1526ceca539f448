/*
 * Looks up spells and categories, filters spell lists and builds the decks of bots. A bot's deck
 * starts as a copy of its authored list. If the bot has options, a random selection of them is
 * applied in turn, each trying to swap one spell for another, and afterwards each spell gets a
 * level based on the bot's power rating.
 */
#include "match/spells/spell_database_service.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_definitions.h"
#include "match/players/mana_definition.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::The;

const SpellDefinition* SpellDatabaseService::GetSpell(int id) const { return spellDatabase.GetSpell(id); }

std::vector<const SpellDefinition*> SpellDatabaseService::GetSpells(const std::vector<int>& spellIds) const {
    std::vector<const SpellDefinition*> spells;
    for (const int id : spellIds) {
        if (const SpellDefinition* spell = GetSpell(id)) spells.push_back(spell);
    }
    return spells;
}

const SpellCategoryDefinition* SpellDatabaseService::GetSpellCategory(int level) const {
    const auto& categories = spellDatabase.spellCategories;
    // Only an exact match counts. If several categories had the same level, the first in the list
    // would be returned.
    const auto found = std::ranges::find(categories, level, &SpellCategoryDefinition::level);
    return found == categories.end() ? nullptr : *found;
}

std::vector<const SpellDefinition*> SpellDatabaseService::GetFilteredSpellList(
    const std::vector<const SpellDefinition*>& spells, const std::vector<const SpellTreeDefinition*>& spellTrees,
    const SpellFilter& filter) const {
    std::vector<const SpellDefinition*> list = spells;
    for (const SpellTreeDefinition* tree : spellTrees) {
        for (const SpellTreeSpell& slot : tree->spells) list.push_back(slot.spell);
    }
    const auto& categories = filter.categories;
    std::erase_if(list, [&](const SpellDefinition* spell) {
        const auto isCategory = [&](const auto* category) { return *category == *spell->category; };
        // Failing one filter is enough to be erased. The check for an empty category list is
        // needed because `none_of` is true for an empty range, which would erase all spells.
        return (filter.manaType && *spell->manaType != *filter.manaType) ||
               (!categories.empty() && std::ranges::none_of(categories, isCategory)) || !spell->HasMeta(filter.meta);
    });
    return list;
}

bool SpellDatabaseService::IsSpellAvailableInArea(const BotDefinition& bot, const player::AreaDefinition& area,
                                                  const SpellDefinition& spell) {
    // A negative unlock level rules the spell out in whatever area. Otherwise the area must have
    // reached it: unlock level 4 passes with an area level of 4 or 5, but not 3.
    const int unlockLevel = bot.botCharacter->spellTree->GetSpellUnlockLevel(spell);
    return unlockLevel >= 0 && area.spellUnlockLevel >= unlockLevel;
}

template<class T> static T TakeRandom(std::vector<T>& list) {
    // The list must not be empty. The index relies on an exclusive upper bound: three items allow
    // 0 to 2.
    const auto taken = list.begin() + The<engine::Random>().Int(0, static_cast<int>(list.size()));
    const T item = *taken;
    list.erase(taken);
    return item;
}

// Replaces a spell of the deck by a random allowed spell of the option. Both must be of the same category.
static void ApplyOption(const BotDeckOptionsDefinition::DeckOption& option, std::vector<const SpellDefinition*>& deck,
                        const auto& isAllowed) {
    // Works on a copy of the option's spells and takes out one candidate per round, so the loop
    // ends after one try for each at the latest. If none fits, the deck keeps its spells, though
    // perhaps in another order.
    for (auto candidates = option.spells; !candidates.empty();) {
        const SpellDefinition* const candidate = TakeRandom(candidates);
        // Skipping spells that are already in the deck keeps a swap from creating duplicates.
        if (!candidate || std::ranges::count(deck, candidate) > 0 || !isAllowed(*candidate)) continue;
        // `find_if` returns the first match, so shuffling beforehand makes the choice random among
        // all spells that could be replaced.
        The<engine::Random>().Shuffle(deck);
        const auto replaced = std::ranges::find_if(deck, [&](const SpellDefinition* spell) {
            return *spell->category == *candidate->category &&
                   (option.ignoreManaTypes || spell->manaType == candidate->manaType);
        });
        if (replaced == deck.end()) continue;
        // One spell goes and one comes, so the deck keeps its size.
        deck.erase(replaced);
        deck.push_back(candidate);
        return;
    }
}

SpellCardDeck SpellDatabaseService::GetBotDeck(const BotDefinition& bot, int botPowerElo, int botSkillElo,
                                               float randomnessFactor) const {
    std::vector<const SpellDefinition*> spells = bot.deck;
    if (bot.deckOptions) {
        const auto& database = GetModel<player::GameDatabaseModel>()->Database();
        const int areaId = GetModel<player::IGameState>()->User()->areaDefinitionId.Value();
        const auto* const userArea = database.GetAreaDefinition(areaId);
        // An area id that the database doesn't resolve falls back to the first area.
        const player::AreaDefinition& area = userArea ? *userArea : *database.firstArea;
        const auto isAllowed = [&](const SpellDefinition& spell) {
            // The rating is inclusive: a bot with a skill of 1200 may use a spell rated 1200, but
            // not one rated 1250.
            return IsSpellAvailableInArea(bot, area, spell) && botSkillElo >= bot.GetSpellElo(spell);
        };
        auto options = bot.deckOptions->deckOptions;
        // Keeps at most 0 to 8 options, as the upper bound is exclusive. Surplus ones are removed
        // at random from the local copy, and a shorter list stays whole.
        const auto count = static_cast<std::size_t>(The<engine::Random>().Int(0, 9));
        while (options.size() > count) TakeRandom(options);
        // Each option works on the deck that the previous ones left, so a later swap may replace a
        // spell that an earlier one brought in.
        for (const auto& option : options) ApplyOption(option, spells, isAllowed);
    }
    SpellCardDeck deck;
    float deviationSum = 0;
    for (const SpellDefinition* spell : spells) {
        deck.Add(GetService<BotDefintionService>()->GetPowerLevelByElo(botPowerElo, deviationSum,
                                                                       randomnessFactor * 0.25f, true),
                 spell);
    }
    return deck;
}

}
