#include "match/bots/bot_behaviour_controller.h"

#include <cmath>
#include <limits>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_logic_service.h"
#include "match/bots/bot_model.h"
#include "match/bots/bot_reaction.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_input.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_store.h"
#include "match/engine/match_tick_interval.h"
#include "match/players/player_model.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::The;

static int CurrentTick() { return GetModel<MatchStateModel>()->currentTick; }

BotBehaviourController::BotBehaviourController(QuintaraPlayer* player, const BotDefinition& definition)
    : player(player),
      definition(definition),
      emotes(MakeInMatch<BotEmotes>(player, definition)),
      gridAnalysis(player, definition.handicap->elementSpawnDelayTicks) {}

void BotBehaviourController::StartBot() {
    StopBot();
    emotes->Start();
    using Limits = std::numeric_limits<int>;
    const int seed = The<engine::Random>().Int(Limits::min(), Limits::max());
    runLoop = Start(RunBot(std::make_shared<Run>(SeededRange(seed))));
}

void BotBehaviourController::StopBot() {
    emotes->Stop();
    The<engine::RoutineRunner>().Stop(runLoop);
}

engine::RoutineHandle BotBehaviourController::Start(engine::Routine routine) {
    return The<engine::RoutineRunner>().Start(*this, std::move(routine));
}

engine::Routine BotBehaviourController::RunBot(SharedRun run) {
    const SharedFlag hasReacted(run, &run->hasReacted);
    while (!player->IsKilled()) {
        while (GetModel<MatchBotModel>()->botsPaused) co_await WaitForTicks(1);
        const int tick = CurrentTick();
        if (IsBuildingSpell()) Schedule(LockInSelectionAction());  // a chain that an earlier cast left behind
        run->hasReacted = false;
        run->opponent = GetService<PlayerService>()->GetOpponent(player);
        if (run->opponent && ShouldBotConsiderCast()) {
            for (const BotReactionDefinition* reaction : definition.reactions) {
                if (!UpdateIsReactionValid(reaction, *run->opponent) || !CanTriggerReaction(*reaction)) continue;
                const auto reacting = Start(RunReaction(run, reaction, hasReacted));
                co_await engine::Finished(reacting);
                run->parents.clear();
                if (run->hasReacted) break;
            }
        }
        if (run->hasReacted) {
            while (HasScheduledActions()) co_await WaitForTicks(1);
        }
        if (!run->hasReacted || CurrentTick() == tick) co_await WaitForTicks(1);
        Analyze(*run);
    }
}

void BotBehaviourController::Analyze(Run& run) {
    gridAnalysis.AnalyzeGrid(GetHandicapInt(definition.handicap->gridAnalysisDelay), run.range, run.spellBuilds);
    if (!run.opponent) return;
    std::erase_if(validReactions, [&](const auto* reaction) { return !reaction->IsValid(*player, *run.opponent); });
}

bool BotBehaviourController::UpdateIsReactionValid(const BotReactionDefinition* reaction,
                                                   const QuintaraPlayer& opponent) {
    const bool isValid = reaction && reaction->IsValid(*player, opponent);
    const auto known = std::ranges::find(validReactions, reaction);
    if (isValid && known == validReactions.end()) validReactions.push_back(reaction);
    if (!isValid && known != validReactions.end()) validReactions.erase(known);
    return isValid;
}

bool BotBehaviourController::CanTriggerReaction(const BotReactionDefinition& reaction) const {
    return reaction.canOverlapActiveCast || !GetModel<ActiveSpellEffectModel>()->HasActiveSpellEffect(player);
}

// Whether the bot is free to cast, or will be by the time when it has chosen its cards.
bool BotBehaviourController::ShouldBotConsiderCast() const {
    if (IsBuildingSpell() || HasScheduledActions() || GetModel<MatchCastModel>()->HasSpellsInQeue(player)) return false;
    const int authoredOverlap = definition.handicap->activeSpellCastOverlap;
    const int overlap = std::max(authoredOverlap - GetHandicapInt(authoredOverlap), 0);
    if (GetService<BotLogicService>()->IsCastingAnything(player, overlap)) return false;
    const ActiveSpell* const active = GetModel<ActiveSpellEffectModel>()->GetActiveEffect(player);
    return !active || active->EndTick() - CurrentTick() <= overlap;
}

// Tries the valued chains, best first, until one of them is cast. Then runs the follow-up reactions.
engine::Routine BotBehaviourController::RunReaction(SharedRun run, const BotReactionDefinition* reaction,
                                                    SharedFlag hasCastSpell) {
    SortSpellBuilds(run->spellBuilds, *reaction,
                    {player, run->opponent, *definition.handicap, validReactions, run->parents});
    for (std::size_t i = 0; i < run->spellBuilds.size() && !*hasCastSpell; ++i) {
        const auto spellBuild = run->spellBuilds[i];
        if (spellBuild->reactionValue < 0) break;
        // The cards of other chains may have gone, too, while the bot tried the chains before them.
        if (!GetService<MatchInputService>()->IsSpellChainValid(spellBuild->chain, true)) continue;
        const auto casting = Start(RunCastSpell(run, spellBuild, reaction, hasCastSpell));
        co_await engine::Finished(casting);
    }
    if (reaction->followUpCount < 1 || (!*hasCastSpell && !reaction->spells.empty())) co_return;

    run->parents.push_back(reaction);
    int followUps = 0;  // each cast adds 2, so a `followUpCount` of 3 allows two
    while (followUps < reaction->followUpCount && !player->IsKilled()) {
        const auto hasFollowUpCast = std::make_shared<bool>(false);
        for (const BotReactionDefinition* followUp : reaction->followupReactions) {
            if (!UpdateIsReactionValid(followUp, *run->opponent)) continue;
            const auto reacting = Start(RunReaction(run, followUp, hasFollowUpCast));
            co_await engine::Finished(reacting);
            if (*hasFollowUpCast) break;
        }
        if (!*hasFollowUpCast) break;
        *hasCastSpell = true;
        followUps += 2;
    }
}

// Selects the cards one after the other, as fast as a finger, and locks them in.
engine::Routine BotBehaviourController::RunCastSpell(SharedRun run, std::shared_ptr<BotSpellBuild> spellBuild,
                                                     const BotReactionDefinition* reaction, SharedFlag hasCastSpell) {
    if (IsBuildingSpell()) co_return;
    const BotHandicapDefinition& handicap = *definition.handicap;
    const bool isAnswer = reaction->castStrategy == EBotReactionCastStrategy::REACTION;
    const int delay = GetHandicapInt(isAnswer ? handicap.reactionDelayTicks : handicap.actionDelayTicks);
    const int spread = static_cast<int>(std::nearbyint(handicap.actionDelayRnd * static_cast<float>(delay)));
    const int delayTicks = run->range.Range(-spread, spread) + delay;
    if (delayTicks > 0) co_await WaitForTicks(delayTicks);
    core::Logger<BotBehaviourController>().LogDebug("Bot:RunCastSpell: {0} for {1}. Delay {2} ",
                                                    spellBuild->spell->Path(), reaction->Path(), delayTicks);

    const SpellChain& chain = spellBuild->chain;
    const int length = chain.ChainLength();
    float inputTicks = 0;
    bool isValid = true;
    for (int i = 0; i < length && isValid; ++i) {
        Schedule(SelectEntryAction(chain.entries[i]->Id()));
        const float pace = static_cast<float>(run->range.Range(-25, 26)) / 100 + 1.75f;
        inputTicks += std::clamp(pace / static_cast<float>(length), 0.25f, 1.5f);
        if (inputTicks > 1) {
            inputTicks -= 1;
            co_await WaitForTicks(1);
        }
        isValid = GetService<MatchInputService>()->IsSpellChainValid(chain, false);
    }
    Schedule(LockInSelectionAction());
    *hasCastSpell = isValid;
    spellBuild->isValid = false;
}

bool BotBehaviourController::IsBuildingSpell() const {
    return GetModel<MatchPlayerInputModel>()->GetPlayerInputState(player).IsBuildingSpell();
}
bool BotBehaviourController::HasScheduledActions() const {
    return GetModel<MatchActionModel>()->HasScheduledActions(player);
}
int BotBehaviourController::GetHandicapInt(int maxValue) const {
    return GetService<BotLogicService>()->GetHandicapInt(*player, *definition.handicap, maxValue);
}
void BotBehaviourController::Schedule(PlayerAction action) const {
    GetService<MatchActionService>()->ScheduleAction(player, action);
}

}
