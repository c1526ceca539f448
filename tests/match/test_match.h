/*
 * Builds a match of two plain participants around the real match engine. TestMatch gathers
 * configuration, game mode and participants when it is constructed, and Setup turns them into
 * players, so a test changes ids, hit points or engine conditions in between. Start is Setup
 * followed by the start signal, and PassTicks then moves the match on. The context is installed
 * globally under one fixed name, so the lifetimes of two TestMatch objects must not overlap.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/core_services.h"
#include "app/services/timer_service.h"
#include "app/test_definitions.h"
#include "core/messaging/game_context.h"
#include "duel/game_around_match.h"
#include "match/engine/match_bindings.h"
#include "match/engine/match_context.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/modes/basic_modules.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_result_creator.h"
#include "match/players/player_model.h"
#include "player/character_definition.h"
#include "player/match_profiles.h"

namespace quintara::match {

// A player of a test with 100 hit points. His seed is his id.
struct TestParticipant : IMatchParticipant {
    explicit TestParticipant(int id) : id(id) {}
    int MatchPlayerId() const override { return id; }
    int ResultMatchPlayerId() const override { return id; }
    const player::IPlayerProfile& PlayerProfile() const override { return profile; }
    QuintaraPlayer* Create(MatchStore& store) override {
        // shared_from_this() needs a participant that a shared_ptr owns, as TestMatch does with
        // both of its own. The id goes in twice, the second time as the seed, and id 1 makes the
        // local player. Hit points and hero are read here, so later changes to the participant do
        // not reach the player.
        return store.Make<QuintaraPlayer>(
            QuintaraPlayer::Config{shared_from_this(), hero, id, id == 1, hitPoints, maxHitPoints});
    }
    void UpdateResultMatchPlayerId(int) override {}

    int id;
    int hitPoints = 100, maxHitPoints = 100;
    const player::CharacterDefinition* hero = nullptr;
    player::PlayerProfileRecord profile;
};

// What a test adds to its match.
struct TestModule : IGameModule {
    explicit TestModule(std::function<void(core::ContextBinder&)> bind) : bind(std::move(bind)) {}
    void Bind(core::ContextBinder& binder) const override { bind(binder); }
    std::function<void(core::ContextBinder&)> bind;
};

// Drives the match while a test has it running, and until less than two players are alive.
struct TestEngineModule : DefaultMatchModule, IMatchConditionModule {
    // Looks the models up when it is called, so they must be bound by then. The lambdas keep the
    // model handles and read the current state each time they are evaluated.
    MatchConditionLists GetConditions() const override {
        const auto state = core::GlobalContext::GetModel<MatchStateModel>();
        const auto players = core::GlobalContext::GetModel<PlayerModel>();
        return {{[state] { return state->isMatchRunning; }}, turnConditions, {[players] {
                    return !MatchConditions::EnoughParticipantsAlive(*players);
                }}};
    }
    // Empty unless the test fills it through TestMatch::engine.
    std::vector<MatchCondition> turnConditions;
};

// A match between player 1, who is the local one, and player 2. The test binds what it needs beside the match engine.
class TestMatch {
public:
    explicit TestMatch(std::function<void(core::ContextBinder&)> bind = [](core::ContextBinder&) {}) {
        BindService(app::TimerService::Instance());
        configuration->gameMode = GameModeBuilder(7, EMatchTypes::BotMatch)
                                      .With(engine)
                                      .With(std::make_shared<DefaultMatchResultCreator>())
                                      .With(std::make_shared<TestModule>(std::move(bind)))
                                      .Build();
        configuration->matchParticipants = {first, second};
    }
    // Runs before the members are destroyed, so the context is taken down while the world and the
    // configuration still exist.
    ~TestMatch() { core::GlobalContext::UninstallContext("Match"); }

    void Setup() {
        core::GlobalContext::InstallContext(context);
        core::GlobalContext::GetSignal<SetupMatchSignal>().Dispatch();
        // Fetched after the dispatch, because the set-up creates the players. Both members are
        // bare pointers into the match and own nothing.
        state = core::GlobalContext::GetModel<MatchStateModel>().Get();
        players = core::GlobalContext::GetModel<PlayerModel>()->GetPlayers();
    }
    void Start() {
        Setup();
        core::GlobalContext::GetSignal<StartMatchSignal>().Dispatch();
    }
    void PassTicks(int count) {
        for (int i = 0; i < count; ++i) PassTick();
    }

    // Declared first, so it exists before the configuration is bound and outlives all the members
    // below.
    TestWorld world;
    std::shared_ptr<MatchConfigurationModel> configuration = BindModel(std::make_shared<MatchConfigurationModel>());
    std::shared_ptr<TestEngineModule> engine = std::make_shared<TestEngineModule>();
    std::shared_ptr<TestParticipant> first = std::make_shared<TestParticipant>(1);
    std::shared_ptr<TestParticipant> second = std::make_shared<TestParticipant>(2);
    core::GameContext context{"Match", {std::make_shared<MatchConfig>()}};

    MatchStateModel* state = nullptr;  // from the set-up on, like the players
    std::vector<QuintaraPlayer*> players;
};

}
