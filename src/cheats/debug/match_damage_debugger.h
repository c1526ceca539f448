#pragma once

#include "engine/component.h"

namespace quintara::match {
struct DamageResult;
class SpellCategoryDefinition;
}

namespace quintara::cheats {

// Logs the damage of the running match: all of it, or what the fields leave.
class MatchDamageDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MatchDamageDebugger>& d);
    void LogDamage();
    void LogLastDamage();

private:
    bool Accepts(const match::DamageResult& result) const;

    int matchPlayerId = -1;                                       // the target; below 0: any
    int requiredDamage = 0;                                       // that the target received at least
    const match::SpellCategoryDefinition* minCategory = nullptr;  // of the spell; null: any source
};

}
