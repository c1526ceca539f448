/*
 * Plays out what tokens do on a grid: how long they live, what events they send, and how they
 * change spells, damage, heals, neighbours, waves and mana. A test puts a token down by its JSON,
 * lets ticks pass or sends a signal, and then looks at the grid and the hit points. The tokens lie
 * in the player's grid and come from the opponent. Nothing moves by itself, so coordinates stay
 * valid through a test. Timing rests on the 20 ticks that a token lives here.
 */
#include <gmock/gmock.h>

#include "match/effects/damage.h"
#include "match/effects/heal.h"
#include "match/engine/input_signals.h"
#include "match/players/match_mana.h"
#include "match/spells/spell_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

// The grid is empty, and its cards stay where they are put.
class TokenTest : public testing::Test, public SpellMatch {
protected:
    TokenTest() {
        Spell('A');
        // Without a direction, cards do not move up into cells that become free when a token goes.
        GetModel<GridModel>()->SetSpawnDirection(player->MatchPlayerId(), {0, 0});
    }

    // The text starts with the quoted type and may add fields. Each call makes a new definition,
    // so two tokens of one kind need a shared Token instead, as the twins below do.
    TokenEntryAttachment* PutEffect(std::string effect, GridCoordinates cell = {1, 1}, int level = 1) {
        std::ranges::replace(effect, '\'', '"');
        return PutToken(Token("{\"type\": " + effect + "}"), cell, level);
    }
    // The damage is marked as that of a spell, and the dealer matters to tokens that answer the
    // opponent's hits alone.
    void Hit(QuintaraPlayer* dealer, int damage) {
        const auto* card = MakeInMatch<SimpleSpellCard>(1, GridMatch::Spell('A'));
        GetService<MatchDamageService>()->DealDamage({dealer, player, damage, DamageSource::OfSpell(*card, true)});
    }
    // The token must still be on the grid, as its entry is what gets destroyed. This counts as an
    // effect, which some tokens treat differently from running out of time.
    void Destroy(const TokenEntryAttachment* token) {
        GetSignal<DestroyGridEntrySignal>().Dispatch(token->Entry(), {EDestructionSources::Effect, opponent});
    }
    // Only calculates and casts nothing, so the cards stay and the same cells can be asked again.
    int Power(const std::vector<GridCoordinates>& cells) {
        return GetService<SpellCalculationService>()->GetSpellPower(Chain(cells)).power;
    }
};

TEST_F(TokenTest, LivesForItsTicks) {
    const TokenEntryAttachment* token = PutEffect("'WaterTokenEffectDefinition'", {0, 0});
    PassTicks(19);
    // The attachment may still be asked after its time is over; it then has no entry.
    EXPECT_EQ(token->RemainingLifeTimeTicks, 1);
    PassTicks(1);
    EXPECT_FALSE(token->Entry());
    EXPECT_TRUE(grid->IsEmpty());

    token = PutEffect("'WaterTokenEffectDefinition'", {2, 0});
    const engine::Living anchor;
    // The anchor stands for the one who stops the clock, so the same one must start it again. The
    // 30 ticks in between cost the token nothing of its 20.
    GetSignal<SetTokenUpdateEnabledSignal>().Dispatch(anchor, false);
    PassTicks(30);
    GetSignal<SetTokenUpdateEnabledSignal>().Dispatch(anchor, true);
    EXPECT_EQ(token->RemainingLifeTimeTicks, 20);

    auto& chain = input->GetPlayerInputState(player).CurrentSpellChain();
    chain.entries = {token->Entry()};
    // 25 ticks are more than the token has, but being in the player's current chain holds it. Once
    // released, it goes with the next tick.
    PassTicks(25);
    EXPECT_TRUE(token->Entry()) << "it is part of a chain";
    chain.entries.clear();
    PassTicks(1);
    EXPECT_FALSE(token->Entry());

    // The tokens above lay in row 0 for this reason.
    token = PutEffect("'WaterTokenEffectDefinition'", {2, 3});
    PassTicks(30);
    EXPECT_EQ(token->RemainingLifeTimeTicks, 20) << "water runs only in the lowest row";
}

TEST_F(TokenTest, TellsWhatItGoesThrough) {
    std::vector<std::string> events;
    // Starts a new record for the given token. The listeners write to the same list, so events of
    // one watched earlier would show up too.
    const auto watch = [&](const TokenEntryAttachment* token) {
        events.clear();
        token->TokenEffect()->OnEventOccured().AddListener(
            [&](auto event) { events.push_back(engine::EnumName(event)); });
    };
    TokenEntryAttachment* token = PutEffect("'ModifyCastTimeTokenEffectDefinition', 'tickModifier': 7");
    watch(token);
    Put('A', {0, 0});
    // The cast accounts for Consumed and EffectApplied, as both come before the timer is reset.
    // Being consumed does not remove this token: it can still be reset and destroyed.
    Cast({{0, 0}, {1, 1}});
    GetSignal<ResetTokenTimerSignal>().Dispatch(token);
    PassTicks(1);
    Destroy(token);
    EXPECT_THAT(events, ElementsAre("Consumed", "EffectApplied", "TimerReset", "EffectStarted", "Destroyed"));

    watch(PutEffect("'WaterTokenEffectDefinition'"));
    // The end of a match takes tokens away silently, without even a Destroyed event.
    GetSignal<MatchQuitSignal>().Dispatch();
    EXPECT_THAT(events, ElementsAre());
}

TEST_F(TokenTest, ChangesThePowerOfSpells) {
    // Two cards give 10 * 2 = 20 before the token acts. A modifier of 2 and one of 1 for each card
    // make 20 + 2 + 2 = 24. At level 3 a modifier of 10 has grown to 14, which makes 34, and a cap
    // of 10 limits the gain of a tripled power in the same way. A token for other meta information
    // leaves the 20 as they are.
    const struct {
        const char* effect;
        int withToken, alone;  // chains of a spell card with a power of 10
        int level = 1;
    } cases[] = {
        {"'SpellPowerModifierTokenEffectDefinition', 'modifier': 2, 'elementModifier': 1", 24, 10},
        {"'SpellPowerModifierTokenEffectDefinition', 'modifier': 10", 34, 10, 3},
        {"'SpellPowerModifierTokenEffectDefinition', 'modifier': 2, 'meta': ['Heal']", 20, 10},
        {"'PercentualSpellPowerModifierTokenEffectDefinition', 'multiplier': 3, 'divisor': 2", 30, 10},
        {"'PercentualSpellPowerModifierTokenEffectDefinition', 'multiplier': 3, 'cap': 10", 34, 10, 3},
        {"'BonusManaCardsTokenEffectDefinition', 'bonusManaCards': 3", 40, 10},
        {"'ChiTokenEffectDefinition', 'multiplier': 3, 'divisor': 2", 30, 10},
        {"'ChiTokenEffectDefinition', 'multiplier': 3", 60, 10},
        {"'EarthLightAuraTokenDefinition', 'elementModifier': 2", 24, 10},
        {"'DivideSpellPowerTokenEffectDefinition'", 5, 5},
        {"'EnhancedSpellPowerModificationTokenEffectDefinition', 'multiplier': 2, 'modifier': 3", 26, 23},
        {"'BuffManaTypeTokenEffectDefinition', 'buffedManaType': null, 'buffMultiplier': 2", 40, 40},
        {"'SpiritTokenEffectDefinition', 'power': 3", 10, 10},
    };
    Put('A', {0, 1});
    for (const auto& c : cases) {
        const TokenEntryAttachment* token = PutEffect(c.effect, {1, 1}, c.level);
        EXPECT_EQ(Power({{0, 1}, {1, 1}}), c.withToken) << c.effect;
        // Some tokens work while they merely lie on the grid, so the spell is also asked without
        // them in its chain.
        EXPECT_EQ(Power({{0, 1}}), c.alone) << c.effect;
        Destroy(token);
        // The same card serves the next case, so an effect that outlived its token would spoil
        // that one too.
        EXPECT_EQ(Power({{0, 1}}), 10) << c.effect;
    }

    const auto* spirits = Token(R"({"type": "SpiritTokenEffectDefinition", "power": 3})");
    for (const GridCoordinates cell : {GridCoordinates{2, 2}, {3, 2}, {3, 3}}) PutToken(spirits, cell);
    // A spirit adds 3 for each spirit beside it. The one at {3, 2} has two neighbours and gives 6,
    // the outer ones have one each and give 3. A single spirit, as in the table, adds nothing.
    EXPECT_EQ(Power({{0, 1}}), 10 + 3 + 6 + 3);
    Destroy(grid->GetEntry({3, 2})->Attachment()->As<TokenEntryAttachment>());
    // The neighbours are counted anew on this signal. The two spirits left do not touch, so the
    // power falls back to 10.
    GetSignal<UpdateGridsSignal>().Dispatch();
    EXPECT_EQ(Power({{0, 1}}), 10);
}

TEST_F(TokenTest, HurtsItsOwnerOrBringsHimBack) {
    // Four damage ticks spread over 20 ticks come every 5, so 5 ticks cost 5 hit points and 20
    // cost 20. The trap needs 2 + 3 = 5 ticks to hurt. A chance of 101 is certain and one of 0
    // never comes. Revival starts from below zero: 100 - 110 + 30 = 20.
    const struct {
        const char* effect;
        int hit;                 // by the opponent
        std::vector<int> after;  // hit points after 1, 5 and 20 ticks
    } cases[] = {
        {"'DamageOnDestroyTokenEffectDefinition', 'damage': 10", 0, {100, 100, 90}},
        {"'DotTokenEffectDefinition', 'damageTickCount': 4, 'damagePerTick': 5", 0, {100, 95, 80}},
        {"'OnHitDamageTokenEffectDefinition', 'damage': 5, 'chance': 101, 'acceptOpponentDamageOnly': true",
         10,
         {90, 85, 85}},
        {"'OnHitDamageTokenEffectDefinition', 'damage': 5, 'chance': 0", 10, {90, 90, 90}},
        {"'TrapTokenEffectDefinition', 'damage': 7, 'destroyDelayTicks': 2, 'damageDelayTicks': 3", 0, {100, 93, 93}},
        {"'ReviveTokenEffectDefinition', 'reviveHealth': 30", 110, {20, 20, 20}},
    };
    for (const auto& c : cases) {
        player->SetHitpoints(100);
        PutEffect(c.effect, {1, 0});
        if (c.hit > 0) Hit(opponent, c.hit);
        std::vector<int> hitPoints;
        // The steps add up to 1, 5 and 20 ticks, the last being the whole life of a token, so the
        // grid has to be empty afterwards.
        for (const int ticks : {1, 4, 15}) {
            PassTicks(ticks);
            hitPoints.push_back(player->Hitpoints());
        }
        EXPECT_EQ(hitPoints, c.after) << c.effect;
        EXPECT_TRUE(grid->IsEmpty()) << c.effect;
        EXPECT_FALSE(player->IsKilled()) << c.effect;
    }
}

TEST_F(TokenTest, HoldsOffDeathForAWhile) {
    PutEffect("'ImmortalityTokenDefinition'");
    // More than a token's life passes without ending it: the 20 ticks start with the blow that
    // would have killed. The player then dies when they are over.
    PassTicks(50);
    Hit(opponent, 150);
    PassTicks(19);
    EXPECT_FALSE(player->IsKilled());
    PassTicks(1);
    EXPECT_TRUE(player->IsKilled());
}

TEST_F(TokenTest, ABombTakesItsNeighboursAlong) {
    PutToken(Token(R"({"type": "WaterTokenEffectDefinition"})"), {1, 0});
    // Lies at {1, 1}. The cards to the left and above cost 10 each, which makes 80 hit points. The
    // water below has the same 20 ticks and leaves on its own.
    PutEffect("'BombTokenEffectDefinition', 'damagePerElement': 10");
    for (const GridCoordinates cell : {GridCoordinates{0, 1}, {1, 2}, {0, 0}}) Put('a', cell);
    PassTicks(20);
    EXPECT_EQ(grid->GetEntryCount(), 1) << "the diagonal one";
    EXPECT_EQ(player->Hitpoints(), 80) << "the other token was timing out by itself";

    // Now the card at {0, 0} is a direct neighbour, but a bomb that is destroyed before its time
    // does no damage.
    Destroy(PutEffect("'BombTokenEffectDefinition', 'damagePerElement': 10", {0, 1}));
    EXPECT_EQ(player->Hitpoints(), 80);
}

TEST_F(TokenTest, AnswersHeals) {
    player->SetHitpoints(50);
    PutEffect("'HealOnHealedTokenEffectDefinition', 'healAmount': 5, 'resetTimerOnHeal': true");
    PassTicks(15);
    player->Heal(10);
    // 10 from the heal and 5 from the token, whose own heal does not set it off again.
    EXPECT_EQ(player->Hitpoints(), 65);
    // 30 ticks have passed in all, but the heal after 15 gave the token its full 20 back.
    PassTicks(15);
    EXPECT_EQ(grid->GetEntryCount(), 1);

    const auto* token = PutEffect("'NegateHealEffectTokenEffectDefinition', 'damageCap': 20", {0, 0});
    // Works out the result of a heal without applying it, so it may be asked repeatedly. The heal
    // of 30 turns into damage, held to the cap of 20.
    const auto values = [&] {
        return GetService<HealCalculationService>()->CalculateHeal(player->MatchPlayerId(), 30);
    };
    EXPECT_FALSE(values().applyHeal);
    EXPECT_THAT(values().damage, ElementsAre(20));
    Destroy(token);
    EXPECT_TRUE(values().applyHeal);
    EXPECT_TRUE(values().damage.empty());
}

TEST_F(TokenTest, ACrystalRaisesTheSpellsBesideIt) {
    const auto levels = [&] {
        std::vector<int> all;
        for (const GridEntry* entry : grid->GetEntries()) {
            if (entry->Attachment()->Type() == EAttachmentTypes::Spell) all.push_back(entry->Attachment()->Level());
        }
        return all;
    };
    const auto* crystal = PutEffect("'LightCrystalTokenEffectDefinition', 'levelCap': 2, 'damageBreakChance': 100");
    for (const GridCoordinates cell : {GridCoordinates{1, 2}, {0, 1}, {3, 3}}) Put('A', cell);
    GridEntry* const far = grid->GetEntry({3, 3});
    for (int level = 1; level < 4; ++level) {
        // Setting the level tells nobody, so the signal is sent by hand with the old and the new
        // level. The far card rises to 4 in three steps. With each the crystal could raise its two
        // neighbours, but the cap stops them at 2.
        far->Attachment()->SetLevel(level + 1);
        GetSignal<GridEntryLevelChangedSignal>().Dispatch(far, level, level + 1);
    }
    EXPECT_THAT(levels(), ElementsAre(2, 2, 4));
    // With a break chance of 100, the smallest damage is enough.
    Hit(opponent, 1);
    EXPECT_FALSE(crystal->Entry());
}

TEST_F(TokenTest, MayBeRefilledOrReplaced) {
    // Shared by both tokens, as they must be duplicates to refill each other. Together they
    // outlast three lifetimes; alone, the remaining one runs out.
    const auto* twins = Token(R"({"type": "ResetTimerAdjacentDuplicateTokenDefinition", "ticks": 4})");
    PutToken(twins, {0, 0});
    PutToken(twins, {1, 0});
    PassTicks(60);
    EXPECT_EQ(grid->GetEntryCount(), 2);
    Destroy(grid->GetEntry({1, 0})->Attachment()->As<TokenEntryAttachment>());
    PassTicks(30);
    EXPECT_TRUE(grid->IsEmpty());

    const auto* refilled = PutEffect("'ResetTimerOnTokenSpawnTokenDefinition'", {0, 0});
    PassTicks(10);
    // Putting down another token is what refills the first, which had 10 ticks left.
    PutEffect("'IceTokenDefinition', 'clearEffectDelay': 3, 'clearBoardDamage': 10", {2, 2});
    EXPECT_EQ(refilled->RemainingLifeTimeTicks, 20);
    // The clearing of the opponent's grid does not concern this token. That of the player's
    // removes the ice at once, and its damage of 10 follows 3 ticks later.
    GetSignal<BlockedGridClearedSignal>().Dispatch({opponent, {}});
    EXPECT_EQ(grid->GetEntryCount(), 2);
    GetSignal<BlockedGridClearedSignal>().Dispatch({player, {}});
    EXPECT_EQ(grid->GetEntryCount(), 1);
    PassTicks(3);
    EXPECT_EQ(player->Hitpoints(), 90);

    Put('A', {0, 1});
    files.Write("followup.json", R"({"type": "TokenDefinition", "matchDefinition": "token"})");
    PutToken(Token(R"({"type": "EarthLightAuraTokenDefinition", "followupTokenDefinition": "followup"})"), {1, 1});
    Cast({{0, 1}, {1, 1}});
    Destroy(grid->GetEntry({1, 1})->Attachment()->As<TokenEntryAttachment>());
    // Counted after the token has gone, so the one more entry later on is its follow-up.
    const int before = grid->GetEntryCount();
    PassTicks(5);
    EXPECT_EQ(grid->GetEntryCount(), before + 1);
}

TEST_F(TokenTest, ChangesWhatItsOwnerEarnsAndGets) {
    MatchLevelingDefinition levels;
    // High enough that the experience earned here causes no level-up.
    levels.requiredLevelUpXp = {1000};
    BindService(std::make_shared<PlayerLevelService>(&levels));
    const auto mana = BindService(std::make_shared<MatchManaService>());
    const auto* charge = PutEffect("'ModifyChargeBarTokenEffectDefinition', 'modifier': 5", {0, 0});
    // The token adds 5 to the 10. The linked gain below stays at 10 but also goes to the opponent,
    // so the player ends with 15 + 10 = 25 experience and the opponent with 10.
    EXPECT_EQ(mana->ModifyMana(player, 10), 15);
    Destroy(charge);
    PutEffect("'LinkChargeBarTokenEffectDefinition'", {0, 0});
    EXPECT_EQ(mana->ModifyMana(player, 10), 10);
    EXPECT_EQ(player->XP(), 25);
    EXPECT_EQ(opponent->XP(), 10);

    auto& waves = GetModel<GridWaveModel>()->GetPlayerData(player);
    // Taken before the tokens come. Two of them delay the next wave by one turn and not by two,
    // and a new turn adds another delay as long as they lie there.
    const int nextWave = waves.nextSpawnTurn;
    PutEffect("'StopSpawnTokenEffectDefinition'", {1, 0});
    PutEffect("'StopSpawnTokenEffectDefinition'", {2, 0});
    EXPECT_EQ(waves.nextSpawnTurn, nextWave + 1);
    waves.ConsumeDelayTurn();
    GetSignal<TurnUpdatedSignal>().Dispatch();
    EXPECT_EQ(waves.nextSpawnTurn, nextWave + 2);

    const auto modifiers = GetModel<WaveCardCountModifierModel>();
    const auto* few = PutEffect("'WaveCardCountModifierTokenEffectDefinition', 'minimum': 2, 'maximum': 4", {3, 0});
    for (const auto& [cards, left] : {std::pair{1, 2}, {3, 3}, {5, 4}}) {
        EXPECT_EQ(modifiers->GetModifier(player, cards), left);
    }
    Destroy(few);
    // Makes the count 0. OnChangedEffectModifier applies it just when its first modifier changes
    // the count: 5 would become 3, so the result is 0, while 3 stays 3. A bound left out of the
    // clamp is open, so 9 passes the lower bound of 2.
    const StopSpawnWaveCardCountModifier none;
    const ClampEffectModifier atMost3(std::nullopt, 3), atLeast2(2, std::nullopt);
    const OnChangedEffectModifier onlyWhenReduced(atMost3, none);
    EXPECT_EQ(modifiers->GetModifier(player, 5), 5);
    EXPECT_EQ(onlyWhenReduced.Modify(player, 5), 0);
    EXPECT_EQ(onlyWhenReduced.Modify(player, 3), 3);
    EXPECT_EQ(atLeast2.Modify(player, 9), 9);
}

TEST_F(TokenTest, DestroysWhatItsSelectorFinds) {
    Put('a', {0, 1});
    Put('b', {1, 2});
    // The selector works in the directions named and goes on working after the token has come
    // down. A card put later at {1, 3}, two cells up, is destroyed as well.
    PutEffect("'EntryDestroyerTokenEffectDefinition', 'entrySelector': {'cells': ['Left', 'Above'], 'amount': 2}");
    EXPECT_FALSE(grid->GetEntry({0, 1}) || grid->GetEntry({1, 2}));
    Put('a', {1, 3});
    Put('a', {2, 1});
    EXPECT_FALSE(grid->GetEntry({1, 3})) << "it came later";
    EXPECT_TRUE(grid->GetEntry({2, 1})) << "to the right";
}

TEST_F(TokenTest, MarksTheCardsBesideIt) {
    const auto isDisabled = [&](GridCoordinates cell) {
        return grid->GetEntry(cell)->Attachment()->ModifierMap.HasModifier<DisableGridEntryModifier>();
    };
    Put('a', {0, 1});
    const auto* token = PutEffect("'DisableManaTypeTokenEffectDefinition'");
    // Comes after the token and is marked like the card that was there before it.
    Put('a', {1, 2});
    Put('a', {3, 3});
    EXPECT_TRUE(isDisabled({0, 1}) && isDisabled({1, 2}));
    EXPECT_FALSE(isDisabled({3, 3}));
    // Moves the card from above the token into an empty cell out of its reach. The mark is taken
    // off once the grids are updated, whereas destroying the token takes its marks away without
    // that signal.
    GetService<GridService>()->SwapGridEntries(player->MatchPlayerId(), EMoveSources::Effect, {1, 2}, {2, 3});
    GetSignal<UpdateGridsSignal>().Dispatch();
    EXPECT_FALSE(isDisabled({2, 3}));
    Destroy(token);
    EXPECT_FALSE(isDisabled({0, 1}));
}

}
}
