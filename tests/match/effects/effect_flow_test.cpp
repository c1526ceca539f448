/*
 * Checks when effects run, in what order, and whether they succeed. Each effect is built as nested
 * text from small helpers and cast at both players, and while ticks pass the test effects note
 * their name with the tick, such as "a3". The end of the whole effect is noted as "ok" or "failed"
 * with its tick, so a note behind it shows work that nobody waited for. Comparing the whole string
 * checks order, timing and result at once.
 */
#include <gmock/gmock.h>

#include "match/effects/effect_match.h"

namespace quintara::match {
namespace {

class EffectFlowTest : public testing::Test, public EffectMatch {};

// Adds "Definition" to the type, so callers leave that ending out.
std::string Effect(const std::string& type, const std::string& fields = "") {
    return "{'type': '" + type + "Definition'" + (fields.empty() ? "" : ", " + fields) + "}";
}
std::string Say(const std::string& name) { return "{'type': 'TestSpellEffect', 'name': '" + name + "'}"; }
std::string InOrder(const std::string& effects, bool abortOnFailure = false) {
    return Effect("SequenceSpellEffect", "'abortOnFailure': " + std::string(abortOnFailure ? "true" : "false") +
                                             ", 'effects': [" + effects + "]");
}

TEST_F(EffectFlowTest, EffectsRunInTheirOrderAndTheirTicks) {
    // Casts made without a letter use this spell, which is how the OnTimeOut trigger in the table
    // comes to note "t0".
    Spell('A', Entry("OnTimeOut", "Caster", "t"));
    const std::string a = Say("a"), b = Say("b"), fail = Effect("FailedSpellEffect");
    // As a nested sequence the delay also holds back what follows in the outer one, as in "a3 b3
    // ok3".
    const std::string later = InOrder(Effect("DelaySpellEffect", "'delayTicks': 3") + "," + a);
    const auto chance = [&](int percent, const std::string& success) {
        return Effect("ChanceBasedSpellEffect", "'chance': " + std::to_string(percent) +
                                                    ", 'followupEffectDefinition': " + success +
                                                    ", 'failEffectDefinition': " + b);
    };
    // Rounds start two ticks apart and do not wait for each other: with an effect of three ticks,
    // starts at 0, 2 and 4 give "a3 a5 a7".
    const auto repeat = [](int count, const std::string& effect) {
        return Effect("RepeatedSpellEffect",
                      "'repeatCount': " + std::to_string(count) + ", 'intervalInTicks': 2, 'effect': " + effect);
    };
    const struct {
        // Without abortOnFailure a failed step is passed over and the sequence still succeeds. A
        // failed source with a matching follow-up takes the result of that follow-up, otherwise
        // the failure stays. The effect per chain entry does not hold up the sequence, so "ok0"
        // comes before its notes. Two projectiles, two ticks apart with five ticks of flight, end
        // at 2 + 5 = 7.
        std::string effect, notes;
    } cases[] = {
        {InOrder(a + "," + fail + "," + b), "a0 b0 ok0"},
        {InOrder(a + "," + fail + "," + b, true), "a0 failed0"},
        {InOrder(later + "," + b), "a3 b3 ok3"},
        {repeat(3, a), "a0 a2 a4 ok4"},
        {InOrder(repeat(0, a) + "," + b), ""},
        {repeat(3, chance(100, later)), "a3 a5 a7 ok7"},  // while the ones before still run
        {chance(0, a), "b0 ok0"},
        {repeat(2, Effect("ExecuteOnceSpellEffect", "'successEffect': " + a + ", 'failEffect': " + b)), "a0 b2 ok2"},
        {Effect("SpellLengthBasedSpellEffect", "'requiredSpellLength': 2, 'successSpell': " + a), "a0 ok0"},
        {Effect("SpellLengthBasedSpellEffect", "'requiredSpellLength': 3, 'successSpell': " + a), "ok0"},
        {Effect("ResultSwitchSpellEffect", "'sourceEffect': " + fail + ", 'failureFollowUp': " + a), "a0 ok0"},
        {Effect("ResultSwitchSpellEffect", "'sourceEffect': " + fail + ", 'successFollowUp': " + a), "failed0"},
        {InOrder(Effect("EffectTriggerSpellEffect", "'trigger': 'OnTimeOut'") + "," + a), "t0 a0 ok0"},
        {InOrder(
             Effect("EffectPerChainEntrySpellEffect", "'executionPerEntry': 1, 'intervalTicks': 2, 'effect': " + a) +
             "," + b),
         "b0 ok0 a0 a2"},
        {Effect("HpBasedSpellEffect", "'moreHpEffect': " + later), "a3 a3 ok3"},  // all are equal
        {Effect("SpellpowerVsHpSpellEffect", "'lessHpEffect': " + a), "ok0"},
        {InOrder(Effect("ProjectileSpellEffect", "'flySpeed': 'Normal'") + "," + a), "a5 ok5"},
        {InOrder(Effect("ProjectileSpellEffect", "'flySpeed': 'Slow'") + "," + a), "a0 ok0"},  // takes no time here
        {Effect("MultipleProjectileSpellEffect",
                "'projectileCount': 1, 'intervalTicks': 2, 'modifier': " + Effect("SpellLengthRepeatCount")),
         "ok7"},
        {InOrder(Effect("AllPlayersTargetSpellEffect") + "," + a), "a4 ok4"},
    };
    for (const auto& c : cases) {
        TakeNotes();
        RunEffect(c.effect, NewCast(players, 1));
        // Longer than the latest expected note at tick 7, so that anything unexpected after it
        // would show up too.
        PassTicks(12);
        EXPECT_EQ(TakeNotes(), c.notes) << c.effect;
    }
    const int draws = Draws();
    // Chances of 0 and 100 each use up one random number, so the numbers drawn after them do not
    // depend on the percentage.
    RunEffect(chance(0, a), NewCast(players));
    RunEffect(chance(100, a), NewCast(players));
    EXPECT_EQ(Draws(), draws + 2) << "also when there is nothing to decide";
}

TEST_F(EffectFlowTest, ActiveSpellsTickWhileTheyLast) {
    const struct {
        const char* fields;
        // The duration is 30 ticks, so three effects come every 30 / 3 = 10 ticks. The last falls
        // on the end itself and is noted after "ok30", unless executeLastTick is off.
        std::string notes;
    } cases[] = {
        {"'effectCount': 3", "a10 a20 ok30 a30"},
        {"'effectCount': 3, 'executeLastTick': false", "a10 a20 ok30"},
        {"'effectCount': 0", "ok30"},
    };
    for (const auto& c : cases) {
        TakeNotes();
        RunEffect(Effect("ActiveSpellEffect", "'duration': 'Active', 'tickEffect': " + Say("a") + ", " + c.fields),
                  NewCast(players));
        PassTicks(35);
        EXPECT_EQ(TakeNotes(), c.notes) << c.fields;
    }

    // A slow tick puts off the next ones, unless nobody waits for it.
    const std::string slow = InOrder(Effect("DelaySpellEffect", "'delayTicks': 6") + "," + Say("a"));
    for (const bool wait : {true, false}) {
        // A tickInterval of 3 splits the 30 ticks into three parts, so the first tick starts at 10
        // and is noted at 16. When waited for, the next one starts ten ticks later, at 26, and is
        // noted at 32. Otherwise they start at 20 and 30 and are noted at 26 and 36.
        RunEffect(Effect("ActiveTickSpellEffect",
                         "'statusEffectDuration': 'Active', 'tickInterval': 3, 'tickEffect': " + slow +
                             ", 'waitForTickEffectFinish': " + (wait ? "true" : "false")),
                  NewCast(players));
        // Runs past the end at 30, since a tick that has started still finishes after the spell is
        // over.
        PassTicks(40);
        EXPECT_EQ(TakeNotes(), wait ? "a16 ok30 a32" : "a16 a26 ok30 a36");
    }
}

}
}
