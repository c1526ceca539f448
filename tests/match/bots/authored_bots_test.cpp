/*
 * Plays whole matches between the authored bots and judges them by who wins and how long their
 * chains are. Each match is a Duel made from a mode, two bots with their levels and a seed, and it
 * is driven turn by turn until it ends. The seeds are fixed, so a failure names a pairing or bot
 * that can be played again.
 */
#include <gmock/gmock.h>

#include "duel/duel.h"
#include "match/spells/spell_cast.h"

namespace quintara::match {
namespace {

TEST(AuthoredBots, TheStrongerWinsMostMatches) {
    constexpr int level = 12;  // slow bots depend on luck: it would take hundreds of matches to measure their skill
    const AuthoredGame game;
    const GameModeDefinition* const arena = game.database.gameModeDatabase->pvpGameMode;
    const auto load = [](const std::string& name) {
        return &engine::The<engine::Assets>().Load<BotDefinition>("bots/" + name);
    };
    const std::pair<const char*, const char*> pairings[] = {
        {"bram_duelist", "bram_apprentice"},   {"odalys_duelist", "odalys_apprentice"},
        {"quill_duelist", "quill_apprentice"}, {"maren_journeyman", "maren_apprentice"},
        {"maren_duelist", "maren_apprentice"},
    };
    for (const auto& [stronger, weaker] : pairings) {
        int wins = 0;
        for (int seed = 0; seed < 100; ++seed) {
            Duel duel({arena, {{{load(stronger), level}, {load(weaker), level}}}, seed});
            while (!duel.HasEnded()) duel.PassTurn();
            // The stronger bot sits in seat 0, and 50 wins of 100 are not enough.
            wins += duel.state->matchResult->winner == duel.players[0];
        }
        EXPECT_GT(wins, 50) << stronger << " against " << weaker;
    }
}

TEST(AuthoredBots, LinkMoreThanTwoCardsAgainstTheBest) {
    const AuthoredGame game;
    for (const BotDefinition* bot : game.database.botDatabase->arenaBots) {
        int casts = 0, longCasts = 0;
        core::GlobalContext::GetSignal<SpellCastStartedSignal>().AddListener([&](const SpellCastVO& cast) {
            ++casts;
            longCasts += cast.spellLength > 2;
        });
        for (int seed = 0; seed < 10; ++seed) {
            Duel duel({game.database.gameModeDatabase->pvpGameMode, {{{bot, 13}, {bot, 13}}}, seed});
            while (!duel.HasEnded()) duel.PassTurn();
        }
        // More than a tenth of the casts must be long: 6 of 50 pass, 5 do not, and a bot that
        // casts nothing fails as well.
        EXPECT_GT(10 * longCasts, casts) << bot->Path();
        // The listener refers to the counters of this round, which are gone when the next bot has
        // its turn.
        core::GlobalContext::GetSignal<SpellCastStartedSignal>().ClearListeners();
    }
}

}
}
