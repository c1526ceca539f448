/*
 * Works out the power of a chain of cards as a series of small steps, each of which takes a
 * running value and answers with a modified or an unchanged one. The classes at the top are
 * modifiers in themselves: ModifySpellPower builds up the power, and ModifyTotalSpellPower changes
 * the total of the whole chain. The definitions below them belong to a spell and hold only
 * settings, so GetModifier ties one to a card before it can be applied. They also receive the
 * unmodified total, which lets some of them add up instead of compounding. Sums and products of
 * power go through Plus and Times, so that an overflow wraps.
 */
#include "match/effects/spell_power_modifiers.h"

#include "match/effects/classes.h"
#include "match/effects/damage.h"
#include "match/effects/effect_components.h"
#include "match/effects/wrapping.h"
#include "match/engine/match_store.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_services.h"
#include "match/players/player_model.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using Result = SpellPowerModificationResult;

// The chain must have a first card, because there is no null check here as there is in
// LeadingSpell.
static int BasePowerOf(const SpellChain& chain) { return chain.First()->Attachment()->BasePower(); }
static const SpellEntryAttachment* LeadingSpell(const SpellChain& chain) {  // null if the first card is not a spell
    return chain.First() ? chain.First()->Attachment()->As<SpellEntryAttachment>() : nullptr;
}

Result DefaultSpellPowerModifier::ModifySpellPower(const SpellChain& chain, int spellPower) const {
    // The first card's power counts, not that of the card with this modifier. With a base power of
    // 10, three applications take the value from 0 to 10, 20 and 30.
    return Result::Modified(Plus(spellPower, BasePowerOf(chain)));
}

Result BonusManaSpellPowerModifier::ModifySpellPower(const SpellChain& chain, int spellPower) const {
    // With a base power of 10 and 2 bonus cards, a value of 5 becomes 25.
    return Result::Modified(Plus(spellPower, Times(BasePowerOf(chain), bonusManaCards)));
}

bool FixedSpellPowerModifier::IsManaFilterMatch(const SpellChain& chain) const {
    const auto* spell = LeadingSpell(chain);
    // Lets the chain pass when there is no filter or no leading spell. The filters of
    // MultiplierSpellPowerModifier and EnhancedSpellPowerModifier turn away a chain without a
    // leading spell.
    return !meta || !spell || spell->Spell()->HasMeta(*meta);
}

Result FixedSpellPowerModifier::ModifySpellPower(const SpellChain& chain, int spellPower) const {
    // The base power is added even if the filter fails, and only the fixed part depends on it.
    // From 20, with a base power of 10 and a fixed modifier of 5, a match gives 35 and a mismatch
    // 30.
    return Result::Modified(Plus(spellPower, Plus(BasePowerOf(chain), IsManaFilterMatch(chain) ? fixedModifier : 0)));
}

Result FixedSpellPowerModifier::ModifyTotalSpellPower(const SpellChain& chain, int total, int) const {
    if (elementModifier == 0 || !IsManaFilterMatch(chain)) return Result::Unchanged(total);
    return Result::Modified(Plus(total, Times(elementModifier, chain.ChainLength())));
}

Result MultiplierSpellPowerModifier::ModifySpellPower(const SpellChain& chain, int spellPower) const {
    // The multiplier has no part in this step. It acts once, on the total, in
    // ModifyTotalSpellPower.
    return Result::Modified(Plus(spellPower, BasePowerOf(chain)));
}

Result MultiplierSpellPowerModifier::ModifyTotalSpellPower(const SpellChain& chain, int total, int) const {
    const auto* spell = LeadingSpell(chain);
    // An empty filter counts as no filter here. With a real one, a chain that doesn't begin with a
    // spell is left unchanged.
    const bool isFiltered = meta && !meta->empty() && (!spell || !spell->Spell()->HasMeta(*meta));
    if (!chain.First() || isFiltered) return Result::Unchanged(total);
    // Multiplying before dividing keeps the precision of fractions: 25 times 3/2 is 75 / 2 = 37,
    // while dividing first would give 36. The lower limit of 1 prevents a division by zero.
    int power = Times(total, multiplier) / std::max(divisor, 1);
    // The cap limits the increase and not the result. If it comes to 50 at the token's level, a
    // total of 100 with a multiplier of 3 ends at 150 instead of 300. Until SetTokenLevel has set
    // a level above 0, no cap applies.
    if (cap > 0 && tokenLevel > 0) {
        power = std::min(power, Plus(total, SpellDefinition::GetCalculatedPower(tokenLevel, cap)));
    }
    // Rounding down can reach 0, as when a total of 1 is halved, so the result is raised to at
    // least 1.
    return Result::Modified(std::max(power, 1));
}

Result FixedTokenSpellPowerModifier::ModifyTotalSpellPower(const SpellChain& chain, int total, int) const {
    return Result::Modified(Plus(total, Times(modifier, chain.ChainLength())));
}

Result DivideSpellPowerModifier::ModifyTotalSpellPower(const SpellChain&, int total, int) const {
    // Rounds towards zero and has no minimum of 1, unlike MultiplierSpellPowerModifier: 7 divided
    // by 2 gives 3, and 1 divided by 2 gives 0.
    return Result::Modified(total / std::max(divisor, 1));
}

Result EnhancedSpellPowerModifier::ModifySpellPower(const SpellChain& chain, int spellPower) const {
    const auto* spell = LeadingSpell(chain);
    if (settings.meta && (!spell || !spell->Spell()->HasMeta(*settings.meta))) return Result::Unchanged(spellPower);
    // Scales what has been built up so far, so the order relative to other modifiers matters. The
    // base power is not added here. The part for each card comes after the scaling and is not
    // multiplied: 20 times 3/2 is 30, and a modifier of 5 in a chain of 4 makes it 50.
    const int power = Times(spellPower, settings.multiplier) / std::max(settings.divisor, 1);
    return Result::Modified(std::max(Plus(power, Times(settings.modifier, chain.ChainLength())), 1));
}

namespace {

// Applies a definition to one card.
class CardSpellPowerModifier : public ISpellPowerModifier {
public:
    CardSpellPowerModifier(const ASpellPowerModifierDefinition& definition, const SpellEntryAttachment& card)
        : definition(definition),
          card(card) {}
    // The card is passed along with each call, so one definition can serve many cards without
    // keeping any state for them.
    Result ModifyTotalSpellPower(const SpellChain& chain, int total, int unmodifiedTotal) const override {
        return definition.ModifyTotalSpellPower(card, chain, total, unmodifiedTotal);
    }

    // Both are references, so the definition and the card must outlive this modifier.
    const ASpellPowerModifierDefinition& definition;
    const SpellEntryAttachment& card;
};

}

ISpellPowerModifier* ASpellPowerModifierDefinition::GetModifier(const SpellEntryAttachment& card) const {
    return MakeInMatch<CardSpellPowerModifier>(*this, card);
}

bool ASpellPowerModifierDefinition::HasMade(const ISpellPowerModifier& modifier) const {
    const auto* made = dynamic_cast<const CardSpellPowerModifier*>(&modifier);
    // A modifier of another kind fails the cast and stops here. typeid on the dereferenced objects
    // compares their actual classes exactly, so neither a base class nor different field values
    // play a role.
    return made && typeid(made->definition) == typeid(*this);
}

namespace {

// Changes the power only if its card is the first of the chain, as most modifiers do.
class ALeadingSpellPowerModifierDefinition : public ASpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<ALeadingSpellPowerModifierDefinition>& d) {
        d.Base<ASpellPowerModifierDefinition>();
    }
    // This is final so that subclasses implement Modify and can't bypass the check of the
    // position.
    Result ModifyTotalSpellPower(const SpellEntryAttachment& card, const SpellChain& chain, int total,
                                 int unmodifiedTotal) const final {
        // The null check comes first because a card without an entry would otherwise equal the
        // missing first card of an empty chain.
        const bool isLeading = chain.First() && chain.First() == card.Entry();
        return isLeading ? Modify(chain, total, unmodifiedTotal) : Result::Unchanged(total);
    }

protected:
    // Runs only when the modifier's card leads the chain, so implementations may use chain.First()
    // without checking it.
    virtual Result Modify(const SpellChain& chain, int total, int unmodifiedTotal) const = 0;

    static Result MultipliedIf(bool condition, int total, int multiplier) {
        return condition ? Result::Modified(Times(total, multiplier)) : Result::Unchanged(total);
    }
    // One matching opponent is enough. Without opponents the result is false.
    template<class Condition> static bool HasOpponent(const SpellChain& chain, Condition condition) {
        return std::ranges::any_of(GetService<PlayerService>()->GetOpponents(chain.owner), condition);
    }
};

// Limits the power of the chain, whatever the position of its card.
class CapSpellPowerModifierDefinition : public ASpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<CapSpellPowerModifierDefinition>& d) {
        d.Base<ASpellPowerModifierDefinition>().Fields<&CapSpellPowerModifierDefinition::totalSpellPowerCap>();
    }
    Result ModifyTotalSpellPower(const SpellEntryAttachment&, const SpellChain& chain, int total, int) const override {
        const auto* spell = LeadingSpell(chain);
        if (!spell) return Result::Unchanged(total);
        // The cap is scaled with the level of the leading spell, not with that of the card that
        // brought the modifier. With a limit of 80, a total of 100 drops to 80 and one of 60
        // stays. Modifiers that run later can still exceed the limit.
        return Result::FromPowerDelta(
            total, std::min(total, SpellDefinition::GetCalculatedPower(spell->Level(), totalSpellPowerCap)));
    }

    int totalSpellPowerCap = 0;
};

// Applies to cards that follow a card of the same spell at the beginning of the chain.
class DuplicateMatchSpellPowerModifierDefinition : public ASpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<DuplicateMatchSpellPowerModifierDefinition>& d) {
        d.Base<ASpellPowerModifierDefinition>().Fields<&DuplicateMatchSpellPowerModifierDefinition::modifier>();
    }
    Result ModifyTotalSpellPower(const SpellEntryAttachment& card, const SpellChain& chain, int total,
                                 int unmodifiedTotal) const override {
        const auto* leader = LeadingSpell(chain);
        // Compares spells by value and excludes the leader itself by address. Only the leader is
        // compared, so in a chain A, B, A the last card qualifies and B doesn't.
        const bool isDuplicate = card.Entry() && leader && leader != &card && *leader->Spell() == *card.Spell();
        // Adds a multiple of the unmodified total, so that several duplicates don't compound. With
        // a modifier of 1 and an unmodified total of 30, two duplicates lead from 30 to 60 and
        // then to 90.
        return isDuplicate ? Result::Modified(Plus(total, Times(unmodifiedTotal, modifier))) : Result::Unchanged(total);
    }

    int modifier = 1;
};

// Doubles the unmodified power for each card after the first. The changes of earlier modifiers are lost.
class DoublePowerPerElementSpellPowerModifierDefinition
    : public engine::WithoutFields<DoublePowerPerElementSpellPowerModifierDefinition,
                                   ALeadingSpellPowerModifierDefinition> {
    Result Modify(const SpellChain& chain, int total, int unmodifiedTotal) const override {
        // Without this exit, a single card would fall back to the unmodified total and lose
        // earlier changes too.
        if (chain.ChainLength() < 2) return Result::Unchanged(total);
        int power = unmodifiedTotal;
        // Starts at 1 because the first card doesn't double: an unmodified total of 10 gives 80 in
        // a chain of 4.
        for (int i = 1; i < chain.ChainLength(); ++i) power = Times(power, 2);
        return Result::Modified(power);
    }
};

// The power can't exceed the owner's current hit points: with 40 left, a total of 55 becomes 40.
class EnergyLimitSpellPowerModifierDefinition
    : public engine::WithoutFields<EnergyLimitSpellPowerModifierDefinition, ALeadingSpellPowerModifierDefinition> {
    Result Modify(const SpellChain& chain, int total, int) const override {
        return Result::FromPowerDelta(total, std::min(total, chain.owner->Hitpoints()));
    }
};

// Applies as long as no spell of this category or a higher one has dealt damage.
class FirstStrikeSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<FirstStrikeSpellPowerModifierDefinition>& d) {
        d.Base<ALeadingSpellPowerModifierDefinition>()
            .Fields<&FirstStrikeSpellPowerModifierDefinition::modifier,
                    &FirstStrikeSpellPowerModifierDefinition::category>();
    }
    int modifier = 1;
    const SpellCategoryDefinition* category = nullptr;  // null: any damage counts

private:
    Result Modify(const SpellChain&, int total, int) const override {
        // The condition holds when no damage result is found, so the multiplier applies from the
        // start of the match until matching damage is recorded.
        return MultipliedIf(!GetModel<MatchDamageModel>()->GetLatestDamageResult(nullptr, category, true), total,
                            modifier);
    }
};

// Counts the spell cards of these categories on the owner's grid, including those of the chain.
class GridSpellsSpellPowerModifier : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<GridSpellsSpellPowerModifier>& d) {
        d.Base<ALeadingSpellPowerModifierDefinition>()
            .Fields<&GridSpellsSpellPowerModifier::categories, &GridSpellsSpellPowerModifier::modifier>();
    }
    std::vector<const SpellCategoryDefinition*> categories;
    int modifier = 1;

private:
    Result Modify(const SpellChain& chain, int total, int unmodifiedTotal) const override {
        int matches = 0;
        for (const auto* card : GetSpecificAttachments<SpellEntryAttachment>(GridOf(chain.owner))) {
            // Counts matching list elements for each card, so a category that is listed twice
            // counts its cards twice. Categories are compared by value, and none in the list may
            // be null.
            matches += static_cast<int>(std::ranges::count_if(
                categories, [&](const auto* category) { return *category == *card->Spell()->category; }));
        }
        if (matches == 0) return Result::Unchanged(total);
        // Each match adds the unmodified total times the modifier less one, so a modifier of 1
        // adds nothing. With a total of 25, an unmodified total of 20, a modifier of 2 and 3
        // matches, the result is 25 + 60 = 85.
        return Result::Modified(Plus(total, Times(Times(unmodifiedTotal, modifier - 1), matches)));
    }
};

class HpAdvantageSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<HpAdvantageSpellPowerModifierDefinition>& d) {
        d.Base<ALeadingSpellPowerModifierDefinition>().Fields<&HpAdvantageSpellPowerModifierDefinition::multiplier>();
    }
    int multiplier = 1;

private:
    Result Modify(const SpellChain& chain, int total, int) const override {
        // Equal hit points count as well, so at 30 against 30 the multiplier applies.
        const auto isNotAhead = [&](const auto* other) { return other->Hitpoints() <= chain.owner->Hitpoints(); };
        return MultipliedIf(HasOpponent(chain, isNotAhead), total, multiplier);
    }
};

class HpRemainingSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<HpRemainingSpellPowerModifierDefinition>& d) {
        d.Base<ALeadingSpellPowerModifierDefinition>()
            .Fields<&HpRemainingSpellPowerModifierDefinition::maxHitpoints,
                    &HpRemainingSpellPowerModifierDefinition::powerMultiplier>();
    }
    int maxHitpoints = 0;  // applies only up to this number of hit points
    int powerMultiplier = 0;

private:
    Result Modify(const SpellChain& chain, int total, int) const override {
        // The limit grows with the level of the first card, and an owner with exactly that many
        // hit points still qualifies.
        const int limit = SpellDefinition::GetCalculatedPower(chain.First()->Attachment()->Level(), maxHitpoints);
        if (chain.owner->Hitpoints() > limit) return Result::Unchanged(total);
        // A negative product becomes 0. A multiplier of 0 takes all power from the chain.
        return Result::Modified(std::max(Times(total, powerMultiplier), 0));
    }
};

// Applies if an opponent has a number of these tokens within the limits.
class OpponentTokenSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<OpponentTokenSpellPowerModifierDefinition>& d) {
        using D = OpponentTokenSpellPowerModifierDefinition;
        d.Base<ALeadingSpellPowerModifierDefinition>().Fields<&D::token, &D::minCount, &D::maxCount, &D::multiplier>();
    }
    const TokenDefinition* token = nullptr;  // null: any
    int minCount = 0, maxCount = 20;
    int multiplier = 1;

private:
    Result Modify(const SpellChain& chain, int total, int) const override {
        const auto hasThem = [this](const QuintaraPlayer* opponent) {
            const int count = GetService<GridService>()->GetTokenCount(GridOf(opponent), token);
            // Both limits are inclusive and a single opponent must meet them, since counts are not
            // summed over opponents. With limits of 1 and 3, a count of 3 qualifies, while 0 and 4
            // don't. A minimum of 0 accepts an opponent without tokens.
            return count >= minCount && count <= maxCount;
        };
        return MultipliedIf(HasOpponent(chain, hasThem), total, multiplier);
    }
};

// Multiplies the total once if an opponent has an active spell effect, no matter how many
// opponents have one.
class SpellBreakerSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<SpellBreakerSpellPowerModifierDefinition>& d) {
        d.Base<ALeadingSpellPowerModifierDefinition>().Fields<&SpellBreakerSpellPowerModifierDefinition::modifier>();
    }
    int modifier = 1;

private:
    Result Modify(const SpellChain& chain, int total, int) const override {
        const auto activeSpells = GetModel<ActiveSpellEffectModel>();
        const auto hasActiveSpell = [&](const auto* other) { return activeSpells->HasActiveSpellEffect(other); };
        return MultipliedIf(HasOpponent(chain, hasActiveSpell), total, modifier);
    }
};

class SpellChargeAdvantageSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<SpellChargeAdvantageSpellPowerModifierDefinition>& d) {
        d.Base<ALeadingSpellPowerModifierDefinition>()
            .Fields<&SpellChargeAdvantageSpellPowerModifierDefinition::multiplierPerChargeLevel>();
    }
    int multiplierPerChargeLevel = 2;  // applied once for each level that the owner is ahead of his opponent

private:
    Result Modify(const SpellChain& chain, int total, int) const override {
        const auto* opponent = GetService<PlayerService>()->GetOpponent(chain.owner);
        // A missing opponent is given the owner's own level, which makes the advantage 0 and
        // leaves the total unchanged.
        const int advantage = chain.owner->Level() - (opponent ? opponent->Level() : chain.owner->Level());
        if (advantage < 1) return Result::Unchanged(total);
        // Multiplies step by step so that each product wraps through Times. At level 7 against 5
        // with a multiplier of 2, a total of 10 becomes 40.
        for (int i = 0; i < advantage; ++i) total = Times(total, multiplierPerChargeLevel);
        return Result::Modified(total);
    }
};

class TokenBasedSpellPowerModifierDefinition : public ALeadingSpellPowerModifierDefinition {
public:
    static void Describe(engine::Description<TokenBasedSpellPowerModifierDefinition>& d) {
        using D = TokenBasedSpellPowerModifierDefinition;
        d.Base<ALeadingSpellPowerModifierDefinition>()
            .Fields<&D::token, &D::tokenMeta, &D::modifier, &D::multiplier, &D::isTotalSpellPowerModifier,
                    &D::isOpponentBased>();
    }
    const TokenDefinition* token = nullptr;  // null: any
    MetaInformation tokenMeta;
    int modifier = 0;                       // added for each token
    bool isTotalSpellPowerModifier = true;  // if false, `modifier` is also multiplied by the length of the chain
    int multiplier = 0;                     // adds this multiple of the power for each token
    bool isOpponentBased = false;           // whether the opponent's tokens count instead of the owner's

private:
    Result Modify(const SpellChain& chain, int total, int) const override {
        const auto* player = isOpponentBased ? GetService<PlayerService>()->GetOpponent(chain.owner) : chain.owner;
        // Without an opponent the count is 0, which leaves the total as it is.
        const int count = player ? GetService<GridService>()->GetTokenCount(GridOf(player), token, tokenMeta) : 0;
        if (count < 1) return Result::Unchanged(total);
        const int leveled = SpellDefinition::GetCalculatedPower(chain.First()->Attachment()->Level(), modifier);
        // From a total of 20, with a leveled modifier of 5 and 2 tokens, this gives 30, or 50 if
        // the length of a chain of 3 counts too.
        total = Plus(total, Times(Times(leveled, count), isTotalSpellPowerModifier ? 1 : chain.ChainLength()));
        // Works on the total that already includes the fixed part, so the order of these two lines
        // matters. Continuing from 30 with a multiplier of 1 and 2 tokens, the result is 30 + 60 =
        // 90.
        if (multiplier > 0) total = Plus(total, Times(Times(total, multiplier), count));
        return Result::Modified(total);
    }
};

}

// Lists the concrete definitions of this namespace. The two abstract bases are absent, and a new
// definition has to be added here by hand.
void RegisterSpellPowerModifiers() {
    engine::Classes::Register<CapSpellPowerModifierDefinition, DuplicateMatchSpellPowerModifierDefinition,
                              DoublePowerPerElementSpellPowerModifierDefinition,
                              EnergyLimitSpellPowerModifierDefinition, FirstStrikeSpellPowerModifierDefinition,
                              GridSpellsSpellPowerModifier>();
    engine::Classes::Register<HpAdvantageSpellPowerModifierDefinition, HpRemainingSpellPowerModifierDefinition,
                              OpponentTokenSpellPowerModifierDefinition, SpellBreakerSpellPowerModifierDefinition,
                              SpellChargeAdvantageSpellPowerModifierDefinition,
                              TokenBasedSpellPowerModifierDefinition>();
}

}
