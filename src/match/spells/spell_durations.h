#pragma once

#include <map>

#include "core/messaging/binding.h"
#include "engine/assets.h"

namespace quintara::match {

// Speeds and durations are authored as classes. `SpellDurationDefinitions` has the ticks of each class; the enums'
// numbers are used in data.
enum class ECastSpeeds { Instant = 2, Normal = 3 };
enum class EActiveSpellEffectDurations { None, Active, Block };
enum class ESpellExecutionSpeeds { Fast = 5, Normal = 15, Slow = 30 };
enum class ETokenLifeTimes { Normal, None };

class SpellDurationDefinitions : public engine::Asset {
public:
    static void Describe(engine::Description<SpellDurationDefinitions>& d);

    std::map<ECastSpeeds, int> castSpeeds;
    std::map<EActiveSpellEffectDurations, int> statusEffectDurations;
    std::map<ESpellExecutionSpeeds, int> executionSpeeds;
    std::map<ETokenLifeTimes, int> tokenLifeTimes;
};

// Returns durations in ticks, or 0 for a class that is missing in the table.
class SpellDurationService : public core::IService {
public:
    explicit SpellDurationService(const SpellDurationDefinitions& definitions) : definitions(definitions) {}

    int GetCastTicks(ECastSpeeds speed) const;
    int GetExecutionTicks(ESpellExecutionSpeeds speed) const;
    int GetStatusEffectTicks(EActiveSpellEffectDurations duration) const;
    int GetTokenLifeTimeTicks(ETokenLifeTimes lifeTime) const;

private:
    const SpellDurationDefinitions& definitions;
};

}
