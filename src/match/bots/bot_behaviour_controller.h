#pragma once

#include "match/bots/bot_emotes.h"
#include "match/bots/bot_spell_builds.h"
#include "match/engine/match_action.h"

namespace quintara::match {

// Plays for one player. It does what a finger could do: it selects cards at a human pace and locks them in, as match
// actions. Between its casts it looks for chains in each tick, and asks its reactions which of them to cast.
class BotBehaviourController : public virtual engine::Living {
public:
    BotBehaviourController(QuintaraPlayer* player, const BotDefinition& definition);

    QuintaraPlayer* Player() const { return player; }
    void StartBot();  // restarts a running bot
    void StopBot();   // a cast that has begun is finished

private:
    // The state of one start of the bot. It is shared, because a cast may go on after `StopBot`.
    struct Run {
        SeededRange range;
        BotSpellBuilds spellBuilds;
        std::vector<const BotReactionDefinition*> parents;  // the reactions that led to the current one
        QuintaraPlayer* opponent = nullptr;
        bool hasReacted = false;
    };
    using SharedRun = std::shared_ptr<Run>;
    using SharedFlag = std::shared_ptr<bool>;

    engine::Routine RunBot(SharedRun run);
    engine::Routine RunReaction(SharedRun run, const BotReactionDefinition* reaction, SharedFlag hasCastSpell);
    engine::Routine RunCastSpell(SharedRun run, std::shared_ptr<BotSpellBuild> spellBuild,
                                 const BotReactionDefinition* reaction, SharedFlag hasCastSpell);
    engine::RoutineHandle Start(engine::Routine routine);

    void Analyze(Run& run);
    bool ShouldBotConsiderCast() const;
    // Returns false for a null reaction.
    bool UpdateIsReactionValid(const BotReactionDefinition* reaction, const QuintaraPlayer& opponent);
    bool CanTriggerReaction(const BotReactionDefinition& reaction) const;
    bool IsBuildingSpell() const;
    bool HasScheduledActions() const;
    int GetHandicapInt(int maxValue) const;
    void Schedule(PlayerAction action) const;

    QuintaraPlayer* const player;
    const BotDefinition& definition;
    BotEmotes* const emotes;  // owned by the match store
    BotGridAnalysis gridAnalysis;
    std::vector<const BotReactionDefinition*> validReactions;  // those that were valid at their last test
    engine::RoutineHandle runLoop;
};

}
