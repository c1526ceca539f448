/*
 * Proves that a match depends on nothing but its setup and the actions of its players. The state
 * is hashed in each turn, and the hashes are compared between repeated matches, between two worlds
 * that send each other actions, and between a match without a screen and its replay in real
 * scenes. The setup is derived from a seed, so both sides of a comparison can build it on their
 * own. A failure means that something outside the actions has influenced the state.
 */
#include <gmock/gmock.h>

#include <optional>

#include "duel/duel.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "match/engine/input_signals.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_services.h"
#include "match/view/loader.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Varies heroes, levels, decks and modes by the seed.
Duel::Setup SetupFor(int seed) {
    const auto& database = GetModel<player::GameDatabaseModel>()->Database();
    const auto& bots = database.botDatabase->arenaBots;
    const auto& modes = database.gameModeDatabase->gameModeDefinitions;
    // A generator of its own keeps the setup independent of what the shared random source has
    // drawn before.
    engine::Random random;
    random.Seed(static_cast<std::uint64_t>(seed));
    const auto choosePlayer = [&]() -> Duel::Player {
        const BotDefinition* const bot = bots[random.Int(0, static_cast<int>(bots.size()))];
        // The upper bound is exclusive, hence the + 1 to include MaxLevel.
        return {bot, random.Int(1, BotDefintionService::MaxLevel + 1), MakeAnyDeck(*bot->botCharacter, random)};
    };
    // Values in braces are evaluated from left to right, so the first player draws first on every
    // run. The modes take turns with the seed.
    return {modes[seed % modes.size()], {choosePlayer(), choosePlayer()}, seed};
}

TEST(MatchDeterminism, MakesEqualSeedsEqualInEveryTurnWhateverWasPlayedBefore) {
    const AuthoredGame game;
    const auto play = [&](int seed) {
        Duel duel(SetupFor(seed));
        std::vector<std::int64_t> hashes;
        while (!duel.HasEnded()) {
            duel.PassTurn();
            hashes.push_back(duel.Hash());
        }
        return hashes;
    };
    const auto first = play(1);
    // These 98 other matches would reveal state that outlives a match, since the last comparison
    // needs equal hashes in equal number.
    for (int seed = 2; seed < 100; ++seed) play(seed);
    EXPECT_EQ(play(1), first);
}

// One of two devices with a match between their players, each of whom is a bot.
class Device {
public:
    explicit Device(int player) : player(player) {
        GetSignal<ScheduleActionSignal>().AddListener([this](const MatchAction& action) {
            // Ids of players start at 1 and seats at 0. The check also keeps actions received from
            // the other device from being sent back. Bytes are stored because the two worlds must
            // not share objects.
            if (action.matchPlayerId == this->player + 1) sent.push_back(engine::ToBytes(action));
        });
    }
    // Members are destroyed in reverse order, so the game would go before the duel that runs in
    // it; Leave ends the duel first.
    ~Device() { Leave(); }

    void Begin(int seed) {
        // Until the end of the scope, the global lookups reach the world of this device. Without
        // it both devices would work on the same one.
        const engine::World::Use inside(game.world);
        duel.reset();
        auto setup = SetupFor(seed);
        setup.localPlayer = player;
        // The opponent's bot does not play here; its moves arrive through Receive.
        setup.players[1 - player].isBotPlaying = false;
        duel.emplace(setup);
    }
    std::int64_t PassTurn() {
        const engine::World::Use inside(game.world);
        duel->PassTurn();
        return duel->Hash();
    }
    void Receive(std::vector<engine::Bytes> actions) {
        const engine::World::Use inside(game.world);
        for (const auto& bytes : actions) {
            GetSignal<ScheduleActionSignal>().Dispatch(engine::FromBytes<MatchAction>(bytes));
        }
    }
    // Changes the grid directly and not by an action, so the other device never learns of it.
    void DestroyACard() {
        const engine::World::Use inside(game.world);
        GridEntry* const card = GetModel<GridModel>()->GetGrid(duel->players[0])->GetEntries().front();
        GetService<GridService>()->DestroyGridEntry(card, {EDestructionSources::Clear});
    }
    void Leave() {
        const engine::World::Use inside(game.world);
        duel.reset();
    }

    std::vector<engine::Bytes> sent;
    std::optional<Duel> duel;

private:
    const int player;
    AuthoredGame game;
};

TEST(MatchDeterminism, KeepsTwoDevicesEqualThatExchangeOnlyActions) {
    Device first(0), second(1);
    const auto passTurn = [&] {
        // Both devices finish the turn before they swap actions, so neither sees the other's moves
        // early.
        const auto hash = first.PassTurn(), otherHash = second.PassTurn();
        first.Receive(std::exchange(second.sent, {}));
        second.Receive(std::exchange(first.sent, {}));
        return hash == otherHash;
    };
    for (int seed = 0; seed < 20; ++seed) {
        first.Begin(seed);
        second.Begin(seed);
        while (!first.duel->HasEnded()) ASSERT_TRUE(passTurn()) << seed << " " << first.duel->state->currentTurn;
        EXPECT_TRUE(second.duel->HasEnded());
    }
    first.Begin(1);
    second.Begin(1);
    for (int turn = 0; turn < 30; ++turn) ASSERT_TRUE(passTurn());
    // Shows that the hash notices a single missing card: the 30 turns before were equal, and the
    // next must differ.
    second.DestroyACard();
    EXPECT_FALSE(passTurn());
}

// The actions of a match, and the resulting state in each turn.
struct Course {
    std::vector<MatchAction> actions;
    std::vector<std::int64_t> hashes;

    void ListenToHashes() {
        // The listener keeps the address of this Course, which therefore has to stay in place
        // until its match is over.
        GetSignal<TurnUpdatedSignal>().AddListener(
            [this] { hashes.push_back(GetService<MatchHashService>()->GetGameHash()); });
    }
};

Course PlayWithoutScreen(int seed) {
    const AuthoredGame game;
    Course course;
    GetSignal<ScheduleActionSignal>().AddListener([&](const MatchAction& action) { course.actions.push_back(action); });
    // Both listeners are in place before the duel is made, so that its first actions and hashes
    // are not missed.
    course.ListenToHashes();
    Duel duel(SetupFor(seed));
    while (!duel.HasEnded()) duel.PassTurn();
    return course;
}

Course PlayAgainOnScreen(int seed, const std::vector<MatchAction>& actions, int framesPerSecond) {
    TestWorld game;
    RegisterGameClasses();
    auto& scenes = engine::The<engine::SceneSystem>();
    scenes.Load("Menu");
    game.Frames(2);
    Duel::Configure(SetupFor(seed));
    scenes.Load("Game");
    game.Frames(2);
    GetSignal<SetupMatchSignal>().Dispatch();
    LoaderConfig config;
    GetModel<MatchConfigurationModel>()->gameMode->ConfigureLoader(config);
    auto& loader = engine::NewObject("Loader").Add<Loader>();
    loader.SetLoadingSteps(std::move(config.loadingSteps));
    // Loading is spread over frames and must be finished before the match starts.
    loader.Load();
    while (loader.IsLoading()) game.Frames(1);

    Course course;
    course.ListenToHashes();
    const auto state = GetModel<MatchStateModel>();
    auto next = actions.begin();
    GetSignal<MatchTickSignal>().AddListener([&] {
        // Replays each action at the tick of its creation. The loop handles several in one tick,
        // and <= also catches those made before the first tick signal. It relies on the recorded
        // order: an action waits until those before it have been sent.
        while (next != actions.end() && next->creationTick <= state->currentTick) {
            GetSignal<ScheduleActionSignal>().Dispatch(*next++);
        }
    });
    GetSignal<StartMatchSignal>().Dispatch();
    while (!state->matchResult) game.Frames(1, 1.0 / framesPerSecond);
    return course;
}

TEST(MatchDeterminism, IsTheSameOnAScreenHoweverFastItIs) {
    for (const int framesPerSecond : {60, 20, 10}) {
        // The frame rate doubles as the seed, so each speed replays a different match.
        const int seed = framesPerSecond;
        const Course course = PlayWithoutScreen(seed);
        EXPECT_EQ(PlayAgainOnScreen(seed, course.actions, framesPerSecond).hashes, course.hashes) << framesPerSecond;
    }
}

}
}
