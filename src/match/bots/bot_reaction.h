#pragma once

#include <array>

#include "match/bots/bot_patterns.h"

namespace quintara::match {

class QuintaraPlayer;

// How a reaction chooses among the chains that the bot has found.
enum class EBotReactionCastStrategy {
    EFFICIENT,  // much for few cards
    STRONGEST,
    REACTION,  // about as strong as what the opponent casts
    MINVALUE,  // prefers spells of low categories and short chains
    PASSIVE    // none
};

// All that a bot does is a reaction to the state of the match: it says when it applies, which spells it may cast, and
// what comes after it. The first reaction of a bot that applies and finds a chain is carried out.
class BotReactionDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<BotReactionDefinition>& d);

    bool IsValid(const QuintaraPlayer& bot, const QuintaraPlayer& opponent) const;
    // While it applies, other reactions leave the spell alone.
    bool ClaimsExclusiveControl(const SpellDefinition& spell) const {
        return exclusiveSpellControl && exclusiveSpellControl->Matches(spell);
    }

    std::string info;  // a note for designers
    bool isReactionEnabled = true;

    // When it applies. The ranges include both ends.
    std::array<int, 2> scrollCount{1, 25};  // cards on the grid of the bot
    std::array<float, 2> hitpoints{0, 1};   // of the bot, as a share
    std::array<int, 2> level{1, 5};
    int minElo = 0;
    bool canOverlapActiveCast = true;  // also while an active spell of the bot goes on
    const BotSpellDefinition* opponentCast = nullptr;
    const BotSpellDefinition* botGridSpells = nullptr;  // a card that can be chained
    const BotSpellDefinition* opponentGridSpells = nullptr;
    const BotTokenDefinition* botGridTokens = nullptr;
    const BotTokenDefinition* opponentGridTokens = nullptr;

    // What it casts.
    std::vector<const BotSpellDefinition*> spells;  // one of these; without any it only leads to others
    const BotSpellDefinition* illegalMatchBotSpellDefinition = nullptr;
    const BotSpellDefinition* exclusiveSpellControl = nullptr;
    int priority = 0;
    bool claimsPriority = false;  // keeps the cards of its chains from reactions of lower priority
    bool requireDeadly = false;   // only what kills
    EBotReactionCastStrategy castStrategy = EBotReactionCastStrategy::STRONGEST;
    float castStrategyNegativeTolerance = -1;
    float castStrategyPositiveTolerance = 1;

    // How it measures what the opponent casts: at the moment when the answer would take effect.
    bool doConsiderReactionTime = true;
    ECastSpeeds behaviorCastSpeed = ECastSpeeds::Normal;
    ESpellExecutionSpeeds behaviorExecutionSpeed = ESpellExecutionSpeeds::Normal;
    int maxActiveSpellTicks = -1;  // leaves out an active spell that goes on for longer; below 0: no limit

    int followUpCount = 1;
    std::vector<const BotReactionDefinition*> followupReactions;

private:
    bool IsOpponentCastValid(const QuintaraPlayer& bot, const QuintaraPlayer& opponent) const;
};

}
