/*
 * Lists the fields of spell categories, upgrade prices and deck rules for the engine's
 * descriptions. Most members are passed without a name, while some get an explicit string that
 * begins with a capital letter. The strings are independent of the member names, so renaming a
 * member doesn't change them.
 */
#include "match/spells/spell_category_definition.h"

#include "engine/ui/sprites.h"

namespace quintara::match {

void SpellUpgradeCost::Describe(engine::Description<SpellUpgradeCost>& d) {
    using D = SpellUpgradeCost;
    d.Field<&D::spellPoints>("SpellPoints").Field<&D::softCurrency>("SoftCurrency").Field<&D::xpForHero>("XpForHero");
}

void SpellCategoryDefinition::Describe(engine::Description<SpellCategoryDefinition>& d) {
    using D = SpellCategoryDefinition;
    // The number of `upgradeCosts` also sets the highest level: with four entries,
    // `GetMaxSpellLevel` returns 5.
    d.Base<ADefinition>()
        .Fields<&D::categoryName, &D::spellUnlockCosts, &D::cardIcon, &D::spellCardRaritySocket, &D::uiRaritySocket,
                &D::uiIcon, &D::entryVisualizerPrefab, &D::level, &D::backupInventorySize, &D::goldValue,
                &D::spellofferBunchSizeFactor, &D::unlockTokenValue, &D::metaInfoBasePower, &D::metaInfoSpellLength,
                &D::cardWaves, &D::cardWavePickRandomness, &D::deckCardCount, &D::spellAmountFactor, &D::color>()
        .Field<&D::upgradeCosts>("UpgradeCosts")
        .Field<&D::expectedSpellUnlocks>("ExpectedSpellUnlocks");
}

void SpellCategoryRule::Describe(engine::Description<SpellCategoryRule>& d) {
    d.Fields<&SpellCategoryRule::category>().Field<&SpellCategoryRule::count>("Count");
}

}
