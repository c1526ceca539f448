/*
 * Holds plain data with no logic: a summary has one spell type, a projectile count and a speed
 * class, and lists secondary effects. Each of those joins an effect to the condition on which it
 * happens, its side, its chance and optional modifications.
 */
#pragma once

#include <string>
#include <vector>

#include "match/spells/spell_durations.h"

// A machine-readable description of what a spell does. The match doesn't use it.
namespace quintara::match {

enum class ESpellType { UNKNOWN, PROJECTILE, HEAL, SHIELD, ACTIVE, DAMAGE_OVER_TIME, NON_DMG_PROJECTILE, PASSIVE };

enum class SecondaryEffectCondition { ALWAYS, ON_HIT, ON_BLOCK, ON_BREAK, ON_BLOCKED, ON_TIMEOUT, OVER_TIME };

// Numbering starts at 1, so 0 is no modification. The numbers are consecutive and not bit flags:
// combining 1 and 2 as bits would give 3, which is TARGET_TOKEN_BASED. Several modifications are
// therefore kept as a list.
enum class SecondaryEffectModification {
    BLOCKED_POWER = 1,
    UNBLOCKABLE,
    TARGET_TOKEN_BASED,
    ONCE,
    SPECIFIC_TARGET_TOKEN_BASED,
    IGNORE_BLOCK_REDUCTION,
    SCALES_WITH_SPECIFIC_TOKEN
};

// The numbers follow from the order: UNDEFINED is 0, CREATE_TOKEN_BLEED 1, DELETE_ELEMENT 2.
// Inserting or moving an entry renumbers those behind it, which would change the meaning of any
// stored number, so a new effect belongs at the end.
enum class SecondaryEffect {
    UNDEFINED,
    CREATE_TOKEN_BLEED,
    DELETE_ELEMENT,
    CREATE_SPELL_BASIC,
    CREATE_SPELL_ADVANCED,
    CREATE_SPELL_ELITE,
    CREATE_SPELL_ULTIMATE,
    CREATE_SPELL_RANDOM,
    CREATE_SPECIFIC_MANA,
    DELETE_SPECIFIC_MANA,
    DISCHARGE_SPELLBAR_CHARGE,
    SPECIAL_POSITIVE,
    SPECIAL_NEGATIVE,
    CREATE_TOKEN_RAGE,
    CREATE_TOKEN_FURY,
    DESTROY_SHIELD_CARD,
    DELETE_TOKEN,
    DELETE_DEBUFF,
    OPTIMIZE_MANA,
    ACTIVE_BREAK_ALWAYS,
    HEAL,
    CREATE_ELEMENT,
    CREATE_TOKEN_IMMORTALITY,
    CREATE_TOKEN_STUNNED,
    CREATE_TOKEN_WEAKNESS,
    CREATE_TOKEN_STRENGTH,
    CREATE_DEBUFF,
    CREATE_TOKEN_BLINDNESS,
    CHARGE_SPELLBAR,
    BREAK_ACTIVE_SHIELD,
    SPAWN_MANA_AT_LOCATION,
    DEAL_DAMAGE,
    DESTROY_SPELL_CARD,
    DESTROY_ATTACK_SPELL_CARD,
    CREATE_TOKEN_HEAT,
    DUPLICATE_MATCH_DOUBLE,
    CREATE_SICKNESS_TOKEN,
    SPELLBREAKER_BONUS,
    CREATE_RANDOM_MANA,
    CREATE_CHI_TOKEN,
    MULTIPLY_SPELL_POWER,
    CREATE_TOKEN_FIREMARK,
    UNCHARGE_SPELLBAR,
    CREATE_TOKEN_INSTABILITY,
    DESTROY_HEAL_SPELL_CARD,
    DESTROY_SPELL_CARD_ELITE,
    DESTROY_SPELL_CARD_ULTIMATE,
    CREATE_TRAP_TOKEN,
    CREATE_CRYSTALNET_TOKEN,
    CREATE_TOKEN_POISON,
    DEAL_FIXED_DAMAGE,
    DESTROY_SPELL_CARD_BASIC,
    DESTROY_SPELL_CARD_ADVANCED,
    DESTROY_MANA,
    CREATE_GHOST_TOKEN,
    CREATE_SPIRIT_TOKEN,
    FLAT_SPELLPOWER,
    INCREASE_SPELL_LEVEL,
    CREATE_ENERGIZED_TOKEN,
    CREATE_WATER_TOKEN_BUFF,
    CREATE_WATER_TOKEN_DEBUFF,
    CREATE_ICE_TOKEN,
    CREATE_BUFF,
    DELETE_BUFF,
    CREATE_TOKEN_LIGHTLINK,
    CREATE_TOKEN_BLESSED,
    CREATE_TOKEN_AURA,
    INCREASE_ANY_SPELL_LEVEL,
    HEAL_STATIC,
    DUPLICATE_POWER_PER_ELEMENT,
    CREATE_BOMB_TOKEN
};

// The defaults describe an unconditional effect that is still UNDEFINED, so an entry says nothing
// useful until its effect is set.
struct SecondaryEffectInfo {
    static void Describe(engine::Description<SecondaryEffectInfo>& d);

    SecondaryEffect effect = SecondaryEffect::UNDEFINED;
    SecondaryEffectCondition condition = SecondaryEffectCondition::ALWAYS;
    int count = 0;
    bool targetsOpponent = false;
    float chance = 1;
    int casterTokenBase = 0;
    float tokenBasedScaleCount = -1;
    std::vector<SecondaryEffectModification> modifications;
};

class SpellMetaInfoDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellMetaInfoDefinition>& d);

    std::string info;
    ESpellType spellType = ESpellType::UNKNOWN;
    int projectileCount = 1;
    // This is a class and not a duration: the number behind Normal is its identity in data, and
    // the ticks are in SpellDurationDefinitions.
    ESpellExecutionSpeeds speed = ESpellExecutionSpeeds::Normal;
    bool targetsAll = false;
    bool doAcceptPowerTolerance = false;
    std::vector<SecondaryEffectInfo> secondaryEffects;
};

}
