/*
 * Sends cheat commands through one route and checks which are refused, what they change and how
 * they answer. The first test tries parameters that are malformed or out of range and then narrows
 * the account's level in two steps. The second runs valid commands one after another on the same
 * account, so each starts from what the earlier ones have left, and compares the answer with the
 * user that the client reads afterwards. The last test reads two commands whose answer is a reward
 * instead of a user.
 */
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using ServerCheats = PlayerFixture;

TEST_F(ServerCheats, NeedTheAccountsLevelAndSoundParameters) {
    const std::string hero = std::to_string(StartHero().Id()), locked = std::to_string(OtherHero().Id());
    // A number must fill its whole parameter: the hero's id followed by an x is refused. The
    // largest int is too much for changeHeroRank, which takes 100 and -100 in the next test.
    ExpectRefused(routes.cheat, {{"unknown"},
                                 {"unlockHero"},
                                 {"unlockHero", {"9999"}},
                                 {"unlockHero", {hero + "x"}},
                                 {"levelUpHero", {locked}},
                                 {"getRunes", {locked, "-1"}},
                                 {"unlockSkin", {hero, "0"}},
                                 {"getReward", {"0"}},
                                 {"getSoftCurrency", {"-999999"}},
                                 {"unlockFeature", {"FLYING"}},
                                 {"setIdleRewardCooldown", {"2", "10"}},
                                 {"setPapertrailEnabled", {"yes"}},
                                 {"clearSeasonRewards"},
                                 {"increaseEventScore", {"unknown", "5", "False"}},
                                 {"resetEventRewards", {"unknown"}},
                                 {"captureGameAction", {"MATCH", "result"}},
                                 {"addUserModification", {"SPELL_POINTS", "", "5", ""}},
                                 {"addUserModification", {"CREDITS", "", "-5", ""}},
                                 {"changeHeroRank", {hero, "2147483647"}}});
    server.SetAccountLevel(client.User().tag, "TESTER");
    ExpectRefused(routes.cheat, {{"getHardCurrency"}, {"winMatch"}, {"clearKeys", {hero}}});
    // This level may clear the keys without a parameter, though it was just refused with a hero:
    // the level limits the parameters as well as the commands.
    Cheat("clearKeys");
    server.SetAccountLevel(client.User().tag, "DEFAULT");
    ExpectRefused(routes.cheat, {{"unlockHeroes"}});
}

TEST_F(ServerCheats, EachChangesTheUserAndAnswersWithIt) {
    const std::string hero = std::to_string(OtherHero().Id()), skin = std::to_string(OtherHero().skins.at(0)->Id());
    // The order matters. levelUpHero is refused for a locked hero, so unlockHero stands before it,
    // and the loop demands that each command finds something left to change.
    const backend::BackendCheatData cheats[] = {
        {"getSoftCurrency", {"-1"}},
        {"getHardCurrency"},
        {"getCredits"},
        {"getUnlockTokens"},
        {"addRenamingTokens"},
        {"setPremiumScore", {"1000"}},
        {"setEventPass", {"60"}},
        {"getRunes", {hero, "1"}},
        {"unlockHero", {hero}},
        {"levelUpHero", {hero}},
        {"maxHeroLevel", {hero}},
        {"changeHeroRank", {hero, "100"}},
        {"changeHeroRank", {hero, "-100"}},
        {"unlockSpellsForHero", {hero}},
        {"getSpellPoints", {hero}},
        {"getSkinFragmentForActiveHero", {hero, skin}},
        {"unlockSkin", {hero, skin}},
        {"clearKeys", {hero}},
        {"getKeys"},
        {"unlockHeroes"},
        {"unlockSpells"},
        {"unlockAllSkins"},
        {"unlockEmotes"},
        {"unlockFeature", {"MULTI_DECKS"}},
        {"setVictoryBonus", {"5"}},
        {"unlockNextStage"},
        {"finishQuests"},
        {"unlockBossStage"},
        {"nextArea"},
        {"getInstantReward"},
        {"unlockEndgame"},
        {"setIdleRewardCooldown", {"0", "10"}},
        {"resetFreeSpellbookPackage"},
        {"resetFreeKeysPackage"},
        {"finishWinCountReward"},
        {"resetWinCountReward"},
        {"addFriendBonusScore"},
        {"unlockFriendBonus"},
        {"increasePlayerStat", {"MatchWon", "1000", "0"}},
        {"setTutorialProgress", {"3"}},
        {"setLogLevel", {"4"}},
        {"setPapertrailEnabled", {"True"}},
    };
    for (const auto& cheat : cheats) {
        const std::string before = engine::ToJson(client.User());
        const std::string answer = client.Send(routes.cheat, cheat)->json;
        // A command that succeeds without an effect fails here. The message names the cheat, and
        // neither user is printed.
        EXPECT_TRUE(answer != before) << cheat.cheat;
        EXPECT_TRUE(answer == engine::ToJson(client.User())) << cheat.cheat;
    }
}

TEST_F(ServerCheats, ThoseThatPayAnswerWithTheirReward) {
    backend::BackendMatchReward won;
    // The answer carries its content as JSON text, so the reader must know from the command which
    // type to parse: a match reward here, a reward result below.
    engine::FromJson(won, client.Send(routes.cheat, {"winMatch"})->json);
    EXPECT_EQ(won.rewards.stagePoints, 1);

    backend::BackendRewardResult paid;
    const int id = database->rewardDefinitions.at(0)->Id();
    engine::FromJson(paid, client.Send(routes.cheat, {"getReward", {std::to_string(id)}})->json);
    EXPECT_EQ(paid.definitionId, id);
}

}
}
