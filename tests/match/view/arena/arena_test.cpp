/*
 * Plays matches with visible heroes and checks what can be seen of them. One test sends match
 * signals by hand and reads the state of each hero's animator, one compares skins, and one casts
 * the spells of all heroes and looks for effects that stay behind. All of them rely on ArenaMatch
 * to build the arena first.
 */
#include <gmock/gmock.h>

#include "engine/recorded_log.h"
#include "match/engine/match_input.h"
#include "match/view/arena_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetSignal;

TEST(Arena, HeroesActOutWhatTheirPlayersDo) {
    ArenaMatch match;
    const SimpleSpellCard card(1, &match.Load<SpellDefinition>("heroes/bram/spells/ember_dart"));
    SpellCastVO mine(&card, match.me, 0, 10, {20}, 3, false), theirs(&card, match.opponent, 0, 10, {20}, 3, false);
    // Makes my hero the one who reacts when this spell hits.
    theirs.AddTarget(match.me);
    const std::vector<SpellEffectEntry> nothing;
    SpellEntity entity(&mine, nothing);
    mine.spellEntity = theirs.spellEntity = &entity;
    ActiveSpell active(&mine, nullptr, 0, 100);
    // Only announces a chain of three; no spell follows from it, so the next step can interrupt
    // it.
    const auto lockIn = [&] {
        const SpellChain& chain = match.Chain(*card.SpellDefinition(), 3);
        GetSignal<SpellChainUpdatedSignal>().Dispatch(chain, EActionTypes::LockIn, 1);
    };
    // The steps build on each other in one match, and each gives both states after its time has
    // passed. The opponent is thus still in Release 0.1 seconds after my hero is hit, and idle 0.6
    // seconds later. My cast that starts during the channel is remembered: Channel stays on show,
    // and Cast appears once the active spell is cancelled.
    const struct {
        const char* what;
        std::function<void()> act;
        double seconds;
        const char *me, *opponent;
    } steps[] = {
        {"my finger", [] { GetSignal<PlayerGridInputStartedSignal>().Dispatch(); }, 0.1, "Cast", "Idle"},
        {"is lifted", [] { GetSignal<PlayerGridInputFinishedSignal>().Dispatch(); }, 0.1, "Idle", "Idle"},
        {"a chain on its way", lockIn, 0.1, "Cast", "Idle"},
        {"that never becomes a spell", [&] { GetSignal<SpellChainInterruptedSignal>().Dispatch(match.me); }, 0.1,
         "Idle", "Idle"},
        {"casts", [&] { GetSignal<SpellCastStartedSignal>().Dispatch(theirs); }, 0.1, "Idle", "Cast"},
        {"and throws", [&] { GetSignal<SpellCastFinishedSignal>().Dispatch(theirs); }, 0.1, "Idle", "Release"},
        {"a hit that hurts nobody", [&] { GetSignal<SpellHitReceivedSignal>().Dispatch(false, theirs); }, 0.1, "Hit",
         "Release"},
        {"is over", [] {}, 0.6, "Idle", "Idle"},
        {"an active spell", [&] { GetSignal<ActiveSpellEffectSetSignal>().Dispatch(active); }, 0.1, "Channel", "Idle"},
        {"hides what is cast", [&] { GetSignal<SpellCastStartedSignal>().Dispatch(mine); }, 0.1, "Channel", "Idle"},
        {"until it ends", [&] { GetSignal<ActiveSpellEffectCanceledSignal>().Dispatch(active); }, 0.1, "Cast", "Idle"},
        {"the end", [&] { match.Hurt(5000); }, 0.5, "Defeat", "Victory"},
    };
    const auto stateOf = [&](const QuintaraPlayer* player) {
        const auto& hero = match.ProjectorOf(player).HeroInstance()->Object();
        return hero.GetBelow<engine::Animator>()->CurrentState()->name;
    };
    for (const auto& step : steps) {
        step.act();
        match.Seconds(step.seconds);
        EXPECT_EQ(stateOf(match.me), step.me) << step.what;
        EXPECT_EQ(stateOf(match.opponent), step.opponent) << step.what;
    }
    // The hero who lost is switched off some time after his defeat has begun to play.
    match.Seconds(2);
    EXPECT_FALSE(match.ProjectorOf(match.me).HeroInstance()->Object().IsActive());
}

TEST(Arena, PlayersLookTheSameWithTheSameSkin) {
    const ArenaMatch match;
    constexpr int bram = 1, maren = 2, bramsOwn = 10, starlit = 12;
    // The local player is hero 1 with skin 10. Skin 0 on the same hero has to count as that look
    // too, so comparing the bare ids would not be enough.
    const struct {
        int hero, skin;
        bool lookTheSame;
    } opponents[] = {{bram, bramsOwn, true}, {bram, 0, true}, {bram, starlit, false}, {maren, 0, false}, {0, 0, false}};
    player::PlayerProfileRecord local, opponent;
    local.characterDefinitionId = bram;
    local.skinId = bramsOwn;
    for (const auto& c : opponents) {
        opponent.characterDefinitionId = c.hero;
        opponent.skinId = c.skin;
        EXPECT_EQ(LookTheSame(local, opponent), c.lookTheSame) << c.hero << " " << c.skin;
    }
}

// Casts each spell of the game once. All but one must show something, and all visuals must return to their pools.
TEST(Arena, SpellsLeaveNoPicturesBehind) {
    ArenaMatch match;
    const RecordedLog log;
    // Adds up uses instead of objects, since an effect taken from its pool again adds no new
    // object.
    const auto countUses = [] {
        int uses = 0;
        for (const auto& root : engine::The<engine::SceneSystem>().ActiveScene().Roots()) {
            for (const auto* effect : root->GetAllBelow<VisualEffect>()) uses += effect->UseCount();
        }
        return uses;
    };
    for (const auto* hero : match.database.characterDatabase.characters) {
        for (const auto& slot : hero->spellTree->spells) {
            // Starts over for each spell, so that no spell meets what the one before did to the
            // match. The count comes afterwards, to leave out anything shown by the start itself.
            match.Begin(hero->Path());
            const int before = countUses();
            GetSignal<CreateSpellSignal>().Dispatch(match.Chain(*slot.spell, 3));
            match.world.Frames(250, MatchTypes::TICK_TIME);
            EXPECT_TRUE(engine::The<engine::SceneSystem>().FindAllActive<VisualEffect>().empty()) << slot.spell->Path();
            // Compares two truths, so the spell that is exempt fails as well if it does show
            // something.
            EXPECT_EQ(countUses() > before, !slot.spell->Path().ends_with("nugget")) << slot.spell->Path();
        }
    }
    EXPECT_THAT(log.Lines(), testing::Each(testing::Not(testing::HasSubstr("Error"))));
}

}
}
