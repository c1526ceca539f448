/*
 * Fills a player's grid with waves of cards, either dealt from a deck or scripted for a tutorial.
 * For a deck, a wave first reserves slots for spell cards by category, then goes through all its
 * slots in random order, draws a spell or mana for each and hands what fits to the spawn callback.
 * The used card waves, scheduled cards, mana indices and delayed cards are kept from wave to wave,
 * so that each pool is dealt out before it repeats. All draws come from the player's own
 * randomizer, so adding, removing or reordering one changes everything dealt after it. The
 * tutorial provider passes waves without a script to its fallback.
 */
#include "match/engine/card_wave_provider.h"

#include <algorithm>
#include <limits>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_waves.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_tree.h"
#include "match/spells/token_definition.h"
#include "player/character_definition.h"
#include "player/game_database.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

// Bundles what the steps of one wave share. It holds references, so it must not outlive the call
// of SpawnWave.
struct DeckCardWaveProvider::Wave {
    const GridWaveVO& data;
    const SpawnCallback& spawn;
    GameGrid& grid;
    app::RandomGenerator& random;
};

static std::vector<std::shared_ptr<const ISpellCard>> CardsOf(const SpellCardDeck& deck) {
    std::vector<std::shared_ptr<const ISpellCard>> cards;
    deck.GetCards(cards);
    return cards;
}

// The deck is read only once, here, so cards that are added to it later are not dealt.
DeckCardWaveProvider::DeckCardWaveProvider(const SpellCardDeck& deck, bool allowSpawnInBetween, int spawnSupportCount)
    : cards(CardsOf(deck)),
      allowSpawnInBetween(allowSpawnInBetween),
      spawnSupportCount(spawnSupportCount),
      orderedCategories(GetModel<player::GameDatabaseModel>()->Database().spellDatabase.spellCategories) {
    // The highest level comes first and so gets the first claim on the slots of a wave. The Id
    // settles ties, which makes the order independent of that in the database.
    std::ranges::sort(orderedCategories, {}, [](const auto* each) { return std::pair(-each->level, each->Id()); });
}

void DeckCardWaveProvider::SpawnWave(const GridWaveVO& data, const SpawnCallback& spawn) {
    Wave wave{data, spawn, *GetModel<GridModel>()->GetGrid(data.player),
              GetModel<MatchRandomizeModel>()->GetRandomizer(data.player)};
    // Leaves before any random draw, so a full grid skips the wave without using up or delaying
    // cards.
    if (wave.grid.IsFull()) return;
    PlaceCards(wave, ChooseSpellSlots(wave));
}

// Returns one category for each spell card of the wave. At least one slot is left for mana. While delayed cards wait,
// the wave brings no new spell cards.
std::vector<const SpellCategoryDefinition*> DeckCardWaveProvider::ChooseSpellSlots(Wave& wave) {
    std::vector<const SpellCategoryDefinition*> slots;
    if (!delayedCards.empty()) return slots;
    for (const auto* category : orderedCategories) {
        // The check for empty card waves is also needed because PickNextCardWave divides by their
        // number.
        if (category->level > wave.data.player->Level() || category->cardWaves.empty()) continue;
        // With 5 cards and 2 slots taken, 2 are left, as one is kept for mana. At 0, only entries
        // that bring no cards still fit.
        const int room = wave.data.cardAmount - 1 - static_cast<int>(slots.size());
        slots.insert(slots.end(), PickNextCardWave(wave, *category, room), category);
    }
    return slots;
}

// Returns how many cards of the category this wave brings. Each entry of `cardWaves` is used once before any is
// repeated, roughly in their order. An entry that needs more than `room` waits.
int DeckCardWaveProvider::PickNextCardWave(Wave& wave, const SpellCategoryDefinition& category, int room) {
    // Holds positions that keep counting past the end of the card waves. With 3 entries, position
    // 4 means entry 1 in the second round.
    std::vector<int>& used = usedCardWaves[&category];
    const int usedCount = static_cast<int>(used.size());
    // The window can't exceed the number of used positions plus one, so the very first pick has a
    // window of 1 and takes the entries in order.
    const int window = std::clamp(category.cardWavePickRandomness, 1, usedCount + 1);
    int skip = wave.random.Range(0, window);
    // Used positions are distinct, so this range has at least as many unused ones as the window,
    // and one is left after skipping. With positions 0 and 2 used, a window of 2 and a skip of 1,
    // position 1 is passed over and 3 is tried.
    for (int i = 0; i < usedCount + window; ++i) {
        if (std::ranges::find(used, i) != used.end()) continue;
        const int cardCount = category.cardWaves[i % category.cardWaves.size()];
        if (skip <= 0 && cardCount <= room) {
            used.push_back(i);
            return cardCount;
        }
        // An entry that is skipped or too large is not marked as used, so it stays available for
        // later waves.
        if (skip > 0) --skip;
    }
    return 0;
}

void DeckCardWaveProvider::PlaceCards(Wave& wave, const std::vector<const SpellCategoryDefinition*>& spellSlots) {
    int freeCells = wave.grid.Size() - wave.grid.GetEntryCount();
    std::vector<int> slots;
    for (int i = 0; i < wave.data.cardAmount; ++i) slots.push_back(i);
    while (!slots.empty()) {
        const int slot = wave.random.GetRandom(slots);
        std::erase(slots, slot);

        Card card;
        // The lowest slot numbers are the spell slots: with 5 cards and 2 spell slots, 0 and 1
        // bring spells and 2 to 4 bring delayed cards or mana. The random draw above mixes them.
        if (slot < static_cast<int>(spellSlots.size())) {
            card.spell = DrawSpellCard(wave, *spellSlots[slot]);
        } else if (freeCells >= 1 && !delayedCards.empty()) {
            // The card that has waited longest comes first. It is taken out only while a cell is
            // free, as it would otherwise go straight to the back of the queue.
            card.spell = std::move(delayedCards.front());
            delayedCards.erase(delayedCards.begin());
        } else {
            card.mana = DrawMana(wave);
        }
        // Nothing was drawn, because the deck has no card of the category or the drop cycle is
        // empty. The slot is given up.
        if (!card.spell && !card.mana) continue;

        // A spell card without a place waits for another slot, while mana without a place is
        // dropped, although its turn in the drop cycle is used up.
        if (freeCells >= 1 && PlaceCard(wave, card))
            --freeCells;
        else if (card.spell)
            delayedCards.push_back(std::move(card.spell));
    }
}

// Deals each card of the category once, in random order, before any is repeated. Null when the deck has none.
DeckCardWaveProvider::SpellCard DeckCardWaveProvider::DrawSpellCard(Wave& wave,
                                                                    const SpellCategoryDefinition& category) {
    const auto isOfCategory = [&](const SpellCard& card) { return *card->SpellDefinition()->category == category; };
    const auto findNext = [&] {
        return std::ranges::find_if(scheduledCards.rbegin(), scheduledCards.rend(), isOfCategory);
    };

    auto next = findNext();
    if (next == scheduledCards.rend()) {
        for (const SpellCard& card : cards) {
            if (!isOfCategory(card)) continue;
            const int count = static_cast<int>(scheduledCards.size());
            // The upper bound is exclusive, so the card may also go to the end. Landing between
            // cards of other categories does no harm, since the search filters by category.
            const int place = count > 0 ? wave.random.Range(0, count + 1) : 0;
            scheduledCards.insert(scheduledCards.begin() + place, card);
        }
        // The insertions have invalidated the earlier iterator, so the search must run again.
        next = findNext();
        if (next == scheduledCards.rend()) return nullptr;
    }
    SpellCard card = *next;
    // The base of a reverse iterator points one element past its own, hence the step back. The
    // card was copied before, because erasing destroys the element.
    scheduledCards.erase(next.base() - 1);
    return card;
}

// Resolves an empty element of the drop cycle: the mana type that is rarest on the grid, or a random one in a tie.
static const ManaDefinition* ChooseWildCard(const std::vector<const ManaDefinition*>& cycle, const GameGrid& grid,
                                            app::RandomGenerator& random) {
    std::vector<const ManaDefinition*> candidates;
    const ManaDefinition* best = nullptr;
    auto lowest = std::numeric_limits<std::ptrdiff_t>::max();
    for (const ManaDefinition* mana : cycle) {
        if (!mana) continue;
        candidates.push_back(mana);
        // Spell cards count towards their mana type too, but tokens don't.
        const auto count = std::ranges::count_if(grid.GetEntries(), [mana](const GridEntry* entry) {
            const AGridEntryAttachment& card = *entry->Attachment();
            return card.Type() != EAttachmentTypes::Token && card.ManaType() == mana;
        });
        // A tie clears the choice but keeps the lowest count, so a rarer type can still win later.
        // Counts of 2, 2 and 1 choose the third type, while 1, 1 and 2 leave the choice to chance
        // among all candidates.
        if (count == lowest) best = nullptr;
        if (count >= lowest) continue;
        lowest = count;
        best = mana;
    }
    return best ? best : random.GetRandom(candidates);
}

// Uses each element of the hero's drop cycle once, in random order, before any is repeated.
const ManaDefinition* DeckCardWaveProvider::DrawMana(Wave& wave) {
    const SpellTreeDefinition& spellTree = *wave.data.player->TheCharacterDefinition().spellTree;
    const auto& cycle = spellTree.manaDropCycle;
    if (cycle.empty()) {
        core::Logger<DeckCardWaveProvider>().LogError("No mana drops are defined for spell tree: {0}",
                                                      spellTree.Path());
        return nullptr;
    }
    // Stores indices instead of mana types, so a type that occurs twice in the cycle is also dealt
    // twice.
    if (manaIndices.empty()) {
        for (int i = static_cast<int>(cycle.size()) - 1; i >= 0; --i) manaIndices.push_back(i);
    }
    const int index = wave.random.GetRandom(manaIndices);
    std::erase(manaIndices, index);
    return cycle[index] ? cycle[index] : ChooseWildCard(cycle, wave.grid, wave.random);
}

// The column of an empty cell beside a card that can be chained with the new one, or -1.
static int FindSupportingColumn(const GameGrid& grid, const AGridEntryAttachment& newCard,
                                app::RandomGenerator& random) {
    // Works on a copy of the list, so removing the candidates that were tried doesn't touch the
    // grid. Each entry is tried at most once, which ends the loop.
    std::vector<GridEntry*> candidates = grid.GetEntries();
    while (!candidates.empty()) {
        const int index = random.Range(0, static_cast<int>(candidates.size()));
        const GridEntry& candidate = *candidates[index];
        candidates.erase(candidates.begin() + index);
        const GridCoordinates cell =
            GetService<GridService>()->GetEmptyNeighborCoordinate(grid, candidate.Coordinates());
        if (cell.IsValid() && GridService::IsSpellMatchSimple(*candidate.Attachment(), newCard)) return cell.x;
    }
    return -1;
}

bool DeckCardWaveProvider::PlaceCard(Wave& wave, const Card& card) {
    AGridEntryAttachment* attachment = nullptr;
    if (card.spell) {
        attachment = MakeInMatch<SpellEntryAttachment>(card.spell->SpellDefinition(), card.spell->Level(), false);
    } else {
        attachment = MakeInMatch<ManaEntryAttachment>(card.mana, 1, false);
    }
    // Asks for support only while the grid has fewer matches than wanted. Otherwise the column
    // stays -1, as it does when no supporting cell is found.
    const bool needsSupport =
        spawnSupportCount > 0 && !GetService<GridService>()->HasMatchCount(wave.grid, spawnSupportCount);
    const int column = needsSupport ? FindSupportingColumn(wave.grid, *attachment, wave.random) : -1;
    const GridCoordinates cell =
        GetService<GridSpawnService>()->GetSpawnCoordinates(wave.grid, allowSpawnInBetween, column, -1);
    // Tells PlaceCards that the card has no place, before the callback is called.
    if (!cell.IsValid()) return false;
    QuintaraPlayer* player = wave.data.player;
    wave.spawn({ESpawnSources::Wave, wave.data.waveIndex, player, player, attachment, false, cell.x, cell.y});
    return true;
}

void TutorialEntrySpawnVO::Describe(engine::Description<TutorialEntrySpawnVO>& d) {
    using D = TutorialEntrySpawnVO;
    d.Fields<&D::entryType, &D::column, &D::mana, &D::spell, &D::token>();
}

void TutorialWaveVO::Describe(engine::Description<TutorialWaveVO>& d) {
    d.Fields<&TutorialWaveVO::waveIndex, &TutorialWaveVO::spawnVos>();
}

// Reads only the field that belongs to the entry's type. All scripted cards have level 1.
static AGridEntryAttachment* MakeAttachment(const TutorialEntrySpawnVO& entry, QuintaraPlayer* player) {
    switch (entry.entryType) {
        case EAttachmentTypes::Spell:
            return MakeInMatch<SpellEntryAttachment>(entry.spell, 1, false);
        case EAttachmentTypes::Mana:
            return MakeInMatch<ManaEntryAttachment>(entry.mana, 1, false);
        case EAttachmentTypes::Token:
            return MakeInMatch<TokenEntryAttachment>(player, entry.token, 1, false);
    }
    // Reached when the type has a value outside the three cases.
    throw engine::Error("A wave of the tutorial has an unknown kind of card");
}

void TutorialCardWaveProvider::SpawnWave(const GridWaveVO& wave, const SpawnCallback& spawn) {
    const auto scripted = std::ranges::find(waves, wave.waveIndex, &TutorialWaveVO::waveIndex);
    // A wave without a script goes to the fallback as a whole, with the same callback.
    if (scripted == waves.end()) return fallback->SpawnWave(wave, spawn);
    QuintaraPlayer* player = wave.player;
    for (const TutorialEntrySpawnVO& entry : scripted->spawnVos) {
        AGridEntryAttachment* attachment = MakeAttachment(entry, player);
        // The script decides the number of cards and their columns. The card amount of the wave is
        // not used, and the row is passed as -1.
        spawn({ESpawnSources::Wave, wave.waveIndex, player, player, attachment, false, entry.column, -1});
    }
}

}
