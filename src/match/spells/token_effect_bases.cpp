/*
 * Provides shared parts for token effects: dealing damage, counting equal neighbours, ticking over
 * a lifetime and modifying chain power.
 */
#include "match/spells/token_effect_bases.h"

#include "match/engine/match_clock_services.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void Deal(const DealDamageVO& damage) { GetService<MatchDamageService>()->DealDamage(damage); }

void DealLater(const DealDamageVO& damage, int delayInTicks) {
    // Captures the damage by value, since the caller's object may be gone when the call runs.
    GetService<MatchTickService>()->DelayCall(delayInTicks, [damage] { Deal(damage); });
}

int CountAdjacentTwins(const TokenEntryAttachment& token) {
    int count = 0;
    ForEachNeighbour(token, [&](const GridEntry& entry) {
        const auto* other = entry.Attachment()->As<TokenEntryAttachment>();
        if (other && *other->Definition() == *token.Definition()) ++count;
    });
    return count;
}

void TickingTokenEffect::OnAttached() {
    const int lifeTime = Token().RemainingLifeTimeTicks;
    // Avoids a division by zero and an interval of zero ticks. A lifetime of 10 with 3 ticks gives
    // an interval of 3, as the division rounds down.
    if (tickCount < 1 || lifeTime < tickCount) return;
    tickInterval.emplace(lifeTime / tickCount);
    ListenTo(tickInterval->TickSignal, [this] {
        Tick();
        FireEvent(ETokenEvents::EffectApplied);
    });
    tickInterval->Start();
}

void TickingTokenEffect::OnDetached(bool isCleanupOnly) {
    if (tickInterval && !isCleanupOnly) tickInterval->Stop();
}

void LeveledSpellPowerModifierTokenEffect::OnAttached() {
    modifier = MakeInMatch<FixedSpellPowerModifier>(Leveled(fixedModifier), Leveled(elementModifier), meta);
    Token().SpellPowerModifiers.push_back(modifier);
}

void LeveledSpellPowerModifierTokenEffect::OnDetached(bool isCleanupOnly) {
    // Erases by pointer, so equal modifiers of other effects stay.
    if (!isCleanupOnly) std::erase(Token().SpellPowerModifiers, modifier);
}

}
