#pragma once

#include <functional>
#include <vector>

#include "match/effects/spell_effect.h"

// Effects that put others in an order. They count match ticks.
namespace quintara::match {

// One after the other, each as soon as the one before has finished, all on the same cast. Its result is that of the
// last one that ran. Without effects it never finishes.
ASpellEffect* Sequence(std::vector<ASpellEffect*> effects, bool abortOnFailure = false);

ASpellEffect* Delay(int ticks);

// Adds to how often an effect is repeated.
class ADynamicRepeatCountDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ADynamicRepeatCountDefinition>& d) { d.Base<Asset>(); }
    virtual int GetRepeatCountModifier(const SpellCastVO& cast) const = 0;
};

// Runs new effects in an interval, each on its own copy of the cast, and finishes with the last of them. When there is
// none, it never finishes.
struct Repetition {
    int count = 0;
    int intervalInTicks = 0;
    const ADynamicRepeatCountDefinition* modifier = nullptr;
};
ASpellEffect* Repeat(std::function<ASpellEffect*()> source, const Repetition& how);

}
