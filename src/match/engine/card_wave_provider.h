#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "app/context/definition.h"
#include "match/grid/grid_signals.h"

namespace quintara::match {

enum class EAttachmentTypes : std::uint8_t;
class ISpellCard;
class SpellCardDeck;
class SpellCategoryDefinition;
class SpellDefinition;
class TokenDefinition;
struct GridWaveVO;

// Decides which cards a wave brings to a player's grid, and where they go.
class ICardWaveProvider {
public:
    // Called for each card as soon as it is chosen, so that the next choice sees it on the grid.
    using SpawnCallback = std::function<void(const GridEntrySpawnVO&)>;

    virtual ~ICardWaveProvider() = default;
    virtual void SpawnWave(const GridWaveVO& wave, const SpawnCallback& spawn) = 0;
};

// Deals the player's deck, and the mana of his hero between its cards. All devices must draw the same random numbers,
// so the number and order of draws must not change.
class DeckCardWaveProvider : public ICardWaveProvider {
public:
    // While the grid has fewer than `spawnSupportCount` cards that can be chained with a neighbour, new cards are put
    // beside a card that they can be chained with. 0 switches that off.
    DeckCardWaveProvider(const SpellCardDeck& deck, bool allowSpawnInBetween, int spawnSupportCount);

    void SpawnWave(const GridWaveVO& wave, const SpawnCallback& spawn) override;

private:
    struct Wave;
    using SpellCard = std::shared_ptr<const ISpellCard>;
    struct Card {  // either a spell or mana, or neither
        SpellCard spell;
        const ManaDefinition* mana = nullptr;
    };

    std::vector<const SpellCategoryDefinition*> ChooseSpellSlots(Wave& wave);
    int PickNextCardWave(Wave& wave, const SpellCategoryDefinition& category, int room);
    void PlaceCards(Wave& wave, const std::vector<const SpellCategoryDefinition*>& spellSlots);
    SpellCard DrawSpellCard(Wave& wave, const SpellCategoryDefinition& category);
    const ManaDefinition* DrawMana(Wave& wave);
    bool PlaceCard(Wave& wave, const Card& card);

    const std::vector<SpellCard> cards;
    const bool allowSpawnInBetween;
    const int spawnSupportCount;
    std::vector<const SpellCategoryDefinition*> orderedCategories;  // highest level first
    std::map<const SpellCategoryDefinition*, std::vector<int>, app::ById> usedCardWaves;
    std::vector<SpellCard> scheduledCards;  // shuffled, the next one last
    std::vector<SpellCard> delayedCards;    // found no free cell in their wave, oldest first
    std::vector<int> manaIndices;           // elements of the drop cycle that are left in this round
};

// A card that a tutorial level puts into a column.
struct TutorialEntrySpawnVO {
    static void Describe(engine::Description<TutorialEntrySpawnVO>& d);

    EAttachmentTypes entryType{};
    int column = 0;
    const ManaDefinition* mana = nullptr;  // only the field that fits `entryType` is used
    const SpellDefinition* spell = nullptr;
    const TokenDefinition* token = nullptr;
};

struct TutorialWaveVO {
    static void Describe(engine::Description<TutorialWaveVO>& d);

    int waveIndex = 0;
    std::vector<TutorialEntrySpawnVO> spawnVos;
};

// Spawns the authored waves of a tutorial level, and leaves the others to `fallback`.
class TutorialCardWaveProvider : public ICardWaveProvider {
public:
    TutorialCardWaveProvider(ICardWaveProvider* fallback, std::vector<TutorialWaveVO> waves)
        : fallback(fallback),
          waves(std::move(waves)) {}

    void SpawnWave(const GridWaveVO& wave, const SpawnCallback& spawn) override;

private:
    ICardWaveProvider* const fallback;
    const std::vector<TutorialWaveVO> waves;
};

}
