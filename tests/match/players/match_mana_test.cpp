/*
 * Sends chains of cards through the mana system and counts what comes out: experience, mana drops
 * and signals about missing mana. Each case builds its own match, adds a charge modifier and
 * reports its chain either as a cleared blocked grid or as a created spell. The listeners count
 * into locals of the case and have to be in place before that dispatch.
 */
#include "match/players/match_mana.h"

#include <gtest/gtest.h>

#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_signals.h"
#include "match/players/mana_definition.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_cast.h"
#include "match/test_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

TEST(MatchMana, CardsThatAreUsedUpGiveExperience) {
    auto levels = std::make_shared<MatchLevelingDefinition>();
    // The threshold of 100 lies far above what a case can earn, so no level-up uses up experience
    // and XP() shows the plain sum.
    levels->requiredLevelUpXp = {100};
    // Five cards led by a spell with a modifier of -2 give 5 - 2 = 3 experience and four drops,
    // since the spell card drops nothing. With -9 the sum stops at 0 and the missing mana is
    // signalled once. A chain without a leading spell gives nothing, but a cleared blocked grid
    // needs no spell: 6 - 1 = 5 experience and six drops.
    const struct {
        bool isBlockedGrid, isLedBySpell;
        int cards, modifier;
        int xp, drops, withoutMana;
    } cases[] = {
        {false, true, 5, 0, 5, 4, 0},  {false, true, 5, -2, 3, 4, 0}, {false, true, 5, -9, 0, 0, 1},
        {false, false, 5, 0, 0, 0, 0}, {true, false, 6, -1, 5, 6, 0},
    };
    for (const auto& c : cases) {
        TestMatch match([&](core::ContextBinder& binder) {
            binder.BindModel(std::make_shared<ChargeBarModifierModel>());
            BindPlayerLevels(binder, *levels);
            BindManaSystem(binder);
        });
        match.Setup();
        QuintaraPlayer* player = match.players[0];
        const ChargeBarModifier modifier(c.modifier);
        GetModel<ChargeBarModifierModel>()->AddModifier(player, &modifier);
        int drops = 0, withoutMana = 0;
        GetSignal<DropManaSignal>().AddListener([&](const ManaDropData&) { ++drops; });
        GetSignal<NoManaForSpellCastSignal>().AddListener([&](QuintaraPlayer*) { ++withoutMana; });

        const SpellLengthSpellChargeCalculationDefinition onePerCard;
        auto& mana = MakeDefinition<ManaDefinition>(1);
        auto& spell = MakeDefinition<SpellDefinition>(2);
        spell.manaType = &mana;
        spell.spellChargeCalculation = &onePerCard;
        SpellChain chain(player);
        for (int i = 0; i < c.cards; ++i) {
            AGridEntryAttachment* card = nullptr;
            if (i == 0 && c.isLedBySpell)
                card = MakeInMatch<SpellEntryAttachment>(&spell, 1, false);
            else
                card = MakeInMatch<ManaEntryAttachment>(&mana, 1, false);
            chain.entries.push_back(MakeInMatch<GridEntry>(i, nullptr, card, ESpawnSources::Wave, 0));
        }
        if (c.isBlockedGrid)
            GetSignal<BlockedGridClearedSignal>().Dispatch({player, chain.entries});
        else
            GetSignal<SpellCreatedSignal>().Dispatch(chain);
        EXPECT_EQ(player->XP(), c.xp);
        EXPECT_EQ(drops, c.drops);
        EXPECT_EQ(withoutMana, c.withoutMana);
    }
}

}
}
