/*
 * Works out the numbers and texts shown for a spell, both while its chain is being built and once
 * it is a cast. A request enters through one of the two `GetValue` methods of `ATextProvider`,
 * which wrap the chain or cast in a `ValueSource` and hand it to `GetText`. Below
 * `ANumberProvider`, `GetNumber` supplies an integer that is then formatted. The providers hold
 * settings, listed in `Describe`, and read the state of the match when asked, so the same spell
 * can show another value a moment later. Some providers choose or decorate the result of another
 * one.
 */
#include <algorithm>
#include <cmath>

#include "core/messaging/global_context.h"
#include "match/effects/damage.h"
#include "match/engine/spell_chain.h"
#include "match/grid/entry_selectors.h"
#include "match/grid/grid_services.h"
#include "match/players/mana_definition.h"
#include "match/players/player_model.h"
#include "match/spells/classes.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_cast.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_model.h"

// The values that the match shows beside a spell.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

namespace {

// Either a chain that is being built, or a cast.
struct ValueSource {
    // Needs a chain with at least one entry, since level and spell come from the first. The source
    // keeps pointers to the chain, so it must not outlive it.
    explicit ValueSource(const SpellChain& chain)
        : chain(&chain),
          owner(chain.owner),
          level(chain.First()->Attachment()->Level()),
          length(chain.ChainLength()) {
        // If the first entry holds something other than a spell card, `spell` stays null, while
        // owner, level and length are still set.
        const auto* card = chain.First()->Attachment()->As<SpellEntryAttachment>();
        if (card) spell = card->Spell();
    }
    // Takes level and length from the cast itself, because the cards of its chain are no longer
    // needed to describe it.
    explicit ValueSource(const SpellCastVO& cast)
        : cast(&cast),
          owner(cast.caster),
          level(cast.SpellLevel()),
          length(cast.spellLength),
          spell(cast.Spell()) {}

    // A cast answers with its stored power, so changes made to it after its creation show up. A
    // chain has no stored power, so it is calculated anew on each call and follows the chain as it
    // grows.
    int Power() const {
        return cast ? cast->castPower.power : GetService<SpellCalculationService>()->GetSpellPower(*chain).power;
    }
    // Scales an amount from the settings with the level of this source. The length of the chain
    // plays no part.
    int Leveled(int amount) const { return SpellDefinition::GetCalculatedPower(level, amount); }
    // Hands on the original chain or cast rather than this object, because the public interface of
    // a provider knows just those two. An `ATextProvider` then builds its own source from it.
    ui::SharedText Ask(const SpellChainValueProviderDefinition& provider) const {
        return cast ? provider.GetValue(*cast) : provider.GetValue(*chain);
    }

    // Exactly one of `chain` and `cast` is set, depending on the constructor. The methods above
    // test `cast` and otherwise rely on `chain`.
    const SpellChain* chain = nullptr;
    const SpellCastVO* cast = nullptr;
    const QuintaraPlayer* owner;
    int level;
    int length;
    const SpellDefinition* spell = nullptr;  // the spell of the chain's first card
};

// Folds the two kinds of request into one. Both `GetValue` methods are final, so a subclass writes
// its logic once, in `GetText`, and looks at `chain` or `cast` just where the difference matters.
class ATextProvider : public SpellChainValueProviderDefinition {
public:
    static void Describe(engine::Description<ATextProvider>& d) { d.Base<SpellChainValueProviderDefinition>(); }
    // The source is a temporary that ends with this call, so `GetText` must not keep a reference
    // to it.
    ui::SharedText GetValue(const SpellChain& chain) const final { return GetText(ValueSource(chain)); }
    ui::SharedText GetValue(const SpellCastVO& cast) const final { return GetText(ValueSource(cast)); }

protected:
    virtual ui::SharedText GetText(const ValueSource& source) const = 0;
};

// Seals `GetText` so that its subclasses share the same number format. They return a plain integer
// and leave the localization to this class.
class ANumberProvider : public ATextProvider {
public:
    static void Describe(engine::Description<ANumberProvider>& d) { d.Base<ATextProvider>(); }

protected:
    ui::SharedText GetText(const ValueSource& source) const final { return ui::LocalizedNumber(GetNumber(source)); }
    virtual int GetNumber(const ValueSource& source) const = 0;
};
// The base for number providers without settings, which therefore write no `Describe` of their
// own.
template<class Definition> using FieldlessNumberProvider = engine::WithoutFields<Definition, ANumberProvider>;

// The player must have a grid, since the result is dereferenced without a check.
const GameGrid& GridOf(const QuintaraPlayer* player) { return *GetModel<GridModel>()->GetGrid(player); }

// Walks through the whole grid of the player on each call; nothing is cached.
int CountEntries(const QuintaraPlayer* player, const GridEntryFilter& filter) {
    return static_cast<int>(
        std::ranges::count_if(GridOf(player).GetEntries(), [&](const GridEntry* entry) { return filter(*entry); }));
}

// Adds up `countOf` for the owner, his opponents, or both.
template<class Count>
int CountOver(const QuintaraPlayer* owner, bool includeOwner, bool includeOpponents, Count countOf) {
    // With counts of 3 for the owner and 2 and 4 for two opponents, both flags give 9, the
    // opponents alone 6, and no flag 0.
    int count = includeOwner ? countOf(owner) : 0;
    if (!includeOpponents) return count;
    for (const QuintaraPlayer* opponent : GetService<PlayerService>()->GetOpponents(owner)) count += countOf(opponent);
    return count;
}

// Ignores its source, so the value is the same for a chain and a cast, at any level.
class FixedValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<FixedValueProviderDefinition>& d) {
        d.Base<ANumberProvider>().Fields<&FixedValueProviderDefinition::power>();
    }
    int GetNumber(const ValueSource&) const override { return power; }

    int power = 0;
};

// Follows the level of the spell but not the length of its chain, unlike the providers that ask
// for `Power`.
class LeveledValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<LeveledValueProviderDefinition>& d) {
        d.Base<ANumberProvider>().Fields<&LeveledValueProviderDefinition::power>();
    }
    int GetNumber(const ValueSource& source) const override { return source.Leveled(power); }

    int power = 0;
};

class SpellPowerValueProviderDefinition : public FieldlessNumberProvider<SpellPowerValueProviderDefinition> {
public:
    int GetNumber(const ValueSource& source) const override { return source.Power(); }
};

// With a spell power of 40 and a `multiplicator` of 3 this shows 120. The default of 0 shows 0
// until the field is set.
class MultipleSpellPowerValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<MultipleSpellPowerValueProviderDefinition>& d) {
        d.Base<ANumberProvider>().Fields<&MultipleSpellPowerValueProviderDefinition::multiplicator>();
    }
    int GetNumber(const ValueSource& source) const override { return source.Power() * multiplicator; }

    int multiplicator = 0;
};

// For a cast this is the length stored in it at its creation, so it stays available after the
// chain is gone.
class SpellChainElementCountValueProviderDefinition
    : public FieldlessNumberProvider<SpellChainElementCountValueProviderDefinition> {
public:
    int GetNumber(const ValueSource& source) const override { return source.length; }
};

class ProjectileCountValueProviderDefinition : public FieldlessNumberProvider<ProjectileCountValueProviderDefinition> {
public:
    int GetNumber(const ValueSource& source) const override { return source.spell->metaInfoProjectileCount; }
};

class BlockedDamageValueProviderDefinition : public FieldlessNumberProvider<BlockedDamageValueProviderDefinition> {
public:
    int GetNumber(const ValueSource& source) const override {
        // The blocked damage is kept as a parameter of the cast, so a chain that is still being
        // built shows 0.
        return source.cast ? source.cast->GetSpellCastParameter<int>(ESpellCastParameters::BLOCKED_DAMAGE) : 0;
    }
};

// Shows the length of the chain and the length that it needs.
class SpellChainLengthValueProviderDefinition : public ATextProvider {
public:
    static void Describe(engine::Description<SpellChainLengthValueProviderDefinition>& d) {
        using D = SpellChainLengthValueProviderDefinition;
        d.Base<ATextProvider>().Fields<&D::activeLocaKey, &D::inactiveLocaKey, &D::minRequiredChainLength>();
    }
    ui::SharedText GetText(const ValueSource& source) const override {
        // Reaching the required length is enough: with a minimum of 5, a length of 4 takes the
        // inactive text and 5 the active one.
        const std::string& key = source.length < minRequiredChainLength ? inactiveLocaKey : activeLocaKey;
        // Both texts receive the same arguments in the same order, the current length first and
        // then the required one, so their placeholders must agree.
        return ui::LocalizedText(key, source.length, minRequiredChainLength);
    }

    std::string activeLocaKey, inactiveLocaKey;
    int minRequiredChainLength = 0;
};

class HitChanceValueProviderDefinition : public ATextProvider {
public:
    static void Describe(engine::Description<HitChanceValueProviderDefinition>& d) {
        d.Base<ATextProvider>()
            .Fields<&HitChanceValueProviderDefinition::chancePerEntry, &HitChanceValueProviderDefinition::baseChance>();
    }
    ui::SharedText GetText(const ValueSource& source) const override {
        // With the default fields a chain of 4 gives 0.1 + 0.1 * 4 = 0.5, or 50 percent. The clamp
        // below keeps long chains at 100 percent and negative settings at 0.
        const float chance = baseChance + chancePerEntry * static_cast<float>(source.length);
        return ui::LocalizedPercentage(std::clamp(chance, 0.0f, 1.0f));
    }

    float chancePerEntry = 0.1f;
    float baseChance = 0.1f;
};

// Wraps the text of another provider and adds the color. `sourceProvider` must be set, since it is
// dereferenced without a check.
class ColorizeValueProdiverDefinition : public ATextProvider {
public:
    static void Describe(engine::Description<ColorizeValueProdiverDefinition>& d) {
        d.Base<ATextProvider>()
            .Fields<&ColorizeValueProdiverDefinition::sourceProvider, &ColorizeValueProdiverDefinition::color>();
    }
    ui::SharedText GetText(const ValueSource& source) const override {
        return ui::ColoredLocalizedText(source.Ask(*sourceProvider), color);
    }

    const SpellChainValueProviderDefinition* sourceProvider = nullptr;
    engine::Color color;
};

// Shows no value of its own but picks which of two other providers answers.
class SpellPowerHealthComparisonValueProviderDefinition : public ATextProvider {
public:
    static void Describe(engine::Description<SpellPowerHealthComparisonValueProviderDefinition>& d) {
        d.Base<ATextProvider>()
            .Fields<&SpellPowerHealthComparisonValueProviderDefinition::spellPowerGreater,
                    &SpellPowerHealthComparisonValueProviderDefinition::healthGreater>();
    }
    ui::SharedText GetText(const ValueSource& source) const override {
        // Compares the current hitpoints of the caster, not those of a target: with 50 hitpoints,
        // a power of 51 selects `spellPowerGreater`. Both providers must be set, because either
        // can be chosen as the match goes on.
        return source.Ask(source.owner->Hitpoints() < source.Power() ? *spellPowerGreater : *healthGreater);
    }

    const SpellChainValueProviderDefinition* spellPowerGreater = nullptr;
    const SpellChainValueProviderDefinition* healthGreater = nullptr;  // also used if both are equal
};

// Reads the hitpoints at the time of the request, so a cast in the queue shows a new value once
// its caster is hurt or healed.
class MissingHealthValueProviderDefinition : public FieldlessNumberProvider<MissingHealthValueProviderDefinition> {
public:
    int GetNumber(const ValueSource& source) const override {
        return source.owner->MaxHitpoints() - source.owner->Hitpoints();
    }
};

// Shows a share of the caster's life, either of what is left or of what was lost, with an optional
// upper limit.
class PlayerLifeValueProviderDefinition : public ANumberProvider {
public:
    enum class EModes { LostLife, CurrentLife };

    static void Describe(engine::Description<PlayerLifeValueProviderDefinition>& d) {
        using D = PlayerLifeValueProviderDefinition;
        d.Base<ANumberProvider>()
            .Fields<&D::mode, &D::percentage, &D::capAtMaxmimum, &D::maximum, &D::scaleMaximumByLevel>();
    }
    int GetNumber(const ValueSource& source) const override {
        const int life = source.owner->Hitpoints();
        const int base = mode == EModes::CurrentLife ? life : source.owner->MaxHitpoints() - life;
        // Rounds down before the limit applies. With 130 of 200 hitpoints, `LostLife` and a
        // percentage of 0.25, the base is 70, the product 17.5 and the value 17.
        const int value = static_cast<int>(std::floor(percentage * static_cast<float>(base)));
        if (!capAtMaxmimum) return value;
        // The limit can grow with the level. Unscaled, a `maximum` of 10 would cut the 17 from
        // above to 10, while a `maximum` of 20 would leave it.
        return std::min(value, scaleMaximumByLevel ? source.Leveled(maximum) : maximum);
    }

    EModes mode = EModes::LostLife;
    float percentage = 0;  // as a share
    bool capAtMaxmimum = false;
    int maximum = 0;
    bool scaleMaximumByLevel = false;
};

class LastReceivedHitValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<LastReceivedHitValueProviderDefinition>& d) {
        d.Base<ANumberProvider>().Fields<&LastReceivedHitValueProviderDefinition::scaledMaxValue>();
    }
    int GetNumber(const ValueSource& source) const override {
        const DamageResult* damage = GetModel<MatchDamageModel>()->GetLatestDamageResult(source.owner, false);
        // No damage result is found for the owner, so there is no hit to show.
        if (!damage) return 0;
        // Must come before the scaling below, because a negative value is a marker for "no limit"
        // and not an amount.
        if (scaledMaxValue < 0) return damage->appliedDamage;
        // Without a spell there is no spell level to scale with, so the limit is taken at level 1.
        // If the scaled limit is 60, a hit of 80 shows 60 and a hit of 45 shows 45.
        const int level = source.spell ? source.level : 1;
        return std::min(damage->appliedDamage, SpellDefinition::GetCalculatedPower(level, scaledMaxValue));
    }

    int scaledMaxValue = -1;  // negative: no limit
};

// Adds a bonus for the tokens that players hold, either once when enough are there or for each
// token.
class TokenCountValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<TokenCountValueProviderDefinition>& d) {
        using D = TokenCountValueProviderDefinition;
        d.Base<ANumberProvider>()
            .Fields<&D::tokens, &D::basePower, &D::minTokenCount, &D::power, &D::increasePowerPerToken,
                    &D::scaleByLevel, &D::includeCasterTokens, &D::includeTargetTokens, &D::multiplier>();
    }
    int GetNumber(const ValueSource& source) const override {
        // `includeTargetTokens` counts the tokens of the owner's opponents, whatever the targets
        // of a cast are. This lets a chain, which has no targets, use the same count.
        const int count = CountOver(source.owner, includeCasterTokens, includeTargetTokens, [&](const auto* player) {
            const auto service = GetService<TokenService>();
            if (tokens.empty()) return service->GetTokenCount(player);
            int sum = 0;
            // The counts are summed per list element, so a token listed twice counts twice.
            for (const TokenDefinition* token : tokens) sum += service->GetTokenCount(player, token);
            return sum;
        });
        // Below the minimum the bonus is dropped entirely and just the base remains.
        if (count < minTokenCount) return basePower;
        const int unit = scaleByLevel ? source.Leveled(power) * multiplier : power;
        // With a base of 10, a `power` of 5, a minimum of 2 and no scaling, 3 tokens give 10 + 5 *
        // 3 = 25, or 15 if the power doesn't increase per token; 1 token gives 10. With a minimum
        // of 0, the single bonus is added even without tokens.
        return basePower + unit * (increasePowerPerToken ? count : 1);
    }

    std::vector<const TokenDefinition*> tokens;  // empty: all tokens count
    int basePower = 0, minTokenCount = 0, power = 0;
    bool increasePowerPerToken = false, scaleByLevel = false;
    bool includeCasterTokens = false, includeTargetTokens = false;
    int multiplier = 1;  // only used if `scaleByLevel` is set
};

// Multiplies the power of the spell by the number of mana cards on the chosen grids and adds a
// base.
class ManaCountValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<ManaCountValueProviderDefinition>& d) {
        using D = ManaCountValueProviderDefinition;
        d.Base<ANumberProvider>()
            .Fields<&D::manaTypes, &D::basePower, &D::minCount, &D::maxCount, &D::includeCaster, &D::includeTarget>();
    }
    int GetNumber(const ValueSource& source) const override {
        const auto isOfType = EntryFilters::ManaType(manaTypes);
        const int all = CountOver(source.owner, includeCaster, includeTarget, [&](const auto* player) {
            return CountEntries(player, [&](const GridEntry& entry) {
                // The type check keeps other kinds of entries out, even if `manaTypes` is empty
                // and the filter accepts every type.
                return entry.Attachment()->Type() == EAttachmentTypes::Mana && isOfType(entry);
            });
        });
        // The limit applies before the minimum is tested, so `maxCount` must not be below
        // `minCount`, or the bonus can't be reached. With a base of 5, a power of 4 and limits of
        // 2 and 6, 8 cards count as 6 and give 5 + 24 = 29, while 1 card gives 5.
        const int count = std::min(all, maxCount);
        return count < minCount ? basePower : basePower + source.Power() * count;
    }

    std::vector<const ManaDefinition*> manaTypes;  // empty: all types count
    int basePower = 0, minCount = 0, maxCount = 0;
    bool includeCaster = false, includeTarget = false;
};

// Scales the spell with the matching cards that remain on the caster's grid after the chain is
// used up.
class GridEntryOfManaValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<GridEntryOfManaValueProviderDefinition>& d) {
        using D = GridEntryOfManaValueProviderDefinition;
        d.Base<ANumberProvider>().Fields<&D::manaTypes, &D::minEntries, &D::maxEntries, &D::powerPerEntry>();
    }
    int GetNumber(const ValueSource& source) const override {
        const int own = source.chain ? source.length : 0;  // the cards of the chain will have left the grid by then
        // With 7 matching cards and a chain of 3 of them, 4 are free. The later cast finds just
        // those 4 on the grid and subtracts nothing, so the shown value doesn't jump when the
        // chain is locked in.
        const int free = CountEntries(source.owner, EntryFilters::ManaType(manaTypes)) - own;
        if (free < minEntries) return 0;
        // `maxEntries` matters just with `powerPerEntry`: 4 free cards, a maximum of 5 and a power
        // of 10 give 40. Without the flag, reaching the minimum gives the power once, here 10.
        return source.Power() * (powerPerEntry ? std::min(free, maxEntries) : 1);
    }

    std::vector<const ManaDefinition*> manaTypes;  // empty: all cards count
    int minEntries = 0, maxEntries = 0;
    bool powerPerEntry = false;
};

class SpellCountValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<SpellCountValueProviderDefinition>& d) {
        d.Base<ANumberProvider>()
            .Fields<&SpellCountValueProviderDefinition::basePower, &SpellCountValueProviderDefinition::meta>();
    }
    int GetNumber(const ValueSource& source) const override {
        // Each counted spell adds 1 to the base, so a base of 2 and 3 spells show 5. Neither level
        // nor chain length scales the result.
        return basePower + GetService<GridEntryService>()->GetSpellCount(source.owner, meta);
    }

    int basePower = 0;
    MetaInformation meta;
};

// Counts cards by category and meta information on the grids of the caster, his opponents or both,
// and turns the count into a power.
class SpellEntryValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<SpellEntryValueProviderDefinition>& d) {
        using D = SpellEntryValueProviderDefinition;
        d.Base<ANumberProvider>()
            .Fields<&D::includedCasterSpells, &D::includedOpponentSpells, &D::minCount, &D::maxCount, &D::power,
                    &D::powerPerEntry, &D::scaleByLevel, &D::categories, &D::spellMetaInformation>();
    }
    int GetNumber(const ValueSource& source) const override {
        // Both filters are built once here and reused for each entry of each grid.
        const auto hasMeta = EntryFilters::SpellMeta(spellMetaInformation);
        const auto hasCategory = EntryFilters::SpellCategory(categories);
        const int count =
            CountOver(source.owner, includedCasterSpells, includedOpponentSpells, [&](const auto* player) {
                return CountEntries(player, [&](const GridEntry& entry) {
                    // A card must pass both conditions. An empty setting is skipped instead of
                    // asked, so it places no demand on the card.
                    return (spellMetaInformation.empty() || hasMeta(entry)) &&
                           (categories.empty() || hasCategory(entry));
                });
            });
        if (count < minCount) return 0;
        // `minCount` is tested against the full count, and `maxCount` caps it here, just with
        // `powerPerEntry`. An unscaled `power` of 6 with 7 cards and a maximum of 4 gives 24, or 6
        // without the flag. If `powerPerEntry` is set, `maxCount` must be set too, as its default
        // of 0 makes the result 0.
        return (scaleByLevel ? source.Leveled(power) : power) * (powerPerEntry ? std::min(count, maxCount) : 1);
    }

    bool includedCasterSpells = false, includedOpponentSpells = false;
    int minCount = 0, maxCount = 0, power = 0;
    bool powerPerEntry = false, scaleByLevel = false;
    std::vector<const SpellCategoryDefinition*> categories;
    MetaInformation spellMetaInformation;  // if both are empty, all cards count
};

// Rewards a grid that is dominated by one mana type: the lead of that type over the runner-up is
// multiplied by a leveled amount.
class DominantManaValueProviderDefinition : public ANumberProvider {
public:
    static void Describe(engine::Description<DominantManaValueProviderDefinition>& d) {
        d.Base<ANumberProvider>().Fields<&DominantManaValueProviderDefinition::damagePerElement>();
    }
    int GetNumber(const ValueSource& source) const override {
        int surplus = 0;
        // A cast has no targets before its effects run.
        if (!source.cast || source.cast->targets.empty()) {
            // Stands in for the targets with a single opponent, so a chain and a waiting cast can
            // show a value too.
            surplus = DominanceOf(GetService<PlayerService>()->GetOpponent(source.owner));
        } else {
            // The leads of the targets add up: leads of 2 and 3 make a surplus of 5. A player who
            // is targeted twice counts twice.
            for (const auto& target : source.cast->targets) surplus += DominanceOf(target.player);
        }
        return surplus * source.Leveled(damagePerElement);
    }

    int damagePerElement = 0;

private:
    // By how many cards the most frequent mana type exceeds the second one.
    static int DominanceOf(const QuintaraPlayer* player) {
        std::map<int, int> counts;
        for (const GridEntry* entry : GridOf(player).GetEntries()) {
            // Entries without a mana type are left out, so they neither lead nor reduce a lead.
            if (const ManaDefinition* mana = entry->Attachment()->ManaType()) ++counts[mana->Id()];
        }
        int most = 0, second = 0;
        for (const auto& [id, count] : counts) {
            // `second` must be updated before `most`, because it needs the old maximum. For counts
            // of 3, 7 and 5, the pair of most and second goes from 3 and 0 to 7 and 3, then to 7
            // and 5.
            second = std::max(second, std::min(most, count));
            most = std::max(most, count);
        }
        // The counts above give 2. A tie for first place gives 0, a grid with one mana type gives
        // its full count, and a grid without mana gives 0.
        return most - second;
    }
};

}

// Makes the concrete providers known to the engine, so a new provider class has to be added to one
// of these lists. `ATextProvider` and `ANumberProvider` are not among them, since they are
// abstract and can't be created.
void RegisterChainValueProviders() {
    engine::Classes::Register<FixedValueProviderDefinition, LeveledValueProviderDefinition,
                              SpellPowerValueProviderDefinition, MultipleSpellPowerValueProviderDefinition,
                              SpellChainElementCountValueProviderDefinition, ProjectileCountValueProviderDefinition,
                              BlockedDamageValueProviderDefinition, SpellChainLengthValueProviderDefinition,
                              HitChanceValueProviderDefinition, ColorizeValueProdiverDefinition>();
    engine::Classes::Register<SpellPowerHealthComparisonValueProviderDefinition, MissingHealthValueProviderDefinition,
                              PlayerLifeValueProviderDefinition, LastReceivedHitValueProviderDefinition,
                              TokenCountValueProviderDefinition, ManaCountValueProviderDefinition,
                              GridEntryOfManaValueProviderDefinition, SpellCountValueProviderDefinition,
                              SpellEntryValueProviderDefinition, DominantManaValueProviderDefinition>();
}

}
