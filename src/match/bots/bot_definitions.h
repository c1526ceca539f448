#pragma once

#include <string>
#include <vector>

#include "app/context/definition.h"

namespace quintara::player {
class AreaDefinition;
class CharacterDefinition;
class SkinDefinition;
}

namespace quintara::match {

class BotReactionDefinition;
class SpellDefinition;

// How slow the inputs of a bot are. Most of it is scaled by the handicap of the moment.
class BotHandicapDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<BotHandicapDefinition>& d);

    bool disableRubberbanding = false;
    int actionDelayTicks = 0;         // before the inputs of a cast
    int reactionDelayTicks = 0;       // and of one that answers the opponent
    float actionDelayRnd = 0;         // the spread of both, as a share
    int reactionTimingDelay = 0;      // added to the time that the bot believes to need
    int activeSpellCastOverlap = 10;  // so many ticks before its running spell ends it prepares the next one
    int gridAnalysisDelay = 0;
    int elementSpawnDelayTicks = 0;  // a card that is younger is not seen; not scaled
};

// Spells that may replace others in the deck of a bot.
class BotDeckOptionsDefinition : public app::ADefinition {
public:
    struct DeckOption {
        static void Describe(engine::Description<DeckOption>& d);

        bool ignoreManaTypes = false;  // replaces any spell of its category, not only those of its mana type
        std::vector<const SpellDefinition*> spells;
    };
    static void Describe(engine::Description<BotDeckOptionsDefinition>& d);

    std::vector<DeckOption> deckOptions;
};

// A bot: its hero, its spells and how it plays them.
class BotDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<BotDefinition>& d);

    int GetDeckElo() const;
    bool IsMetIn(const player::AreaDefinition& area) const;
    const player::SkinDefinition* GetRandomHeroSkin() const;
    int GetSpellElo(const SpellDefinition& spell) const;  // from which the bot may use a spell of its hero

    // What the spells of its deck ask for, to author the fields below by.
    int CalculateDeckElo() const;
    int CalculateDeckAreaUnlockLevel() const;

    std::string info;  // a note for designers
    const player::CharacterDefinition* botCharacter = nullptr;
    int hitpoints = 750;  // in matches of the tutorial
    int elo = -1;         // -1: as strong as its opponent
    int deckElo = -1;     // the least rating of a player who meets it
    int manualMinDeckElo = 0;
    int deckAreaUnlockLevel = -1;  // the least level of an area in which it is met
    const BotHandicapDefinition* handicap = nullptr;
    std::vector<const SpellDefinition*> deck;
    const BotDeckOptionsDefinition* deckOptions = nullptr;
    std::vector<const BotReactionDefinition*> reactions;
    float chattiness = 1;
    const player::SkinDefinition* skin = nullptr;  // or any
};

class BotDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<BotDatabase>& d);

    const BotDefinition* GetArenaBot(std::int64_t id) const;  // null when there is none

    std::vector<const BotDefinition*> arenaBots;
    std::vector<std::string> arenaBotFallbackNames;  // as they are shown; at least one
};

}
