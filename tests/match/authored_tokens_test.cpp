/*
 * Checks that tokens do what the numbers on their pages say. For each row, TokenMatch::Begin
 * starts a fresh match with the token at {1, 0}; `happens` then plays a short scene and returns
 * one measured value, while `told` calculates the same value from the numbers in the token's text.
 * The last loop demands a row for tokens whose text has a number.
 */
#include <gmock/gmock.h>

#include "match/authored_match.h"
#include "match/effects/heal.h"
#include "match/spells/player_modifiers.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using Numbers = std::vector<int>;

int PowerOf(const SpellChain& chain) { return GetService<SpellCalculationService>()->GetSpellPower(chain).power; }

// Matches with a token on the grid of the player.
struct TokenMatch : AuthoredMatch {
    TokenMatch() {
        // Counts damage that tokens deal to either player. Hurt deals damage as a spell, so it
        // stays out.
        GetSignal<PlayerReceivedDamageSignal>().AddListener([this](const DamageResult& result) {
            if (result.source.type == EDamageSourceTypes::Token) damage += result.appliedDamage;
        });
    }

    void Begin(const char* token) {
        AuthoredMatch::Begin(Load<player::CharacterDefinition>("heroes/bram/hero"));
        name = token;
        // Cleared before the token is placed, so damage counts from the token's first moment.
        damage = 0;
        PutToken(me, name, {1, 0});
    }

    // Returns the damage since Begin, not just that of these ticks.
    int DamageIn(int ticks) {
        PassTicks(ticks);
        return damage;
    }
    // How much power the token adds to a chain that contains it instead of a mana card.
    int ExtraPower(const char* spell, int length = 3) {
        // Removes the token that Begin placed, because the chain needs its cell.
        GetSignal<ClearGridSignal>().Dispatch(me, {EDestructionSources::Clear, me});
        SpellChain& chain = Chain(Load<SpellDefinition>(spell), length);
        const int without = PowerOf(chain);
        // The mana card has to leave the cell before the token takes it, and its entry in the
        // chain is replaced along with it. The result is thus the gain over a mana card, not the
        // token's whole power. The chain needs at least 2 cards.
        GetSignal<DestroyGridEntrySignal>().Dispatch(chain.entries[1], {EDestructionSources::Effect, me});
        chain.entries[1] = PutToken(me, name, {1, 0});
        return PowerOf(chain) - without;
    }

    const char* name = nullptr;
    int damage = 0;  // damage that tokens have dealt
};

const struct {
    const char* token;
    // Gets the numbers in reading order. For burning, a told 5 and 4 give an expected damage of
    // 20.
    int (*told)(const Numbers& page);
    int (*happens)(TokenMatch& match);
} tokenCases[] = {
    {"burning", [](const Numbers& n) { return n[0] * n[1]; }, [](auto& m) { return m.DamageIn(110); }},
    {"keg", [](const Numbers& n) { return n[0] * 2; },
     [](auto& m) {
         // The two cards lie on either side of the keg at {1, 0}, and `told` expects the number
         // once for each.
         m.PutToken(m.me, "ice", {0, 0});
         m.PutToken(m.me, "ice", {2, 0});
         return m.DamageIn(110);
     }},
    {"wasps", [](const Numbers& n) { return n[0]; },
     [](auto& m) {
         m.Hurt(10);
         return m.DamageIn(20);
     }},
    {"whetstone", [](const Numbers& n) { return n[0] + 3 * n[1]; },
     [](auto& m) { return m.ExtraPower("heroes/bram/spells/anvil_drop"); }},
    {"lens", [](const Numbers& n) { return n[0]; },
     [](auto& m) { return m.ExtraPower("heroes/maren/spells/tide_wall", 6); }},
    {"seed", [](const Numbers& n) { return n[0] - 1; },
     [](auto& m) {
         // The result is counted in cards: the extra power divided by the power of one. If the
         // text tells 3, the token is worth 3 cards but replaces 1, so 2 is expected.
         const auto& spell = AuthoredMatch::Load<SpellDefinition>("heroes/odalys/spells/regrowth");
         return m.ExtraPower("heroes/odalys/spells/regrowth") / spell.GetCalculatedPower(m.level);
     }},
    {"runestone", [](const Numbers& n) { return 3 * n[0]; },
     [](auto& m) { return m.ExtraPower("heroes/bram/spells/anvil_drop"); }},
    {"leaky_purse", [](const Numbers& n) { return 4 - n[0]; },
     [](auto& m) {
         // The signal is sent without a cast. The chain has 4 cards, so the expected experience is
         // 4 less the told number.
         SpellChain chain(m.me);
         chain.entries = {m.PutSpell(m.me, "heroes/bram/spells/kindle"), m.PutMana(m.me, "fire"),
                          m.PutMana(m.me, "fire"), m.PutMana(m.me, "fire")};
         GetSignal<SpellCreatedSignal>().Dispatch(chain);
         return m.me->XP();
     }},
    {"ice", [](const Numbers& n) { return n[0]; },
     [](auto& m) {
         GetSignal<BlockedGridClearedSignal>().Dispatch({m.me, {}});
         return m.DamageIn(10);
     }},
    {"nettle", [](const Numbers& n) { return n[0]; }, [](auto& m) { return m.DamageIn(110); }},
    {"trap", [](const Numbers& n) { return n[0]; }, [](auto& m) { return m.DamageIn(20); }},
    {"phoenix", [](const Numbers& n) { return n[0]; },
     [](auto& m) {
         // Takes exactly the 1000 hit points that the player has, so what he has a tick later is
         // the number on the page.
         m.Hurt(1000);
         m.PassTicks(1);
         return m.me->Hitpoints();
     }},
    {"honey", [](const Numbers& n) { return 1010 + n[0]; },
     [](auto& m) {
         // The 1010 in `told` are the 1000 hit points at the start and this heal of 10.
         m.me->Heal(10);
         return m.me->Hitpoints();
     }},
    {"scalded", [](const Numbers& n) { return n[0]; },
     [](auto& m) {
         return GetService<HealCalculationService>()->CalculateHeal(m.me->MatchPlayerId(), 1000).TotalDamage();
     }},
    {"spirit", [](const Numbers& n) { return 3 * 2 * n[0]; },  // each of the two likes the other
     [](auto& m) {
         SpellChain chain(m.me);
         chain.entries = {m.PutSpell(m.me, "heroes/bram/spells/anvil_drop"), m.PutMana(m.me, "earth"),
                          m.PutMana(m.me, "earth")};
         // The spirit from Begin already lies at {1, 0}, so its power without a neighbour is part
         // of this value. With the second one at {1, 1}, both add the told number to each of 3
         // cards: a told 5 gives 30.
         const int without = PowerOf(chain);
         m.PutToken(m.me, "spirit", {1, 1});
         return PowerOf(chain) - without;
     }},
    {"fire_wheel", [](const Numbers&) { return 1; },  // of three cards, the one beside it
     [](auto& m) {
         m.PutMana(m.me, "earth", {1, 1});
         m.PutMana(m.me, "earth", {1, 2});
         m.PutMana(m.me, "earth", {0, 0});
         m.PassTicks(20);
         // The token and the three cards make 4 entries, and the expected 1 means that 2 of them
         // are left.
         return GetModel<GridModel>()->GetGrid(m.me)->GetEntryCount() - 1;
     }},
    {"paper_boat", [](const Numbers& n) { return n[0]; },
     [](auto& m) { return GetModel<WaveCardCountModifierModel>()->GetModifier(m.me, 4); }},
};

TEST(AuthoredTokens, DoWhatTheirPageSays) {
    TokenMatch match;
    std::set<std::string> seen;
    for (const auto& c : tokenCases) {
        SCOPED_TRACE(c.token);
        // Written like the path of a token's definition, with which the loop below compares it.
        seen.insert(std::string("match/tokens/") + c.token);
        match.Begin(c.token);
        const std::string page = match.Token(c.token).description.details->LocalizeMessage(match.level);
        EXPECT_EQ(c.happens(match), c.told(NumbersIn(page))) << page;
    }
    for (const TokenDefinition* token : match.database.spellDatabase.tokens) {
        // The level does not matter here, since the loop only asks whether the text has numbers. A
        // token without them needs no row.
        const std::string page = token->description.details->LocalizeMessage(1);
        EXPECT_TRUE(NumbersIn(page).empty() || seen.contains(token->Path())) << page;
    }
}

}
}
