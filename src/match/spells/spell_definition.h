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

// What spells and tokens are known for. Effects, filters and bots choose by it.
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

    // Every number that grows with the level of a spell or token is authored for level 1 and scaled by this.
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
    int startLevel = 1;  // of a spell that was just unlocked
    std::vector<const ASpellPowerModifierDefinition*> spellPowerModifiers;
    const ASpellChargeCalculationDefinition* spellChargeCalculation = nullptr;
    MetaInformation metaInformation;
    int metaInfoSecondaryValue = 0;   // shown in texts, and what bots expect of the spell beside its damage
    int metaInfoProjectileCount = 0;  // how often it hits
    SpellVisualsDefinition visuals;
    const SpellMetaInfoDefinition* spellMetaInfo = nullptr;
    const SpellChainInfoDefinition* spellChainInfo = nullptr;
};

// Orders spells by the level of their category, then by power. Different spells may be equal in this.
struct SpellDefinitionComparer {
    bool operator()(const SpellDefinition* a, const SpellDefinition* b) const;
};

}
