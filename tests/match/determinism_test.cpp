#include <gmock/gmock.h>

#include <optional>

#include "match/duel.h"
#include "match/engine/contracts/input_signals.h"
#include "match/grid/contracts/grid_model.h"
#include "match/grid/contracts/grid_services.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Other heroes, levels, decks and modes for each seed.
Duel::Setup SetupFor(const AuthoredGame& game, int seed) {
    const auto& bots = game.database.botDatabase->arenaBots;
    const auto& modes = game.database.gameModeDatabase->gameModeDefinitions;
    engine::Random random;
    random.Seed(static_cast<std::uint64_t>(seed));
    const auto choosePlayer = [&]() -> Duel::Player {
        const BotDefinition* const bot = bots[random.Int(0, static_cast<int>(bots.size()))];
        return {bot, random.Int(1, BotDefintionService::MaxLevel + 1), MakeAnyDeck(*bot->botCharacter, random)};
    };
    return {modes[seed % modes.size()], {choosePlayer(), choosePlayer()}, seed};
}

TEST(MatchDeterminism, MakesEqualSeedsEqualInEveryTurnWhateverWasPlayedBefore) {
    const AuthoredGame game;
    const auto play = [&](int seed) {
        Duel duel(SetupFor(game, seed));
        std::vector<std::int64_t> hashes;
        while (!duel.HasEnded()) {
            duel.PassTurn();
            hashes.push_back(duel.Hash());
        }
        return hashes;
    };
    const auto first = play(1);
    for (int seed = 2; seed < 100; ++seed) play(seed);
    EXPECT_EQ(play(1), first);
}

// One of two devices with a match between their players, each of whom is a bot.
class Device {
public:
    explicit Device(int player) : player(player) {
        GetSignal<ScheduleActionSignal>().AddListener([this](const MatchAction& action) {
            if (action.matchPlayerId == this->player + 1) sent.push_back(engine::ToBytes(action));
        });
    }
    ~Device() { Leave(); }

    void Begin(int seed) {
        const engine::World::Use inside(game.world);
        duel.reset();
        auto setup = SetupFor(game, seed);
        setup.localPlayer = player;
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
    second.DestroyACard();
    EXPECT_FALSE(passTurn());
}

}
}
