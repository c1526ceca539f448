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

// The delays of a bot's inputs. Most of them are scaled by the bot's current handicap.
class BotHandicapDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<BotHandicapDefinition>& d);

    bool disableRubberbanding = false;
    int actionDelayTicks = 0;         // before the cards of a cast are selected
    int reactionDelayTicks = 0;       // the same for a cast that answers the opponent
    float actionDelayRnd = 0;         // random spread of these two delays, as a share
    int reactionTimingDelay = 0;      // added to the bot's estimate of how long its answer takes
    int activeSpellCastOverlap = 10;  // prepares the next cast this many ticks before the running spell ends
    int gridAnalysisDelay = 0;
    int elementSpawnDelayTicks = 0;  // younger cards are ignored; not scaled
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
    int GetSpellElo(const SpellDefinition& spell) const;  // the least rating at which the bot may use the spell

    // The least rating and area level that the deck's spells need. Designers author `deckElo` and `deckAreaUnlockLevel`
    // by them.
    int CalculateDeckElo() const;
    int CalculateDeckAreaUnlockLevel() const;

    std::string info;  // a note for designers
    const player::CharacterDefinition* botCharacter = nullptr;
    int hitpoints = 750;  // only for tutorial matches
    int elo = -1;         // -1: as strong as its opponent
    int deckElo = -1;     // only players with at least this rating meet it
    int manualMinDeckElo = 0;
    int deckAreaUnlockLevel = -1;  // it is only met in areas with at least this level
    bool isArenaBot = false;       // a note for designers: `BotDatabase` lists the bots of the arena
    const BotHandicapDefinition* handicap = nullptr;
    std::vector<const SpellDefinition*> deck;
    const BotDeckOptionsDefinition* deckOptions = nullptr;
    std::vector<const BotReactionDefinition*> reactions;
    float chattiness = 1;
    const player::SkinDefinition* skin = nullptr;  // null: a random one
};

class BotDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<BotDatabase>& d);

    const BotDefinition* GetArenaBot(std::int64_t id) const;  // null when there is none

    std::vector<const BotDefinition*> arenaBots;
    std::vector<std::string> arenaBotFallbackNames;  // display names, not text keys; at least one
};

}
