/*
 * Runs whole matches tick by tick and records what they signal, mostly as short texts that are
 * compared in order. The expected numbers rest on ticks of 0.1 seconds and turns of five ticks:
 * turn 1 has ticks 1 to 5, and turn 2 begins after tick 5 and before tick 6. The tests cover the
 * order within a tick, the ways a match pauses, ends or fails, callbacks at ticks and turns,
 * sudden death and the naming of the winner.
 */
#include <gmock/gmock.h>

#include "app/scenes/game_scenes.h"
#include "engine/recorded_log.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_service.h"
#include "match/engine/match_tick_interval.h"
#include "match/grid/grid_signals.h"
#include "match/test_match.h"
#include "startup/application_lifecycle.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;

// Records each dispatch as the name followed by its enum arguments, as in "turn TurnEnd". The
// listener keeps a reference to notes, so these have to outlive the match's signals.
template<class Signal> void Note(std::vector<std::string>& notes, std::string name) {
    GetSignal<Signal>().AddListener([&notes, name](const auto&... arguments) {
        std::string text = name;
        ((text += " " + engine::EnumName(arguments)), ...);
        notes.push_back(text);
    });
}

TEST(MatchDriver, BeginsTurnsAndRunsTicksInOneOrder) {
    TestMatch match;
    bool isTurnAllowed = false;
    // Replaces the conditions of the engine, so this flag alone decides whether a turn may begin.
    match.engine->turnConditions = {[&] { return isTurnAllowed; }};
    match.Start();
    std::vector<std::string> notes;
    Note<ExecuteTurnPhaseSignal>(notes, "turn");
    Note<SetMatchPhaseSignal>(notes, "phase");
    Note<ExecuteTickPhaseSignal>(notes, "tick");
    GetSignal<UpdateGridsSignal>().AddListener([&] { notes.push_back("grids"); });
    GetSignal<MatchTickSignal>().AddListener([&] { notes.push_back("match tick"); });

    match.PassTicks(3);
    EXPECT_THAT(notes, IsEmpty());  // the turn has to wait
    EXPECT_EQ(match.state->currentTick, 0);

    isTurnAllowed = true;
    match.PassTicks(1);
    EXPECT_THAT(notes, ElementsAre("turn PreTurnEnd", "turn TurnEnd", "turn PostTurnEnd", "turn PreTurnStart",
                                   "phase PHASE_NEWTURN", "turn TurnStart", "turn PostTurnStart",
                                   "phase PHASE_PLAYER_STARTNEWTURN", "grids", "tick Start", "tick Tick", "match tick",
                                   "tick End"));
    notes.clear();
    isTurnAllowed = false;
    // Nine ticks' worth of time passes, but turn 1 has just four ticks left. The match then stands
    // still until turn 2 is allowed.
    match.PassTicks(9);
    EXPECT_EQ(match.state->currentTick, 5);  // waits for the next turn
    EXPECT_EQ(match.state->currentTurn, 1);
    // Four notes for each of the four ticks: Start, Tick, the match tick and End. The grids are
    // not among them, since they are updated as a turn begins.
    EXPECT_EQ(notes.size(), 4 * 4u);
}

struct NetworkService : MatchService {
    explicit NetworkService(bool isAgainstPerson) : isAgainstPerson(isAgainstPerson) {}
    bool IsPvPMatch() const override { return isAgainstPerson; }
    bool IsConnected() const override { return true; }
    bool IsPaused() const override { return false; }
    ISynchronizationObserver* GetSynchronizationObserver() const override { return nullptr; }

    const bool isAgainstPerson;
};

TEST(MatchDriver, GoesOnInTheBackgroundOnlyForAnotherPerson) {
    TestMatch match;
    const auto application = std::make_shared<startup::ApplicationState>();
    BindModel<app::IApplicationState>(application);
    match.Start();
    match.PassTicks(3);
    application->isInBackground = true;
    match.PassTicks(30);
    EXPECT_EQ(match.state->currentTick, 3);
    application->isInBackground = false;
    // The 30 ticks spent in the background are gone, so the count goes from 3 to 4 and not to 34.
    match.PassTicks(1);
    EXPECT_EQ(match.state->currentTick, 4) << "lost ticks are not made up for";

    // Bound while the match runs, so the driver has to look up the service anew and not remember
    // that there was none.
    BindService<MatchService>(std::make_shared<NetworkService>(true));
    application->isInBackground = true;
    match.PassTicks(1);
    EXPECT_EQ(match.state->currentTick, 5);
}

TEST(MatchDriver, EndsWithAResultOnceAndLeavesTheRestToTheNetworkWhereThereIsOne) {
    struct FinishModule : IGameModule {
        // The method is const, so the counter has to be mutable.
        void FinishMatch(MatchResultVO&, const std::string&) const override { ++finished; }
        mutable int finished = 0;
    };
    for (const bool hasNetwork : {false, true}) {
        TestMatch match;
        // The network match is not against a person: that there is a service at all is what keeps
        // FinishMatch from being called.
        if (hasNetwork) BindService<MatchService>(std::make_shared<NetworkService>(false));
        const auto finish = std::make_shared<FinishModule>();
        match.configuration->gameMode =
            GameModeBuilder(1, EMatchTypes::PvPMatch).With(*match.configuration->gameMode).With(finish).Build();
        match.Start();
        std::vector<QuintaraPlayer*> winners;
        GetSignal<MatchFinishedSignal>().AddListener([&](const auto& result) { winners.push_back(result.winner); });
        match.PassTicks(7);
        match.players[1]->SetKilled(false);
        match.PassTicks(5);
        // The player dies after tick 7. Tick 8 still runs and finds the winner, and the other four
        // do not run.
        EXPECT_EQ(match.state->currentTick, 8);
        EXPECT_THAT(winners, ElementsAre(match.players[0]));
        EXPECT_EQ(match.state->matchResult->GetMatchResult(), EMatchResults::Victory);
        EXPECT_EQ(finish->finished, hasNetwork ? 0 : 1);
    }
}

TEST(MatchDriver, AnErrorInATickEndsTheMatchAndSaysSo) {
    TestMatch match;
    match.Start();
    int failures = 0;
    GetSignal<MatchFailedSignal>().AddListener([&] { ++failures; });
    // The exception leaves the count at tick 3. The match reports its failure once and has no
    // result, so no one is named the winner.
    GetService<MatchTickService>()->ExecuteInTick(3, [] { throw engine::Error("broken"); });
    match.PassTicks(6);
    EXPECT_EQ(match.state->currentTick, 3);
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(match.state->matchResult);
}

TEST(MatchDriver, StopsWithItsSceneAndItsContext) {
    const std::function<void()> ends[] = {
        [] { GetSignal<StopMatchSignal>().Dispatch(); },
        [] { GetSignal<app::StartedLoadingSceneSignal>().Dispatch("Menu"); },
        [] { core::GlobalContext::UninstallContext("Match"); },
    };
    for (const auto& end : ends) {
        TestMatch match;
        // The third frame covers 0.2 to 0.3 seconds, so 0.25 falls into it. Two ticks have run by
        // then, and the third one must not follow, although its frame has already begun.
        GetService<app::TimerService>()->AddTimer([&] { end(); }, 0.25f);  // in the frame of the third tick, before it
        match.Start();
        int ticks = 0;
        GetSignal<MatchTickSignal>().AddListener([&] { ++ticks; });
        match.PassTicks(5);
        EXPECT_EQ(ticks, 2);
    }
}

TEST(MatchSetup, RefusesWhatCannotBePlayed) {
    // A match needs a game mode, and its participants need different ids.
    const std::function<void(TestMatch&)> faults[] = {
        [](TestMatch& match) { match.configuration->gameMode = nullptr; },
        [](TestMatch& match) { match.second->id = match.first->id; },
    };
    for (const auto& spoil : faults) {
        TestMatch match;
        spoil(match);
        EXPECT_THROW(match.Setup(), engine::Error);
    }
}

TEST(MatchClock, CallsBackAtTicksAndTurns) {
    TestMatch match;
    match.Start();
    std::vector<std::string> calls;
    struct Listener : engine::Living {
        void Call() { calls.push_back("removed"); }
        std::vector<std::string>& calls;
        explicit Listener(std::vector<std::string>& calls) : calls(calls) {}
    } listener(calls);
    const auto note = [&](std::string name) {
        return [&calls, &match, name] { calls.push_back(name + " " + std::to_string(match.state->currentTick)); };
    };
    const auto ticks = GetService<MatchTickService>();
    const auto turns = GetService<MatchTurnService>();
    // A delay of 0 does not wait for the next tick, so the note still shows tick 0.
    ticks->DelayCall(0, note("now"));
    ticks->ExecuteInTick(2, note("first"));
    ticks->ExecuteInTick(2, [&] {
        note("second")();
        // Added to tick 2 while the callbacks of tick 2 are running. It still runs in that tick,
        // after those that were there before, so the list has to allow for growth while it is
        // walked.
        ticks->ExecuteInTick(2, note("nested"));
        ticks->StartWithNextTick(note("next"));
    });
    ticks->ExecuteInTick(2, engine::Bind<&Listener::Call>(&listener));
    // This is a second binding, not the object passed above. It removes the callback because both
    // name the same method and the same listener.
    ticks->RemoveCallback(2, engine::Bind<&Listener::Call>(&listener));
    // Turn 2 begins before tick 6 is counted, hence the 5 in its note.
    turns->ExecuteInTurn(2, note("turn 2"));
    match.PassTicks(8);
    EXPECT_THAT(calls, ElementsAre("now 0", "first 2", "second 2", "nested 2", "next 3", "turn 2 5"));
    // Tick 8 lies in turn 2, and actions given now run two turns later, in turn 4. Turn 3 begins
    // with tick 11, three ticks or 0.3 seconds away.
    EXPECT_EQ(turns->GetNextLockStepTurn(), 4);
    EXPECT_EQ(turns->GetNextTurnStartTick(), 11);
    EXPECT_FLOAT_EQ(ticks->GetTimeTilTick(8), 0);
    EXPECT_FLOAT_EQ(ticks->GetTimeTilTick(11), 0.3f);
    EXPECT_FLOAT_EQ(turns->GetTimeUntilTurn(3), 0.3f);  // counted from tick 8
}

TEST(MatchClock, AnIntervalKeepsWhatItsListenerDecides) {
    TestMatch match;
    match.Start();
    std::vector<int> ticks;
    MatchTickInterval interval(3);
    interval.TickSignal.AddListener([&] {
        ticks.push_back(match.state->currentTick);
        if (ticks.size() == 2) interval.Stop();
        // The argument of Start is the first tick to fire at: 19 here, and then 22 after the usual
        // three ticks.
        if (ticks.size() == 4) {  // the match is restarted at this point
            interval.Stop();
            interval.Start(match.state->currentTick + 1);
        }
    });
    match.PassTicks(2);
    interval.Start();
    // A second Start changes nothing. The interval began at tick 2 and fires once at 5 and once at
    // 8.
    interval.Start();
    match.PassTicks(10);
    EXPECT_THAT(ticks, ElementsAre(5, 8));
    // Tick 12 is now reached, so the interval goes on at 15 and 18.
    interval.Start();
    match.PassTicks(10);
    EXPECT_THAT(ticks, ElementsAre(5, 8, 15, 18, 19, 22));

    MatchTickInterval first(2), second(2);
    int secondTicks = 0;
    // Both intervals are due at the same tick, and the first one's listener runs before the second
    // one's. Stopping has to work at once, even within that tick.
    first.TickSignal.AddListener([&] { second.Stop(); });
    second.TickSignal.AddListener([&] { ++secondTicks; });
    first.Start();
    second.Start();
    match.PassTicks(6);
    EXPECT_EQ(secondTicks, 0);
    core::GlobalContext::UninstallContext("Match");  // a running interval may outlive its match
}

TEST(MatchEndRules, CountDownAndPutEverybodyIntoSuddenDeath) {
    struct {
        // A tick of 0 switches the rule off.
        int suddenDeathTick, drawTick;
        std::vector<std::string> news;
    } cases[] = {
        {45, 0, {"4 at 5", "3 at 15", "2 at 25", "1 at 35", "sudden death at 45"}},
        {0, 25, {"2 at 5", "1 at 15"}},
        {0, 0, {}},
    };
    for (const auto& c : cases) {
        TestMatch match([&](core::ContextBinder& binder) { BindMatchEndRules(binder, c.suddenDeathTick, c.drawTick); });
        match.Start();
        std::vector<std::string> news;
        const auto note = [&](const std::string& what) {
            news.push_back(engine::Format("{0} at {1}", what, match.state->currentTick));
        };
        GetSignal<SuddenDeathCountdownSignal>().AddListener([&](int seconds) { note(std::to_string(seconds)); });
        GetSignal<SuddenDeathModeStartedSignal>().AddListener([&] { note("sudden death"); });
        match.PassTicks(50);
        EXPECT_EQ(news, c.news);
        // Sudden death lowers the maximum of hitpoints to 1, while a match that ends in a draw by
        // time keeps its 100.
        EXPECT_EQ(match.players[0]->MaxHitpoints(), c.suddenDeathTick > 0 ? 1 : 100);
        EXPECT_EQ(MatchConditions::IsTimeOut(*match.state, c.drawTick), c.drawTick > 0);
    }
}

TEST(MatchResult, NamesWinnerAndLoser) {
    enum Fate { Alive, Killed, Suicide };
    struct {
        // Being killed by the other player counts for more than suicide: of a killed player and a
        // suicide the killed one wins. Two equal fates have no winner and no loser, which is a
        // draw. A player killed alone loses without anyone winning, and that is no draw.
        std::vector<Fate> fates;
        int winner, loser;  // 0: none
    } cases[] = {
        {{Alive, Alive}, 0, 0},    {{Alive, Killed}, 1, 2},   {{Killed, Alive}, 2, 1},    {{Killed, Killed}, 0, 0},
        {{Killed, Suicide}, 1, 2}, {{Suicide, Killed}, 2, 1}, {{Suicide, Suicide}, 0, 0}, {{Killed}, 0, 1},
    };
    for (const auto& c : cases) {
        TestMatch match;
        // Has to happen before Setup, which makes one player for each participant.
        if (c.fates.size() == 1) match.configuration->matchParticipants.pop_back();
        match.Setup();
        for (std::size_t i = 0; i < c.fates.size(); ++i) {
            if (c.fates[i] != Alive) match.players[i]->SetKilled(c.fates[i] == Suicide);
        }
        const auto result = DefaultMatchResultCreator().CreateMatchResult(match.configuration->gameMode);
        const auto idOf = [](const QuintaraPlayer* player) { return player ? player->MatchPlayerId() : 0; };
        EXPECT_EQ(idOf(result.winner), c.winner);
        EXPECT_EQ(idOf(result.loser), c.loser);
        EXPECT_EQ(result.isDraw, c.winner == 0 && c.loser == 0);
    }
}

}
}
