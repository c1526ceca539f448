/*
 * Drives the panels of the match interface through models, signals and simulated time, and reads
 * the results from their images, labels and active objects. Most tests write a tiny JSON template,
 * set up a match, instantiate the template and run a frame before they send anything. The tables
 * are sequences: each step starts from the state that the step before it left behind.
 */
#include <gmock/gmock.h>

#include "engine/test_assets.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game_classes.h"
#include "match/authored_match.h"
#include "match/engine/match_bindings.h"
#include "match/grid/grid_waves.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/test_match.h"
#include "match/view/hud/cast_panels.h"
#include "match/view/hud/hit_point_views.h"
#include "match/view/hud/match_end_countdown_panel.h"
#include "match/view/hud/wave_spawn_timer_panel.h"

namespace quintara::match {
namespace {

TEST(Healthbar, ShowsWhatWasLostAndWhatIsWonBeforeItMoves) {
    TestWorld world;
    TestAssets files;
    RegisterGameClasses();
    files.Write("bar.json", R"({"name": "Bar", "components": [{"type": "Healthbar", "valueBar": "@Left",
        "positivePreview": "@Won", "negativePreview": "@Lost", "interpolationDelay": 0.5, "interpolationDuration": 1}],
        "children": [{"name": "Left", "components": [{"type": "Image"}]},
                     {"name": "Won", "components": [{"type": "Image"}]},
                     {"name": "Lost", "components": [{"type": "Image"}]}]})");
    auto& object = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("bar"));
    auto& bar = *object.Get<Healthbar>();
    const auto fill = [&](const char* name) { return object.Find(name)->Get<engine::Image>()->FillAmount(); };
    bar.SetPercentage(1);

    // The delay is 0.5 seconds and the movement takes 1. The second hit restarts the wait, so
    // after 0.25 + 0.75 seconds the trace has moved for half a second, from 1 halfway to 0.6,
    // which is 0.8. The next hit causes no new wait: half a second later the trace is at 0.6.
    // Healing waits as well, then the bar goes halfway from 0.4 to 0.9, which is 0.65.
    const struct {
        const char* what;
        float percentage, secondsAfter;
        float left, won, lost;
    } steps[] = {
        {"damage leaves a trace", 0.8f, 0.25f, 0.8f, 0, 1},
        {"more of it lets the trace wait again", 0.6f, 0.25f, 0.6f, 0, 1},
        {"nothing new", 0.6f, 0.75f, 0.6f, 0, 0.8f},
        {"once it moves, it moves on", 0.4f, 0.5f, 0.4f, 0, 0.6f},
        {"healing shows its goal", 0.9f, 0.25f, 0.4f, 0.9f, 0},
        {"and the bar grows to it", 0.9f, 0.75f, 0.65f, 0.9f, 0},
    };
    for (const auto& step : steps) {
        // Repeating the same percentage, as two of the steps do, must not restart the delay.
        bar.AnimatePercentage(step.percentage);
        // With 64 frames a second, 0.25, 0.5 and 0.75 seconds are exactly 16, 32 and 48 frames, so
        // the cast loses nothing.
        world.Frames(static_cast<int>(step.secondsAfter * 64), 1.0 / 64);
        EXPECT_NEAR(fill("Left"), step.left, 0.03f) << step.what;
        EXPECT_NEAR(fill("Won"), step.won, 0.03f) << step.what;
        EXPECT_NEAR(fill("Lost"), step.lost, 0.03f) << step.what;
    }
}

TEST(WaveSpawnTimerPanel, WaitsForAWaveThatIsPutOff) {
    TestMatch match([](core::ContextBinder& binder) { binder.BindModel(std::make_shared<GridWaveModel>(8)); });
    TestAssets files;
    RegisterGameClasses();

    files.Write("timer.json", R"({"name": "Timer", "components": [
        {"type": "WaveSpawnTimerPanel", "animator": "@Timer", "progressBar": "@Timer"}, {"type": "Animator"},
        {"type": "ImageProgressBar", "progressBar": "@Timer"}, {"type": "Image"}]})");
    match.Setup();
    auto& wave = core::GlobalContext::GetModel<GridWaveModel>()->GetPlayerData(match.players[0]);
    wave.nextSpawnTurn = 7;  // begins with tick 31
    // The bar measures from the tick at which the panel starts, so this is set before the panel
    // gets its player. From 11 to 31 are 20 ticks, and tick 21 is halfway.
    match.state->currentTick = 11;
    auto& timer = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("timer"));
    timer.Get<WaveSpawnTimerPanel>()->SetPlayer(match.players[0]);
    match.world.Frames(1);
    const auto progressAt = [&](int tick) {
        match.state->currentTick = tick;
        core::GlobalContext::GetSignal<MatchTickSignal>().Dispatch();
        return timer.Get<engine::Image>()->FillAmount();
    };
    EXPECT_FLOAT_EQ(progressAt(21), 0.5f);
    const engine::Living spell;
    // Turn 8 begins five ticks later, with tick 36, while the length of the wait stays 20. Tick 21
    // would now be worth only 0.25, but the bar holds its 0.5 until tick 26, when 10 of 20 ticks
    // remain. At tick 31 there are 5 left, hence 0.75.
    core::GlobalContext::GetSignal<NextWaveTurnUpdatedSignal>().Dispatch(match.players[0], spell,
                                                                         EWaveTurnUpdateReasons::Effect, 8);
    EXPECT_FLOAT_EQ(progressAt(26), 0.5f) << "it never goes back";
    EXPECT_FLOAT_EQ(progressAt(31), 0.75f);

    // The new turn is in the model before the signal tells of the spawn. The delay that follows
    // leaves more ticks to go than the wait was long, so the bar has to stay at 0.
    wave.SetNextSpawnTurn(EWaveTurnUpdateReasons::Spawn, 15, spell);
    core::GlobalContext::GetSignal<CardWaveSpawnedSignal>().Dispatch(match.players[0]);
    wave.ModifyNextSpawnTurn(EWaveTurnUpdateReasons::Effect, 1, spell);
    EXPECT_FLOAT_EQ(progressAt(32), 0) << "the next wave is put off as soon as one has come";
}

TEST(MatchEndCountdownPanel, TellsWhatItCountsDownTo) {
    TestMatch match([](core::ContextBinder& binder) { BindMatchEndRules(binder, 25, 135); });
    TestAssets files;
    RegisterGameClasses();
    files.Write("countdown.json", R"({"name": "Panel", "components": [{"type": "MatchEndCountdownPanelScript",
        "animator": "@Panel", "infoText": "@Number", "captionText": "@Caption"}, {"type": "Animator"}],
        "children": [{"name": "Number", "components": [{"type": "Label"}, {"type": "LocalizedTextComponent"}]},
                     {"name": "Caption", "components": [{"type": "Label"}, {"type": "LocalizedTextComponent"}]}]})");
    match.Setup();
    auto& panel = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("countdown"));
    match.world.Frames(1);
    core::GlobalContext::GetSignal<StartMatchSignal>().Dispatch();
    // The caption changes at tick 25, the first of the two numbers bound above, and ten ticks
    // later it already names the end of the match.
    const struct {
        int tick;
        const char* caption;
    } steps[] = {
        {5, "label_untilSuddenDeath_match"},
        {25, "label_suddenDeath_match"},
        {35, "label_untilEnd_match"},
    };
    for (const auto& step : steps) {
        // The table holds absolute ticks and PassTicks() takes a difference, so the steps must be
        // in ascending order.
        match.PassTicks(step.tick - match.state->currentTick);
        EXPECT_EQ(panel.Find("Caption")->Get<engine::Label>()->Text(), step.caption) << step.tick;
    }
}

TEST(TextFeedbackPanel, PraisesAlsoChainsThatAreLongerThanItsList) {
    TestMatch match;
    TestAssets files;
    RegisterGameClasses();
    // The entry for a chain is found at its length minus one: null for a single spell, "Good" for
    // two, "Best" for three. Longer chains use the last entry.
    files.Write("praise.json", R"({"name": "Panel", "components": [{"type": "Animator"}, {"type": "TextFeedbackPanel",
        "ComboPanels": [null, "@Good", "@Best"], "minLevelUpBlockTime": 0, "maxLevelUpBlockTime": 0}],
        "children": [{"name": "Good"}, {"name": "Best"}]})");
    match.Setup();
    auto& panel = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("praise"));
    match.world.Frames(1);
    // The order matters: the chain of 1 switches "Best" off again, so the 9 has to switch it on
    // anew and cannot pass on what the 3 left behind.
    for (const int length : {2, 3, 1, 9}) {
        SpellChain chain(match.players[0]);
        chain.entries.resize(length);
        core::GlobalContext::GetSignal<SpellChainLockedInSignal>().Dispatch(chain);
        match.world.Frames(30);
        EXPECT_EQ(panel.Find("Best")->IsActive(), length >= 3) << length;
    }
}

TEST(ActiveSpellPanel, CountsWhatASpellHasJustBlocked) {
    AuthoredMatch match;
    match.Begin(match.Load<player::CharacterDefinition>("heroes/maren/hero"));
    auto& panel = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("match/view/hud/active_spell"));
    panel.Get<ActiveSpellPanel>()->SetPlayer(match.me);
    match.world.Frames(1);
    core::GlobalContext::GetSignal<SpellChainLockedInSignal>().Dispatch(
        match.Chain(match.Load<SpellDefinition>("heroes/maren/spells/bottled_storm"), 6));
    match.PassTicks(30);
    // The label shows a running total, so two hits of 20 read 20 and then 40. No frame runs
    // between hit and check, so the text must change at once.
    for (const char* blocked : {"20", "40"}) {
        match.Hurt(20);
        EXPECT_EQ(panel.Find("More/Value")->Get<engine::Label>()->Text(), blocked);
    }
}

// A spell that can start at once is not shown in the queue.
TEST(CastQueuePanel, ShowsTheSpellsThatWait) {
    TestMatch match([](core::ContextBinder& binder) {
        binder.BindModel(std::make_shared<MatchCastModel>());
        binder.BindModel(std::make_shared<ActiveSpellEffectModel>(0));
    });
    TestAssets files;
    RegisterGameClasses();
    // A cell appears and leaves by IsVisible alone. The way from "Hide" to "Hidden" has no
    // condition, so a leaving cell gets there without further input.
    files.Write("cell.json", R"({"components": [{"type": "CastQueueCell", "animator": "@Icon", "spellIcon": "@Icon"}],
        "children": [{"name": "Icon", "components": [{"type": "Image"}, {"type": "Animator", "graph": {
            "parameters": {"IsVisible": false}, "behaviours": [{"type": "StateEventDispatcher"}], "layers": [{"states": [
                {"name": "Hidden", "transitions": [{"to": "Shown", "when": "IsVisible"}]},
                {"name": "Shown", "transitions": [{"to": "Hide", "when": "not IsVisible"}]},
                {"name": "Hide", "transitions": [{"to": "Hidden"}]}]}]}}]}]})");
    // Cells lie 50 apart, and without a delay the rest can close up within the few frames that
    // start() runs.
    files.Write("queue.json",
                R"({"components": [{"type": "CastQueuePanel", "cellPrefab": "cell", "padding": 50, "moveDelay": 0}]})");
    match.Setup();
    QuintaraPlayer* const player = match.players[0];
    auto& panel = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("queue"));
    panel.Get<CastQueuePanel>()->SetPlayer(player);
    match.world.Frames(1);

    auto& queue = core::GlobalContext::GetModel<MatchCastModel>()->GetSpellQueue(player);
    const SimpleSpellCard card(1, &MakeDefinition<SpellDefinition>(1));
    std::vector<SpellCastVO*> casts;
    const auto enqueue = [&] {
        // Turns count from 1 and casts from 0, which is why start() dequeues index + 1.
        const int turn = static_cast<int>(casts.size()) + 1;
        casts.push_back(MakeInMatch<SpellCastVO>(&card, player, turn, 10, SpellPower(), 2, false));
        queue.Enqueue(casts.back());
        core::GlobalContext::GetSignal<SpellCastEnqueuedSignal>().Dispatch(*casts.back());
    };
    const auto start = [&](int index) {
        // The queue is brought up to date before the signal goes out, so whoever hears it finds
        // the cast already moved from waiting to started.
        queue.DequeueCast(index + 1);
        queue.SetStartSpellCast(casts[index]);
        core::GlobalContext::GetSignal<SpellCastStartedSignal>().Dispatch(*casts[index]);
        match.world.Frames(5);
    };
    const auto places = [&] {
        std::vector<float> x;
        for (const auto& cell : panel.Children()) {
            if (cell->IsActive()) x.push_back(cell->GetTransform().AnchoredPosition().x);
        }
        return x;
    };
    // Nothing is running yet, so the first spell gets no cell. Once it has started, the next two
    // wait at 0 and 50, and when the second starts, the third moves from 50 to 0.
    enqueue();
    EXPECT_THAT(places(), testing::IsEmpty());
    start(0);
    enqueue();
    enqueue();
    EXPECT_THAT(places(), testing::ElementsAre(0, 50));
    start(1);
    EXPECT_THAT(places(), testing::ElementsAre(0));
}

}
}
