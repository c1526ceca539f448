/*
 * Plays whole matches between two simulated devices and disturbs their links, to check that each
 * match still ends soundly for both players. TwoPlayers lets time pass and records for each person
 * the phase, the opponent and the hashes of the handshakes. A typical test waits for a phase,
 * breaks a link, restores it after some seconds and lets ExpectSoundEnd play the match out.
 * devices.Use selects the device whose clock, signals and models the next lines reach. The last
 * test replaces the planned faults with random ones drawn from a seed.
 */
#include <cstdio>
#include <cstdlib>

#include "backend/requests/match_requests.h"
#include "engine/ui/canvas.h"
#include "pvp/match/network_status_indicator_panel.h"
#include "pvp/match/two_players.h"

namespace quintara::pvp {
namespace {

enum class EFault { Cut, Stall, Delay, LoseTwoHandshakes };
// Longer than a match takes, so a fault of this length lasts until the match is over.
constexpr double forGood = 1000;

// Starts a fault that lasts until the link is restored. LoseTwoHandshakes has no branch here,
// since the function of that name has by then cut the link itself.
void Break(Person& person, EFault fault) {
    if (fault == EFault::Cut) person.Links().Cut();
    if (fault == EFault::Stall) person.Links().Stall();
    if (fault == EFault::Delay) person.Links().SetDelay(0.4);
}

// A device that has fallen behind holds the other's next handshake, so it sends two of its own before it has to wait.
void LoseTwoHandshakes(TwoPlayers& game, Person& person) {
    game.devices.Use(person.device);
    // The match on this device stands still for 1.5 seconds while the other one plays on, which
    // puts it behind.
    engine::The<engine::Clock>().SetTimeScale(0);
    game.Pass(1.5);
    // The link must stall before the clock runs again, or the two handshakes would get through
    // before the cut.
    person.Links().Stall();
    engine::The<engine::Clock>().SetTimeScale(1);
    const std::size_t sent = person.hashes.size();
    game.Pass(1.5);
    EXPECT_EQ(person.hashes.size(), sent + 2);
    person.Links().Cut();
}

void ShowEmote(TwoPlayers& game, Person& person) {
    game.devices.Use(person.device);
    // The signal is heard on the device in use, so the emote comes from this person.
    GetSignal<match::RequestMatchEmoteSignal>().Dispatch(player::LocalUser().ActiveHero().Definition().emotes[0]->Id());
}

TEST(TwoDevices, PlayOneMatchAndSeeEachEmoteOnceEvenAfterARejoin) {
    TwoPlayers game;
    auto& [first, second] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return first.hashes.size() > 2; }));
    ShowEmote(game, first);
    ShowEmote(game, second);
    game.Pass(0.5);
    // Cutting and restoring at once forces a rejoin, for which the next two seconds leave time.
    second.Links().Cut();
    second.Links().Restore();
    game.Pass(2);
    ShowEmote(game, first);
    game.ExpectSoundEnd();
    EXPECT_EQ(first.emotesSeen.size(), 1u);
    // One emote came before the rejoin and one after it; a repetition by the rejoin would make it
    // three.
    EXPECT_EQ(second.emotesSeen.size(), 2u);
    EXPECT_EQ(first.opponent, EOpponent::Person);
    // Equal lists mean that both devices computed the same match at each handshake.
    EXPECT_EQ(first.hashes, second.hashes);
    EXPECT_NE(first.result, match::EMatchResults::Draw);  // the fingers have really cast spells
}

TEST(NetworkStatusIndicatorPanel, ShowsOnlyWhileTheMatchWaits) {
    TwoPlayers game;
    auto& [first, second] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return first.hashes.size() > 12; }));
    const auto& panel = engine::The<engine::SceneSystem>().FindActive<NetworkStatusIndicatorPanelScript>()->Object();
    const auto opacity = [&] { return panel.Get<engine::CanvasGroup>()->Alpha(); };
    EXPECT_EQ(opacity(), 0);
    first.Links().Stall();
    // Long enough for the panel to appear, yet short of the three seconds after which the device
    // gives up a stalled link.
    game.Pass(2.8);
    EXPECT_EQ(opacity(), 1);
    first.Links().Restore();
    game.Pass(1);
    EXPECT_EQ(opacity(), 0);
}

struct Trouble {
    EPhase phase;  // the fault begins when the second player reaches this phase
    EFault fault;
    // Length of the fault, unless the match is over sooner.
    double seconds;
    // Whom each device plays against in the end. The two differ when the victim goes on offline
    // and the other player is given a bot.
    EOpponent ofVictim, ofOther;
    double takeOverWithin = forGood;  // seconds from the fault until the other player has a bot
};

class BadLink : public testing::TestWithParam<Trouble> {};

TEST_P(BadLink, EndsSoundly) {
    const Trouble trouble = GetParam();
    TwoPlayers game;
    auto& [other, victim] = game.persons;
    ASSERT_TRUE(game.PassUntil(victim, trouble.phase));
    if (trouble.phase == EPhase::Search) game.Pass(3 * TwoPlayers::frameSeconds);  // it is looking for a room by now
    if (trouble.phase == EPhase::Play) game.Pass(4);
    if (trouble.fault == EFault::LoseTwoHandshakes) LoseTwoHandshakes(game, victim);
    const double start = game.Now();
    Break(victim, trouble.fault);
    game.PassUntil([&] { return game.IsOver() || game.Now() >= start + trouble.seconds; });
    // Even a fault meant to last for good ends here, after the match, so that the result can still
    // be delivered.
    victim.Links().Restore();

    game.ExpectSoundEnd();
    // Comparing names instead of enum values makes a failure readable.
    EXPECT_EQ(engine::EnumName(victim.opponent), engine::EnumName(trouble.ofVictim));
    EXPECT_EQ(engine::EnumName(other.opponent), engine::EnumName(trouble.ofOther));
    // Without a takeover the difference is 0 and passes any limit. That a bot did appear is
    // checked by the opponent above.
    EXPECT_LE(other.takeOverTime.value_or(start) - start, trouble.takeOverWithin);
}

std::vector<Trouble> Troubles() {
    using enum EPhase;
    using enum EFault;
    constexpr auto nobody = EOpponent::Nobody, person = EOpponent::Person, bot = EOpponent::Bot,
                   offline = EOpponent::OfflineBot;
    // The length of a cut decides the outcome. After 0.3 seconds the player rejoins the same
    // opponent, after 3 seconds both go on against bots, and without any return the victim plays
    // on offline. A stall may last longer than a cut, because the device must first notice it.
    return {
        {Search, Cut, forGood, nobody, bot},
        {Search, Stall, 2, person, person},
        {Search, Delay, forGood, person, person},

        {Deck, Cut, 0.3, person, person},
        {Deck, Cut, 3, bot, bot},
        {Deck, Cut, forGood, offline, bot},
        {Deck, Stall, forGood, offline, bot},
        {Deck, Delay, forGood, person, person},

        {Loading, Cut, 0.3, person, person},
        {Loading, Cut, 3, bot, bot},  // the player's place in the room has expired
        {Loading, Cut, forGood, offline, bot},
        {Loading, Stall, 2, person, person},
        {Loading, Delay, forGood, person, person},

        {Play, Cut, 0.3, person, person},
        {Play, Cut, 3, bot, bot, 2.1},
        {Play, Cut, forGood, offline, bot, 2.1},
        {Play, Stall, 4.5, person, person},  // the device gives the link up after three seconds, and rejoins
        {Play, Stall, forGood, offline, bot, 8.1},
        {Play, Delay, forGood, person, person},
        {Play, EFault::LoseTwoHandshakes, 0.3, person, person},

        {Finish, Cut, 60, person, person},
        {Finish, Cut, forGood, person, person},  // the result still reaches the backend
        {Finish, Stall, 7, person, person},
        {Finish, Delay, forGood, person, person},
    };
}

// Phase and fault repeat, as in the three Deck cuts, so the index is needed to keep the test names
// unique, which GoogleTest demands.
INSTANTIATE_TEST_SUITE_P(TwoDevices, BadLink, testing::ValuesIn(Troubles()), [](const auto& row) {
    return engine::Format("{0}{1}{2}", row.param.phase, row.param.fault, row.index);
});

// The device still ends the match, but the other one lacks its last handshakes until it has rejoined.
TEST(TwoDevices, AgreeOnTheResultWhenALinkStallsUnnoticedInTheLastTurn) {
    double end = 0;
    {
        // Both games are set up alike and take the same course, so the rehearsal tells when the
        // real match will end. Its block closes first, so the two games never exist together.
        TwoPlayers rehearsal;
        ASSERT_TRUE(rehearsal.PassUntil(rehearsal.persons[1], EPhase::Finish));
        end = rehearsal.Now();
    }
    TwoPlayers game;
    auto& [other, victim] = game.persons;
    game.Pass(end - 0.8);
    victim.Links().Stall();
    // The match ends 0.8 seconds into the stall, and the whole 2 seconds stay below the three
    // after which the device would notice.
    game.Pass(2);
    ASSERT_EQ(victim.phase, EPhase::Finish);
    victim.Links().Cut();
    victim.Links().Restore();
    game.ExpectSoundEnd();
    EXPECT_EQ(other.opponent, EOpponent::Person);
}

TEST(BotMatch, EndsSoundlyOnABrokenLink) {
    constexpr auto bot = EOpponent::Bot, offline = EOpponent::OfflineBot;
    // Shorter faults leave the player with the bot he had. One that lasts for good moves him to an
    // offline bot, except in Finish, where the match is already decided.
    const struct {
        EPhase phase;
        double seconds;
        EOpponent opponent;
    } cases[] = {{EPhase::Deck, 0.3, bot},
                 {EPhase::Deck, 3, bot},
                 {EPhase::Loading, 0.3, bot},
                 {EPhase::Loading, 3, bot},
                 {EPhase::Loading, forGood, offline},
                 {EPhase::Play, 3, bot},
                 {EPhase::Play, forGood, offline},
                 {EPhase::Finish, forGood, bot}};
    for (const auto& c : cases) {
        SCOPED_TRACE(engine::Format("{0} for {1} s", c.phase, c.seconds));
        TwoPlayers game;
        auto& [player, absent] = game.persons;
        // With the second player cut off from the start, the first finds nobody and is given a
        // bot.
        absent.Links().Cut();
        ASSERT_TRUE(game.PassUntil(player, c.phase));
        const double start = game.Now();
        player.Links().Cut();
        game.PassUntil([&] { return game.IsOver() || game.Now() >= start + c.seconds; });
        player.Links().Restore();
        game.ExpectSoundEnd();
        EXPECT_EQ(engine::EnumName(player.opponent), engine::EnumName(c.opponent));
    }
}

TEST(TwoDevices, APlayerWhoCannotGoOnOfflineIsLetOutWithADefeat) {
    TwoPlayers game;
    auto& [other, victim] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return victim.hashes.size() > 4; }));
    game.devices.Use(victim.device);
    // A reference into the model, so the assignment below changes the mode of the match that is
    // being played.
    auto& mode = GetModel<match::MatchConfigurationModel>()->gameMode;
    // The new mode keeps the old modules except for the match settings. With these settings the
    // match cannot go on offline, and the popup appears instead.
    mode = match::GameModeBuilder(mode->Id(), mode->MatchType())
               .With(*mode)
               .ReplaceModule<match::IMatchSettingsModule>(std::make_shared<match::QntMatchSettingsModule>())
               .Build();
    victim.Links().Cut();
    ASSERT_TRUE(game.PassUntil([&] { return victim.popup != nullptr; }));
    const int tick = GetModel<match::MatchStateModel>()->currentTick;
    game.Pass(2);
    // The match stands still while the popup is open.
    EXPECT_EQ(GetModel<match::MatchStateModel>()->currentTick, tick);

    // Leaving by the first button leads to the menu, and the server counts a defeat.
    victim.popup->buttons.at(0).buttonCallback();
    EXPECT_TRUE(game.PassUntil([] { return engine::The<engine::SceneSystem>().FindScene("Menu"); }));
    EXPECT_EQ(game.AccountOf(victim).statistics[player::EPlayerStatTypes::MatchLost].counter, 1);
}

TEST(TwoDevices, AResultThatTheRoomHasNotHeardCountsAtTheNextLogin) {
    TwoPlayers game;
    Person& victim = game.persons[1];
    const auto matchesPlayed = [&] {
        return game.AccountOf(victim).statistics[player::EPlayerStatTypes::MatchPlayed].counter;
    };
    ASSERT_TRUE(game.PassUntil(victim, EPhase::Play));
    // The delay keeps the last messages on their way when the link is cut at Finish, so the server
    // has counted nothing yet.
    victim.Links().SetDelay(0.3);
    ASSERT_TRUE(game.PassUntil(victim, EPhase::Finish));
    victim.Links().Cut();
    EXPECT_EQ(matchesPlayed(), 0);
    game.devices.Use(victim.device);
    game.devices.Login();  // as after a crash
    // The login hands in the result that the device had kept.
    EXPECT_EQ(matchesPlayed(), 1);
    game.ExpectSoundEnd();
}

TEST(TwoDevices, AVictoryWithoutAnyConnectionCountsAtTheNextLoginAndNeedsNoOfflineTicket) {
    TwoPlayers game;
    Person& victim = game.persons[1];
    // Uses up the offline tickets on the server; the login below brings this to the device.
    game.devices.server->WithAccount(victim.accountId, [](server::Call& call) {
        call.Caller().playing.offlineMatches = 100;
        call.Caller().playing.lastOfflineMatchAt = call.now;
    });
    game.devices.Use(victim.device);
    game.devices.Login();
    ASSERT_FALSE(player::LocalUser().CanPerformOfflineMatch());
    ASSERT_TRUE(game.PassUntil([&] { return victim.hashes.size() > 4; }));
    victim.Links().Cut();
    // The device loses its network as well as its links, so nothing can be reported during the
    // match.
    victim.device.network->isDown = true;
    game.devices.Use(victim.device);
    ASSERT_TRUE(game.PassUntil([] { return IsOfflineMode(*GetModel<match::MatchConfigurationModel>()->gameMode); }));
    // Ends the offline match at once as a victory for the victim.
    GetService<match::PlayerService>()->GetOpponentOfLocalPlayer()->SetHitpoints(0);
    ASSERT_TRUE(game.PassUntil(victim, EPhase::Finish));
    game.Pass(1);
    backend::LastMatchResult::Keep({.isDraw = true}, "");  // of an offline duel that follows
    // The other server does not know this duel, so a login there must not use up the kept victory.
    // Neither of the two draws kept around it may replace the victory either.
    const auto home = std::exchange(game.devices.server, std::make_shared<server::Server>());
    game.devices.Restart();
    game.devices.Login();
    backend::LastMatchResult::Keep({.isDraw = true}, "duel on another server");
    game.devices.server = home;
    game.devices.Restart();
    game.devices.Login();
    // One victory and no defeat: the result was neither lost nor counted twice.
    EXPECT_EQ(game.AccountOf(victim).statistics[player::EPlayerStatTypes::MatchWon].counter, 1);
    EXPECT_EQ(game.AccountOf(victim).statistics[player::EPlayerStatTypes::MatchLost].counter, 0);
}

// Disturbs a player's link at random: its delay varies, and it stalls or breaks in any phase.
class Weather {
public:
    // The faults are drawn from this seed, so the same seed plans the same weather for the same
    // course of a match.
    Weather(Person& person, std::uint64_t seed) : person(person) {
        random.Seed(seed);
        maxDelay = random.Float(0, 0.4f);
    }

    void Update(double now) {
        // calmAt lies ahead only during a storm, so at other times Restore runs on each update and
        // must bear repetition.
        if (now >= calmAt) person.Links().Restore();
        if (random.Int(0, 20) == 0) person.Links().SetDelay(random.Float(0, maxDelay));
        // The exchange stores the new phase and detects the change in one step. The first phase
        // needs the test for 0, because the member already starts as Search.
        if (std::exchange(phase, person.phase) != person.phase || now == 0) {
            // Plans at most one storm on entering a phase. If the phase begins at second 10 and
            // usually takes 40, the storm starts between 10 and 50; should the phase end sooner,
            // the next one replaces the plan.
            const bool isHit = random.Float(0, 1) < (person.phase == EPhase::Play ? 0.5f : 0.15f);
            // Indexed by the value of the phase, so the entries must follow the order of EPhase.
            constexpr float usualSeconds[] = {1.5f, 6, 3, 40, 0.1f, 0};  // of each phase
            stormAt = isHit ? now + random.Float(0, usualSeconds[static_cast<int>(phase)]) : forGood;
        }
        if (now < stormAt || phase == EPhase::Over) return;
        Break(person, random.Int(0, 2) ? EFault::Cut : EFault::Stall);
        ++storms[phase];
        // Many storms last less than a second, which a rejoin can mend; the others may last up to
        // 12.
        calmAt = now + random.Float(0, random.Int(0, 3) ? 1 : 12);
        // During Play another storm may follow up to 20 seconds after this one ends, so calmAt has
        // to be set first. In other phases no second one is planned.
        stormAt = phase == EPhase::Play && random.Int(0, 2) ? calmAt + random.Float(0, 20) : forGood;
    }

    std::map<EPhase, int> storms;

private:
    // Held by reference, so the person must outlive this object.
    Person& person;
    engine::Random random;
    float maxDelay;
    EPhase phase = EPhase::Search;
    double stormAt = forGood, calmAt = 0;
};

// Returns the fallback when the variable is not set; text that does not begin with a number counts
// as 0.
int NumberFromEnvironment(const char* name, int fallback) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : fallback;
}

// SOAK_MATCHES=1000 plays more. A failure names its seed, and SOAK_SEED=seed SOAK_MATCHES=1 plays that match again.
TEST(TwoDevices, SurviveRandomWeather) {
    const int firstSeed = NumberFromEnvironment("SOAK_SEED", 1), matches = NumberFromEnvironment("SOAK_MATCHES", 2);
    std::map<std::string, int> figures;
    for (int seed = firstSeed; seed < firstSeed + matches; ++seed) {
        SCOPED_TRACE("SOAK_SEED=" + std::to_string(seed));
        // The setup depends on the seed alone: seed 5 gives 1 and false, seed 6 gives 0.4 and
        // true. This is what lets a single seed repeat its match.
        TwoPlayers game({static_cast<std::uint32_t>(seed), seed % 5 == 0 ? 1 : 0.4f, seed % 2 == 0});
        // Seed 3 gives 3000 and 3001, so the two players get different weather.
        Weather weathers[] = {{game.persons[0], 1000u * seed}, {game.persons[1], 1000u * seed + 1}};
        game.PassUntil([&] {
            // The condition is asked again as time passes, so it also drives the weather.
            for (Weather& weather : weathers) weather.Update(game.Now());
            return game.IsOver();
        });
        // A storm may still be blowing when the match ends, and the sound end needs working links.
        for (Person& person : game.persons) person.Links().Restore();
        game.ExpectSoundEnd();

        // The lists can differ in length when one player went on alone, so just the shared part
        // counts as compared.
        figures["turns compared"] += std::min(game.persons[0].hashes.size(), game.persons[1].hashes.size());
        for (const Person& person : game.persons) ++figures["ended against " + engine::EnumName(person.opponent)];
        for (const Weather& weather : weathers) {
            for (const auto& [phase, count] : weather.storms) figures["faults in " + engine::EnumName(phase)] += count;
        }
    }
    // The figures are printed only for a run that asked for its number of matches.
    if (!std::getenv("SOAK_MATCHES")) return;
    for (const auto& [name, count] : figures) std::printf("%8d %s\n", count, name.c_str());
}

}
}
