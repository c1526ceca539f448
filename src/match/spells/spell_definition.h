#pragma once

#include <string>
#include <vector>

#include "app/context/definition.h"
#include "engine/draw/picture.h"
#include "match/spells/spell_durations.h"

namespace quintara::match {

class ASpellChargeCalculationDefinition;
class ASpellPowerModifierDefinition;
class ManaDefinition;
class SpellCategoryDefinition;
class SpellChainInfoDefinition;
class SpellDescriptionDefinition;
class SpellMetaInfoDefinition;
class SpellSequenceDefinition;

enum class ESpellTheme { Default, Event };

// Tags of spells and tokens. Effects, filters and bots select by them.
enum class EEffectMetaInformation {
    Breakable = 1,
    Attack,
    Block,
    Blockable,
    Utility,
    Buff,
    Debuff,
    Mana,
    SelfHarming,
    CounterFire,
    CounterNature,
    CounterEarth,
    CounterWater,
    Aggro,
    Heal,
    Phoenix
};
using MetaInformation = std::vector<EEffectMetaInformation>;

bool HasAllMeta(const MetaInformation& meta, const MetaInformation& required);  // true when nothing is required

struct SpellVisualsDefinition {
    static void Describe(engine::Description<SpellVisualsDefinition>& d);

    engine::Sprite icon;
    std::string iconMaterial;
};

class SpellDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<SpellDefinition>& d);

    // Scales a number that is authored for level 1. All numbers that grow with the level use this function.
    static int GetCalculatedPower(int level, int basePower);
    int GetCalculatedPower(int level) const { return GetCalculatedPower(level, basePower); }
    int GetCalculatedMetaInfoSecondaryValue(int level) const {
        return GetCalculatedPower(level, metaInfoSecondaryValue);
    }

    bool HasMeta(EEffectMetaInformation required) const;
    bool HasMeta(const MetaInformation& required) const { return HasAllMeta(metaInformation, required); }
    std::string ToString() const;

    ESpellTheme theme = ESpellTheme::Default;
    int basePower = 1;
    ECastSpeeds castSpeed = ECastSpeeds::Normal;
    const SpellCategoryDefinition* category = nullptr;
    const SpellDescriptionDefinition* description = nullptr;
    const SpellSequenceDefinition* sequence = nullptr;  // what it does
    const ManaDefinition* manaType = nullptr;
    int startLevel = 1;  // the level after unlocking
    std::vector<const ASpellPowerModifierDefinition*> spellPowerModifiers;
    const ASpellChargeCalculationDefinition* spellChargeCalculation = nullptr;
    MetaInformation metaInformation;
    int metaInfoSecondaryValue = 0;   // for texts, and for bots as an estimate of the spell's value besides its damage
    int metaInfoProjectileCount = 0;  // the number of hits
    SpellVisualsDefinition visuals;
    const SpellMetaInfoDefinition* spellMetaInfo = nullptr;
    const SpellChainInfoDefinition* spellChainInfo = nullptr;
};

// Orders spells by category level, then by power. Different spells may be equivalent.
struct SpellDefinitionComparer {
    bool operator()(const SpellDefinition* a, const SpellDefinition* b) const;
};

}
