#pragma once

#include <array>

#include "match/bots/bot_patterns.h"

namespace quintara::match {

class QuintaraPlayer;

// How a reaction chooses among the chains that the bot has found.
enum class EBotReactionCastStrategy {
    EFFICIENT,  // most value per card
    STRONGEST,
    REACTION,  // about as strong as what the opponent casts
    MINVALUE,  // prefers spells of low categories and short chains
    PASSIVE    // never casts
};

// Everything that a bot does is a reaction to the state of the match. The definition says when the reaction applies,
// which spells it may cast, and which reactions follow. The first one that applies and finds a chain is carried out.
class BotReactionDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<BotReactionDefinition>& d);

    bool IsValid(const QuintaraPlayer& bot, const QuintaraPlayer& opponent) const;
    // While this reaction applies, others must not cast the spell.
    bool ClaimsExclusiveControl(const SpellDefinition& spell) const {
        return exclusiveSpellControl && exclusiveSpellControl->Matches(spell);
    }

    std::string info;  // a note for designers
    bool isReactionEnabled = true;

    // When it applies. The ranges include both ends.
    std::array<int, 2> scrollCount{1, 25};  // cards on the grid of the bot
    std::array<float, 2> hitpoints{0, 1};   // of the bot, from 0 to 1
    std::array<int, 2> level{1, 5};
    int minElo = 0;
    bool canOverlapActiveCast = true;  // also while an active spell of the bot goes on
    const BotSpellDefinition* opponentCast = nullptr;
    const BotSpellDefinition* botGridSpells = nullptr;  // a matching card that can be chained
    const BotSpellDefinition* opponentGridSpells = nullptr;
    const BotTokenDefinition* botGridTokens = nullptr;
    const BotTokenDefinition* opponentGridTokens = nullptr;

    // What it casts.
    std::vector<const BotSpellDefinition*> spells;  // one of these; without any it only leads to others
    const BotSpellDefinition* illegalMatchBotSpellDefinition = nullptr;
    const BotSpellDefinition* exclusiveSpellControl = nullptr;
    int priority = 0;
    bool claimsPriority = false;  // keeps the cards of its chains from reactions of lower priority
    bool requireDeadly = false;   // casts only what kills the opponent
    EBotReactionCastStrategy castStrategy = EBotReactionCastStrategy::STRONGEST;
    float castStrategyNegativeTolerance = -1;
    float castStrategyPositiveTolerance = 1;

    // How long the answer takes by the bot's estimate. Only what hits later counts as the opponent's cast.
    bool doConsiderReactionTime = true;
    ECastSpeeds behaviorCastSpeed = ECastSpeeds::Normal;
    ESpellExecutionSpeeds behaviorExecutionSpeed = ESpellExecutionSpeeds::Normal;
    int maxActiveSpellTicks = -1;  // active spells that last longer are ignored; negative: no limit

    int followUpCount = 1;
    std::vector<const BotReactionDefinition*> followupReactions;

private:
    bool IsOpponentCastValid(const QuintaraPlayer& bot, const QuintaraPlayer& opponent) const;
};

}
