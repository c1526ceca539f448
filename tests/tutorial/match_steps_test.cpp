/*
 * Runs single tutorial steps inside a match and checks what ends them. `TutorialMatch` starts a
 * match with paused bots and keeps the handle of the running step; a test sets up cards, causes
 * events through signals and services, and calls `IsWaiting`, which lets frames pass and tells
 * whether the step is still going. The cards from `PutChain` matter because some steps watch what
 * the player can still cast or has linked.
 */
#include <gtest/gtest.h>

#include "game_classes.h"
#include "match/authored_match.h"
#include "match/bots/bot_model.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_action_service.h"
#include "match/engine/spell_chain.h"
#include "tutorial/grid_path_hints.h"
#include "tutorial/match_control_steps.h"
#include "tutorial/match_wait_steps.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

// A match in which nothing happens by itself, and a tutorial that does one step.
class TutorialMatch : public match::AuthoredMatch {
public:
    TutorialMatch() {
        RegisterGameClasses();
        Begin(Load<player::CharacterDefinition>("heroes/bram/hero"));
        GetSignal<match::PauseBotsSignal>().Dispatch(true);
        controller = &engine::Instantiate(
            *engine::The<engine::Assets>().LoadTemplate("tutorial/controller").Get<TutorialController>());
    }
    void Run(SharedTutorialStep step) { running = controller->Run(std::move(step)); }
    // Moves the match on at 60 frames to a second, so the default of 0.1 s is 6 frames, before it
    // looks at the step. Some calls ignore the result and just let time pass.
    bool IsWaiting(double seconds = 0.1) {
        world.Frames(static_cast<int>(seconds * 60));
        return running.IsRunning();
    }
    // Places a spell at (0, 0) and mana of the spell's own type beside it at (1, 0), so that the
    // two cards form a chain that can be cast.
    void PutChain(match::QuintaraPlayer* owner) {
        const auto& spell = Load<match::SpellDefinition>("heroes/bram/spells/ember_dart");
        Put(owner, match::MakeInMatch<match::SpellEntryAttachment>(&spell, 1, false), {0, 0});
        Put(owner, match::MakeInMatch<match::ManaEntryAttachment>(spell.manaType, 1, false), {1, 0});
    }

    engine::Ref<TutorialController> controller;
    engine::RoutineHandle running;
};

TEST(MatchWaitSteps, WaitForThePlayerThatTheyName) {
    TutorialMatch match;
    match.PutChain(match.me);
    const auto hurt = [&](match::QuintaraPlayer* player) {
        // The damage comes from `match.me` in both calls, so the step has to look at who is hurt,
        // not at who strikes.
        core::GlobalContext::GetService<match::MatchDamageService>()->DealDamage({match.me, player, 5, {}});
    };
    const auto spawnWave = [](match::QuintaraPlayer* player) {
        GetSignal<match::SpawnNextWaveForPlayerSignal>().Dispatch(player);
    };
    const auto putToken = [&](match::QuintaraPlayer* player) { match.PutToken(player, "ice"); };
    const struct {
        const char* awaited;
        SharedTutorialStep step;
        std::function<void(match::QuintaraPlayer*)> happensTo;
    } cases[] = {
        {"damage", std::make_shared<WaitForPlayerDamagedTutorialStep>(true), hurt},
        {"wave", std::make_shared<WaitForNextWaveTutorialStep>(), spawnWave},
        {"token", std::make_shared<WaitForTokenTutorialStep>(match.Token("ice"), true), putToken},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.awaited);
        match.Run(c.step);
        // The same event for the opponent must leave the step waiting. Each case ends its step
        // before the next one starts in the same match.
        c.happensTo(match.opponent);
        EXPECT_TRUE(match.IsWaiting());
        c.happensTo(match.me);
        EXPECT_FALSE(match.IsWaiting());
    }
}

TEST(MatchWaitSteps, GoOnWhenNothingCanHappenAnyMore) {
    TutorialMatch match;
    match.PutChain(match.me);
    match.Run(std::make_shared<WaitForPlayerDamagedTutorialStep>(false));
    EXPECT_TRUE(match.IsWaiting(10)) << "the player can still cast";
    GetSignal<match::ClearAllGridsSignal>().Dispatch();
    // Nothing is selected and the grids are empty. The step gives up between 1 and 3 s after this,
    // and the action does not keep it from doing so.
    core::GlobalContext::GetService<match::MatchActionService>()->RegisterAction(match.me,
                                                                                 match::LockInSelectionAction());
    EXPECT_TRUE(match.IsWaiting(1)) << "an idle tap makes no difference";
    EXPECT_FALSE(match.IsWaiting(2));
}

TEST(ShowGridArrowTutorialStep, PointsToTheCardsUntilTheyAreASpell) {
    TutorialMatch match;
    match.PutChain(match.me);
    const engine::SceneObject& hand = *match.controller->Object().Find("GridPath/Hand");
    match.Run(std::make_shared<ShowGridArrowTutorialStep>(GridPathAnimationVO{{{0, 0}, {1, 0}}, 1.5f, 0.1f}));
    match::SpellChain chain(match.me);
    const auto isShownAfter = [&](match::EActionTypes action, std::size_t length) {
        chain.entries.resize(length);
        GetSignal<match::SpellChainUpdatedSignal>().Dispatch(chain, action, 0);
        match.IsWaiting(0.5);
        return hand.IsActive();
    };
    EXPECT_FALSE(isShownAfter(match::EActionTypes::Select, 1));
    EXPECT_TRUE(isShownAfter(match::EActionTypes::Deselect, 0)) << "the player has let go of them";
    EXPECT_TRUE(match.IsWaiting());
    const match::GameGrid& grid = *GetModel<match::GridModel>()->GetGrid(match.me);
    // The updates above resized the chain without real cards. Locking in needs the two from
    // `PutChain`, which make a spell and so end the step.
    chain.entries = {grid.GetEntry({0, 0}), grid.GetEntry({1, 0})};
    GetSignal<match::SpellChainLockedInSignal>().Dispatch(chain);
    EXPECT_FALSE(match.IsWaiting(0.5));
    EXPECT_FALSE(hand.IsActive());
}

TEST(MatchControlSteps, TheOpponentLinksTheCardsThatAreThere) {
    TutorialMatch match;
    match.PutChain(match.opponent);
    int length = 0;
    GetSignal<match::SpellChainLockedInSignal>().AddListener(
        [&](const match::SpellChain& chain) { length = chain.ChainLength(); });
    // Cell (3, 3) holds no card, so the three cells give a chain of 2. The step acts for the
    // opponent although the bots are paused.
    match.Run(std::make_shared<BotInputTutorialStep>(0.0f, BotInputTutorialStep::Cells{{0, 0}, {1, 0}, {3, 3}}));
    match.PassTicks(20);
    EXPECT_EQ(length, 2);
}

}
}
