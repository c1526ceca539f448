#pragma once

#include "core/messaging/binding.h"

namespace quintara::match {

class BotHandicapDefinition;
class BotSpellDefinition;
class QuintaraPlayer;
class SpellDefinition;

// What bots know about the casts of others, and how their authored delays are scaled.
class BotLogicService : public core::IService {
public:
    // Scales an authored number of ticks by the handicap of the bot's rating and by its lead in hit points. For a bot
    // that trails, the result is smaller and may be negative.
    int GetHandicapInt(const QuintaraPlayer& bot, const BotHandicapDefinition& handicap, int maxValue) const;
    static int GetHandicapInt(int maxValue, int elo, float handicapAdjustment);  // without the lead

    // A cast that ends within `castingTimeOverlapTicks` counts as finished.
    bool IsCastingAnything(QuintaraPlayer* player, int castingTimeOverlapTicks) const;

    // The strongest spell that the player is casting, has queued or active, or has in flight. Queued, active and flying
    // spells only count if they hit later than `reactionTimeTicks` from now; when that is negative, queued and active
    // ones are left out. A null `pattern` matches every spell, and a negative `maxActiveTicksLeft` means no limit.
    enum class Measure { CastPower, SpellValue };
    int GetCastPower(const QuintaraPlayer* player, const BotSpellDefinition* pattern, int reactionTimeTicks,
                     int maxActiveTicksLeft, Measure measure) const;
    int GetCastValue(const QuintaraPlayer* player, const BotSpellDefinition* pattern) const {
        return GetCastPower(player, pattern, -1, -1, Measure::SpellValue);
    }
};

}
