/*
 * Checks how a bot is chosen and fitted out before a match: which spells a pattern accepts, what
 * rating a spell or deck asks for, and what config a bot gets for a given opponent. The tests
 * build small definitions, change single fields and compare the results with tables of expected
 * values. At the end a config becomes a player, whose hit points depend on the damage set in it.
 */
#include <gmock/gmock.h>

#include "app/services/random_generator.h"
#include "match/authored_match.h"
#include "match/bots/bot_patterns.h"
#include "match/small_game.h"
#include "ui/localization/localized_world.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;

TEST(BotPatterns, MatchWhatHasAllThatIsFilledIn) {
    using enum EEffectMetaInformation;
    TestWorld world;
    const SmallGame game;
    // The deck gives read-only access, so the cast is needed to change the very spell that the
    // patterns below are matched against.
    auto& spell = const_cast<SpellDefinition&>(*game.bot.deck[0]);
    spell.metaInformation = {Attack, Breakable};
    const struct {
        std::function<void(BotSpellDefinition&)> author;
        bool isMatching;
    } cases[] = {
        {[](auto&) {}, true},
        {[&](auto& p) {
             // One fitting mana is enough; the next case, with otherMana alone, fails.
             p.mana = {&game.otherMana, &game.mana};
         },
         true},
        {[&](auto& p) { p.mana = {&game.otherMana}; }, false},
        {[](auto& p) {
             p.excludedMeta = {Attack, Heal};
         },
         true},  // it has only one of them
        {[](auto& p) { p.excludedMeta = {Attack}; }, false},
        {[](auto& p) {
             p.implicitEffects = {Attack, Breakable};
         },
         true},
        {[](auto& p) {
             // Implicit effects must all be present, and the spell has no Heal. The next case
             // lacks Heal too but still matches, because it names the spell itself in spellTypes.
             p.implicitEffects = {Attack, Heal};
         },
         false},
        {[&](auto& p) { p.implicitEffects = {Heal}, p.spellTypes = {&spell}; }, true},
        {[&](auto& p) { p.spellTypes = {game.bot.deck[1]}; }, false},
        {[&](auto& p) { p.excludedSpellCategories = {&game.category}; }, false},
        {[](auto& p) { p.minLength = 4; }, false},
        {[](auto& p) { p.maxLength = 2; }, false},
    };
    for (const auto& c : cases) {
        BotSpellDefinition pattern;
        c.author(pattern);
        // The 3 is the length of the chain, so a minLength of 4 and a maxLength of 2 both rule it
        // out. The message gives the index of the failing case.
        EXPECT_EQ(pattern.Matches(spell, 3), c.isMatching) << &c - cases;
    }
}

TEST(BotDefinition, NeedsAHigherRatingForLaterSpells) {
    TestWorld world;
    SmallGame game;
    for (int i = 4; i < 40; ++i) game.tree.spells.push_back({.spell = &MakeDefinition<SpellDefinition>(100 + i)});
    // Pairs of a position in the tree and the rating expected there: still 0 at position 8, then
    // 130, 159 and at last 900 at position 35.
    const std::pair<int, int> elos[] = {{0, 0}, {8, 0}, {9, 130}, {10, 159}, {35, 900}};
    for (const auto& [index, elo] : elos) EXPECT_EQ(game.bot.GetSpellElo(*game.tree.spells[index].spell), elo);
    // This spell was not put into the tree, so it gets a rating far above those in the table.
    EXPECT_EQ(game.bot.GetSpellElo(MakeDefinition<SpellDefinition>(9)), 99999);

    game.tree.spells[10].spellUnlockLevel = 3;
    game.bot.deck = {game.tree.spells[10].spell, game.tree.spells[0].spell};
    // Both expected values are those of spell 10, although spell 0, which is rated 0, is in the
    // deck as well.
    EXPECT_EQ(game.bot.CalculateDeckElo(), 159);
    EXPECT_EQ(game.bot.CalculateDeckAreaUnlockLevel(), 3);
}

TEST(BotDefintionService, MakesBotsAsStrongAsTheirRating) {
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", "");
    world.Start();
    SmallGame game;
    BindService(std::make_shared<app::RandomGenerator>("Game"));
    game.hero.details.bossName = "boss";
    // Each pair is the lowest rating of a category and the power of its bots. The 11.5 shows that
    // the level is cut down to 11 while the handicap keeps the fraction.
    const std::pair<int, float> powers[] = {{0, 4}, {100, 11.5f}, {200, 13}, {300, 16}, {400, 20}};
    game.categories.matchCategoryDefinitions.clear();
    for (const auto& [elo, power] : powers) {
        auto& category = MakeDefinition<player::MatchCategoryDefinition>(elo);
        category.minElo = elo;
        category.botPowerLevel = power;
        game.categories.matchCategoryDefinitions.push_back(&category);
    }
    player::PlayerProfileRecord profile;
    profile.characterLevel = 10;

    // A botElo of -1 lets the bot follow the player's rating. The handicap is the player's level
    // minus the power of that category, but not above 0: 10 - 11.5 = -1.5 at rating 100, while 10
    // - 4 at rating 50 gives 0. At 300 the handicap is 10 - 16 = -6, yet the boss takes its level
    // of 20 from the category at 400. A bot with a rating of its own gets no handicap.
    const struct {
        int botElo, playerElo;
        std::string name;
        int powerElo, level;
        float handicap, chattiness;
    } cases[] = {
        {-1, 50, "Rook", 50, 4, 0, 1},
        {-1, 100, "Rook", 100, 11, -1.5f, 1},
        {-1, 200, "|strong_bot_name|", 200, 13, -3, 0},
        {-1, 300, "|boss|", 400, 20, -6, 0},
        {100, 300, "Rook", 100, 11, 0, 1},
    };
    for (const auto& c : cases) {
        game.bot.elo = c.botElo;
        const auto config = GetService<BotDefintionService>()->CreateBotConfig(profile, &game.bot, c.playerElo, 0);
        EXPECT_EQ(config->playerName, c.name);
        EXPECT_EQ(config->botPowerElo, c.powerElo);
        EXPECT_EQ(config->characterLevel, c.level);
        EXPECT_FLOAT_EQ(config->handicapAdjustment, c.handicap);
        EXPECT_EQ(config->chattinessMultiplier, c.chattiness);
        EXPECT_EQ(config->deck.Count(), 4);
    }
}

TEST(BotDefintionService, HasANameForTheBotsOfEveryRank) {
    AuthoredMatch game;
    BindService(std::make_shared<app::RandomGenerator>("Game"));
    player::PlayerProfileRecord beginner;
    beginner.characterLevel = 1;
    const auto& bot = AuthoredMatch::Load<BotDefinition>("bots/bram_apprentice");
    for (const auto* rank : game.database.matchCategoryDatabase->matchCategoryDefinitions) {
        const auto config = GetService<BotDefintionService>()->CreateBotConfig(beginner, &bot, rank->minElo, 0);
        // The whole name has to fit, so an empty name or a text key between bars, like "|boss|"
        // above, fails.
        EXPECT_THAT(config->playerName, testing::MatchesRegex("[A-Za-z ]+"));
    }
}

TEST(BotMatchParticipant, StartsWithWhatIsLeftOfItsHitPoints) {
    // The damage is a share of the maximum: 0.25 of 200 leaves 150. The huge value must end at 0
    // and not overflow or go below it.
    const std::pair<float, int> cases[] = {{0, 200}, {0.25f, 150}, {1e30f, 0}};
    for (const auto& [damage, hitPoints] : cases) {
        TestWorld world;
        const SmallGame game;
        const auto config = std::make_shared<BotConfig>();
        config->botDefinition = &game.bot;
        config->characterLevel = 1;
        config->matchStartDamage = damage;
        MatchStore store;
        const QuintaraPlayer* player = std::make_shared<BotMatchParticipant>(config, nullptr)->Create(store);
        EXPECT_EQ(player->Hitpoints(), hitPoints);
        EXPECT_EQ(player->MaxHitpoints(), 200);
    }
}

}
}
