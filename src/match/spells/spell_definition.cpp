/*
 * Scales the numbers of spells by level, checks their tags, orders them and converts speeds and
 * durations to ticks. Scaling multiplies the authored number by a factor from a table that is
 * filled once, then enforces a minimum change per level and the range of an int. The tick
 * functions share one lookup and differ only in their table.
 */
#include "match/spells/spell_definition.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <tuple>

#include "engine/ui/sprites.h"
#include "match/effects/spell_power_modifiers.h"
#include "match/players/mana_definition.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/spell_details.h"
#include "match/spells/spell_entity.h"
#include "match/spells/spell_meta_info.h"

namespace quintara::match {

// All devices must get the same result, so each step is rounded to single precision.
static float GrowthOf(int level) {
    // Filled on the first call; the language guarantees that this happens once, even with several
    // threads. The entries are the powers of 1.2, starting with 1, 1.2 and 1.44.
    static const auto table = [] {
        std::array<float, 128> growth;
        for (std::size_t i = 0; i < growth.size(); ++i) {
            // The base is the float 1.2f widened to double, which differs slightly from the double
            // 1.2. Changing either cast could change the last digits of the table.
            growth[i] = static_cast<float>(std::pow(static_cast<double>(1.2f), static_cast<double>(i)));
        }
        return growth;
    }();
    // Level 1 uses entry 0, and levels above 128 share the last entry. A level below 1 would wrap
    // around to a huge index and also get the last entry, but `GetCalculatedPower` returns before
    // that.
    return table[std::min<std::size_t>(level - 1, table.size() - 1)];
}

void SpellDefinition::Describe(engine::Description<SpellDefinition>& d) {
    using D = SpellDefinition;
    d.Base<ADefinition>()
        .Fields<&D::theme, &D::basePower, &D::castSpeed, &D::category, &D::description, &D::sequence, &D::manaType,
                &D::startLevel, &D::spellPowerModifiers, &D::spellChargeCalculation, &D::metaInformation,
                &D::metaInfoSecondaryValue, &D::metaInfoProjectileCount, &D::visuals, &D::spellMetaInfo,
                &D::spellChainInfo>();
}

int SpellDefinition::GetCalculatedPower(int level, int basePower) {
    // Zero must stay zero; the minimum step below would otherwise make it grow.
    if (basePower == 0 || level < 2) return basePower;
    const float scaled = GrowthOf(level) * static_cast<float>(basePower);
    const int step = basePower > 0 ? level - 1 : 1 - level;  // the power changes by at least 1 with each level
    // Added in 64 bits, since a base near the limits of an int could overflow.
    const float least = static_cast<float>(std::int64_t{basePower} + step);
    // At level 3, a base of 10 gives 14.4 against a minimum of 12, so the result is 14. A base of
    // 1 gives only 1.44, so the minimum of 3 wins; a base of -1 likewise becomes -3.
    const float power = basePower > 0 ? std::max(scaled, least) : std::min(scaled, least);
    constexpr float limit = 2147483520;  // the largest int that a float represents exactly
    // Clamping must come before the cast, because converting a float outside the range of an int
    // is undefined. The cast drops the fraction.
    return static_cast<int>(std::clamp(power, -limit, limit));
}

static bool HasMetaTag(const MetaInformation& meta, EEffectMetaInformation tag) {
    return std::ranges::find(meta, tag) != meta.end();
}

bool HasAllMeta(const MetaInformation& meta, const MetaInformation& required) {
    return std::ranges::all_of(required, [&](auto tag) { return HasMetaTag(meta, tag); });
}

bool SpellDefinition::HasMeta(EEffectMetaInformation required) const { return HasMetaTag(metaInformation, required); }

std::string SpellDefinition::ToString() const {
    return "[SpellDefinition] " + (description ? description->name : Path());
}

bool SpellDefinitionComparer::operator()(const SpellDefinition* a, const SpellDefinition* b) const {
    if (*a == *b) return false;
    // The category decides first: power 50 in category level 1 comes before power 10 in level 2.
    // Spells that tie in both values are equivalent, so a `std::set` with this comparer would keep
    // only one of them. Both categories must be set.
    return std::tuple(a->category->level, a->basePower) < std::tuple(b->category->level, b->basePower);
}

template<class Key> static int TicksOf(const std::map<Key, int>& table, Key key) {
    const auto found = table.find(key);
    // A key without an entry counts as 0 ticks. `PlayerCastQueue::UpdateCastProgress` raises a
    // cast duration of 0 to 1.
    return found == table.end() ? 0 : found->second;
}

int SpellDurationService::GetCastTicks(ECastSpeeds speed) const { return TicksOf(definitions.castSpeeds, speed); }
int SpellDurationService::GetExecutionTicks(ESpellExecutionSpeeds speed) const {
    return TicksOf(definitions.executionSpeeds, speed);
}
int SpellDurationService::GetStatusEffectTicks(EActiveSpellEffectDurations duration) const {
    return TicksOf(definitions.statusEffectDurations, duration);
}
int SpellDurationService::GetTokenLifeTimeTicks(ETokenLifeTimes lifeTime) const {
    return TicksOf(definitions.tokenLifeTimes, lifeTime);
}

void SpellVisualsDefinition::Describe(engine::Description<SpellVisualsDefinition>& d) {
    d.Fields<&SpellVisualsDefinition::icon, &SpellVisualsDefinition::iconMaterial>();
}

}
