/*
 * Plays casts tick by tick on a small grid and checks how they start, finish, run their effects
 * and give way to active spells. CastingTest notes each cast signal with its tick, and
 * TestSpellEffect reports to a listener that a test can set. ActiveSpellTest adds a helper that
 * puts an active spell into effect for the latest cast. The ticks in the expected texts count from
 * the start of the test, not from the previous check.
 */
#include <gmock/gmock.h>

#include "match/effects/damage.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;

class CastingTest : public testing::Test, public SpellMatch {
protected:
    CastingTest() {
        Spell('A');
        // The last text is row 0, so the spell card 'A' lies at (0, 0) with its mana cards to the
        // right.
        Fill({"....", "....", "....", "Aaaa"});
        const auto note = [this](const char* what) {
            return [this, what](SpellCastVO&) { happened.push_back(what + std::to_string(state->currentTick)); };
        };
        GetSignal<SpellCastStartedSignal>().AddListener(note("started "));
        GetSignal<SpellCastFinishedSignal>().AddListener(note("finished "));
        GetSignal<ActivateSpellSignal>().AddListener(note("activated "));
    }
    std::vector<std::string> AfterTicks(int count) {
        // Old entries are dropped first, so the result covers just the ticks asked for.
        happened.clear();
        PassTicks(count);
        return happened;
    }

    std::vector<std::string> happened;
};

TEST_F(CastingTest, ACastRunsItsTicksAndThenTheNextOneWaits) {
    Cast({{0, 0}, {1, 0}});
    Cast({{0, 0}});
    const auto& history = GetModel<MatchCastModel>()->castHistory;
    EXPECT_THAT(AfterTicks(5), ElementsAre("started 1", "finished 5", "activated 5"));
    EXPECT_EQ(history.size(), 1u);
    EXPECT_EQ(history[0]->spellLength, 2);
    // Two cards at a base power of 10 make 20.
    EXPECT_EQ(history[0]->castPower.power, 20);
    // The second cast was made in the same tick as the first but starts at tick 9, four ticks
    // after the first one has finished. Until then it is not in the history.
    EXPECT_THAT(AfterTicks(4), ElementsAre("started 9"));

    // The modifier of 100 keeps the cast that began at tick 9 unfinished through tick 29. Adding
    // -200 brings the sum to -100, so the cast is overdue and finishes in the very next tick.
    const auto slower = MakeInMatch<CastSpeedModifier>(100), atOnce = MakeInMatch<CastSpeedModifier>(-200);
    GetSignal<AddCastSpeedModifierSignal>().Dispatch(player, slower);
    EXPECT_THAT(AfterTicks(20), IsEmpty());
    GetSignal<AddCastSpeedModifierSignal>().Dispatch(player, atOnce);
    EXPECT_THAT(AfterTicks(1), ElementsAre("finished 30", "activated 30"));
}

TEST_F(CastingTest, NoCastIsLostWhateverTheTiming) {
    // The pauses place new casts before, during and after the running one, and the zeros put
    // several into the same tick. Starts lie eight ticks apart when casts queue up, as with ticks
    // 1 and 9 above, so nine casts need about 72 ticks and the 120 below leave room.
    for (const int pause : {1, 5, 3, 0, 0, 0, 2, 7, 1}) {
        Cast({{0, 0}});
        PassTicks(pause);
    }
    PassTicks(120);
    EXPECT_EQ(GetModel<MatchCastModel>()->castHistory.size(), 9u);
}

TEST_F(CastingTest, OnlyASpellCardMakesASpell) {
    // The chain begins with a mana card and reaches the spell card second, so no spell comes of
    // it.
    Cast({{1, 0}, {0, 0}});
    EXPECT_THAT(AfterTicks(10), IsEmpty());
}

TEST_F(CastingTest, EachEffectWorksOnItsOwnCopy) {
    Spell('A', Entry("OnCastStart", "Caster", "start") + "," + Entry("OnCast", "Opponent", "hurt") + "," +
                   Entry("OnCast", "AllPlayers", "all") + "," + Entry("OnHit", "Inverting", "hit"));
    std::vector<std::string> ran;
    SpellCastVO* damaging = nullptr;
    engine::The<TestSpellEffect::Listener>() = [&](const std::string& name, SpellCastVO& cast) {
        std::string targets;
        for (const auto& target : cast.targets) targets += std::to_string(target.player->MatchPlayerId());
        const auto* hit = cast.GetSpellCastParameter<const DamageResult*>(ESpellCastParameters::TRIGGER_DATA);
        ran.push_back(name + " " + targets + (hit ? " by damage" : ""));
        EXPECT_EQ(cast.castPower.power, 10);
        // Each effect spoils the power of its cast, and the next one must still find 10. That
        // holds only if every effect gets a copy.
        cast.castPower.power = 99;
        if (name == "hurt") damaging = &cast;
    };
    Cast({{0, 0}});
    PassTicks(5);
    EXPECT_THAT(ran, ElementsAre("start 1", "hurt 2", "all 12"));

    std::vector<bool> hits;
    GetSignal<SpellHitReceivedSignal>().AddListener([&](bool isDamage, SpellCastVO&) { hits.push_back(isDamage); });
    ran.clear();
    SpellEntity& entity = *damaging->spellEntity;
    // The casts for the next trigger are made from this one, and the listener expects a power of
    // 10, so the 99 has to be undone.
    damaging->castPower.power = 10;
    // The damaging cast aimed at player 2, so the inverting entry aims at player 1. The result
    // passed along reaches the effect as TRIGGER_DATA and shows up as "by damage".
    entity.FireTrigger(ESpellEffectTriggers::OnHit, *damaging, MakeInMatch<DamageResult>());
    // The spell has no entry for this trigger, so no effect runs, but the hit is still signalled,
    // with false for no damage.
    entity.FireTrigger(ESpellEffectTriggers::OnNonDamageHit, *damaging);
    EXPECT_THAT(ran, ElementsAre("hit 1 by damage"));
    EXPECT_THAT(hits, ElementsAre(true, false));

    // The last argument passes the value on to all casts of the entity, as the loop checks.
    // Reading it as another type gives the fallback, here 7, and no converted value.
    damaging->SetSpellCastParameter(ESpellCastParameters::WAS_EXECUTED, true, true);
    for (const SpellCastVO* cast : entity.CastVos()) {
        EXPECT_TRUE(cast->GetSpellCastParameter<bool>(ESpellCastParameters::WAS_EXECUTED));
        EXPECT_EQ(cast->GetSpellCastParameter<int>(ESpellCastParameters::WAS_EXECUTED, 7), 7) << "that is no number";
    }
}

TEST_F(CastingTest, EffectsThatTriggerEachOtherWithoutEndAreStopped) {
    Spell('A', Entry("OnCast", "Caster", "again"));
    int runs = 0;
    engine::The<TestSpellEffect::Listener>() = [&](const std::string&, SpellCastVO& cast) {
        ++runs;
        // The effect fires the very trigger that runs it. The listener sets no limit of its own,
        // so the 32 runs expected below are where FireTrigger stops the nesting.
        cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnCast, cast);
    };
    Cast({{0, 0}});
    PassTicks(6);
    EXPECT_EQ(runs, 32);
}

// An active spell without an effect of its own.
struct TestActiveSpell : IActiveSpellEffect {
    void Activate() override {}
    void Deactivate(ESpellEffectTriggers, const SpellCastParameter&) override {}
};

class ActiveSpellTest : public CastingTest {
protected:
    // No tick passes in here, so the new cast has not started yet and is itself the one that the
    // active spell holds up. The duration counts from the current tick.
    ActiveSpell& Activate(int duration) {
        Cast({{0, 0}});
        SpellCastVO* cast = GetModel<MatchCastModel>()->GetLastSpellCast(player);
        auto* spell = MakeInMatch<ActiveSpell>(cast, MakeInMatch<TestActiveSpell>(), state->currentTick, duration);
        GetSignal<SetActiveSpellEffectSignal>().Dispatch(*spell);
        return *spell;
    }
    ActiveSpell* Active() { return GetModel<ActiveSpellEffectModel>()->GetActiveEffect(player); }
};

TEST_F(ActiveSpellTest, HoldsUpTheNextCastUntilItsTimeIsOver) {
    ActiveSpell& spell = Activate(10);
    EXPECT_THAT(AfterTicks(9), IsEmpty());
    EXPECT_TRUE(spell.IsRunning());
    // The spell began at tick 0 with a duration of 10, so it times out at tick 10. The waiting
    // cast starts one tick later, at 11, where it would otherwise have started at 1.
    PassTicks(1);
    EXPECT_EQ(spell.DeactivateTrigger(), ESpellEffectTriggers::OnTimeOut);
    EXPECT_EQ(Active(), nullptr);
    EXPECT_THAT(AfterTicks(1), ElementsAre("started 11"));
}

TEST_F(ActiveSpellTest, DelaysTheNextWaveWhenItIsBroken) {
    // Only a projectile that breaks a spell without a shield delays the wave, by two turns. A
    // blocking spell or a cancel by another effect leaves the wave where it was.
    const struct {
        CancelActiveSpellReason reason;
        bool isShield;
        int delay;
    } cases[] = {{CancelActiveSpellReason::PROJECTILE, false, 2},
                 {CancelActiveSpellReason::PROJECTILE, true, 0},
                 {CancelActiveSpellReason::SPELL_EFFECT, false, 0}};
    for (const auto& c : cases) {
        // The flag sits on the definition, which the following cases use again, so it is cleared
        // at the end of each round.
        if (c.isShield) GridMatch::Spell('A')->metaInformation = {EEffectMetaInformation::Block};
        auto& waves = GetModel<GridWaveModel>()->GetPlayerData(player);
        const int before = waves.nextSpawnTurn;
        ActiveSpell& spell = Activate(100);
        GetSignal<CancelActiveSpellEffectSignal>().Dispatch({player, c.reason});
        EXPECT_EQ(spell.DeactivateTrigger(), ESpellEffectTriggers::OnCancel);
        EXPECT_EQ(waves.nextSpawnTurn, before + c.delay);
        GridMatch::Spell('A')->metaInformation = {};
    }
}

TEST_F(ActiveSpellTest, MayBeFollowedByAnotherOne) {
    Spell('A', Entry("OnTimeOut", "Caster", "next") + "," + Entry("OnCancel", "Caster", "next"));
    int successors = 1;
    engine::The<TestSpellEffect::Listener>() = [&](const std::string&, SpellCastVO&) {
        // The counter goes down even when nothing is activated, so a value below zero tells that
        // one more spell has ended without a successor.
        if (successors-- > 0) Activate(50);
    };
    Activate(3);
    PassTicks(3);
    ASSERT_NE(Active(), nullptr) << "the one that began while the first one ended";
    EXPECT_TRUE(Active()->IsRunning());
    // The first spell ended at tick 3, and its successor began in that same tick: 3 + 50 = 53.
    EXPECT_EQ(Active()->EndTick(), 53);

    successors = 1;
    // The running spell is cancelled and its effect activates a successor, which takes the counter
    // to 0. That successor is cancelled in turn and finds none left, which takes it to -1, and the
    // newest spell stays.
    ActiveSpell& newest = Activate(70);
    EXPECT_EQ(Active(), &newest);
    EXPECT_EQ(successors, -1) << "its predecessor had a successor, too, which is over";

    // With 1000 successors at hand, each cancelled spell brings another. The call must come to an
    // end all the same and leave a running spell.
    successors = 1000;
    Activate(70);
    EXPECT_TRUE(Active()->IsRunning());
    // With no successor left, the quit signal ends the active spell and nothing takes its place.
    successors = 0;
    GetSignal<MatchQuitSignal>().Dispatch();
    EXPECT_EQ(Active(), nullptr);
}

}
}
