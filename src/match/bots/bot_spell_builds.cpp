#include "match/bots/bot_spell_builds.h"

#include <cmath>

#include "core/messaging/global_context.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_logic_service.h"
#include "match/bots/bot_reaction.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/players/mana_definition.h"
#include "match/spells/cast_queue.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_category_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

static const SpellDefinition* SpellOf(const GridEntry& entry) {
    const auto* card = entry.Attachment()->As<SpellEntryAttachment>();
    return card ? card->Spell() : nullptr;
}

// A chain must not use up spells of a higher category than its own, except for healing spells below category 4.
static bool MaySpellBeMatchedInto(const SpellDefinition& casting, const SpellDefinition& used) {
    if (casting.category->level >= used.category->level) return true;
    return used.category->level != 4 && used.HasMeta(EEffectMetaInformation::Heal);
}

void BotGridAnalysis::AnalyzeGrid(int analysisDelay, SeededRange& range, BotSpellBuilds& spellBuilds) {
    ++analysisTick;
    const int budget = 100 * (analysisTick - lastAnalysisTick) / std::max(analysisDelay, 1);
    if (budget < 1 && !spellBuilds.empty()) return;
    rules = GetModel<MatchPlayerInputModel>()->spellChainRuleSet.get();
    grid = GetModel<GridModel>()->GetGrid(player);
    if (!rules || !grid) return;
    std::vector<GridEntry*> starts;
    std::ranges::copy_if(grid->GetEntries(), std::back_inserter(starts),
                         [](const auto* each) { return SpellOf(*each); });
    if (starts.empty()) return;

    currentTick = GetModel<MatchStateModel>()->currentTick;
    const int found = SearchGrid(starts[range.Range(0, static_cast<int>(starts.size()))], spellBuilds);
    while (static_cast<int>(results.size()) > std::max(budget, 1)) {
        std::swap(results[range.Range(0, static_cast<int>(results.size()))], results.back());
        results.pop_back();
    }
    for (SpellChain& chain : results) spellBuilds.push_back(MakeSpellBuild(std::move(chain)));
    results.clear();
    std::erase_if(spellBuilds, [](const auto& build) { return !build->isValid; });
    if (found > 0) lastAnalysisTick = analysisTick;
}

int BotGridAnalysis::SearchGrid(GridEntry* selection, const BotSpellBuilds& known) {
    if (!selection || !CanExtendPath(*selection)) return 0;
    path.entries.push_back(selection);
    int found = 0;
    for (const GridVector step : {GridVector{-1, 0}, {1, 0}, {0, 1}, {0, -1}}) {
        found += SearchGrid(grid->GetEntry(selection->Coordinates() + step), known);
    }
    if (rules->IsSpellChainValid(path, true)) {
        ++found;
        const std::int64_t hash = path.GetSimpleHash();
        if (std::ranges::none_of(known, [=](const auto& build) { return build->hash == hash; }))
            results.push_back(path);
    }
    path.entries.pop_back();
    return found;
}

bool BotGridAnalysis::CanExtendPath(const GridEntry& entry) const {
    if (!path.First()) return true;
    const ManaDefinition* mana = entry.Attachment()->ManaType();
    const ManaDefinition* pathMana = path.First()->Attachment()->ManaType();
    if (!mana || !pathMana || *mana != *pathMana || path.ContainsEntry(&entry)) return false;
    if (currentTick - entry.CreationTick() <= elementSpawnDelayTicks) return false;
    const SpellDefinition* spell = SpellOf(entry);
    return !spell || MaySpellBeMatchedInto(*SpellOf(*path.First()), *spell);
}

std::shared_ptr<BotSpellBuild> BotGridAnalysis::MakeSpellBuild(SpellChain chain) const {
    const auto calculation = GetService<SpellCalculationService>();
    const std::int64_t hash = chain.GetSimpleHash();
    const int power = calculation->GetSpellPower(chain).power;
    const int value = calculation->GetPredictedSpellValue(chain);
    return std::make_shared<BotSpellBuild>(std::move(chain), SpellOf(*chain.First()), hash, power, value);
}

namespace {

// In how many ticks an answer of the bot would take effect.
int GetReactionTime(const BotReactionDefinition& reaction, const BotSituation& situation) {
    if (!reaction.doConsiderReactionTime) return 0;
    const auto turns = GetService<MatchTurnService>();
    int turn = turns->GetNextLockStepTurn();
    const SpellCastVO* const lastCast = GetModel<MatchCastModel>()->GetLastSpellCast(situation.bot);
    if (lastCast) turn = std::max(turn, lastCast->castTurn);
    const int waitingTicks = std::max(turns->GetStartTickOfTurn(turn) - GetModel<MatchStateModel>()->currentTick, 0);
    const int delay = GetService<BotLogicService>()->GetHandicapInt(*situation.bot, situation.handicap,
                                                                    situation.handicap.reactionTimingDelay);
    if (reaction.behaviorCastSpeed == ECastSpeeds::Instant) return delay + waitingTicks;
    const auto durations = GetService<SpellDurationService>();
    return durations->GetCastTicks(reaction.behaviorCastSpeed) + delay + waitingTicks +
           durations->GetExecutionTicks(reaction.behaviorExecutionSpeed);
}

// The strongest cast that the opponent is about to hit the bot with.
struct Threat {
    int power, value;
};

Threat MeasureThreat(const BotReactionDefinition& reaction, const BotSituation& situation) {
    using enum BotLogicService::Measure;
    const int time = GetReactionTime(reaction, situation);
    const auto measure = [&](BotLogicService::Measure kind) {
        return GetService<BotLogicService>()->GetCastPower(situation.opponent, reaction.opponentCast, time,
                                                           reaction.maxActiveSpellTicks, kind);
    };
    const int power = measure(CastPower);
    return {power, power < 1 ? power : measure(SpellValue)};
}

int GetStrategyValue(const BotReactionDefinition& reaction, const BotSpellBuild& build, Threat threat) {
    const int power = build.spellPower;
    const auto limit = [](float tolerance, int value) {
        return std::nearbyint((tolerance + 1) * static_cast<float>(value));
    };
    const bool isStrongEnough =
        static_cast<float>(power) >= limit(reaction.castStrategyNegativeTolerance, threat.power + 1);
    switch (reaction.castStrategy) {
        case EBotReactionCastStrategy::EFFICIENT: {
            const auto cost = static_cast<float>(build.chain.ChainLength() + 1);
            return power > threat.power ? static_cast<int>(std::nearbyint(static_cast<float>(build.spellValue) / cost))
                                        : -1;
        }
        case EBotReactionCastStrategy::STRONGEST:
            return isStrongEnough ? build.spellValue : -1;
        case EBotReactionCastStrategy::REACTION: {
            const bool isTooStrong =
                static_cast<float>(power) > limit(reaction.castStrategyPositiveTolerance, threat.value);
            if (!isStrongEnough || isTooStrong) return -1;
            return 10'000 + (power < threat.power ? power - threat.value : threat.value - build.spellValue);
        }
        case EBotReactionCastStrategy::MINVALUE:
            return 10'000 / std::max(build.spell->category->level, 1) / build.chain.ChainLength();
        default:
            return -1;
    }
}

// Chooses the chains that a reaction may cast.
class SpellBuildFilter {
public:
    SpellBuildFilter(const BotSpellBuilds& spellBuilds, const BotReactionDefinition& reaction,
                     const BotSituation& situation)
        : reaction(reaction),
          situation(situation) {
        for (const auto& build : spellBuilds) {
            if (build->priority <= reaction.priority) continue;
            claimedEntries.insert(claimedEntries.end(), build->chain.entries.begin(), build->chain.entries.end());
        }
    }

    bool MayCast(BotSpellBuild& build) const {
        const SpellDefinition& spell = *build.spell;
        const auto* illegal = reaction.illegalMatchBotSpellDefinition;
        if (illegal && illegal->Matches(spell)) return false;
        if (!reaction.ClaimsExclusiveControl(spell) && IsUnderExclusiveControl(spell)) return false;
        if (reaction.requireDeadly && build.spellPower < situation.opponent->Hitpoints()) return false;
        const bool isSelfHarming = spell.HasMeta(EEffectMetaInformation::SelfHarming);
        if (isSelfHarming && build.spellPower >= situation.bot->Hitpoints()) return false;
        return MatchesPattern(build) && std::ranges::none_of(build.chain.entries, [&](const GridEntry* entry) {
                   return std::ranges::count(claimedEntries, entry) > 0;
               });
    }

private:
    bool IsUnderExclusiveControl(const SpellDefinition& spell) const {
        return std::ranges::any_of(situation.validReactions, [&](const auto* other) {
            return !std::ranges::count(situation.parents, other) && other->ClaimsExclusiveControl(spell);
        });
    }

    bool MatchesPattern(BotSpellBuild& build) const {
        bool isMatching = false;
        for (const BotSpellDefinition* pattern : reaction.spells) {
            if (reaction.claimsPriority && pattern->Matches(*build.spell)) {
                build.priority = std::max(build.priority, reaction.priority);
            }
            isMatching |=
                build.priority <= reaction.priority && pattern->Matches(*build.spell, build.chain.ChainLength());
        }
        return isMatching;
    }

    const BotReactionDefinition& reaction;
    const BotSituation& situation;
    std::vector<const GridEntry*> claimedEntries;  // cards in chains that reactions of higher priority have claimed
};

}

void SortSpellBuilds(BotSpellBuilds& spellBuilds, const BotReactionDefinition& reaction,
                     const BotSituation& situation) {
    std::optional<Threat> threat;  // measured only when a chain may be cast
    const SpellBuildFilter filter(spellBuilds, reaction, situation);
    const auto input = GetService<MatchInputService>();
    for (const auto& build : spellBuilds) {
        build->isValid = build->isValid && input->IsSpellChainValid(build->chain, true);
        const bool mayCast = build->isValid && filter.MayCast(*build);
        if (mayCast && !threat) threat = MeasureThreat(reaction, situation);
        build->reactionValue = mayCast ? GetStrategyValue(reaction, *build, *threat) : -1;
    }
    std::ranges::stable_sort(spellBuilds, std::greater(), [](const auto& build) { return build->reactionValue; });
}

}
