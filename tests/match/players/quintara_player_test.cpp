/*
 * Checks the players of a match: their hit points, levels, opponents and random generators, their
 * creation from a profile and the byte form of their ids. The tests of hit points and levels call
 * a player directly and compare its state as well as the texts that PlayerNews makes from the
 * signals, so the order of the signals counts too. PlayerNews listens from its construction on and
 * is therefore made after the setup, whose events would otherwise be in the log.
 */
#include <gmock/gmock.h>

#include "engine/bytes.h"
#include "match/players/match_mana.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_match_participant.h"
#include "match/players/player_signals.h"
#include "match/spells/spell_definition.h"
#include "match/test_match.h"
#include "player/game_database.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

// Logs the events of a match's players.
class PlayerNews {
public:
    // The listeners keep the address of this object and nothing here removes them, so no player
    // signal may be sent once it is gone.
    PlayerNews() {
        GetSignal<PlayerHitpointsChangedSignal>().AddListener(
            [this](const auto*, int before, int now) { Note("hp {0} {1}", before, now); });
        GetSignal<PlayerMaxHpChangedSignal>().AddListener([this](const auto*, int delta) { Note("max {0}", delta); });
        GetSignal<PlayerReceivedHealSignal>().AddListener(
            [this](const PlayerHealVO& heal) { Note("heal {0} {1}", heal.actualPower, heal.castPower); });
        GetSignal<PlayerReceivedXpSignal>().AddListener([this](PlayerXpVO xp) { Note("xp {0}", xp.earnedXpAmount); });
        GetSignal<PlayerLeveledUpSignal>().AddListener(
            [this](const PlayerLevelUpVO& level) { Note("level {0} {1}", level.oldLevel, level.newLevel); });
    }
    // Taking the news also empties the log, so each step of a test sees its own events.
    std::vector<std::string> Take() { return std::exchange(news, {}); }

private:
    template<class... A> void Note(std::string_view format, const A&... numbers) {
        news.push_back(engine::Format(format, numbers...));
    }
    std::vector<std::string> news;
};

// The stored value may be negative, but Hitpoints() and the signals show 0 instead: -5 adjusted by
// 8 is 3, told as "hp 0 3". Healing counts from the stored value, so a heal of 20 on -5 with a
// maximum of 10 restores 15. A player above the maximum, with 120 of 100, keeps the surplus and is
// healed by 0.
TEST(QuintaraPlayer, ChangesHitPointsAndTellsThemClamped) {
    const struct {
        int hitPoints, maxHitPoints;
        std::function<void(QuintaraPlayer&)> change;
        int expected, expectedMax;
        std::vector<std::string> news;
    } cases[] = {
        {50, 100, [](auto& p) { p.SetHitpoints(50); }, 50, 100, {"hp 50 50"}},
        {-5, 100, [](auto& p) { p.AdjustHitpoints(-5); }, 0, 100, {"hp 0 0"}},
        {-5, 100, [](auto& p) { p.AdjustHitpoints(8); }, 3, 100, {"hp 0 3"}},
        {95, 100, [](auto& p) { p.Heal(20); }, 100, 100, {"hp 95 100", "heal 5 20"}},
        {-5, 10, [](auto& p) { p.Heal(20); }, 10, 10, {"hp 0 10", "heal 15 20"}},
        {120, 100, [](auto& p) { p.Heal(20); }, 120, 100, {"hp 120 120", "heal 0 20"}},
        {80, 100, [](auto& p) { p.ChangeMaxHp(-30); }, 70, 70, {"hp 80 70", "max -30"}},
        {40,
         100,
         [](auto& p) {
             // Sudden death leaves 1 of 1 hit points, which changes the maximum by 1 - 100 = -99.
             // Afterwards ChangeMaxHp has no effect and sends nothing, while Heal still reports
             // its cast power of 50 with 0 restored.
             p.SetSuddenDeathMode();
             p.ChangeMaxHp(50);
             p.Heal(50);
         },
         1,
         1,
         {"hp 40 1", "max -99", "hp 1 1", "heal 0 50"}},
        {-12, 100, [](auto& p) { p.SetKilled(true); }, 0, 100, {"hp 0 0"}},
        {-12,
         100,
         [](auto& p) {
             // Clamping lifts the stored -12 to 0 without a signal. Without it the added point
             // would lead to -11, and the player would still show 0.
             p.ClampHitpoints();
             p.AdjustHitpoints(1);
         },
         1,
         100,
         {"hp 0 1"}},
    };
    for (const auto& c : cases) {
        TestMatch match;
        // The values have to be set before Setup, which makes the player from them.
        match.first->hitPoints = c.hitPoints;
        match.first->maxHitPoints = c.maxHitPoints;
        match.Setup();
        PlayerNews news;
        QuintaraPlayer& player = *match.players[0];
        c.change(player);
        EXPECT_EQ(player.Hitpoints(), c.expected);
        EXPECT_EQ(player.MaxHitpoints(), c.expectedMax);
        EXPECT_EQ(news.Take(), c.news);
    }
}

TEST(QuintaraPlayer, IsKilledForGood) {
    TestMatch match;
    match.Setup();
    QuintaraPlayer& player = *match.players[0];
    // The kill comes before the log exists, so its own signal is not among the news. From then on
    // a heal, sudden death and even SetKilled(false) change nothing and send nothing.
    player.SetKilled(true);
    PlayerNews news;
    player.Heal(10);
    player.SetSuddenDeathMode();
    player.SetKilled(false);
    EXPECT_THAT(news.Take(), ElementsAre());
    EXPECT_TRUE(player.HasComittedSuicide());
}

TEST(PlayerLevels, GainOneLevelAtATimeAndStopAtTheHighest) {
    MatchLevelingDefinition levels;
    levels.requiredLevelUpXp = {5, 7, 9};
    // A start level of 0 still begins at level 1, as the first step shows.
    levels.startLevel = 0;
    TestMatch match([&](core::ContextBinder& binder) { BindPlayerLevels(binder, levels); });
    match.Start();
    QuintaraPlayer& player = *match.players[0];
    PlayerNews news;
    // One call passes at most one threshold: 20 points at level 1 pay 5 and leave 15, although
    // level 2 asks for only 7. The next single point then takes that step, 16 - 7 = 9. A loss
    // stops at zero, so -10 takes the 4 that are there and reports -4. On reaching level 4, the
    // highest with three thresholds, the point left over from 10 - 9 is dropped, and later
    // experience is ignored without news.
    const struct {
        int xp;
        int level, left;
        std::vector<std::string> news;
    } steps[] = {
        {4, 1, 4, {"xp 4"}},
        {-10, 1, 0, {"xp -4"}},
        {20, 2, 15, {"xp 20", "level 1 2"}},
        {1, 3, 9, {"xp 1", "level 2 3"}},
        {1, 4, 0, {"xp 1", "level 3 4"}},
        {5, 4, 0, {}},
    };
    for (const auto& step : steps) {
        player.EarnXp(step.xp);
        EXPECT_EQ(player.Level(), step.level);
        EXPECT_EQ(player.XP(), step.left);
        EXPECT_EQ(news.Take(), step.news);
    }
    // At the highest level the progress counts as full.
    EXPECT_EQ(GetService<PlayerLevelService>()->GetProgressOfNextLevel(&player), 1);
}

TEST(PlayerLevels, StartWhereTheModeSaysAndAreMissingInOthers) {
    MatchLevelingDefinition levels;
    levels.requiredLevelUpXp = {5, 7};
    // Two thresholds make three levels, so a start at 9 is lowered to 3.
    levels.startLevel = 9;
    TestMatch leveled([&](core::ContextBinder& binder) { BindPlayerLevels(binder, levels); });
    leveled.Start();
    EXPECT_EQ(leveled.players[1]->Level(), 3);

    TestMatch plain;
    plain.Start();
    // No levels are bound in this match, so earned experience goes nowhere.
    plain.players[0]->EarnXp(5);
    EXPECT_EQ(plain.players[0]->XP(), 0);
}

TEST(PlayerService, FindsOpponents) {
    TestMatch match;
    // The swap puts the remote participant first, so the service has to go by who is local and not
    // by the place in the list.
    std::swap(match.configuration->matchParticipants[0], match.configuration->matchParticipants[1]);
    match.Setup();
    const auto service = GetService<PlayerService>();
    QuintaraPlayer* remote = match.players[0];
    QuintaraPlayer* local = match.players[1];
    EXPECT_EQ(service->GetLocalPlayer(), local);
    EXPECT_EQ(service->GetOpponentOfLocalPlayer(), remote);
    EXPECT_EQ(service->GetOpponent(remote), local);
    EXPECT_THAT(service->GetOpponents(local), ElementsAre(remote));
    EXPECT_EQ(GetModel<PlayerModel>()->GetPlayer(3), nullptr);
}

TEST(MatchRandomizers, BeginWithTheSeedsOfTheirPlayers) {
    TestMatch match;
    match.Setup();
    const auto model = GetModel<MatchRandomizeModel>();
    // A generator built apart from the match has to give the same first number, which also shows
    // that the setup has drawn none.
    app::RandomGenerator same("2", 2);
    EXPECT_EQ(model->GetRandomizer(match.players[1]).NextInt(), same.NextInt());
    // A second setup starts the generators afresh: the one that was used once above counts no uses
    // again.
    GetSignal<SetupMatchSignal>().Dispatch();
    EXPECT_EQ(model->GetRandomizer(GetModel<PlayerModel>()->GetPlayer(2)).UsageCount(), 0);
}

TEST(PlayerMatchParticipant, StartsWithTheHitPointsOfAPossibleHero) {
    TestWorld world;
    player::GameDatabase database;
    auto& hero = MakeDefinition<player::CharacterDefinition>(12);
    hero.healthPoints = 1000;
    database.characterDatabase.characters = {&hero};
    BindModel(std::make_shared<player::GameDatabaseModel>(database));
    const auto profile = std::make_shared<player::PlayerProfileRecord>();
    profile->characterDefinitionId = 12;
    profile->characterLevel = 4;
    MatchStore store;
    const auto participant = std::make_shared<PlayerMatchParticipant>(3, 99, true, profile, nullptr);
    const QuintaraPlayer& player = *participant->Create(store);
    // 1728 equals 1000 * 1.2 * 1.2 * 1.2, which fits a growth by a fifth for each of the three
    // levels above the first.
    EXPECT_EQ(player.Hitpoints(), 1728);
    EXPECT_EQ(player.Seed(), 99);
    EXPECT_EQ(&player.TheCharacterDefinition(), &hero);

    // The participant shares the profile, so a fault made in place reaches the next Create, which
    // must throw and not build a player from it. The copy put back after each round keeps the
    // faults from adding up.
    const std::function<void(player::PlayerProfileRecord&)> faults[] = {
        [](auto& p) { p.characterDefinitionId = 13; },
        [](auto& p) { p.characterLevel = 1'000'000; },
        [](auto& p) { p.deck.Add(1, nullptr); },
        [](auto& p) { p.deck.Add(1'000'000, &MakeDefinition<SpellDefinition>(1)); },
    };
    for (const auto& makeFault : faults) {
        const auto before = *profile;
        makeFault(*profile);
        EXPECT_THROW(participant->Create(store), engine::Error) << &makeFault - faults;
        *profile = before;
    }
}

TEST(PlayerId, IsOneTextAsBytes) {
    // The first byte is the length of the text, the others are its characters.
    const engine::Bytes bytes{3, 97, 98, 99};
    EXPECT_EQ(engine::ToBytes(PlayerId{"abc"}), bytes);
    EXPECT_EQ(engine::FromBytes<PlayerId>(bytes), PlayerId{"abc"});
    // Ids are ordered by character codes, where 'B' (66) comes before 'a' (97), and not as in a
    // dictionary.
    EXPECT_LT(PlayerId{"B"}, PlayerId{"a"});
}

}
}
