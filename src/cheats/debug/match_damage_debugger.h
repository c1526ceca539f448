#pragma once

#include "engine/component.h"

namespace quintara::match {
struct DamageResult;
class SpellCategoryDefinition;
}

namespace quintara::cheats {

// Logs the damage of the running match. The fields can filter it.
class MatchDamageDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MatchDamageDebugger>& d);
    void LogDamage();
    void LogLastDamage();

private:
    bool Accepts(const match::DamageResult& result) const;

    int matchPlayerId = -1;                                       // the target; negative: any
    int requiredDamage = 0;                                       // the least received damage
    const match::SpellCategoryDefinition* minCategory = nullptr;  // the least category of the spell; null: any source
};

}
