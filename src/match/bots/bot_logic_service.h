#pragma once

#include "core/messaging/binding.h"

namespace quintara::match {

class BotHandicapDefinition;
class BotSpellDefinition;
class QuintaraPlayer;
class SpellDefinition;

// What bots know of the match beside their own cards, and how much slower than authored they are.
class BotLogicService : public core::IService {
public:
    // An authored number of ticks as it counts for a bot now: scaled by the handicap of its rating, and by its lead. A
    // bot that trails has less of a delay, down to below 0.
    int GetHandicapInt(const QuintaraPlayer& bot, const BotHandicapDefinition& handicap, int maxValue) const;
    static int GetHandicapInt(int maxValue, int elo, float handicapAdjustment);  // without the lead

    // A cast within its last ticks counts as finished.
    bool IsCastingAnything(QuintaraPlayer* player, int castingTimeOverlapTicks) const;

    // The strongest spell that hits later than the reaction could be there: of what the player casts, has queued, keeps
    // active or has let fly. The pattern may be null for all spells, and the ticks below 0 for no limit.
    enum class Measure { CastPower, SpellValue };
    int GetCastPower(const QuintaraPlayer* player, const BotSpellDefinition* pattern, int reactionTimeTicks,
                     int maxActiveTicksLeft, Measure measure) const;
    int GetCastValue(const QuintaraPlayer* player, const BotSpellDefinition* pattern) const {
        return GetCastPower(player, pattern, -1, -1, Measure::SpellValue);
    }
};

}
