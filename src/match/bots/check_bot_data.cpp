/*
 * Gathers the limits of the matches from the asset files and then tests each GameDatabase against
 * them. CheckBotData reads the files in a first pass, which fills MatchLimits and loads the
 * databases, and runs one Check per database in a second. The checks move from ranks to arena
 * bots, area bosses and tutorial opponents, and share CheckFighter and CheckBot. A failed
 * expectation adds a line to a common list of faults and doesn't stop the run.
 */
#include "match/bots/check_bot_data.h"

#include <algorithm>
#include <set>

#include "backend/shared/rules.h"
#include "engine/text.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_reaction.h"
#include "match/spells/spell_tree.h"
#include "player/game_database.h"
#include "player/shared/match_categories.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {

using engine::Format;
using engine::JsonValue;

namespace {

// The highest level and the largest grid of all game modes.
struct MatchLimits {
    // Walks the JSON tree, children first, and raises the limits by what it finds at any depth,
    // whatever the type of the asset.
    void Include(const JsonValue& json) {
        if (!json.IsArray() && !json.IsObject()) return;
        for (std::size_t i = 0; i < json.Size(); ++i) Include(json[i]);
        if (!json.IsObject()) return;
        const auto steps = json.Find("requiredLevelUpXp");
        // The list holds the steps between levels, so 4 entries lead from level 1 to level 5.
        if (steps && steps->IsArray()) level = std::max(level, static_cast<int>(steps->Size()) + 1);
        const auto side = [&](std::string_view field) {
            const auto cells = json.Find(field);
            return cells ? static_cast<int>(cells->Integer(0, 1000)) : 4;
        };
        // A missing side counts as 4: a lone gridWidth of 6 gives 6 * 4 = 24 cards. An object
        // without both fields gives 16, which is thus the least once an object has been seen.
        cards = std::max(cards, side("gridWidth") * side("gridHeight"));
    }

    int level = 1;
    int cards = 0;  // on a grid
};

class Check {
public:
    Check(const player::GameDatabase& database, MatchLimits limits, std::vector<std::string>& faults)
        : database(database),
          limits(limits),
          faults(faults) {}

    void Run() {
        if (!database.botDatabase || !database.matchCategoryDatabase) {
            // The calls below dereference both databases, so the run ends here without them.
            return Expect(false, database, "needs a BotDatabase and a MatchCategoryDatabase");
        }
        CheckRanks(*database.matchCategoryDatabase);
        CheckArenaBots(*database.botDatabase);
        for (const auto* area = database.firstArea; area; area = area->nextArea) {
            Expect(area->matchmaking, *area, "needs matchmaking");
            if (area->areaBoss) CheckFighter(*area->areaBoss);
        }
        if (!database.userSetup) return;
        for (const auto* level : database.userSetup->tutorialLevels) {
            // Tutorial opponents get the basic check alone, not the one for reactions that
            // CheckFighter adds for arena bots and bosses.
            if (level->opponent) CheckBot(*level->opponent);  // an opponent without a bot does nothing
        }
    }

private:
    // Records a fault and carries on. Where later code relies on the condition, the caller must
    // return or skip by itself.
    void Expect(bool isMet, const engine::Asset& asset, std::string_view what) {
        if (!isMet) faults.push_back(Format("{0}: {1}", asset.Path(), what));
    }

    void CheckRanks(const player::MatchCategoryDatabase& categories) {
        const auto& ranks = categories.matchCategoryDefinitions;
        // Equal neighbours pass, as the order needs to be rising but not strictly so.
        Expect(std::ranges::is_sorted(ranks, {}, &player::MatchCategoryDefinition::minElo), categories,
               "needs ranks by rising minElo");
        Expect(categories.GetMatchCategoryByRank(1), categories, "needs the ranking 1, that of beginners");
        Expect(categories.GetMatchCategoryByPower(2.9f), categories, "needs a rank whose bots a beginner can beat");
        for (const auto* rank : ranks) {
            Expect(rank->botHandicap >= 0 && rank->botHandicap <= 1, categories,
                   Format("the botHandicap of rank {0} is not from 0 to 1", rank->Id()));
        }
    }

    void CheckArenaBots(const BotDatabase& bots) {
        Expect(!bots.arenaBotFallbackNames.empty(), bots, "bots need names");
        std::set<int> ids{-1};  // -1 means "no id"
        std::set<const SpellTreeDefinition*> trees;
        bool hasFirstOpponent = false;
        const player::AreaDefinition* const area = database.firstArea;
        for (const BotDefinition* bot : bots.arenaBots) {
            // The insertion fails for an id seen before, and for -1, which is in the set from the
            // start.
            Expect(ids.insert(bot->Id()).second, *bot, "its id is not its own among bots");
            CheckFighter(*bot);
            // CheckFighter has already reported the missing hero; this protects the dereference
            // below.
            if (!bot->botCharacter) continue;
            trees.insert(bot->botCharacter->spellTree);
            // The bot must have no deck Elo above 0 and be met in the first area. Without areas,
            // the Elo alone decides.
            hasFirstOpponent |= bot->GetDeckElo() <= 0 && (!area || bot->IsMetIn(*area));
        }
        Expect(hasFirstOpponent, bots, "has no bot for a new player");
        for (const auto* hero : database.characterDatabase.characters) {
            // Trees are compared by address, so the bot needn't play the same hero, just one with
            // the same spell tree.
            Expect(hero->isDevCharacter || hero->isNpc || trees.contains(hero->spellTree), bots,
                   Format("has no bot that can take over from {0}", hero->Path()));
        }
    }

    void CheckFighter(const BotDefinition& bot) {
        CheckBot(bot);
        // One reaction must meet all conditions at once. Index 1 is the upper bound: with a limit
        // of level 5, a reaction that ends at level 4 doesn't count.
        const auto castsAtTheLimits = [&](const BotReactionDefinition* reaction) {
            return reaction && reaction->isReactionEnabled && !reaction->spells.empty() &&
                   !reaction->illegalMatchBotSpellDefinition && reaction->level[1] >= limits.level &&
                   reaction->scrollCount[1] >= limits.cards;
        };
        Expect(std::ranges::any_of(bot.reactions, castsAtTheLimits), bot,
               Format("no reaction casts all spells at Level {0} and ScrollCount {1}", limits.level, limits.cards));
    }

    void CheckBot(const BotDefinition& bot) {
        Expect(bot.handicap, bot, "needs a Handicap");
        const player::CharacterDefinition* const hero = bot.botCharacter;
        // A null hero isn't found either, so the return also protects the dereferences below.
        if (!std::ranges::count(database.characterDatabase.characters, hero)) {
            return Expect(false, bot, "needs a BotCharacter of the database");
        }
        Expect(!hero->details.characterName.empty() && !hero->details.bossName.empty(), bot,
               "its hero needs a characterName and a bossName");
        Expect(!bot.deck.empty(), bot, "needs a Deck");
        // Without deck rules there are no slots to compare with, so the remaining deck checks are
        // left out.
        if (!hero->spellTree || !hero->spellTree->deckRules) return;
        for (const SpellDefinition* spell : bot.deck) {
            Expect(spell && hero->spellTree->HasSpell(*spell), bot,
                   Format("its hero has no spell {0}", spell ? spell->Path() : "null"));
        }
        const auto category = [](const SpellDefinition* spell) { return spell ? spell->category : nullptr; };
        // Compares the categories regardless of their order, but with their counts: a deck of A,
        // B, A fills the slots A, A, B but not A, B, B. A null spell has a null category.
        Expect(std::ranges::is_permutation(bot.deck, backend::rules::DeckCategories(*hero->spellTree), {}, category),
               bot, "its Deck does not fill the slots of a deck");
        // The set drops repeats, so a deck of 8 with one spell twice leaves 7.
        Expect(std::set(bot.deck.begin(), bot.deck.end()).size() == bot.deck.size(), bot, "its Deck has a spell twice");
    }

    const player::GameDatabase& database;
    const MatchLimits limits;
    std::vector<std::string>& faults;
};

}

std::vector<std::string> CheckBotData() {
    auto& assets = engine::The<engine::Assets>();
    MatchLimits limits;
    std::vector<const player::GameDatabase*> databases;
    for (const std::string& file : assets.List()) {
        const engine::JsonDocument document(file, assets.ReadFile(file));
        limits.Include(document.Root());
        const auto type = document.Root().Find("type");
        if (!type || type->Text() != "GameDatabase") continue;
        // Assets are loaded by their path without the extension.
        databases.push_back(&assets.Load<player::GameDatabase>(file.substr(0, file.rfind('.'))));
    }
    std::vector<std::string> faults;
    // This needs a loop of its own, because the limits are final only after the last file has been
    // read.
    for (const auto* database : databases) Check(*database, limits, faults).Run();
    return faults;
}

}
