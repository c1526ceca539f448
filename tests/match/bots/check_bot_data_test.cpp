/*
 * Feeds the data check a small set of faulty files and compares its complaints with a list in
 * fixed order. Each fault is planted in one of the JSON files, which refer to each other by file
 * name, and the sound parts around it show what must not be reported.
 */
#include "match/bots/check_bot_data.h"

#include <gmock/gmock.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "game_classes.h"

namespace quintara::match {
namespace {

TEST(CheckBotData, FindsBotsThatAreMissingOrWouldStandStill) {
    TestWorld world;
    RegisterGameClasses();
    TestAssets files;
    // Five level-ups make 6 the highest level, the one named in the complaint about the reactions.
    files.Write("levels.json", R"({"type": "MatchLevelingDefinition", "requiredLevelUpXp": [1, 1, 1, 1, 1]})");
    files.Write("dart.json", R"({"type": "SpellDefinition", "id": 1, "category": {}})");
    // The rules ask for a single card, so the two darts of the bot are both a wrong deck size and
    // a duplicate.
    files.Write("smith.json", R"({"type": "CharacterDefinition", "details": {"characterName": "a", "bossName": "b"},
        "spellTree": {"deckRules": {"deckRules": [{"category": {}, "Count": 1}]},
                      "spells": [{"spell": "dart", "spellUnlockLevel": 0}]}})");
    files.Write("thief.json", R"({"type": "CharacterDefinition", "spellTree": {}})");
    // No reaction is left for level 6: one is null, one gives no Level, and the last forbids every
    // spell by an empty pattern. The boss has the same Level without that pattern and gets no such
    // complaint.
    files.Write("bot.json", R"({"type": "BotDefinition", "id": 1, "BotCharacter": "smith", "DeckElo": 100,
        "Handicap": {}, "Deck": ["dart", "dart"], "Reactions": [null, {"Spells": [{}]},
            {"Spells": [{}], "Level": [1, 6], "IllegalMatchBotSpellDefinition": {}}]})");
    files.Write("boss.json", R"({"type": "BotDefinition", "Reactions": [{"Spells": [{}], "Level": [1, 6]}]})");
    files.Write("game.json", R"({"type": "GameDatabase", "CharacterDatabase": {"characters": ["smith", "thief"]},
        "firstArea": {"areaBoss": "boss"}, "BotDatabase": {"ArenaBots": ["bot"], "ArenaBotFallbackNames": ["Rook"]},
        "MatchCategoryDatabase": {"matchCategoryDefinitions": [{"id": 4, "ranking": 1, "botHandicap": 2}]}})");
    EXPECT_THAT(
        CheckBotData(),
        testing::ElementsAre(
            "game: the botHandicap of rank 4 is not from 0 to 1", "bot: its Deck does not fill the slots of a deck",
            "bot: its Deck has a spell twice", "bot: no reaction casts all spells at Level 6 and ScrollCount 16",
            "game: has no bot for a new player", "game: has no bot that can take over from thief",
            "game: needs matchmaking", "boss: needs a Handicap", "boss: needs a BotCharacter of the database"));
}

}
}
