/*
 * Gathers readable faults in JSON assets that parse well but would do nothing or go wrong in a
 * match. CheckMatchData walks all documents once to find the duration tables and the parts that
 * bind the spell system, and then walks them again to check them, because the tick limits need the
 * full set of tables. RecordCheck judges single records in raw JSON, by type name and by which
 * fields are set. DatabaseCheck works on the loaded GameDatabase and compares its assets with each
 * other. Both append to one shared list and mostly carry on after a fault, so that one run reports
 * many.
 */
#include "match/spells/check_match_data.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "engine/enum_names.h"
#include "engine/text.h"
#include "match/effects/damage.h"
#include "match/players/mana_definition.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/spell_entity.h"
#include "match/spells/spell_tree.h"
#include "match/spells/token_match_definition.h"
#include "player/game_database.h"

namespace quintara::match {

using engine::Format;
using engine::JsonValue;

namespace {

using Faults = std::vector<std::string>;
using DurationTables = std::vector<const SpellDurationDefinitions*>;  // the tables that game modes use

// Fields that must be set, by type. Without one of them, the record would do nothing or break the match. If a row has
// several fields, one of them is enough.
const std::multimap<std::string_view, std::vector<std::string_view>> neededFields = {
    {"GameGridModule", {"gridConfig"}},
    {"WaveSpawnerModule", {"provider"}},
    {"WaveSpawnerModule", {"config"}},
    {"DefaultSpellSystemModuleDefinition", {"durationDefinition"}},
    {"SpellSystemConfig", {"durationDefinition"}},
    {"ColorizeValueProdiverDefinition", {"sourceProvider"}},
    {"SpellPowerHealthComparisonValueProviderDefinition", {"spellPowerGreater"}},
    {"SpellPowerHealthComparisonValueProviderDefinition", {"healthGreater"}},
    {"SequenceSpellEffectDefinition", {"effects"}},
    {"ChanceBasedSpellEffectDefinition", {"followupEffectDefinition"}},
    {"ExecuteOnceSpellEffectDefinition", {"successEffect"}},
    {"SpellLengthBasedSpellEffectDefinition", {"successSpell"}},
    {"ResultSwitchSpellEffectDefinition", {"sourceEffect"}},
    {"ValidateOnLevelUpSpellEffectDefinition", {"target"}},
    {"ActiveSpellEffectDefinition", {"tickEffect"}},
    {"SpellBasedActiveSpellEffectDefinition", {"tickEffect"}},
    {"ActiveTickSpellEffectDefinition", {"tickEffect"}},
    {"RepeatedSpellEffectDefinition", {"repeatCount"}},
    {"MultipleProjectileSpellEffectDefinition", {"projectileCount"}},
    {"EffectPerChainEntrySpellEffectDefinition", {"executionPerEntry"}},
    {"CheckSpellPowerModifierSpellEffectDefinition", {"modifier"}},
    {"TargetSelectorSpellEffectDefinition", {"targetSelector"}},
    {"SpawnManaCardSpellEffectDefinition", {"manaDefinitions"}},
    {"SpawnManaAtRandomCoordinateSpellEffectDefinition", {"spawnManaTypes"}},
    {"SpawnSpellSpellEffectDefinition", {"spell"}},
    {"SpawnSpellAtRandomCoordinateSpellEffectDefinition", {"spell"}},
    {"SpawnTokenSpellEffectDefinition", {"tokenToSpawn"}},
    {"SpawnTokenAtRandomCoordinateSpellEffectDefinition", {"token"}},
    {"DestroyAndSpawnManaSpellEffectDefinition", {"spawnManaTypes"}},
    {"StealSpellEffectDefinition", {"filterTokens"}},
    {"ReplaceManaWithTokenSpellEffectDefinition", {"tokens"}},
    {"ReplaceTokenWithManaSpellEffectDefinition", {"replacementManaDefinitions"}},
    {"ReplaceTokenWithTokenSpellEffectDefinition", {"targetToken"}},
    {"RespawnGridEntrySpellEffectDefinition", {"includeMana", "includeSpells", "includeTokens"}},
    {"CloneEntrySpellEffectDefinition", {"includeMana", "includeSpells", "includeTokens", "metaGroups"}},
    {"RepeatedSpellEffectDefinition", {"effect"}},
    {"EffectPerChainEntrySpellEffectDefinition", {"effect"}},
    {"CapSpellPowerModifierDefinition", {"totalSpellPowerCap"}},
    {"HpRemainingSpellPowerModifierDefinition", {"powerMultiplier"}},
    {"ChiTokenEffectDefinition", {"divisor"}},
    {"LightCrystalTokenEffectDefinition", {"levelCap"}},
    {"BuffManaTypeTokenEffectDefinition", {"modifierId"}},
    {"DisableManaTypeTokenEffectDefinition", {"modifierId"}},
    {"EntryDestroyerTokenEffectDefinition", {"entrySelector"}}};

// The least values of optional fields.
constexpr struct {
    std::string_view type, field;  // an empty type means all effects
    // The bound is inclusive. Several rows can apply to one record: a
    // ClearRandomCoordinateSpellEffectDefinition with count 0 passes the general row for count,
    // but fails its own row, which asks for 1.
    int least;
} minimums[] = {{"", "divisor", 1},
                {"", "count", 0},
                {"", "amount", 0},
                {"", "chargeAmount", 0},
                {"FactorDamageSpellEffectDefinition", "damageFactor", 0},
                {"ClearRandomCoordinateSpellEffectDefinition", "count", 1},
                {"SpawnManaAtRandomCoordinateSpellEffectDefinition", "count", 1},
                {"SpawnSpellAtRandomCoordinateSpellEffectDefinition", "count", 1},
                {"SpawnTokenAtRandomCoordinateSpellEffectDefinition", "count", 1},
                {"LeveledPlayerHealthDefinition", "startHealthMultiplier", 0},
                {"LeveledPlayerHealthDefinition", "startMaxHealthMultiplier", 0}};

// Active spells, with the fields for the number of their ticks and their duration.
constexpr struct {
    // The field under count must not exceed the ticks of the field under duration. For the second
    // row that field is an interval, so the rule there is that one interval fits into the
    // duration.
    std::string_view type, count, duration;
} tickingSpells[] = {{"ActiveSpellEffectDefinition", "effectCount", "duration"},
                     {"ActiveTickSpellEffectDefinition", "tickInterval", "statusEffectDuration"}};

// Effects that damage or heal before `Execute` returns, and effects that let a sequence continue in a later tick.
const std::set<std::string_view> damageEffects = {"DamageSpellEffectDefinition",
                                                  "FactorDamageSpellEffectDefinition",
                                                  "MirrorDamageSpellEffectDefinition",
                                                  "SpecialDamageRevengeEffectDefinition",
                                                  "SpecialDamageTokenBasedEffectDefinition",
                                                  "SpecialEnergyBasedDamageEffectDefinition",
                                                  "SpecialLeveledFixedDamageEffectDefinition",
                                                  "SpecialRelativeDamageSpellEffectDefinition"};
const std::set<std::string_view> healEffects = {"HealSpellEffectDefinition", "HealLastDamageTakenSpellEffectDefinition",
                                                "HealLostEnergySpellEffectDefinition"};
// Echoes stops at the first of these in a sequence, so an effect that is listed here by mistake
// would hide a real endless loop behind it.
const std::set<std::string_view> waitingEffects = {"DelaySpellEffectDefinition", "ProjectileSpellEffectDefinition",
                                                   "NonDamageProjectileSpellEffectDefinition",
                                                   "MultipleProjectileSpellEffectDefinition"};

// Decides whether a field counts as set. Null, an empty array, false and numbers below 1 do not,
// so a repeatCount of 0 is reported like a missing one. Text and objects count even when they are
// empty.
bool IsGiven(const std::optional<JsonValue>& value) {
    if (!value || value->IsNull()) return false;
    if (value->IsArray()) return value->Size() > 0;
    if (value->IsBool()) return value->Bool();
    return value->IsText() || value->IsObject() || value->Number() >= 1;
}

// Gives an empty name for anything but an object with a text in "type", so callers can compare
// without checking first. The view is used after the local value is gone, so it depends on the
// document staying alive.
std::string_view TypeOf(const JsonValue& json) {
    const auto type = json.IsObject() ? json.Find("type") : std::nullopt;
    return type && type->IsText() ? type->Text() : "";
}

// A missing field leaves the value that was passed in. Callers whose field has a default other
// than zero or false must therefore pass that default, as CanCause does with true.
template<class T> T Read(const JsonValue& record, std::string_view field, T value = {}) {
    if (const auto json = record.Find(field)) engine::Codec<T>::Read(value, *json);
    return value;
}

bool HasFlag(const JsonValue& record, std::string_view field, EDamageFlags flag) {
    return (static_cast<int>(Read<EDamageFlags>(record, field)) & static_cast<int>(flag)) != 0;
}

// Visits the inner records before the record that holds them, at any depth. For an object A with a
// member B that holds C, the calls come in the order C, B, A. Plain values are skipped.
void ForEachRecord(const JsonValue& json, const auto& function) {
    if (json.IsArray() || json.IsObject()) {
        for (std::size_t i = 0; i < json.Size(); ++i) ForEachRecord(json[i], function);
    }
    if (json.IsObject()) function(json);
}

bool CanCause(const JsonValue& damage, ESpellEffectTriggers trigger) {
    const std::string_view type = TypeOf(damage);
    // The triggers other than OnHit concern damage taken and blocks. Each damage effect can cause
    // them, except mirrored damage without isBlockable.
    if (trigger != ESpellEffectTriggers::OnHit)
        return type != "MirrorDamageSpellEffectDefinition" || Read<bool>(damage, "isBlockable");
    // Both switches must be on for a hit. When doTriggerOnHit is missing it counts as true, but as
    // false for SpecialRelativeDamageSpellEffectDefinition. A missing doHandleAsDamage counts as
    // true.
    return Read(damage, "doTriggerOnHit", type != "SpecialRelativeDamageSpellEffectDefinition") &&
           Read(damage, "doHandleAsDamage", true);
}

// Whether an effect can fire its own trigger before it returns. Heals count, too, because a negated heal deals damage.
bool Echoes(const JsonValue& effect, ESpellEffectTriggers trigger, bool doHealsHit) {
    if (!effect.IsObject()) return false;
    const std::string_view type = TypeOf(effect);
    if (damageEffects.contains(type)) return CanCause(effect, trigger);
    // The answer depends on the caller: heals matter for OnHit alone, and no longer after a step
    // in the sequence that has ruled out negated heals.
    if (healEffects.contains(type)) return doHealsHit;
    if (type == "EffectTriggerSpellEffectDefinition") {
        // Without a "trigger" field the effect fires OnCast. CheckEntry does not ask about OnCast,
        // so such an effect is no echo.
        return Read(effect, "trigger", ESpellEffectTriggers::OnCast) == trigger;
    }
    if (const auto steps = effect.Find("effects")) {
        for (std::size_t i = 0; i < steps->Size(); ++i) {
            const JsonValue step = (*steps)[i];
            // Whatever follows a waiting step runs in a later tick, and so does the outcome of the
            // step itself, so neither is an echo at once. Delay then damage gives false, while
            // damage then delay has already returned true at the damage.
            if (waitingEffects.contains(TypeOf(step))) return false;
            if (Echoes(step, trigger, doHealsHit)) return true;
            // If heals are negated, a step that forbids HealNegation fails, and abortOnFailure
            // then ends the sequence. Heals after it can thus run only as real heals. The step
            // itself is tested first, with the old value, because it does not protect itself.
            const bool skipsNegatedHeals = step.IsObject() && Read<bool>(effect, "abortOnFailure") &&
                                           HasFlag(step, "forbiddenFlags", EDamageFlags::HealNegation);
            // This changes the local copy of the parameter, so it holds for the later steps and
            // what is nested in them, but not for the sequence around this one.
            if (skipsNegatedHeals) doHealsHit = false;
        }
        return false;
    }
    for (std::size_t i = 0; i < effect.Size(); ++i) {
        const JsonValue member = effect[i];
        // An effect that runs once cannot feed itself for ever, so its successEffect is left out
        // of the search. Its other members are still searched.
        const bool runsOnce = type == "ExecuteOnceSpellEffectDefinition" && member.Key() == "successEffect";
        if (!runsOnce && Echoes(member, trigger, doHealsHit)) return true;
    }
    return false;
}

// Checks one JSON record.
class RecordCheck {
public:
    // Keeps references to the record, the file name and the list, so the object must not outlive
    // them. CheckMatchData creates one for each record and runs it at once.
    RecordCheck(const JsonValue& json, const std::string& file, Faults& faults)
        : json(json),
          type(TypeOf(json)),
          file(file),
          faults(faults) {}

    void Run(const DurationTables& durationTables) {
        // Comes before the test for a type, because an entry is recognized by its effectDefinition
        // field and may have no type of its own.
        if (json.Find("effectDefinition")) CheckEntry();
        if (type.empty()) return;
        CheckFields();
        // Each table is a limit of its own, since a record can be played under any of them. A tick
        // count that is too high for two tables gives two faults.
        for (const auto* durations : durationTables) CheckTickCount(*durations);
        if (type == "SpellDefinition") CheckShieldTag();
        if (type == "ShieldBlockVisualizerDefinition") CheckBlockPictures();
        if (type == "DamageReactionSpellEffectDefinition") {
            Need(!HasFlag(json, "requiredFlags", EDamageFlags::Blockable),
                 "other requiredFlags: no damage has Blockable");
        }
    }

private:
    void Need(bool isMet, std::string_view what) {
        if (isMet) return;
        faults.push_back(Format("{0}: {1}: {2} needs {3}", file, json.Place(), type.empty() ? "it" : type, what));
    }

    void CheckFields() {
        const auto isGiven = [&](std::string_view field) { return IsGiven(json.Find(field)); };
        const auto rules = neededFields.equal_range(type);
        // Rows of the same type must all be met, while the fields within a row are alternatives.
        // RepeatedSpellEffectDefinition thus needs both repeatCount and effect, but
        // RespawnGridEntrySpellEffectDefinition needs just one of its three fields. The fault
        // names the first field of the row.
        for (auto rule = rules.first; rule != rules.second; ++rule) {
            Need(std::ranges::any_of(rule->second, isGiven), rule->second.front());
        }
        for (const auto& rule : minimums) {
            // The general rows go by the end of the type name, so they cover token effects as well
            // as spell effects. A new effect class whose name ends differently would escape them.
            const bool applies = rule.type.empty() ? type.ends_with("EffectDefinition") : type == rule.type;
            const auto value = applies ? json.Find(rule.field) : std::nullopt;
            if (value) Need(value->Number() >= rule.least, Format("{0} to be at least {1}", rule.field, rule.least));
        }
    }

    void CheckEntry() {
        using enum ESpellEffectTriggers;
        const auto trigger = Read(json, "trigger", OnCast);
        // Only these four triggers can be set off by the damage and heals that Echoes looks for.
        // An entry without a trigger counts as OnCast and leaves here.
        if (trigger != OnHit && trigger != OnDamageTaken && trigger != OnBlock && trigger != OnBlocked) return;
        // Run has already made sure that effectDefinition exists. Heals start out as hits for
        // OnHit alone: a plain heal is reported in an entry with OnHit, but not in one with
        // OnBlock.
        Need(!Echoes(*json.Find("effectDefinition"), trigger, trigger == OnHit),
             Format("an effect that cannot cause its own trigger {0} at once, or it would never end; an "
                    "ExecuteOnceSpellEffectDefinition around it helps",
                    trigger));
    }

    void CheckTickCount(const SpellDurationDefinitions& durations) {
        for (const auto& rule : tickingSpells) {
            if (type != rule.type) continue;
            const auto duration = Read<EActiveSpellEffectDurations>(json, rule.duration);
            const int ticks = SpellDurationService(durations).GetStatusEffectTicks(duration);
            // Equality is allowed: with a duration of 5 ticks, a count of 5 passes and 6 is
            // reported. A missing count reads as 0.
            Need(Read<int>(json, rule.count) <= ticks, Format("{0} to be at most {1}", rule.count, ticks));
        }
    }

    void CheckShieldTag() {
        bool isShield = false;
        // Searches the whole spell, because the shield can sit deep inside sequences or other
        // effects, while the tag is on the spell itself.
        ForEachRecord(json, [&](const JsonValue& record) {
            if (TypeOf(record) == "ActiveShieldSpellEffectDefinition") isShield = true;
        });
        Need(!isShield || HasAllMeta(Read<MetaInformation>(json, "metaInformation"), {EEffectMetaInformation::Block}),
             "the tag Block, as a shield");
    }

    void CheckBlockPictures() {  // only the first matching entry is shown
        using Entry = ShieldBlockVisualizerDefinition::VisualsEntry;
        // Equal neighbours are accepted: 100, 50, 50, 0 passes. With 50 before 100, the entry for
        // 50 would match first and the one for 100 would stay hidden.
        Need(std::ranges::is_sorted(Read<std::vector<Entry>>(json, "entries"), std::greater(), &Entry::blockPercentage),
             "its entries from the highest BlockPercentage down");
    }

    const JsonValue& json;
    const std::string_view type;
    const std::string& file;
    Faults& faults;
};

// Reads a field of an asset whose class is known only by name. Null if there is no such field.
template<class T> const T* FieldOf(const engine::Asset& asset, std::string_view name) {
    // The cast to void gives the address of the complete object, which need not be the address of
    // its Asset base. The field lookup works from the concrete class and needs that address. The
    // const_cast only suits the lookup, as the result is const again.
    void* object = const_cast<void*>(dynamic_cast<const void*>(&asset));
    const auto* field = engine::Classes::Of(asset).FindField(name, object);
    // The type must match exactly. A field with the right name but another type gives null, just
    // like a missing field, so the cast below cannot misread it.
    return field && field->type->key == engine::TypeKey::Of<T>() ? static_cast<const T*>(field->at(object)) : nullptr;
}

// Icons, badges and slot ids pile up over all assets of one database, which is how duplicates are
// found. An object is therefore good for one Run: a second would report each icon and slot as a
// duplicate of itself.
class DatabaseCheck {
public:
    DatabaseCheck(const player::GameDatabase& database, const DurationTables& durationTables, Faults& faults)
        : database(database),
          durationTables(durationTables),
          faults(faults) {}

    void Run() {
        CheckIds("spells", database.spellDatabase.spells);
        CheckIds("tokens", database.spellDatabase.tokens);
        CheckIds("mana types", database.spellDatabase.manaDefinitions);
        CheckIds("categories", database.spellDatabase.spellCategories);
        CheckIds("heroes", database.characterDatabase.characters);
        CheckCategories();
        for (const auto* durations : durationTables) CheckDurations(*durations);
        for (const auto* mana : database.spellDatabase.manaDefinitions) CheckMana(*mana);
        for (const auto* spell : database.spellDatabase.spells) CheckSpell(*spell);
        for (const auto* token : database.spellDatabase.tokens) CheckToken(*token);
        for (const auto* hero : database.characterDatabase.characters) CheckHero(*hero);
    }

private:
    void Expect(bool isMet, const engine::Asset& asset, std::string_view what) {
        if (!isMet) faults.push_back(Format("{0}: {1}", asset.Path(), what));
    }

    template<class T> void CheckIds(std::string_view what, const std::vector<const T*>& definitions) {
        std::set<int> ids{-1};  // -1 means "no id"
        for (const T* definition : definitions) {
            // The fault goes to the later of two assets with the same id. Each call has its own
            // set, so a spell and a token may share an id.
            Expect(ids.insert(definition->Id()).second, *definition, Format("its id is not its own among {0}", what));
        }
    }

    void CheckCategories() {
        int level = 0;
        for (const auto* category : database.spellDatabase.spellCategories) {
            // The level follows the position in the list, so the list must be sorted and without
            // gaps. Levels 1, 3, 2 give two faults, as 2 and 3 were expected.
            Expect(category->level == ++level, *category, "the levels of categories are 1, 2, 3 ...");
            Expect(!category->cardWaves.empty() && category->cardWavePickRandomness >= 1, *category,
                   "needs cardWaves and a cardWavePickRandomness");
            Expect(std::ranges::all_of(category->upgradeCosts, [](const auto& cost) { return cost.spellPoints >= 1; }),
                   *category, "an upgrade costs at least one spell point");
            // The test for an empty list must come first, since back() needs an element. If the
            // last upgrade costs 10 points, a backupInventorySize of 10 passes and 9 does not.
            Expect(category->upgradeCosts.empty() ||
                       category->backupInventorySize >= category->upgradeCosts.back().spellPoints,
                   *category, "backupInventorySize has no room for the points of the last upgrade");
        }
    }

    // A duration that the table leaves out would be 0.
    void CheckDurations(const SpellDurationDefinitions& durations) {
        const auto isWhole = []<class E>(const std::map<E, int>& table) {
            // Goes through the members of the enum, not through the table, because a missing entry
            // is what it has to find. None may be missing, Instant must be listed but may have 0
            // ticks, and all others need at least 1.
            return std::ranges::all_of(engine::EnumMembers<E>(), [&](const auto& member) {
                const auto found = table.find(static_cast<E>(member.first));
                if (member.second == "None") return true;
                return found != table.end() && (found->second > 0 || member.second == "Instant");
            });
        };
        Expect(isWhole(durations.castSpeeds) && isWhole(durations.executionSpeeds) &&
                   isWhole(durations.statusEffectDurations) && isWhole(durations.tokenLifeTimes),
               durations, "needs ticks for each speed and duration");
    }

    void CheckMana(const ManaDefinition& mana) {
        if (mana.matchDefinition.empty()) return Expect(false, mana, "needs a matchDefinition");
        const auto& looks = engine::The<engine::Assets>().Load<ManaMatchDefinition>(mana.matchDefinition);
        // A fault is reported under the path of the ManaMatchDefinition, not of the mana, since
        // that is the asset to edit.
        Expect(looks.spawnTrail.IsSet() && looks.entryCandidateVisuals.IsSet(), looks,
               "needs a spawnTrail and entryCandidateVisuals");
    }

    void CheckIcon(const engine::Asset& card, const engine::Sprite& icon) {
        const engine::Picture* const picture = icon.picture.get();
        // Compares pictures by address, and spells and tokens share the set. As Run checks spells
        // first, a token that reuses a spell's icon gets the fault.
        Expect(picture && icons.insert(picture).second, card, "needs an icon of its own");
    }

    void CheckSpell(const SpellDefinition& spell) {
        Expect(spell.category && spell.manaType && spell.description && spell.spellChargeCalculation, spell,
               "needs a category, manaType, description and spellChargeCalculation");
        const auto isWhole = [](const auto& value) { return value.valueDefinition && value.valueProvider; };
        const SpellChainInfoDefinition* const info = spell.spellChainInfo;
        Expect(info && !info->values.empty() && std::ranges::all_of(info->values, isWhole), spell,
               "needs values to show, each with a valueDefinition and a valueProvider");
        CheckIcon(spell, spell.visuals.icon);
        Expect(spell.startLevel >= 1, spell, "startLevel is at least 1");
        // A missing sequence is reported here along with an empty one, and the next line then
        // leaves before the loop would use it.
        Expect(spell.sequence && !spell.sequence->effectEntries.empty(), spell, "does nothing");
        if (!spell.sequence) return;
        for (const auto& entry : spell.sequence->effectEntries) {
            Expect(entry.effectDefinition && entry.targetSelector, spell,
                   "each entry needs an effectDefinition and a targetSelector");
        }
    }

    void CheckToken(const TokenDefinition& token) {
        Expect(token.manaType, token, "needs a manaType");
        CheckIcon(token, token.icon);
        Expect(token.description.details, token, "needs details");
        const TokenMatchDefinition* const inMatch = token.matchDefinition;
        if (!inMatch || !inMatch->effectDefinition) return Expect(false, token, "needs an effectDefinition");
        CheckTokenEffect(token, *inMatch->effectDefinition);

        CheckTokenEvents(token, *inMatch);
    }

    void CheckTokenEvents(const TokenDefinition& token, const TokenMatchDefinition& inMatch) {
        const std::string_view effect = engine::Classes::Of(*inMatch.effectDefinition).name;
        const bool actsAtItsEnd =
            effect == "BombTokenEffectDefinition" || effect == "DamageOnDestroyTokenEffectDefinition";
        for (const TokenEventConfig* events : {inMatch.localPlayerEventConfig, inMatch.opponentEventConfig}) {
            // Uses events without a test, so each caller has to check the pointer first. The order
            // of the conditions below matters for that reason.
            const auto starts = [&](ETokenEvents event) {
                const auto isIt = [event](const auto& config) { return config.startEvent == event; };
                return std::ranges::any_of(events->visuals, isIt) || std::ranges::any_of(events->audio, isIt);
            };
            Expect(events && !starts(ETokenEvents::Destroyed), token,
                   "needs both event configs, in which nothing starts with Destroyed: views end before it");
            Expect(!actsAtItsEnd || (events && starts(ETokenEvents::TimeOut)), token,
                   "acts when its time is over, and shows nothing of it: views hear only TimeOut then");
        }
    }

    void CheckTokenEffect(const TokenDefinition& token, const ATokenEffectDefinition& effect) {
        const bool isTimed = token.lifeTime != ETokenLifeTimes::None;
        Expect(isTimed || engine::Classes::Of(effect).name != "WaterTokenEffectDefinition", token, "needs a lifeTime");
        for (const int* tickCount : {FieldOf<int>(effect, "damageTickCount"), FieldOf<int>(effect, "ticks")}) {
            if (!tickCount) continue;
            const auto isLongEnough = [&](const auto* durations) {
                return SpellDurationService(*durations).GetTokenLifeTimeTicks(token.lifeTime) >= *tickCount;
            };
            // The life time must suffice in every table, and as many acts as ticks are allowed: 4
            // acts in 4 ticks pass, 5 do not. A token without a lifeTime fails whatever its count.
            Expect(isTimed && std::ranges::all_of(durationTables, isLongEnough), token,
                   "acts more often than it has ticks to live");
        }
        const int* const modifierId = FieldOf<int>(effect, "modifierId");
        if (!modifierId) return;
        // The two fields are read as a pair, so a token effect class with an int modifierId must
        // also have an AssetReference named modifierVisualizer.
        const std::string& badge = FieldOf<app::AssetReference>(effect, "modifierVisualizer")->RuntimeKey();
        // Id and badge must either both match or both differ. After 1 with badge A, the pairs 1
        // with A and 2 with B fit, but 1 with B and 2 with A do not.
        const auto fits = [&](const auto& other) { return (other.first == *modifierId) == (other.second == badge); };
        Expect(std::ranges::all_of(badges, fits), token, "each modifierId has one modifierVisualizer of its own");
        badges.emplace(*modifierId, badge);
    }

    void CheckHero(const player::CharacterDefinition& hero) {
        Expect(hero.defaultSkin && hero.bossSkin && hero.levelDefinition, hero,
               "needs a defaultSkin, a bossSkin and a levelDefinition");
        if (!hero.spellTree) return Expect(false, hero, "needs a spellTree");
        const SpellTreeDefinition& tree = *hero.spellTree;
        if (!tree.deckRules) return Expect(false, tree, "needs deckRules");
        // Compares addresses, so a different tree that is stored under the same id is a fault as
        // well.
        Expect(database.spellTreeDatabase->GetSpellTreeById(tree.Id()) == &tree, tree, "is not in the database");
        Expect(!tree.GetUsedManaTypes().empty(), tree, "manaDropCycle needs a mana type");

        std::vector<const SpellCategoryDefinition*> deck;  // the categories of its slots
        // Expands the rules to one category per slot. One slot of level 2 and two of level 1
        // become, once sorted, the levels 1, 1, 2, so a spell with defaultSlotIndex 2 must have
        // the category of level 2.
        for (const auto& rule : tree.DeckRules()) deck.insert(deck.end(), rule.count, rule.category);
        std::ranges::stable_sort(deck, {}, &SpellCategoryDefinition::level);  // in the order of a hero's deck
        std::set<int> filled;
        for (const SpellTreeSpell& slot : tree.spells) {
            Expect(slotIds.insert(slot.id).second, tree, Format("slot {0} is there twice", slot.id));
            if (!slot.spell) {
                Expect(false, tree, Format("slot {0} has no spell", slot.id));
                continue;
            }
            const SpellDefinition& spell = *slot.spell;
            // Exactly one: a spell that is listed twice fails like one that is not listed.
            Expect(std::ranges::count(database.spellDatabase.spells, &spell) == 1, spell, "is not in the database");
            Expect(tree.HasManaType(spell.manaType), spell, "its hero never gets that mana");
            Expect(spell.metaInfoSecondaryValue > 0 || spell.metaInfoProjectileCount > 0, spell,
                   "bots think that it is worth nothing");
            Expect(slot.spellUnlockLevel >= 0 || slot.status != ESpellSlotState::RELEASED, spell,
                   "is released, and needs a spellUnlockLevel");
            const int place = slot.defaultSlotIndex;
            // A negative index means that the spell is not part of the default deck, so the deck
            // rules below do not apply to it.
            if (place < 0) continue;
            // The bound is tested first, so that an index beyond the deck is reported and not used
            // to read from it.
            Expect(place < static_cast<int>(deck.size()) && deck[place] == spell.category, spell,
                   "does not fit into its slot of the default deck");
            // Two spells in one place fail, and so does a spell with a negative spellUnlockLevel,
            // which could not be unlocked for the deck.
            Expect(filled.insert(place).second && slot.spellUnlockLevel >= 0, spell, "cannot be in the default deck");
        }
        // Repeated places count once in the set, so two spells in the same place do not make up
        // for an empty one.
        Expect(filled.size() == deck.size(), tree, "the default deck has empty slots");
    }

    const player::GameDatabase& database;
    const DurationTables& durationTables;
    Faults& faults;
    std::map<int, std::string> badges;       // by modifierId
    std::set<const engine::Picture*> icons;  // of all spells and tokens
    std::set<int> slotIds;  // unique across all trees, because players' records store only the slot's id
};

}

std::vector<std::string> CheckMatchData() {
    Faults faults;
    auto& assets = engine::The<engine::Assets>();
    // A deque does not move its elements when it grows. The type names in binders point into these
    // documents, and the second pass reads them again.
    std::deque<engine::JsonDocument> documents;
    DurationTables durationTables;
    std::set<std::string_view> binders;  // the parts of the spell system
    for (const std::string& file : assets.List()) {
        ForEachRecord(documents.emplace_back(file, assets.ReadFile(file)).Root(), [&](const JsonValue& record) {
            const std::string_view type = TypeOf(record);
            if (type != "DefaultSpellSystemModuleDefinition" && type != "SpellSystemConfig") return;
            // The set holds type names, so several records of one type count once. Only the
            // presence of both types is a conflict.
            binders.insert(type);
            const auto* durations = Read<const SpellDurationDefinitions*>(record, "durationDefinition");
            // Several modes can share a table. Keeping it once avoids repeated faults for the same
            // record.
            if (durations && std::ranges::count(durationTables, durations) == 0) durationTables.push_back(durations);
        });
    }
    if (binders.size() > 1) faults.push_back("A SpellSystemConfig and a module both bind the spell system");

    for (const engine::JsonDocument& document : documents) {
        const std::string& file = document.Name();
        ForEachRecord(document.Root(),
                      [&](const JsonValue& record) { RecordCheck(record, file, faults).Run(durationTables); });
        if (TypeOf(document.Root()) != "GameDatabase") continue;
        // Assets are loaded by their path without the extension, so "data/Main.json" becomes
        // "data/Main". The type is tested on the root alone, so a nested record does not start
        // this check.
        DatabaseCheck(assets.Load<player::GameDatabase>(file.substr(0, file.rfind('.'))), durationTables, faults).Run();
    }
    return faults;
}

}
