#include "match/bots/bot_logic_service.h"

#include <algorithm>
#include <cmath>

#include "core/messaging/global_context.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_patterns.h"
#include "match/effects/projectile_model.h"
#include "match/engine/match_input.h"
#include "match/engine/match_state_model.h"
#include "match/players/player_model.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/spells/spell_calculation.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/match_profiles.h"
#include "player/shared/match_categories.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

static int Round(float value) { return static_cast<int>(std::nearbyint(value)); }

static const player::MatchCategoryDefinition& CategoryOf(int elo) {
    return GetModel<player::GameDatabaseModel>()->Database().matchCategoryDatabase->GetMatchCategory(elo);
}

static float HealthShare(const QuintaraPlayer* player) {
    if (!player || player->MaxHitpoints() < 1) return 0;
    return static_cast<float>(player->Hitpoints()) / static_cast<float>(player->MaxHitpoints());
}

static int GetHandicap(const player::MatchCategoryDefinition& category, int maxValue, float adjustment) {
    const float handicap = std::clamp(category.botHandicap + adjustment, 0.0f, 1.0f);
    return std::max(Round(handicap * static_cast<float>(maxValue)), 0);
}

int BotLogicService::GetHandicapInt(int maxValue, int elo, float handicapAdjustment) {
    return GetHandicap(CategoryOf(elo), maxValue, handicapAdjustment);
}

int BotLogicService::GetHandicapInt(const QuintaraPlayer& bot, const BotHandicapDefinition& handicap,
                                    int maxValue) const {
    // A bot that took over for a lost player has no bot profile, so it uses the local player's rating.
    const auto* profile = dynamic_cast<const player::BotPlayerProfile*>(&bot.PlayerProfile());
    const int elo = profile ? profile->elo : GetModel<player::IGameState>()->User()->heroStorage.ActiveHero()->elo;
    const auto& category = CategoryOf(elo);
    const int value = GetHandicap(category, maxValue, profile ? profile->handicapAdjustment : 0);
    if (handicap.disableRubberbanding) return value;

    const float lead = HealthShare(&bot) - HealthShare(GetService<PlayerService>()->GetOpponent(&bot));
    const float calm = static_cast<float>(bot.Level()) * 0.5f + 0.5f;
    const float factor = std::clamp(lead * category.botRubberbandingMultiplier / calm, -1.0f, 2.0f) * 2 + 1;
    return Round(factor * static_cast<float>(value));
}

static int GetCastTimeLeft(const QuintaraPlayer* player) {  // -1 without a cast
    const auto casts = GetModel<MatchCastModel>();
    const SpellCastVO* const cast = casts->GetCastingSpell(player);
    if (!cast) return -1;
    return Round((1 - casts->GetRelativeCastProgress(player)) * static_cast<float>(cast->castDurationTicks));
}

bool BotLogicService::IsCastingAnything(QuintaraPlayer* player, int castingTimeOverlapTicks) const {
    if (GetModel<MatchPlayerInputModel>()->GetPlayerInputState(player).IsBuildingSpell()) return true;
    const int timeLeft = GetCastTimeLeft(player);
    return timeLeft == 0 || timeLeft > castingTimeOverlapTicks;
}

namespace {

// Finds the strongest of the casts that it is shown.
class ThreatMeter {
public:
    ThreatMeter(const BotSpellDefinition* pattern, BotLogicService::Measure measure)
        : pattern(pattern),
          measure(measure) {}

    int Strongest() const { return strongest; }
    void CountMatching(const SpellCastVO& cast) {
        if (!pattern || pattern->Matches(*cast.Spell(), cast.spellLength)) Count(cast);
    }
    void Count(const SpellCastVO& cast) {
        const bool isPower = measure == BotLogicService::Measure::CastPower;
        const int power = isPower ? cast.castPower.power
                                  : GetService<SpellCalculationService>()->GetPredictedSpellValue(
                                        cast.castPower.power, cast.SpellLevel(), *cast.Spell());
        strongest = std::max(strongest, power);
    }

private:
    const BotSpellDefinition* const pattern;
    const BotLogicService::Measure measure;
    int strongest = 0;
};

// Counts the active spell if it ends late enough, otherwise the queued spell, which starts after it.
void CountWaiting(ThreatMeter& threat, const QuintaraPlayer* player, int tick, int reactionTimeTicks,
                  int maxActiveTicksLeft) {
    if (const ActiveSpell* active = GetModel<ActiveSpellEffectModel>()->GetActiveEffect(player)) {
        const int ticksLeft = active->EndTick() - tick;
        if (maxActiveTicksLeft >= 0 && ticksLeft > maxActiveTicksLeft) return;
        if (ticksLeft >= reactionTimeTicks) return threat.CountMatching(active->SpellData());
    }
    const SpellCastVO* const queued = GetModel<MatchCastModel>()->GetNextQueuedSpell(player);
    if (queued) threat.CountMatching(*queued);
}

}

int BotLogicService::GetCastPower(const QuintaraPlayer* player, const BotSpellDefinition* pattern,
                                  int reactionTimeTicks, int maxActiveTicksLeft, Measure measure) const {
    ThreatMeter threat(pattern, measure);
    const int tick = GetModel<MatchStateModel>()->currentTick;
    const SpellCastVO* const casting = GetModel<MatchCastModel>()->GetCastingSpell(player);
    if (casting && (maxActiveTicksLeft == -1 || casting->Spell()->castSpeed != ECastSpeeds::Instant)) {
        threat.CountMatching(*casting);
    }
    if (reactionTimeTicks >= 0) CountWaiting(threat, player, tick, reactionTimeTicks, maxActiveTicksLeft);
    for (const auto& projectile : GetModel<ProjectileModel>()->GetProjectiles()) {
        const int ticksLeft = projectile.castTick + projectile.flyTicks - tick;
        if (projectile.cast->caster == player && ticksLeft > reactionTimeTicks) threat.Count(*projectile.cast);
    }
    return threat.Strongest();
}

}
