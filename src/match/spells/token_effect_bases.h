#pragma once

#include <optional>

#include "match/effects/damage.h"
#include "match/effects/spell_power_modifiers.h"
#include "match/engine/match_tick_interval.h"
#include "match/spells/token_effect.h"

// Building blocks of token effects.
namespace quintara::match {

// Creates effects whose constructor takes only the definition, or nothing.
template<class Definition, class Effect> class TokenEffectDefinitionOf : public ATokenEffectDefinition {
public:
    static void Describe(engine::Description<Definition>& d) { d.template Base<ATokenEffectDefinition>(); }

    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override {
        if constexpr (std::is_default_constructible_v<Effect>)
            return MakeInMatch<Effect>();
        else
            return MakeInMatch<Effect>(static_cast<const Definition&>(*this));
    }
};

template<class Definition, class Base = ATokenEffect> class ConfiguredTokenEffect : public Base {
public:
    explicit ConfiguredTokenEffect(const Definition& settings) : settings(settings) {}

protected:
    const Definition& settings;
};

// Describes the damage of a token. The result stays valid after the token is destroyed.
inline DealDamageVO TokenDamage(const TokenEntryAttachment& token, QuintaraPlayer* damageDealer, int damage) {
    return {damageDealer, token.Owner(), damage, DamageSource::OfToken(*token.Definition())};
}
void Deal(const DealDamageVO& damage);
void DealLater(const DealDamageVO& damage, int delayInTicks);

// Calls the function with the entries beside a token: left, above, right, underneath. Each cell is read just before its
// call, because the function may destroy other entries.
template<class Function> void ForEachNeighbour(const TokenEntryAttachment& token, Function function) {
    const GameGrid& grid = *token.Entry()->Grid();
    const GridCoordinates cell = token.Entry()->Coordinates();
    for (const GridVector step : {GridVector{-1, 0}, GridVector{0, 1}, GridVector{1, 0}, GridVector{0, -1}}) {
        if (GridEntry* entry = grid.GetEntry(cell + step)) function(*entry);
    }
}
int CountAdjacentTwins(const TokenEntryAttachment& token);  // tokens of the same kind

// Calls `Tick` a number of times, evenly spread over the remaining lifetime of its token.
class TickingTokenEffect : public ATokenEffect {
public:
    explicit TickingTokenEffect(int tickCount) : tickCount(tickCount) {}

protected:
    void OnAttached() override;
    void OnDetached(bool isCleanupOnly) override;
    virtual void Tick() = 0;

private:
    const int tickCount;
    std::optional<MatchTickInterval> tickInterval;
};

// Increases the power of chains that contain its token.
class LeveledSpellPowerModifierTokenEffect : public ATokenEffect {
public:
    LeveledSpellPowerModifierTokenEffect(int fixedModifier, int elementModifier, const MetaInformation* meta = nullptr)
        : fixedModifier(fixedModifier),
          elementModifier(elementModifier),
          meta(meta) {}

protected:
    void OnAttached() override;
    void OnDetached(bool isCleanupOnly) override;

private:
    const int fixedModifier, elementModifier;
    const MetaInformation* const meta;
    ISpellPowerModifier* modifier = nullptr;
};

}
