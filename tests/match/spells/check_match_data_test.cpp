/*
 * Feeds small JSON assets to CheckMatchData and compares the fault texts it returns with the
 * expected ones. The fixture registers the game classes and stores a module with its durations,
 * which both tests build on. One test rewrites a single spell for each case and expects one fault
 * or none. The other lays out a whole game database with several faulty definitions and looks for
 * each fault among those found.
 */
#include "match/spells/check_match_data.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "game_classes.h"

namespace quintara::match {
namespace {

using testing::Contains;
using testing::HasSubstr;

// Active spells last 10 ticks here, and tokens 20. No other duration is given.
class CheckMatchDataTest : public testing::Test {
protected:
    // The module names its durations by path without the ending, which Write adds, so the two
    // files have to agree on the name.
    CheckMatchDataTest() {
        RegisterGameClasses();
        Write("module", "{'type': 'DefaultSpellSystemModuleDefinition', 'durationDefinition': 'durations'}");
        Write("durations", R"({'type': 'SpellDurationDefinitions', 'statusEffectDurations': {'Active': 10},
            'tokenLifeTimes': {'Normal': 20}})");
    }
    // Takes the text by value, as it changes the quotes in place: the tests write JSON with single
    // quotes to stay readable in C++ strings. An apostrophe inside a text would therefore end that
    // text.
    void Write(const std::string& path, std::string json) {
        std::ranges::replace(json, '\'', '"');
        files.Write(path + ".json", json);
    }

    // Declared before the assets, so it is built before them and torn down after them.
    TestWorld world;
    TestAssets files;
};

TEST_F(CheckMatchDataTest, FindsEffectsThatWouldHarmAMatch) {
    const std::string hurt = "{'type': 'DamageSpellEffectDefinition'}", heal = "{'type': 'HealSpellEffectDefinition'}";
    // Left open on purpose: a case adds its effects and then closes the list and the object with
    // "]}".
    const std::string sequence = "{'type': 'SequenceSpellEffectDefinition', 'abortOnFailure': true, 'effects': [";
    // Expected where an effect can set off the trigger it hangs on, such as damage on OnHit. A
    // chance does not break such a loop, while running once or waiting a tick first does.
    // MirrorDamage is a fault on OnHit but not on OnBlock.
    const char* const echo = "its own trigger";
    // The limit in a fault may come from the durations: an Active effect lasts 10 ticks, so an
    // effectCount of 11 is one more than it has ticks for.
    const struct {
        std::string trigger, effect;
        const char* fault;  // the expected fault, or null
    } cases[] = {
        {"OnCast", sequence + "]}", "needs effects"},
        {"OnCast", "{'type': 'FactorDamageSpellEffectDefinition', 'damageFactor': -1}",
         "damageFactor to be at least 0"},
        {"OnCast", "{'type': 'ClearRandomCoordinateSpellEffectDefinition', 'count': 0}", "count to be at least 1"},
        {"OnCast",
         "{'type': 'ActiveSpellEffectDefinition', 'duration': 'Active', 'effectCount': 11, 'tickEffect': " + hurt + "}",
         "effectCount to be at most 10"},
        {"OnCast", "{'type': 'ActiveShieldSpellEffectDefinition'}", "the tag Block"},
        {"OnCast", "{'type': 'StealSpellEffectDefinition', 'amount': 1}", "needs filterTokens"},
        {"OnHit", "{'type': 'DamageReactionSpellEffectDefinition', 'requiredFlags': ['Blockable']}", "requiredFlags"},
        {"OnHit", "{'type': 'ChanceBasedSpellEffectDefinition', 'followupEffectDefinition': " + hurt + "}", echo},
        {"OnHit", "{'type': 'ExecuteOnceSpellEffectDefinition', 'successEffect': " + hurt + "}", nullptr},
        {"OnHit", sequence + "{'type': 'DelaySpellEffectDefinition', 'delayTicks': 1}, " + hurt + "]}", nullptr},
        {"OnHit", "{'type': 'MirrorDamageSpellEffectDefinition'}", echo},
        {"OnBlock", "{'type': 'MirrorDamageSpellEffectDefinition'}", nullptr},
        {"OnHit", sequence + heal + "]}", echo},
        {"OnHit",
         sequence + "{'type': 'DamageReactionSpellEffectDefinition', 'forbiddenFlags': 'HealNegation'}, " + heal + "]}",
         nullptr},
    };
    for (const auto& c : cases) {
        Write("spell", "{'type': 'SpellDefinition', 'sequence': {'effectEntries': [{'trigger': '" + c.trigger +
                           "', 'effectDefinition': " + c.effect + "}]}}");
        // ElementsAre with one matcher also fails on a second fault, so a case must be free of
        // other mistakes.
        if (c.fault)
            EXPECT_THAT(CheckMatchData(), testing::ElementsAre(HasSubstr(c.fault))) << c.effect;
        else
            EXPECT_THAT(CheckMatchData(), testing::IsEmpty()) << c.effect;
    }
}

TEST_F(CheckMatchDataTest, FindsDefinitionsThatWouldNotWork) {
    // The effect starts with its quoted type and may go on with more fields, because it is pasted
    // right after the type key. The player's event config gets a visual and the opponent's stays
    // empty.
    const auto token = [&](const std::string& name, const std::string& lifeTime, const std::string& effect) {
        Write(name, "{'type': 'TokenDefinition', 'lifeTime': '" + lifeTime + R"(', 'matchDefinition': {
            'localPlayerEventConfig': {'visuals': [{'startEvent': 'Destroyed'}]}, 'opponentEventConfig': {},
            'effectDefinition': {'type': )" +
                        effect + "}}}");
    };
    // A Normal token lives 20 ticks, so 21 damage ticks cannot fit in.
    token("fire", "Normal", "'DotTokenEffectDefinition', 'damageTickCount': 21");
    token("nettle", "Normal", "'DamageOnDestroyTokenEffectDefinition'");
    token("puddle", "None", "'WaterTokenEffectDefinition'");
    token("bloom", "None", "'BuffManaTypeTokenEffectDefinition', 'modifierId': 1");
    // Shares modifierId 1 with bloom, and the fault is expected at this one, which comes later in
    // the list of tokens.
    token("briar", "None", "'DisableManaTypeTokenEffectDefinition', 'modifierId': 1, 'modifierVisualizer': 'fire'");
    Write("spell", "{'type': 'SpellDefinition', 'spellChainInfo': {'values': [{}]}}");
    Write("tree", "{'type': 'SpellTreeDefinition'}");
    Write("game", R"({'type': 'GameDatabase', 'BotDatabase': {}, 'MatchCategoryDatabase': {}, 'SpellTreeDatabase': {},
        'SpellDatabase': {'spells': ['spell'], 'tokens': ['fire', 'nettle', 'puddle', 'bloom', 'briar']},
        'CharacterDatabase': {'characters': [{'spellTree': 'tree'}]}})");
    // The tests ask for the faults by Contains, so further ones may turn up beside them. The
    // durations that pass for the single spells above are at fault here.
    const auto faults = CheckMatchData();
    for (const char* fault :
         {"durations: needs ticks", "spell: needs values", "spell: needs an icon", "fire: acts more often",
          "fire: needs both event configs", "nettle: acts when its time is over", "puddle: needs a lifeTime",
          "briar: each modifierId", "tree: needs deckRules"}) {
        EXPECT_THAT(faults, Contains(HasSubstr(fault)));
    }
}

}
}
