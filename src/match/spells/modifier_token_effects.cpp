/*
 * Implements token effects that change spell power, cast time, earned experience and card waves.
 * Definitions hold the values from data, build the modifier objects and pass them to the effects.
 * An effect hands its modifier to its own token, to its owner by a signal, or to the cards beside
 * it, and takes the same pointer back in OnDetached unless this is only a cleanup. Besides that,
 * effects listen to chains, casts and experience to send the events that show when they apply. The
 * tokens that stop waves or share experience use no modifier and act on the match directly.
 */
#include <algorithm>
#include <cstdint>

#include "core/logging/log_manager.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_signals.h"
#include "match/engine/spell_chain.h"
#include "match/grid/entry_selectors.h"
#include "match/grid/grid_signals.h"
#include "match/grid/grid_waves.h"
#include "match/players/mana_definition.h"
#include "match/players/match_mana.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/spells/classes.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/token_effect_bases.h"

// Tokens that change the power and speed of spells, the experience that they earn, and the card waves.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

class SpellPowerModifierTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<SpellPowerModifierTokenEffectDefinition>& d) {
        using D = SpellPowerModifierTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>().Fields<&D::modifier, &D::elementModifier, &D::meta>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        // The effect gets the address of `meta`, so this definition has to outlive it.
        return MakeInMatch<LeveledSpellPowerModifierTokenEffect>(modifier, elementModifier, &meta);
    }

    int modifier = 0;
    int elementModifier = 0;  // added for each card of the chain
    MetaInformation meta;     // the tags that the chain's spell needs
};

// Adds a power modifier to its token. It applies to chains that contain the token.
class SpellPowerModifierTokenEffect : public ATokenEffect {
public:
    explicit SpellPowerModifierTokenEffect(ISpellPowerModifier* modifier) : modifier(modifier) {}

protected:
    // The modifier sits in the token's own list, so nothing is registered for the owner, and
    // chains without this token stay as they are.
    void OnAttached() override { Token().SpellPowerModifiers.push_back(modifier); }
    void OnDetached(bool isCleanupOnly) override {
        if (!isCleanupOnly) std::erase(Token().SpellPowerModifiers, modifier);
    }

private:
    ISpellPowerModifier* const modifier;
};

class PercentualSpellPowerModifierTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<PercentualSpellPowerModifierTokenEffectDefinition>& d) {
        using D = PercentualSpellPowerModifierTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>().Fields<&D::multiplier, &D::divisor, &D::cap, &D::meta>();
    }
    // The level is read once, when the effect is made, and has to be set before the modifier is
    // used. A later change of the token's level isn't passed on here.
    ITokenEffect* GetEffect(const TokenEntryAttachment& token) const override {
        auto* modifier = MakeInMatch<MultiplierSpellPowerModifier>(multiplier, divisor, cap, &meta);
        modifier->SetTokenLevel(token.Level());
        return MakeInMatch<SpellPowerModifierTokenEffect>(modifier);
    }

    int multiplier = 0;
    int divisor = 1;
    int cap = -1;
    MetaInformation meta;
};

class BonusManaCardsTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<BonusManaCardsTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&BonusManaCardsTokenEffectDefinition::bonusManaCards>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        // The bonus is an ordinary power modifier, so the general effect for a token's own
        // modifiers is enough to carry it.
        return MakeInMatch<SpellPowerModifierTokenEffect>(MakeInMatch<BonusManaSpellPowerModifier>(bonusManaCards));
    }

    int bonusManaCards = 0;  // as how many cards the token counts
};

class ChiSpellpowerModifier : public DefaultSpellPowerModifier {
public:
    // Raises the divisor to at least 1, because the definition's default of 0 would make the
    // division fail.
    ChiSpellpowerModifier(int multiplier, int divisor) : multiplier(multiplier), divisor(std::max(divisor, 1)) {}
    // Multiplies before it divides, so that less is lost by rounding: a total of 5 with 3 and 2
    // gives 15 / 2 = 7, while dividing first would give 2 * 3 = 6.
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain&, int total, int) const override {
        // May overflow, but wraps in the same way on every device.
        const auto product = static_cast<int>(std::int64_t{total} * multiplier);
        return SpellPowerModificationResult::Modified(product / divisor);
    }

private:
    const int multiplier, divisor;
};

// The token is destroyed when its owner is damaged.
class ChiTokenEffect : public SpellPowerModifierTokenEffect {
public:
    using SpellPowerModifierTokenEffect::SpellPowerModifierTokenEffect;

protected:
    void OnAttached() override {
        // Adds the modifier to the token. Without this call the token could still be destroyed by
        // damage but would give no power.
        SpellPowerModifierTokenEffect::OnAttached();
        Listen<PlayerReceivedDamageSignal>([this](const DamageResult& damage) {
            // A hit with no applied damage leaves the token in place.
            if (damage.target == Owner() && damage.appliedDamage > 0) DestroyToken();
        });
    }
};

class ChiTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<ChiTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&ChiTokenEffectDefinition::multiplier, &ChiTokenEffectDefinition::divisor>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<ChiTokenEffect>(MakeInMatch<ChiSpellpowerModifier>(multiplier, divisor));
    }

    // With the default of 0 the total power of the chain becomes 0, so data should set it.
    int multiplier = 0;
    int divisor = 0;
};

// Changes the power of all spells of its owner, or of those with certain tags.
class PassiveSpellPowerModifierTokenEffect : public ATokenEffect {
public:
    // The filter only decides which spells cause events. Whether a spell's power changes is up to
    // the modifier, so a modifier with tags needs the same tags here, or events and power would
    // not match.
    explicit PassiveSpellPowerModifierTokenEffect(ISpellPowerModifier* modifier,
                                                  const MetaInformation& spellFilter = {})
        : modifier(modifier),
          spellFilter(spellFilter) {}

protected:
    void OnAttached() override {
        GetSignal<AddSpellPowerModifierSignal>().Dispatch(Owner(), modifier);
        Listen<SpellChainLockedInSignal>([this](const SpellChain& chain) {
            // The spell card is expected at the start of the chain. If another card lies there,
            // the cast gives null and no event is sent. This is read before the owner is compared,
            // so chains of other players must have a first card, too.
            const auto* card = chain.First()->Attachment()->As<SpellEntryAttachment>();
            if (chain.owner == Owner() && card && card->Spell()->HasMeta(spellFilter)) {
                FireEvent(ETokenEvents::EffectApplied);
            }
        });
        // A lasting spell keeps the token's effect visible from the moment it is set until it is
        // canceled or times out, whichever comes first.
        Follow<ActiveSpellEffectSetSignal>(ETokenEvents::EffectStarted);
        Follow<ActiveSpellEffectCanceledSignal>(ETokenEvents::EffectFinished);
        Follow<ActiveSpellEffectTimedOutSignal>(ETokenEvents::EffectFinished);
    }
    void OnDetached(bool isCleanupOnly) override {
        if (!isCleanupOnly) GetSignal<RemoveSpellPowerModifierSignal>().Dispatch(Owner(), modifier);
    }

private:
    template<class ActiveSpellSignal> void Follow(ETokenEvents event) {
        // `event` is captured by value, because the handler runs long after Follow has returned.
        Listen<ActiveSpellSignal>([this, event](const ActiveSpell& activeSpell) {
            const SpellCastVO& cast = activeSpell.SpellData();
            if (cast.caster == Owner() && cast.Spell()->HasMeta(spellFilter)) FireEvent(event);
        });
    }

    ISpellPowerModifier* const modifier;
    // A copy, because the constructor's default argument is a temporary that is gone after the
    // call.
    const MetaInformation spellFilter;
};

class DivideSpellPowerTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<DivideSpellPowerTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&DivideSpellPowerTokenEffectDefinition::divisor>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<PassiveSpellPowerModifierTokenEffect>(MakeInMatch<DivideSpellPowerModifier>(divisor));
    }

    int divisor = 2;
};

class EnhancedSpellPowerModificationTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<EnhancedSpellPowerModificationTokenEffectDefinition>& d) {
        using D = EnhancedSpellPowerModificationTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>().Fields<&D::multiplier, &D::divisor, &D::modifier, &D::meta>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment& token) const override {
        // Only the part added for each card grows with the token's level; multiplier and divisor
        // are the same at all levels. The level is read once, when the effect is made.
        const int leveled = SpellDefinition::GetCalculatedPower(token.Level(), modifier);
        // The tags are passed twice: by address to the modifier, which changes the power, and by
        // reference to the effect, which copies them for its events.
        return MakeInMatch<PassiveSpellPowerModifierTokenEffect>(
            MakeInMatch<EnhancedSpellPowerModifier>(
                EnhancedSpellPowerModifier::Settings{multiplier, divisor, leveled, &meta}),
            meta);
    }

    int multiplier = 1;
    int divisor = 1;
    int modifier = 0;  // added for each card of the chain
    MetaInformation meta;
};

// Changes the cast time of all spells of its owner, or, if the token is consumable, of the cast that consumes it.
class CastSpeedModifierTokenEffect : public ATokenEffect {
public:
    // The effect works in two ways, chosen by whether the token is consumable. If not, the
    // modifier is registered for the owner as long as the token is attached. If it is, the
    // modifier is applied once, to the cast that consumes the token.
    CastSpeedModifierTokenEffect(int tickModifier, bool resetTimerOnCast)
        : castSpeedModifier(tickModifier),
          resetTimerOnCast(resetTimerOnCast) {}

protected:
    void OnAttached() override {
        Listen<AddSpellToCastQeueSignal>([this](const SpellCastVO& cast) {
            if (cast.caster != Owner()) return;
            const ManaDefinition* manaType = Token().ManaType();
            // A token without a mana type is never reset here. Mana types are compared by value
            // and not by address.
            if (resetTimerOnCast && manaType && *cast.Spell()->manaType == *manaType) Token().ResetTimer();
            FireEvent(ETokenEvents::EffectApplied);
        });
        Follow<SpellCastStartedSignal>(ETokenEvents::EffectStarted);
        Follow<SpellCastFinishedSignal>(ETokenEvents::EffectFinished);
        // A consumable token must not register as well, or its modifier would count for casts that
        // don't consume it.
        if (!Token().IsConsumable()) GetSignal<AddCastSpeedModifierSignal>().Dispatch(Owner(), &castSpeedModifier);
        // A cast that is already running sent its start signal before this effect listened, so the
        // event is made up for here. Its finish is then reported as usual.
        if (GetModel<MatchCastModel>()->IsCastingSpell(Owner())) FireEvent(ETokenEvents::EffectStarted);
    }
    void OnTokenConsumed(SpellCastVO& cast) override {
        if (Token().IsConsumable()) {
            // Changes the duration in the cast itself, so other casts keep theirs.
            cast.castDurationTicks = castSpeedModifier.Modify(cast.caster, cast.castDurationTicks);
        }
        ATokenEffect::OnTokenConsumed(cast);
    }
    void OnDetached(bool isCleanupOnly) override {
        // Mirrors the condition in OnAttached: a consumable token has registered nothing that
        // could be removed.
        if (isCleanupOnly || Token().IsConsumable()) return;
        GetSignal<RemoveCastSpeedModifierSignal>().Dispatch(Owner(), &castSpeedModifier);
    }

private:
    template<class CastSignal> void Follow(ETokenEvents event) {
        Listen<CastSignal>([this, event](const SpellCastVO& cast) {
            if (cast.caster == Owner()) FireEvent(event);
        });
    }

    // Its address is what the signals add and remove, so it has to stay a member of this effect.
    const CastSpeedModifier castSpeedModifier;
    const bool resetTimerOnCast;  // only for spells of the token's mana type
};

class ModifyCastTimeTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<ModifyCastTimeTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&ModifyCastTimeTokenEffectDefinition::tickModifier,
                    &ModifyCastTimeTokenEffectDefinition::doResetTokenTimerOnCast>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<CastSpeedModifierTokenEffect>(tickModifier, doResetTokenTimerOnCast);
    }

    int tickModifier = 0;
    bool doResetTokenTimerOnCast = false;
};

class ChargeBarModifierTokenEffect : public ATokenEffect {
public:
    explicit ChargeBarModifierTokenEffect(int modifier) : chargeBarModifier(modifier) {}

protected:
    void OnAttached() override {
        Listen<PlayerReceivedXpSignal>([this](const PlayerXpVO& xp) { OnManaEarned(xp.player); });
        // A cast that brings no mana is reported in the same way as earned experience.
        Listen<NoManaForSpellCastSignal>([this](const QuintaraPlayer* player) { OnManaEarned(player); });
        // Registered for the owner and not for the token, so it counts as long as the token is
        // attached.
        if (!Token().IsConsumable()) GetSignal<AddChargeBarModifierSignal>().Dispatch(Owner(), &chargeBarModifier);
    }
    void OnTokenConsumed(SpellCastVO& cast) override {
        if (Token().IsConsumable()) core::Logger<"TokenEffects">().LogError("NOT IMPLEMENTED");
        ATokenEffect::OnTokenConsumed(cast);
    }
    void OnDetached(bool isCleanupOnly) override {
        if (isCleanupOnly || Token().IsConsumable()) return;
        GetSignal<RemoveChargeBarModifierSignal>().Dispatch(Owner(), &chargeBarModifier);
    }

private:
    // Only sends the event; the change itself is made by the registered modifier. At the highest
    // level nothing more can be gained, so the token stays quiet.
    void OnManaEarned(const QuintaraPlayer* player) {
        if (player == Owner() && !Owner()->HasMaxLevel()) FireEvent(ETokenEvents::EffectApplied);
    }

    const ChargeBarModifier chargeBarModifier;
};

class ModifyChargeBarTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<ModifyChargeBarTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&ModifyChargeBarTokenEffectDefinition::modifier>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<ChargeBarModifierTokenEffect>(modifier);
    }

    int modifier = 0;
};

struct LinkChargeBarTokenEffectDefinition
    : TokenEffectDefinitionOf<LinkChargeBarTokenEffectDefinition, class LinkChargeBarTokenEffect> {};

// When its owner gains experience, his opponents gain the same.
class LinkChargeBarTokenEffect : public ATokenEffect {
protected:
    void OnAttached() override {
        Listen<PlayerReceivedXpSignal>([this](const PlayerXpVO& xp) {
            // Suppose both players have such a token and the owner earns 10: the opponent gets 10,
            // his token gives 10 back, and this check stops the exchange there.
            if (xp.player != Owner() || isTokenEffectLocked) return;
            isTokenEffectLocked = true;  // prevents an endless loop when the opponent has such a token, too
            bool hasGiven = false;
            for (QuintaraPlayer* opponent : GetService<PlayerService>()->GetOpponents(Owner())) {
                if (opponent->HasMaxLevel()) continue;
                // The event depends on the result and not on the attempt, so an opponent who gains
                // nothing doesn't count. However many opponents gain, one event is sent.
                if (GetService<MatchManaService>()->ModifyMana(opponent, xp.earnedXpAmount) > 0) hasGiven = true;
            }
            if (hasGiven) FireEvent(ETokenEvents::EffectApplied);
            isTokenEffectLocked = false;
        });
    }

private:
    bool isTokenEffectLocked = false;
};

// Changes the number of cards in its owner's waves.
class WaveCardCountModifierTokenEffect : public ATokenEffect {
public:
    explicit WaveCardCountModifierTokenEffect(const IPlayerModifier* modifier) : modifier(modifier) {}

protected:
    // The modifier is registered for the owner alone, so the waves of other players keep their
    // size.
    void OnAttached() override { GetSignal<AddWaveCardCountModifierSignal>().Dispatch(Owner(), modifier); }
    void OnDetached(bool isCleanupOnly) override {
        if (!isCleanupOnly) GetSignal<RemoveWaveCardCountModifierSignal>().Dispatch(Owner(), modifier);
    }

private:
    const IPlayerModifier* const modifier;
};

class WaveCardCountModifierTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<WaveCardCountModifierTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&WaveCardCountModifierTokenEffectDefinition::minimum,
                    &WaveCardCountModifierTokenEffectDefinition::maximum>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<WaveCardCountModifierTokenEffect>(MakeInMatch<ClampEffectModifier>(minimum, maximum));
    }

    // Either limit may be left unset; both are passed on to the modifier as they are.
    std::optional<int> minimum, maximum;  // cards of a wave
};

struct StopSpawnTokenEffectDefinition
    : TokenEffectDefinitionOf<StopSpawnTokenEffectDefinition, class WaveSpawnStopTokenEffect> {};

// Its owner gets no card waves, because the next one is delayed by a turn in each turn.
class WaveSpawnStopTokenEffect : public ATokenEffect {
protected:
    void OnAttached() override {
        Listen<TurnUpdatedSignal>([this] { DelayWave(); });
        FireEvent(ETokenEvents::EffectStarted);
        // Covers the turn in which the token appears, because the signal for this turn may have
        // been sent already.
        DelayWave();
    }

private:
    // Adds a turn only when no delay is left, so that delays don't pile up. A delay of 0 becomes
    // 1; once it has run down to 0, the next turn makes it 1 again. A delay of 2 from another
    // cause stays 2.
    void DelayWave() {
        GridWavePlayerData& waves = GetModel<GridWaveModel>()->GetPlayerData(Owner());
        if (waves.spawnDelay == 0) waves.ModifyNextSpawnTurn(EWaveTurnUpdateReasons::Effect, 1, Token());
    }
};

// Adds a modifier to the cards beside its token, if they have a certain mana type.
class EntryModifierTokenEffect : public ATokenEffect {
public:
    EntryModifierTokenEffect(AGridEntryModifier* modifier, const ManaDefinition* manaType)
        : modifier(modifier),
          isAffected(EntryFilters::ManaType(manaType)) {}

protected:
    // Cards beside the token change as the grid moves, so the set is worked out again after each
    // grid update, and once at the start for the cards that are already there.
    void OnAttached() override {
        Listen<UpdateGridsSignal>([this] { UpdateEntries(); });
        UpdateEntries();
    }
    void OnDetached(bool isCleanupOnly) override {
        // An empty list means that no card is affected any more, so the modifier is removed from
        // all cards that still have it.
        if (!isCleanupOnly) SetModifiedEntries({});
    }

private:
    void UpdateEntries() {
        // Off the grid there are no neighbours to look for, so the cards noted last keep the
        // modifier until the next update or until the token is detached.
        if (!Token().Entry()->IsOnGrid()) return;
        std::vector<GridEntry*> entries;
        ForEachNeighbour(Token(), [&](GridEntry& entry) {
            if (isAffected(entry)) entries.push_back(&entry);
        });
        SetModifiedEntries(entries);
    }

    // Makes `entries` the new set of modified cards. If A and B had the modifier and the list is
    // now B and C, C gets it, B keeps it, and A loses it, because it is in the old set but not in
    // the new one.
    void SetModifiedEntries(const std::vector<GridEntry*>& entries) {
        // Does nothing if the card already has it.
        for (GridEntry* entry : entries) entry->Attachment()->ModifierMap.AddModifier(modifier);
        // Stores the new set and loops over the old one in a single step, so `modifiedEntries` is
        // already up to date when the modifier is removed.
        for (GridEntry* entry : std::exchange(modifiedEntries, entries)) {
            const bool isLeft = std::ranges::find(entries, entry) == entries.end();
            if (isLeft) entry->Attachment()->ModifierMap.RemoveModifier(modifier);
        }
    }

    AGridEntryModifier* const modifier;
    const GridEntryFilter isAffected;
    // the cards that got the modifier in the last update
    std::vector<GridEntry*> modifiedEntries;
};

class BuffManaTypeTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<BuffManaTypeTokenEffectDefinition>& d) {
        using D = BuffManaTypeTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>()
            .Fields<&D::modifierId, &D::buffedManaType, &D::buffMultiplier, &D::modifierVisualizer>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        // Each token gets a modifier object of its own, so that removing one token's modifier
        // takes away just that object, even if two tokens use the same id.
        auto* modifier =
            MakeInMatch<SpellPowerModifierGridEntryModifier>(modifierId, modifierVisualizer, buffMultiplier);
        return MakeInMatch<EntryModifierTokenEffect>(modifier, buffedManaType);
    }

    int modifierId = 0;  // modifiers with the same id share a badge
    const ManaDefinition* buffedManaType = nullptr;
    int buffMultiplier = 1;
    app::AssetReference modifierVisualizer;
};

class DisableManaTypeTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<DisableManaTypeTokenEffectDefinition>& d) {
        using D = DisableManaTypeTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>().Fields<&D::modifierId, &D::disabledManaType, &D::modifierVisualizer>();
    }
    // Shares its effect class with the buff above; what happens to the cards depends only on the
    // modifier that is passed in.
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<EntryModifierTokenEffect>(
            MakeInMatch<DisableGridEntryModifier>(modifierId, modifierVisualizer), disabledManaType);
    }

    int modifierId = 0;
    const ManaDefinition* disabledManaType = nullptr;
    app::AssetReference modifierVisualizer;
};

}

// A definition that is missing from these lists can't be named in data, because the classes are
// hidden in the unnamed namespace above.
void RegisterModifierTokenEffects() {
    engine::Classes::Register<SpellPowerModifierTokenEffectDefinition,
                              PercentualSpellPowerModifierTokenEffectDefinition, BonusManaCardsTokenEffectDefinition,
                              ChiTokenEffectDefinition, DivideSpellPowerTokenEffectDefinition,
                              EnhancedSpellPowerModificationTokenEffectDefinition>();
    engine::Classes::Register<ModifyCastTimeTokenEffectDefinition, ModifyChargeBarTokenEffectDefinition,
                              LinkChargeBarTokenEffectDefinition, WaveCardCountModifierTokenEffectDefinition,
                              StopSpawnTokenEffectDefinition, BuffManaTypeTokenEffectDefinition,
                              DisableManaTypeTokenEffectDefinition>();
}

}
