/*
 * Implements token effects that raise or destroy nearby cards, leave a follow-up token, or stop
 * and restart token lifetimes. A definition holds the values set in data and makes the effect that
 * works with them. The effects mostly subscribe to signals in OnAttached and act in the handlers;
 * the aura waits until its token is consumed, and the search for twins runs on ticks. Where a
 * handler destroys its own token, it first takes from it what later steps need.
 */
#include "match/effects/effect_components.h"
#include "match/engine/match_clock_services.h"
#include "match/grid/entry_selectors.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_signals.h"
#include "match/spells/classes.h"
#include "match/spells/spell_cast.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_effect_bases.h"

// Tokens that change the cards around them, or the lifetimes of tokens.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// The base class gets both this type and its effect class, so the effect is declared in place here
// and defined further down. An effect made this way reads the fields through `settings`.
struct LightCrystalTokenEffectDefinition
    : TokenEffectDefinitionOf<LightCrystalTokenEffectDefinition, class LightCrystalTokenEffect> {
    static void Describe(engine::Description<LightCrystalTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&LightCrystalTokenEffectDefinition::levelCap,
                    &LightCrystalTokenEffectDefinition::damageBreakChance>();
    }

    int levelCap = 0;           // for a crystal of level 1
    int damageBreakChance = 0;  // in percent, rolled for each damage
};

// When a spell card on its owner's grid gains a level, the spell cards beside the crystal gain one, too.
class LightCrystalTokenEffect : public ConfiguredTokenEffect<LightCrystalTokenEffectDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        Listen<PlayerReceivedDamageSignal>([this](const DamageResult& damage) {
            // Returns before the roll, so damage to other players, or hits with no received
            // damage, use up no random number of the owner's randomizer.
            if (damage.target != Owner() || damage.receivedDamage < 1) return;
            const int roll = GetModel<MatchRandomizeModel>()->GetRandomizer(Owner()).Range(0, 100);
            // The roll starts at 0 and must be below the chance, so a chance of 0 never breaks the
            // crystal.
            if (roll < settings.damageBreakChance) DestroyToken();
        });
        Listen<GridEntryLevelChangedSignal>([this](const GridEntry* entry, int oldLevel, int newLevel) {
            const bool isOwnSpell =
                entry->Grid()->Owner() == Owner() && entry->Attachment()->Type() == EAttachmentTypes::Spell;
            if (newLevel > oldLevel && isOwnSpell && !isTokenEffectProcessing) RaiseNeighbours(*entry);
        });
    }

private:
    // Raises the spell cards beside the crystal by one level, except the card whose change started
    // this and cards at the cap. Crystals can set each other off through the signal, but this
    // ends, because levels only rise here and each crystal stops at its cap.
    void RaiseNeighbours(const GridEntry& changedEntry) {
        // Ignores the level changes that it causes itself; other crystals react to them.
        isTokenEffectProcessing = true;
        // The cap grows with the crystal: with a levelCap of 3, a crystal of level 2 gets 3 + 2 -
        // 1 = 4, so it still raises a card from 3 to 4 but leaves one of level 4 alone.
        const int cap = settings.levelCap + Token().Level() - 1;
        bool hasRaised = false;
        ForEachNeighbour(Token(), [&](GridEntry& entry) {
            auto* card = entry.Attachment()->As<SpellEntryAttachment>();
            if (!card || &entry == &changedEntry || card->Level() >= cap) return;
            // Read before SetLevel, because the signal has to carry the old level as well as the
            // new one.
            const int level = card->Level();
            card->SetLevel(level + 1);
            GetSignal<GridEntryLevelChangedSignal>().Dispatch(&entry, level, level + 1);
            hasRaised = true;
        });
        // One event for the whole run, however many cards were raised, and none if all were
        // skipped.
        if (hasRaised) FireEvent(ETokenEvents::EffectApplied);
        isTokenEffectProcessing = false;
    }

    bool isTokenEffectProcessing = false;
};

// When a cast has consumed this token and is finished, another token appears.
class EarthLightAuraTokenEffect : public LeveledSpellPowerModifierTokenEffect {
public:
    // The base class gets 0 as its plain modifier, so the bonus comes from `elementModifier`
    // alone.
    EarthLightAuraTokenEffect(int elementModifier, const TokenDefinition* consumedTokenDefinition)
        : LeveledSpellPowerModifierTokenEffect(0, elementModifier),
          consumedTokenDefinition(consumedTokenDefinition) {}

protected:
    // Remembers the cast and the token's level, so that OnCastFinished doesn't have to ask the
    // token, which is used up by then. The listener is added directly and not with Listen, so this
    // class has to remove it itself.
    void OnTokenConsumed(SpellCastVO& cast) override {
        if (consumedTokenDefinition) {
            consumingCast = &cast;
            tokenLevel = Token().Level();
            GetSignal<SpellCastFinishedSignal>().AddListener(
                engine::Bind<&EarthLightAuraTokenEffect::OnCastFinished>(this));
        }
        ATokenEffect::OnTokenConsumed(cast);
    }

private:
    void OnCastFinished(SpellCastVO& cast) {
        // The signal reports the casts of all players. The cast is recognized by its address, so
        // it must be the same object from consumption to finish.
        if (&cast != consumingCast) return;
        // Removed before the spawn, so that one consumed token leaves at most one follow-up.
        GetSignal<SpellCastFinishedSignal>().RemoveListener(
            engine::Bind<&EarthLightAuraTokenEffect::OnCastFinished>(this));
        // The follow-up belongs to the caster and inherits the level: a consumed token of level 3
        // leaves one of level 3.
        SpawnToken(cast.caster, {consumedTokenDefinition, cast.caster, cast.caster, tokenLevel, ESpawnSources::Cast});
    }

    const TokenDefinition* const consumedTokenDefinition;
    const SpellCastVO* consumingCast = nullptr;
    int tokenLevel = 0;
};

class EarthLightAuraTokenDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<EarthLightAuraTokenDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&EarthLightAuraTokenDefinition::elementModifier,
                    &EarthLightAuraTokenDefinition::followupTokenDefinition>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<EarthLightAuraTokenEffect>(elementModifier, followupTokenDefinition);
    }

    int elementModifier = 0;
    // null: no token follows
    const TokenDefinition* followupTokenDefinition = nullptr;
};

struct IceTokenDefinition : TokenEffectDefinitionOf<IceTokenDefinition, class IceTokenEffect> {
    static void Describe(engine::Description<IceTokenDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&IceTokenDefinition::clearEffectDelay, &IceTokenDefinition::clearBoardDamage>();
    }

    int clearEffectDelay = 1;  // in ticks
    int clearBoardDamage = 0;
};

// When the blocked grid of its owner is cleared, the token is destroyed and damages him.
class IceTokenEffect : public ConfiguredTokenEffect<IceTokenDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        Listen<BlockedGridClearedSignal>([this](const BlockedGridClearVO& clear) {
            if (clear.player != Owner()) return;
            FireEvent(ETokenEvents::EffectApplied);
            // The damage is worked out while the token is still in place and then passed on by
            // value, so the delayed hit doesn't depend on the destroyed token.
            const DealDamageVO damage = TokenDamage(Token(), Owner(), Leveled(settings.clearBoardDamage));
            DestroyToken();
            DealLater(damage, settings.clearEffectDelay);
        });
    }
};

// Destroys the cards that its selector finds around the token, now and after each change of the grids.
class EntryDestroyerTokenEffect : public ATokenEffect {
public:
    explicit EntryDestroyerTokenEffect(GridEntrySelector entrySelector) : entrySelector(std::move(entrySelector)) {}

protected:
    void OnAttached() override {
        Listen<UpdateGridsSignal>([this] { DestroyEntries(); });
        // Without this first run, cards that already lie around a new token would stay until the
        // next grid update.
        DestroyEntries();
    }

private:
    // Collects all targets before it destroys the first one, so that the selector searches a grid
    // that this loop hasn't changed yet. The destruction is credited to the token's creator, who
    // need not own the grid.
    void DestroyEntries() {
        const GridEntry& own = *Token().Entry();
        const GridEntryDestroyEventVO destruction{EDestructionSources::Effect, Token().Creator(), Token().ManaType()};
        std::vector<GridEntry*> entries;
        entrySelector(*own.Grid(), own.Coordinates(), entries);
        for (GridEntry* entry : entries) GetSignal<DestroyGridEntrySignal>().Dispatch(entry, destruction);
    }

    const GridEntrySelector entrySelector;
};

class EntryDestroyerTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<EntryDestroyerTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&EntryDestroyerTokenEffectDefinition::entrySelector>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<EntryDestroyerTokenEffect>(entrySelector->CreateSelector());
    }

    // Must be set in the data, because GetEffect uses it without a check.
    const GridEntrySelectorDefinition* entrySelector = nullptr;
};

struct WaterTokenEffectDefinition : TokenEffectDefinitionOf<WaterTokenEffectDefinition, class WaterTokenEffect> {};

// Its lifetime only counts down while it lies in the lowest row.
class WaterTokenEffect : public ATokenEffect {
protected:
    void OnAttached() override {
        Listen<UpdateGridsSignal>([this] { UpdateTimer(); });
        UpdateTimer();
    }

private:
    // Runs on each grid update, even if the row is still the same, so enabling or disabling twice
    // in a row must do no harm.
    void UpdateTimer() {
        if (Token().Entry()->Coordinates().y == 0)
            Token().EnableUpdate(*this);
        else
            Token().DisableUpdate(*this);
    }
};

// Its lifetime stops while a token of the same kind lies beside it. This is checked `ticks` times during its lifetime.
class ResetTimerAdjacentDuplicateTokenEffect : public TickingTokenEffect {
public:
    using TickingTokenEffect::TickingTokenEffect;

protected:
    // Acts only when the answer changes. No twin, then a twin: EffectStarted, and the lifetime
    // stops and is reset. Twin again: nothing. Twin gone: EffectFinished, and the lifetime runs on
    // from its full length.
    void Tick() override {
        const bool hasTwin = CountAdjacentTwins(Token()) > 0;
        if (std::exchange(isActive, hasTwin) == hasTwin) return;
        FireEvent(hasTwin ? ETokenEvents::EffectStarted : ETokenEvents::EffectFinished);
        if (!hasTwin) return Token().EnableUpdate(*this);
        Token().DisableUpdate(*this);
        // A timer that hasn't counted down yet is left alone: with 60 of 100 ticks left it is
        // reset, with 100 of 100 it isn't.
        if (Token().RemainingLifeTimeTicks < Token().TotalLifeTimeTicks()) Token().ResetTimer();
    }

private:
    bool isActive = false;
};

class ResetTimerAdjacentDuplicateTokenDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<ResetTimerAdjacentDuplicateTokenDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&ResetTimerAdjacentDuplicateTokenDefinition::ticks>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<ResetTimerAdjacentDuplicateTokenEffect>(ticks);
    }

    int ticks = 1;  // the number of checks in its lifetime
};

struct ResetTimerOnTokenSpawnTokenDefinition
    : TokenEffectDefinitionOf<ResetTimerOnTokenSpawnTokenDefinition, class ResetTimerOnTokenSpawnTokenEffect> {
    static void Describe(engine::Description<ResetTimerOnTokenSpawnTokenDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&ResetTimerOnTokenSpawnTokenDefinition::resetToken>();
    }

    const TokenDefinition* resetToken = nullptr;  // null: any token
};

class ResetTimerOnTokenSpawnTokenEffect : public ConfiguredTokenEffect<ResetTimerOnTokenSpawnTokenDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        // The player is ignored, so spawns on other players' grids count, too.
        Listen<GridEntrySpawnedSignal>([this](QuintaraPlayer*, const GridEntry* entry) {
            const auto* token = entry->Attachment()->As<TokenEntryAttachment>();
            // Compares the definitions themselves and not their addresses. Cards that aren't
            // tokens give null and are skipped.
            if (token && (!settings.resetToken || *token->Definition() == *settings.resetToken)) Token().ResetTimer();
        });
    }
};

}

// The definitions lie in the unnamed namespace above, so a new one has to be added to this list
// before data can name it.
void RegisterGridTokenEffects() {
    engine::Classes::Register<LightCrystalTokenEffectDefinition, EarthLightAuraTokenDefinition, IceTokenDefinition,
                              EntryDestroyerTokenEffectDefinition, WaterTokenEffectDefinition,
                              ResetTimerAdjacentDuplicateTokenDefinition, ResetTimerOnTokenSpawnTokenDefinition>();
}

}
