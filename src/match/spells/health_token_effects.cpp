/*
 * Implements token effects that damage, heal or protect a player, or strengthen his spells.
 * Definitions hold the values from data, and the effects react in OnAttached to signals for
 * damage, heals, hit points and grid updates, or to ticks. Two abstract bases carry shared
 * behaviour: one acts when a token times out, the other keeps the owner alive while the token
 * exists. Effects that register something for their owner, such as immortality or a modifier, take
 * it back in OnDetached. Several handlers guard themselves with a flag, because their own action
 * sends the signal that they listen to, or because they may act only once.
 */
#include "core/messaging/global_context.h"
#include "match/effects/heal.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_signals.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_signals.h"
#include "match/spells/classes.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_effect_bases.h"

// Tokens that damage, protect or heal the player on whose grid they lie.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

namespace {

// Takes effect when the lifetime of its token is over, but not if the token is destroyed earlier.
class ATimeOutTokenEffect : public ATokenEffect {
protected:
    virtual void OnTimeOut() = 0;  // the entry is still in its cell

    // Listens to the token's own entry and filters its events by the source of the destruction. A
    // token that a bomb destroys goes with the source Effect, so its timeout effect stays out.
    void OnAttached() override {
        ListenTo(Token().Entry()->EventSignal, [this](const GridEntryEvent& event) {
            const auto* destruction = std::get_if<GridEntryDestroyEventVO>(&event);
            if (!destruction || destruction->source != EDestructionSources::Timeout) return;
            OnTimeOut();
            FireEvent(ETokenEvents::EffectApplied);
        });
    }
};

struct BombTokenEffectDefinition : TokenEffectDefinitionOf<BombTokenEffectDefinition, class BombTokenEffect> {
    static void Describe(engine::Description<BombTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&BombTokenEffectDefinition::damagePerElement>();
    }

    // dealt once for each card that the bomb destroys
    int damagePerElement = 0;
};

class BombTokenEffect : public ConfiguredTokenEffect<BombTokenEffectDefinition, ATimeOutTokenEffect> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    // Destroys the neighbours one by one and deals the damage after each. If the leveled damage is
    // 20 and one of five neighbours is about to time out, four cards go and the damage is 4 * 20 =
    // 80, in four separate hits.
    void OnTimeOut() override {
        const TokenEntryAttachment& bomb = Token();
        const DealDamageVO damage = TokenDamage(bomb, bomb.Creator(), Leveled(settings.damagePerElement));
        const GridEntryDestroyEventVO destruction{EDestructionSources::Effect, bomb.Creator(), bomb.ManaType()};
        ForEachNeighbour(bomb, [&](GridEntry& neighbour) {
            const auto* token = neighbour.Attachment()->As<TokenEntryAttachment>();
            // A token with less than 2 ticks left is spared, because it times out by itself right
            // away. Destroyed here, it would lose its own timeout effect, so two bombs that run
            // out together both go off.
            const bool isTimingOut = token && token->HasLifeTime() && token->RemainingLifeTimeTicks < 2;
            if (isTimingOut) return;
            GetSignal<DestroyGridEntrySignal>().Dispatch(&neighbour, destruction);
            Deal(damage);
        });
    }
};

struct DamageOnDestroyTokenEffectDefinition
    : TokenEffectDefinitionOf<DamageOnDestroyTokenEffectDefinition, class DamageOnDestroyTokenEffect> {
    static void Describe(engine::Description<DamageOnDestroyTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&DamageOnDestroyTokenEffectDefinition::damage>();
    }

    int damage = 0;
};

class DamageOnDestroyTokenEffect
    : public ConfiguredTokenEffect<DamageOnDestroyTokenEffectDefinition, ATimeOutTokenEffect> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    // Names the token's creator as the dealer, while traps and on-hit tokens name the owner of the
    // grid.
    void OnTimeOut() override { Deal(TokenDamage(Token(), Token().Creator(), Leveled(settings.damage))); }
};

class DotTokenEffect : public TickingTokenEffect {
public:
    DotTokenEffect(int tickCount, int damagePerTick) : TickingTokenEffect(tickCount), damagePerTick(damagePerTick) {}

protected:
    // Each tick is a separate hit of the same size: 5 ticks with a leveled damage of 10 add up to
    // 50 if the token lives to its end.
    void Tick() override { Deal(TokenDamage(Token(), Token().Creator(), Leveled(damagePerTick))); }

private:
    const int damagePerTick;
};

class DotTokenEffectDefinition : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<DotTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&DotTokenEffectDefinition::damageTickCount, &DotTokenEffectDefinition::damagePerTick>();
    }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        return MakeInMatch<DotTokenEffect>(damageTickCount, damagePerTick);
    }

    int damageTickCount = 0;
    int damagePerTick = 0;
};

struct OnHitDamageTokenEffectDefinition
    : TokenEffectDefinitionOf<OnHitDamageTokenEffectDefinition, class OnHitDamageTokenEffect> {
    static void Describe(engine::Description<OnHitDamageTokenEffectDefinition>& d) {
        using D = OnHitDamageTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>()
            .Fields<&D::damage, &D::chance, &D::resetTokenTimerOnHit, &D::resetsTokenTimerOnTokenDamage,
                    &D::acceptOpponentDamageOnly>();
    }

    int damage = 0;
    int chance = 100;  // in percent; 100 fails once in 101 times, 101 never
    // after each accepted hit, even if the roll fails
    bool resetTokenTimerOnHit = false;
    // only after a successful roll
    bool resetsTokenTimerOnTokenDamage = false;
    bool acceptOpponentDamageOnly = false;  // if false, the damage of this token triggers it again
};

// Whenever its owner is damaged, damages him again a moment later.
class OnHitDamageTokenEffect : public ConfiguredTokenEffect<OnHitDamageTokenEffectDefinition> {
public:
    // In ticks. A hit at tick 100 is answered at tick 105, and if own damage is accepted, that
    // answer can bring another one at tick 110.
    static constexpr int DamageDelay = 5;

    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        Listen<PlayerReceivedDamageSignal>([this](const DamageResult& damage) {
            // The answer names the owner as dealer and hits him, so it counts as own damage. This
            // is how `acceptOpponentDamageOnly` keeps the token from setting itself off.
            const bool isOwnDamage = damage.damageDealer == damage.target;
            if (damage.target != Owner() || (isOwnDamage && settings.acceptOpponentDamageOnly)) return;
            if (GetModel<MatchRandomizeModel>()->GetRandomizer(Owner()).Range(0, 101) < settings.chance) {
                DealLater(TokenDamage(Token(), Owner(), Leveled(settings.damage)), DamageDelay);
                FireEvent(ETokenEvents::EffectApplied);
                if (settings.resetsTokenTimerOnTokenDamage) Token().ResetTimer();
            }
            if (settings.resetTokenTimerOnHit) Token().ResetTimer();
        });
    }
};

struct TrapTokenEffectDefinition : TokenEffectDefinitionOf<TrapTokenEffectDefinition, class TrapTokenEffect> {
    static void Describe(engine::Description<TrapTokenEffectDefinition>& d) {
        using D = TrapTokenEffectDefinition;
        d.Base<ATokenEffectDefinition>().Fields<&D::damage, &D::destroyDelayTicks, &D::damageDelayTicks>();
    }

    int damage = 1;
    // from reaching the lowest row to the destruction of the token
    int destroyDelayTicks = 0;
    // Counted from the destruction: with a destroy delay of 10 and a damage delay of 5, the hit
    // comes 15 ticks after the token has landed.
    int damageDelayTicks = 0;
};

// Takes effect when its token reaches the lowest row.
class TrapTokenEffect : public ConfiguredTokenEffect<TrapTokenEffectDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        Listen<UpdateGridsSignal>([this] {
            // The order of the conditions matters: the flag is only set once the token is in the
            // lowest row. With the exchange first, a grid update higher up would use up the trap.
            if (Token().Entry()->Coordinates().y > 0 || std::exchange(isTriggered, true)) return;
            // Stops the lifetime, so that the token doesn't time out while the trap waits to snap
            // shut.
            Token().DisableUpdate(*this);
            core::GlobalContext::GetService<MatchTickService>()->DelayCall(settings.destroyDelayTicks,
                                                                           WhileAttached([this] { SnapShut(); }));
        });
    }

private:
    // Builds the damage before the token is destroyed and deals it afterwards by value. The
    // lifetime that was stopped on landing is enabled again before the destruction.
    void SnapShut() {
        FireEvent(ETokenEvents::EffectApplied);
        const DealDamageVO request = TokenDamage(Token(), Owner(), Leveled(settings.damage));
        Token().EnableUpdate(*this);
        DestroyToken();
        DealLater(request, settings.damageDelayTicks);
    }

    bool isTriggered = false;
};

// Its owner can't be killed while the token exists.
class AImmortalityTokenEffect : public ATokenEffect {
protected:
    void OnAttached() override { GetModel<MatchDamageModel>()->AddImmortality(Owner(), *this); }
    // The immortality must be removed before the kill check is requested, or the check would still
    // find the owner protected. Nothing is undone if this is only a cleanup.
    void OnDetached(bool isCleanupOnly) override {
        if (isCleanupOnly) return;
        GetModel<MatchDamageModel>()->RemoveImmortality(Owner(), *this);
        GetSignal<RegisterKillCheckSignal>().Dispatch(Owner());  // his hit points may have reached 0 earlier
    }
};

struct ImmortalityTokenDefinition : TokenEffectDefinitionOf<ImmortalityTokenDefinition, class ImmortalityTokenEffect> {
};

// Its lifetime begins when its owner's hit points first reach 0.
class ImmortalityTokenEffect : public AImmortalityTokenEffect {
protected:
    // The lifetime is stopped first, because UpdateDeathState may start it again at once for an
    // owner who already has no hit points. The other way round, his token would stay forever.
    void OnAttached() override {
        Token().DisableUpdate(*this);
        UpdateDeathState();
        AImmortalityTokenEffect::OnAttached();
        Listen<PlayerHitpointsChangedSignal>([this](const QuintaraPlayer* player, int, int) {
            if (player == Owner()) UpdateDeathState();
        });
    }

private:
    // Healing ends the state but doesn't stop the lifetime again. Hit points from 20 to -5: the
    // timer starts and EffectStarted is sent. Back up to 10: EffectFinished is sent and the timer
    // runs on. Further changes on the same side of 1 send nothing.
    void UpdateDeathState() {
        const bool isDead = Owner()->Hitpoints() < 1;
        if (isDead) Token().EnableUpdate(*this);
        if (std::exchange(isInDeathState, isDead) == isDead) return;
        FireEvent(isDead ? ETokenEvents::EffectStarted : ETokenEvents::EffectFinished);
    }

    bool isInDeathState = false;
};

struct ReviveTokenEffectDefinition : TokenEffectDefinitionOf<ReviveTokenEffectDefinition, class ReviveTokenEffect> {
    static void Describe(engine::Description<ReviveTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&ReviveTokenEffectDefinition::reviveHealth>();
    }

    // the amount healed, not the hit points that he ends up with
    int reviveHealth = 0;
};

class ReviveTokenEffect : public ConfiguredTokenEffect<ReviveTokenEffectDefinition, AImmortalityTokenEffect> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        AImmortalityTokenEffect::OnAttached();
        Listen<PlayerReceivedDamageSignal>([this](const DamageResult& damage) {
            // The flag is checked last, so that only a hit that leaves the owner without hit
            // points uses up the token. It also keeps further damage during the heal from reviving
            // him twice.
            if (damage.target != Owner() || Owner()->Hitpoints() > 0 || std::exchange(isUsed, true)) return;
            // May not be enough, because the hit points can be far below 0.
            Owner()->Heal(Leveled(settings.reviveHealth));
            // Comes after the heal, because losing the token ends the immortality and requests a
            // kill check. From -50, a heal of 30 leaves him at -20, and the check finds him there.
            // The handlers of the heal may have removed the token already, so this is asked first.
            if (IsAttached()) DestroyToken();
        });
    }

private:
    bool isUsed = false;
};

struct HealOnHealedTokenEffectDefinition
    : TokenEffectDefinitionOf<HealOnHealedTokenEffectDefinition, class HealOnHealedTokenEffect> {
    static void Describe(engine::Description<HealOnHealedTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&HealOnHealedTokenEffectDefinition::healAmount,
                    &HealOnHealedTokenEffectDefinition::resetTimerOnHeal>();
    }

    int healAmount = 0;
    bool resetTimerOnHeal = false;
};

class HealOnHealedTokenEffect : public ConfiguredTokenEffect<HealOnHealedTokenEffectDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        Listen<PlayerReceivedHealSignal>([this](const PlayerHealVO& heal) {
            // The lock also ends the chain between two such tokens: each answers the other's heal,
            // but by then the first one is locked and stays quiet.
            if (heal.player != Owner() || isEffectLocked) return;
            isEffectLocked = true;  // ignores the heal that it causes itself
            if (settings.resetTimerOnHeal) Token().ResetTimer();
            Owner()->Heal(Leveled(settings.healAmount));
            isEffectLocked = false;
            FireEvent(ETokenEvents::EffectApplied);
        });
    }

private:
    bool isEffectLocked = false;
};

struct NegateHealEffectTokenEffectDefinition
    : TokenEffectDefinitionOf<NegateHealEffectTokenEffectDefinition, class HealEffectModifierTokenEffect> {
    static void Describe(engine::Description<NegateHealEffectTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>()
            .Fields<&NegateHealEffectTokenEffectDefinition::doResetTokenTimerOnHeal,
                    &NegateHealEffectTokenEffectDefinition::damageCap>();
    }

    bool doResetTokenTimerOnHeal = false;
    int damageCap = 0;  // 0: heals have no effect at all
};

// The heals of spells damage its owner instead.
class HealEffectModifierTokenEffect : public ConfiguredTokenEffect<NegateHealEffectTokenEffectDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        // The cap depends on the leveled settings, so the modifier is built on attaching. It lives
        // inside this effect, and its address is what the signals pass on.
        modifier.emplace(negation, std::nullopt, Leveled(settings.damageCap));
        GetSignal<AddHealEffectModifierSignal>().Dispatch(Owner(), &*modifier);
        Listen<HealDamagedPlayerSignal>([this](const DamageResult& damage) {
            if (damage.target != Owner()) return;
            if (settings.doResetTokenTimerOnHeal) Token().ResetTimer();
            FireEvent(ETokenEvents::EffectApplied);
        });
    }
    // Runs on a mere cleanup, too, and must pass the same address that was added.
    void OnDetached(bool) override { GetSignal<RemoveHealEffectModifierSignal>().Dispatch(Owner(), &*modifier); }

private:
    // Declared before `modifier`, which is built from it, so that it is destroyed after it.
    const NegateHealModifier negation;
    std::optional<DamageClampHealModifier> modifier;
};

struct SpiritTokenEffectDefinition : TokenEffectDefinitionOf<SpiritTokenEffectDefinition, class SpiritTokenEffect> {
    static void Describe(engine::Description<SpiritTokenEffectDefinition>& d) {
        d.Base<ATokenEffectDefinition>().Fields<&SpiritTokenEffectDefinition::power>();
    }

    int power = 0;
};

// Makes its owner's spells stronger for each token of the same kind beside it.
class SpiritTokenEffect : public ConfiguredTokenEffect<SpiritTokenEffectDefinition> {
public:
    using ConfiguredTokenEffect::ConfiguredTokenEffect;

protected:
    void OnAttached() override {
        Listen<UpdateGridsSignal>([this] { UpdateBonus(); });
        // Locking in a chain doesn't change the bonus; it only reports that the bonus counts for
        // this chain.
        Listen<SpellChainLockedInSignal>([this](const SpellChain& chain) {
            if (chain.owner == Owner() && Bonus() > 0) FireEvent(ETokenEvents::EffectApplied);
        });
        UpdateBonus();
    }
    void OnDetached(bool isCleanupOnly) override {
        if (!isCleanupOnly) RemoveBonus();
    }

private:
    int Bonus() const { return currentModifier ? currentModifier->Modifier() : 0; }

    // Replaces the modifier whenever the bonus changes. With a power of 10, two twins give
    // Leveled(20). If one leaves, the modifier is exchanged for one of Leveled(10) without an
    // event, because the bonus stays above 0. If both leave, it is removed and EffectFinished is
    // sent.
    void UpdateBonus() {
        // Has to be read before RemoveBonus, which sets the bonus to 0. The events below depend on
        // the old value.
        const int before = Bonus();
        const int bonus = Leveled(settings.power * CountAdjacentTwins(Token()));
        if (bonus == before) return;
        RemoveBonus();
        if (bonus < 1) {
            if (before > 0) FireEvent(ETokenEvents::EffectFinished);
            return;
        }
        currentModifier = MakeInMatch<FixedTokenSpellPowerModifier>(bonus);
        GetSignal<AddSpellPowerModifierSignal>().Dispatch(Owner(), currentModifier);
        if (before == 0) FireEvent(ETokenEvents::EffectStarted);
    }

    void RemoveBonus() {
        if (!currentModifier) return;
        GetSignal<RemoveSpellPowerModifierSignal>().Dispatch(Owner(), currentModifier);
        currentModifier = nullptr;
    }

    // null while there is no bonus
    FixedTokenSpellPowerModifier* currentModifier = nullptr;
};

}

void RegisterHealthTokenEffects() {
    engine::Classes::Register<BombTokenEffectDefinition, DamageOnDestroyTokenEffectDefinition, DotTokenEffectDefinition,
                              OnHitDamageTokenEffectDefinition, TrapTokenEffectDefinition>();
    engine::Classes::Register<ImmortalityTokenDefinition, ReviveTokenEffectDefinition,
                              HealOnHealedTokenEffectDefinition, NegateHealEffectTokenEffectDefinition,
                              SpiritTokenEffectDefinition>();
}

}
