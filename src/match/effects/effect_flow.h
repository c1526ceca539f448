#pragma once

#include <functional>
#include <vector>

#include "match/effects/spell_effect.h"

// Effects that run other effects in an order. Their times are match ticks.
namespace quintara::match {

// Runs effects one after the other on the same cast. Each starts as soon as the previous one has finished. The result
// is that of the last effect that ran. An empty sequence never finishes.
ASpellEffect* Sequence(std::vector<ASpellEffect*> effects, bool abortOnFailure = false);

ASpellEffect* Delay(int ticks);

// Changes how often an effect is repeated.
class ADynamicRepeatCountDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ADynamicRepeatCountDefinition>& d) { d.Base<Asset>(); }
    virtual int GetRepeatCountModifier(const SpellCastVO& cast) const = 0;
};

// Runs new instances of an effect in an interval, each on its own copy of the cast, and finishes with the last one.
// With a count of 0 it never finishes.
struct Repetition {
    int count = 0;
    int intervalInTicks = 0;
    const ADynamicRepeatCountDefinition* modifier = nullptr;
};
ASpellEffect* Repeat(std::function<ASpellEffect*()> source, const Repetition& how);

}
