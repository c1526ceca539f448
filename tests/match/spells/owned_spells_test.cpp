/*
 * Tests what happens to spells outside a running match: points and upgrades, rewards, unlocking,
 * storage, lookups, bot decks and description texts. Most tests share a world with one hero, whose
 * spell in slot 101 they change directly before asking the spell or a service about it. The
 * definitions in the tree and the database are const to the game, so tests cast that away to give
 * them a mana type. The last test needs no hero and just turns text parameters into strings.
 */
#include <gmock/gmock.h>

#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_definitions.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_details.h"
#include "match/spells/spell_reward_service.h"
#include "player/player_world.h"
#include "player/reward_definitions.h"
#include "player/shared/match_categories.h"

namespace quintara::match {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The upgrades of common spells cost 3, 5 and 8 points.
class OwnedSpellTest : public testing::Test, public player::PlayerWorld {
protected:
    // The first number of each cost is the points it takes, in order from level 1 to 2, 2 to 3 and
    // 3 to 4. Level 4 is thus the last one that points can reach.
    OwnedSpellTest() {
        common.upgradeCosts = {{3, 100}, {5, 200}, {8, 300}};
        common.backupInventorySize = 10;
        hero->level = 5;
    }

    // Must stay above the spell, whose reference is taken out of this hero's tree during
    // construction.
    std::shared_ptr<player::Hero> hero = AddHero();
    SpellVO& spell = *hero->SpellTree().GetSpellBySlotId(101);
};

TEST_F(OwnedSpellTest, IsUpgradedWithPoints) {
    // At level 4 there is nothing left to buy, so the backup size of 10 alone decides: 9 points
    // still leave room and 10 do not. From level 1 the inventory is full at 23 points. Level 7 is
    // beyond what a hero of level 5 allows.
    const struct {
        int level, points;
        bool hasUpgrade, isFull, isAllowed;
        int theoreticalLevel;
    } cases[] = {
        {0, 99, false, true, true, 0}, {1, 2, false, false, true, 1}, {1, 3, true, false, true, 1},
        {1, 22, true, false, true, 4}, {1, 23, true, true, true, 4},  {3, 9, true, false, true, 4},
        {4, 9, false, false, true, 4}, {4, 10, false, true, true, 4}, {7, 0, false, false, false, 7},
    };
    for (const auto& c : cases) {
        spell.SetLevel(c.level);
        spell.spellPoints = c.points;
        const auto what = testing::Message() << "level " << c.level << ", " << c.points << " points";
        EXPECT_EQ(spell.HasUpgradeAvailable(), c.hasUpgrade) << what;
        EXPECT_EQ(spell.IsInventoryFull(), c.isFull) << what;
        EXPECT_EQ(spell.IsUpgradeAllowed(), c.isAllowed) << what;
        EXPECT_EQ(spell.GetTheoreticalLevel(), c.theoreticalLevel) << what;
    }
    // Level 3 with 9 points had an upgrade in the table above, where the hero was at level 5, so
    // the lower hero level alone makes the difference.
    hero->level = 1;
    spell.SetLevel(3);
    spell.spellPoints = 9;
    EXPECT_FALSE(spell.HasUpgradeAvailable()) << "it is too far ahead of its hero";
    spell.SetLevel(2);
    spell.spellPoints = 10;
    spell.paidSpellPoints = 3;
    // Going from level 2 to 3 costs 5 points: 10 - 5 leaves 5, and the paid points grow from 3 to
    // 8. The next upgrade costs 8, which makes the progress 5 / 8.
    spell.UpgradeSpell();
    EXPECT_THAT((std::vector{spell.Level(), spell.spellPoints, spell.paidSpellPoints}), ElementsAre(3, 5, 8));
    EXPECT_FLOAT_EQ(spell.GetUpgradeProgress(), 5.0f / 8);
}

TEST_F(OwnedSpellTest, OverflowsOnlyByRewardsOfItsMana) {
    const auto& water = MakeDefinition<ManaDefinition>(1);
    // This is the spell that the hero holds in slot 101, so the points set below belong to a spell
    // with this mana.
    const_cast<SpellDefinition*>(tree.spells[0].spell)->manaType = &water;
    player::SpellpointRewardDetailsDefinition details;
    details.manaFilter = {&water};
    player::RewardDefinition reward;
    reward.spellpointRewardDetails = &details;
    const SpellRewardService service;
    EXPECT_FALSE(service.IsSpellInventoryFull(reward, {hero.get()}));
    spell.spellPoints = 99;
    EXPECT_TRUE(service.IsSpellInventoryFull(reward, {hero.get()}));
    // The spell still has its 99 points, but the filter now names a mana that it does not have, so
    // it no longer counts for this reward.
    details.manaFilter = {&MakeDefinition<ManaDefinition>(2)};
    EXPECT_FALSE(service.IsSpellInventoryFull(reward, {hero.get()}));
}

TEST_F(OwnedSpellTest, IsNotNewIfAReloadHasBroughtIt) {
    const SpellRewardService service;
    SpellVO& other = *hero->SpellTree().GetSpellBySlotId(104);
    // The level is set before the signal goes out, so that the reload finds the spell either
    // missing, at level 0, or owned, at level 1.
    for (const int level : {0, 1}) {
        other.SetLevel(level);
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().Dispatch(user);
        EXPECT_EQ(service.IsNewSpell(104), level == 0);
    }
}

TEST_F(OwnedSpellTest, IsUnlockedAsThePlayerGetsOn) {
    auto& area = MakeDefinition<player::AreaDefinition>(1);
    // With an unlock level of 2 in the player's area, a released slot that asks for 2 can be
    // unlocked. An owned spell stays unlocked even if its slot asks for 9, and a slot that is
    // coming soon counts as unreleased even if it asks for 0.
    area.spellUnlockLevel = 2;
    database.firstArea = &area;
    user.areaDefinitionId.SetValue(1);
    const struct {
        ESpellSlotState status;
        int level, unlockLevel;
        ESpellUnlockStates state;
    } cases[] = {
        {ESpellSlotState::RELEASED, 1, 9, ESpellUnlockStates::Unlocked},
        {ESpellSlotState::RELEASED, 0, 2, ESpellUnlockStates::Unlockable},
        {ESpellSlotState::EVENT_POOL, 0, 3, ESpellUnlockStates::NotUnlockable},
        {ESpellSlotState::COMING_SOON, 0, 0, ESpellUnlockStates::NotReleased},
    };
    for (const auto& c : cases) {
        const SpellTreeSpell slot{1, tree.spells[0].spell, c.unlockLevel, 0, c.status};
        SpellVO owned(slot);
        // The spell is made by hand and not taken from the tree, so it has to be told whose it is.
        owned.owner = &hero->SpellTree();
        owned.SetLevel(c.level);
        EXPECT_EQ(owned.GetUnlockState(), c.state);
    }
    // A hero of level 0 is one the player does not have yet, so even his spell of level 1 is
    // locked and out of the active deck.
    hero->level = 0;
    EXPECT_TRUE(spell.IsLocked());
    EXPECT_FALSE(spell.IsInActiveDeck());
}

TEST_F(OwnedSpellTest, KeepsItsBytes) {
    spell.paidSpellPoints = 8;
    spell.spellPoints = 4;
    engine::ByteWriter writer;
    spell.Write(writer);
    // Written twice, so that one copy can be read with the right tree and the other with a wrong
    // one. A spell takes 16 bytes: its slot, both kinds of points and its level, with four bytes
    // each.
    spell.Write(writer);
    const auto bytes = writer.Take();
    EXPECT_EQ(bytes.size(), 32u);

    engine::ByteReader reader(bytes);
    const auto read = SpellVO::Read(reader, &tree);
    EXPECT_THAT((std::vector{read->SpellSlotDefinitionId(), read->paidSpellPoints, read->spellPoints, read->Level()}),
                ElementsAre(101, 8, 4, 1));
    const SpellTreeDefinition otherTree;
    // A slot that the tree does not know gives null, yet its 16 bytes are used up. Whatever
    // follows in a stream can thus still be read, which the empty remainder proves.
    EXPECT_EQ(SpellVO::Read(reader, &otherTree), nullptr);
    EXPECT_EQ(reader.Remaining(), 0u);

    SpellCardDeck deck;
    deck.Add(3, tree.spells[0].spell);
    // A deck is its count followed by the id and level of each card, in four bytes each with the
    // lowest first.
    EXPECT_THAT(engine::ToBytes(deck), ElementsAre(1, 0, 0, 0, 101, 0, 0, 0, 3, 0, 0, 0));
    auto received = engine::FromBytes<SpellCardDeck>(engine::Bytes{2, 0, 0, 0, 102, 0, 0, 0, 1, 0, 0, 0,  //
                                                                   9, 9, 0, 0, 7,   0, 0, 0});
    // Reading keeps a card whose id matches no spell, so the receiver can notice it before
    // dropping it. The known card survives.
    EXPECT_TRUE(received.HasUnknownSpells());
    received.RemoveUnknownSpells();
    EXPECT_EQ(received.Count(), 1);
    for (const std::uint8_t count : {2, 255}) {
        // The count is used as its own lowest and highest byte, which makes it huge for 2 and sets
        // the top bit for 255. Only four bytes follow, so reading has to fail cleanly with a
        // DataError.
        EXPECT_THROW(engine::FromBytes<SpellCardDeck>(engine::Bytes{count, 0, 0, count, 1, 0, 0, 0}),
                     engine::DataError);
    }
}

TEST_F(OwnedSpellTest, IsFoundInTheDatabase) {
    const auto& water = MakeDefinition<ManaDefinition>(1);
    auto& spells = database.spellDatabase.spells;
    for (const auto* each : spells) const_cast<SpellDefinition*>(each)->manaType = &water;
    auto& fiery = *const_cast<SpellDefinition*>(spells[1]);
    fiery.manaType = &MakeDefinition<ManaDefinition>(2);
    fiery.metaInformation = {EEffectMetaInformation::Attack};
    const auto service = core::GlobalContext::GetService<SpellDatabaseService>();
    const auto idsOf = [](const std::vector<const SpellDefinition*>& found) {
        std::vector<int> ids;
        for (const auto* each : found) ids.push_back(each->Id());
        return ids;
    };
    // Found spells come in the order they were asked for, and the unknown id 999 is left out
    // instead of leaving a gap.
    EXPECT_THAT(idsOf(service->GetSpells({103, 999, 101})), ElementsAre(103, 101));
    // The spells given directly come first and those of the trees after them. Duplicates stay,
    // which is why 102 appears twice.
    EXPECT_THAT(idsOf(service->GetFilteredSpellList({&fiery}, {&tree}, {})), ElementsAre(102, 101, 102, 103, 104));
    // 102 fails by its mana, as it was changed above. 103 has the right mana but does not pass the
    // second condition.
    EXPECT_THAT(idsOf(service->GetFilteredSpellList({}, {&tree}, {&water, {&common}})), ElementsAre(101, 104));
    EXPECT_THAT(idsOf(service->GetFilteredSpellList({}, {&tree}, {.meta = {EEffectMetaInformation::Attack}})),
                ElementsAre(102));
    EXPECT_EQ(tree.GetSpellIndex(*spells[2]), 2);
    EXPECT_EQ(tree.GetSpellIndex(SpellDefinition()), SpellTreeDefinition::NoIndex);
    EXPECT_EQ(tree.GetDefaultDeck().Count(), 3);
}

TEST_F(OwnedSpellTest, BotsHaveOtherDecksEachTime) {
    auto& strength = MakeDefinition<player::MatchCategoryDefinition>(1);
    strength.botPowerLevel = 3;
    player::MatchCategoryDatabase categories;
    categories.matchCategoryDefinitions = {&strength};
    database.matchCategoryDatabase = &categories;
    database.firstArea = &MakeDefinition<player::AreaDefinition>(1);
    BindService(std::make_shared<BotDefintionService>());

    BotDeckOptionsDefinition options;
    // The options apply to the first card of the bot's deck: 102 or 104 takes the place of 101,
    // and the null entry keeps it. 103 has no options and is in each of the decks.
    options.deckOptions = {{.spells = {tree.spells[1].spell, tree.spells[3].spell, nullptr}}};
    BotDefinition bot;
    bot.botCharacter = database.characterDatabase.GetCharacter(7);
    bot.deck = {tree.spells[0].spell, tree.spells[2].spell};
    bot.deckOptions = &options;
    std::set<std::set<int>> decks;
    // The choice is random, so enough decks are drawn to make it very unlikely that one of the
    // three is missed. The sets sort them, which gives ElementsAre a fixed order.
    for (int i = 0; i < 200; ++i) {
        std::set<int> ids;
        for (const auto& card : core::GlobalContext::GetService<SpellDatabaseService>()->GetBotDeck(bot, 0, 0, 0)) {
            ids.insert(card->SpellDefinition()->Id());
            // The cards take their level from the botPowerLevel of the match category.
            EXPECT_EQ(card->Level(), 3);
        }
        decks.insert(ids);
    }
    EXPECT_THAT(decks, ElementsAre(std::set{101, 103}, std::set{102, 103}, std::set{103, 104}));
}

TEST(SpellTexts, TellTheNumbersOfALevel) {
    using Types = SpellTextParameter::ETypes;
    const StoringWorld world;
    // A LevelScaledNumber grows like spell power, from 10 to 14 at level 3. A LeveledNumber of 3
    // is 6 at level 4, and level 0 does not lower it. Spaces and a plus sign around a number are
    // accepted, but trailing letters turn the text into NaN.
    const struct {
        SpellTextParameter parameter;
        int level;
        std::string text;
    } cases[] = {
        {{Types::Text, "12"}, 3, "12"},
        {{Types::LevelScaledNumber, "10"}, 3, "14"},
        {{Types::LeveledNumber, "3"}, 4, "6"},
        {{Types::LeveledNumber, "3"}, 0, "3"},
        {{Types::LeveledMultipliedNumber, "5", 3}, 1, "15"},
        {{Types::LeveledNumber, " +3 "}, 1, "3"},
        {{Types::LeveledNumber, "3x"}, 1, "NaN"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.parameter.Localize(c.level, false), c.text);
}

}
}
