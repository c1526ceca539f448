#pragma once

#include <string>
#include <vector>

#include "app/context/definition.h"
#include "engine/draw/picture.h"

namespace quintara::match {

// The price of the next level. The first entry is for level 2.
struct SpellUpgradeCost {
    static void Describe(engine::Description<SpellUpgradeCost>& d);

    int spellPoints = 3;
    int softCurrency = 100;
    int xpForHero = 0;
};

// The rarity of a spell.
class SpellCategoryDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<SpellCategoryDefinition>& d);

    int GetMaxSpellLevel() const { return static_cast<int>(upgradeCosts.size()) + 1; }

    std::string categoryName;
    std::vector<int> spellUnlockCosts;
    engine::Sprite cardIcon, spellCardRaritySocket, uiRaritySocket, uiIcon;
    std::string entryVisualizerPrefab;  // for its cards on the grid
    int level = 1;                      // defines the order of categories
    int backupInventorySize = 0;
    int goldValue = 1;
    float spellofferBunchSizeFactor = 0;
    float unlockTokenValue = 1;
    int metaInfoBasePower = 1;
    int metaInfoSpellLength = 3;
    std::vector<int> cardWaves;
    int cardWavePickRandomness = 0;
    int deckCardCount = 0;
    float spellAmountFactor = 1;
    engine::Color color;
    std::vector<SpellUpgradeCost> upgradeCosts;
    std::vector<float> expectedSpellUnlocks;
};

// The number of slots in a deck for spells of this category.
struct SpellCategoryRule {
    static void Describe(engine::Description<SpellCategoryRule>& d);

    const SpellCategoryDefinition* category = nullptr;
    int count = 0;
};

}
