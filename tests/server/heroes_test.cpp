/*
 * Sends the requests that change a hero (upgrades, conversions, unlocks, purchases and choices)
 * and compares the answers with the shared rules or with the game's own hero code. A test first
 * brings the account into a known state with Cheat or Edit, then sends requests through the client
 * and reads the account back. Requests that must fail usually go first, on a state that the
 * accepted request at the end can still use. That request shows that the state was good enough, so
 * the refusals had another cause.
 */
#include "backend/shared/rules.h"
#include "match/spells/owned_spell.h"
#include "player/hero.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

struct ServerHeroes : PlayerFixture {
    // Reads the user anew on each call, so the result follows earlier requests and edits. It is
    // the first hero in the list, which need not be the active one.
    backend::BackendHero Hero() { return client.User().heroList.at(0); }
    std::vector<int> Deck() { return Hero().spellTree.spellDecks.at(0).spellSlotDefinitionIds; }

    // One that is outside the default deck, and fits the first slot of a deck.
    int SpareSpell() const {
        // Works on the static definitions, not on what the player owns. A negative
        // defaultSlotIndex marks a spell outside the default deck. The spell tree must contain a
        // match, as the search result is dereferenced at once.
        const auto& spells = StartHero().spellTree->spells;
        const auto* category = backend::rules::DeckCategories(*StartHero().spellTree).at(0);
        return std::ranges::find_if(
                   spells,
                   [&](const auto& slot) { return slot.defaultSlotIndex < 0 && slot.spell->category == category; })
            ->id;
    }
    const player::AreaDefinition& LastArea() const {
        // The last area is the one without a nextArea.
        const player::AreaDefinition* area = database->firstArea;
        while (area->nextArea) area = area->nextArea;
        return *area;
    }
};

TEST_F(ServerHeroes, TheGamesPredictionOfAnUpgradeEqualsTheAnswer) {
    Cheat("getSoftCurrency");
    Cheat("getSpellPoints", StartHero().Id());
    // The second round starts from the levels that the first one reached, so costs beyond the
    // first level are compared too.
    for (int round = 0; round < 2; ++round) {
        for (const int slotId : Deck()) {
            // A copy from before the request. The references below point into it, so writing to
            // them turns the copy into the prediction.
            backend::BackendUser expected = client.User();
            backend::BackendHero& record = expected.heroList.at(0);
            backend::BackendSpell& spellRecord = *FindSpell(record, slotId);
            // The lambda ignores the account it is given. It computes on a separate player::Hero
            // and writes only to the copy.
            Edit([&](Call&, Account&) {
                player::Hero hero(record.id, &StartHero());
                hero.level = record.level;
                hero.xp = record.xp;
                const auto spell = hero.SpellTree().GetSpellBySlotId(slotId);
                spell->SetLevel(spellRecord.level);
                spell->spellPoints = spellRecord.spellPoints;
                spell->paidSpellPoints = spellRecord.spentSpellPoints;
                // Both uses of the cost come before UpgradeSpell, while the spell still has the
                // level that is being left.
                expected.softCurrency -= spell->GetUpgradeCost()->softCurrency;
                hero.AddXp(spell->GetUpgradeCost()->xpForHero);
                spell->UpgradeSpell();
                // The order is slot id, spent points, remaining points, level.
                spellRecord = {slotId, spell->paidSpellPoints, spell->spellPoints, spell->Level()};
                record.level = hero.level;
                record.xp = hero.xp;
            });
            const auto answer = *client.Send(routes.upgradeSpell, {record.id, slotId});
            // Comparing the JSON of the whole list also catches an unexpected change to another
            // spell or hero.
            EXPECT_EQ(engine::ToJson(answer.heroList), engine::ToJson(expected.heroList));
            EXPECT_EQ(answer.softCurrency, expected.softCurrency);
            // The prediction does not touch the counters, so expected still holds the old value
            // and the upgrade adds one.
            EXPECT_EQ(Counter(answer, "SpellUpgraded"), Counter(expected, "SpellUpgraded") + 1);
        }
    }
    // Makes sure that the rounds gave enough experience for a new hero level, otherwise the
    // comparison would never have covered one.
    EXPECT_GT(Hero().level, 1);
}

TEST_F(ServerHeroes, AnUpgradeNeedsTheSpellItsPointsGoldAndTheHerosLevel) {
    const std::string heroId = Hero().id;
    const int slotId = Deck().at(0);
    const int lastLevel = StartHero().spellTree->GetSpellSlot(slotId)->spell->category->GetMaxSpellLevel();
    // Each refused row lacks one thing: points, gold, hero level, or a further spell level to
    // reach. At hero level 1 a spell may go from level 2 to 3, but not from 3 to 4.
    const struct {
        int spellLevel, heroLevel, points, gold;
        bool isRefused;
    } cases[] = {
        {1, 1, 0, 99999, true},    {1, 1, 999, 0, true},
        {3, 1, 999, 99999, true},  {lastLevel, lastLevel, 999, 99999, true},
        {2, 1, 999, 99999, false},
    };
    // The last row is not sent here. It only leaves the account in a state where the upgrade is
    // possible, which the requests after the loop rely on.
    for (const auto& c : cases) {
        Edit([&](Call&, Account& account) {
            *FindSpell(ActiveHero(account), slotId) = {slotId, 0, c.points, c.spellLevel};
            ActiveHero(account).level = c.heroLevel;
            account.wallet.softCurrency = c.gold;
        });
        if (c.isRefused) ExpectRefused(routes.upgradeSpell, {{heroId, slotId}});
    }
    // Points, gold and levels suffice now, so only the ids can be the cause of a refusal.
    ExpectRefused(routes.upgradeSpell, {{"", slotId}, {heroId, -1}, {heroId, SpareSpell()}});
    client.Send(routes.upgradeSpell, {heroId, slotId}).Check();
}

TEST_F(ServerHeroes, TheNewPointsOfABookBecomeTheTokensThatTheGamePredictsAndOnlyOnce) {
    const auto isBook = [](const player::RewardDefinition* reward) {
        // The details are null for rewards without spell points, so they are tested before
        // conversionAllowed is read.
        const auto* const details = reward->spellpointRewardDetails;
        return details && details->conversionAllowed;
    };
    const player::RewardDefinition* const book = *std::ranges::find_if(database->rewardDefinitions, isBook);
    backend::BackendRewardResult paid;
    engine::FromJson(paid, client.Send(routes.cheat, {"getReward", {std::to_string(book->Id())}})->json);
    // Filled in step: offered is what the request sends, points is the same list in the form that
    // the shared rule takes.
    std::vector<backend::BackendSpellConversionData> offered;
    std::vector<backend::rules::ConvertedPoints> points;
    for (const auto& item : paid.spellSlotRewardsList) {
        if (!item.convertible) continue;
        offered.push_back({Hero().id, item.spellSlotDefinitionId, item.spellPoints});
        points.push_back(
            {StartHero().spellTree->GetSpellSlot(item.spellSlotDefinitionId)->spell->category, item.spellPoints});
    }
    // Must stop the test here, as offered[0] is read below.
    ASSERT_FALSE(offered.empty());
    // Gives the hero points beyond those of the book, so that most + 1 fails because of the offer
    // and not for want of points.
    Cheat("getSpellPoints", StartHero().Id());

    const auto [heroId, slotId, most] = offered[0];
    // Among the refused are amounts of zero or above the offer, a spell that the player does not
    // own, and the same slot listed twice.
    ExpectRefused(routes.convertSpellPoints, {{},
                                              {{{heroId, slotId, 0}}},
                                              {{{heroId, slotId, most + 1}}},
                                              {{{"", slotId, 1}}},
                                              {{{heroId, SpareSpell(), 1}}},
                                              {{{heroId, slotId, 1}, {heroId, slotId, 1}}}});
    const int before = client.User().unlockTokens;
    const auto answer = *client.Send(routes.convertSpellPoints, {offered});
    // The answer holds the tokens gained, not the new balance. The balance is checked at the next
    // login.
    EXPECT_EQ(answer.unlockTokens, backend::rules::ConversionTokens(points));
    EXPECT_EQ(client.Login().unlockTokens, before + answer.unlockTokens);
    ExpectRefused(routes.convertSpellPoints, {{offered}});
}

TEST_F(ServerHeroes, ChoicesAreRefusedUnlessThePlayerOwnsAllOfThem) {
    // A new account lists only one hero. The runes add an entry for the second, which at(1) needs,
    // but setHero still refuses that hero below.
    Cheat("getRunes", OtherHero().Id(), 1);
    const std::string heroId = Hero().id, lockedId = client.User().heroList.at(1).id;
    const int emote = Hero().deckEmoteIds.at(0), lockedEmote = StartHero().emotes.back()->Id();
    const auto deckWith = [&](int first) {
        auto deck = Deck();
        deck.at(0) = first;
        return deck;
    };
    // Holds the same owned spells, but in places meant for other categories.
    auto reversed = Deck();
    std::ranges::reverse(reversed);

    ExpectRefused(routes.setHero, {{""}, {lockedId}});
    ExpectRefused(routes.setSkin, {{heroId, StartHero().skins.at(0)->Id()},
                                   {heroId, StartHero().bossSkin->Id()},
                                   {heroId, OtherHero().defaultSkin->Id()},
                                   {lockedId, OtherHero().defaultSkin->Id()}});
    // This route takes the id of the hero's definition, while the skin and deck routes take the id
    // of the player's record.
    ExpectRefused(routes.setEmote, {{StartHero().Id(), emote, -1},
                                    {StartHero().Id(), emote, 5},
                                    {StartHero().Id(), lockedEmote, 0},
                                    {OtherHero().Id(), emote, 0}});
    // Decks have the indices 0 to 2. Index 1 is refused although its spells are fine, because the
    // further decks are not open yet; the test below opens them with a cheat.
    ExpectRefused(routes.setSelectedSpells, {{heroId, -1, Deck()},
                                             {heroId, 3, Deck()},
                                             {heroId, 1, Deck()},
                                             {heroId, 0, {}},
                                             {heroId, 0, reversed},
                                             {heroId, 0, deckWith(SpareSpell())},
                                             {heroId, 0, deckWith(Deck().at(1))},
                                             {heroId, 0, deckWith(-1)}});
}

TEST_F(ServerHeroes, ChoicesAreThereAtTheNextLogin) {
    for (const char* cheat : {"unlockHeroes", "unlockSpells", "unlockAllSkins", "unlockEndgame"}) Cheat(cheat);
    const auto before = Hero();
    auto deck = Deck();
    deck.at(0) = SpareSpell();
    client.Send(routes.setSelectedSpells, {before.id, 2, deck}).Check();
    client.Send(routes.setSkin, {before.id, StartHero().skins.at(0)->Id()}).Check();
    client.Send(routes.setEmote, {StartHero().Id(), before.deckEmoteIds[0], 1}).Check();
    client.Send(routes.setHero, {client.User().heroList.at(1).id}).Check();

    const auto heroes = client.Login().heroList;
    EXPECT_EQ(heroes[0].spellTree.spellDecks[2].spellSlotDefinitionIds, deck);
    EXPECT_EQ(heroes[0].skinDefinitionId, StartHero().skins[0]->Id());
    // Putting an emote in a place that is taken swaps the two: [a, b] becomes [b, a].
    EXPECT_EQ(heroes[0].deckEmoteIds[0], before.deckEmoteIds[1]);
    EXPECT_EQ(heroes[0].deckEmoteIds[1], before.deckEmoteIds[0]);
    EXPECT_FALSE(heroes[0].active);
    EXPECT_TRUE(heroes[1].active);
}

// Bram's spells 101 to 103, 109, 110 and 112 are novices, 104, 105, 111 and 113 adepts.
TEST_F(ServerHeroes, ADeckThatNoLongerFitsKeepsItsOtherSpellsAndCanBeChangedAgain) {
    for (const char* cheat : {"unlockSpells", "unlockEndgame"}) Cheat(cheat);
    // Kept spells stay in their stored order within their category, and gaps are filled. In the
    // second row -7 is dropped, 112, 109 and 101 move up and 110 fills the fourth novice place. In
    // the third, 111 is an adept in a novice place: it moves to the adepts ahead of 113, and 104
    // no longer fits. In the fourth, the second 112 counts as a gap.
    const struct {
        std::vector<int> stored, adapted;
    } cases[] = {
        {{112, 109, 101, 110, 113, 104, 114, 106, 119}, {112, 109, 101, 110, 113, 104, 114, 106, 119}},
        {{112, -7, 109, 101, 113, 104, 114, 106, 119}, {112, 109, 101, 110, 113, 104, 114, 106, 119}},
        {{112, 111, 109, 101, 113, 104, 114, 106, 119}, {112, 109, 101, 110, 111, 113, 114, 106, 119}},
        {{112, 112, 109, 101, 113, 104, 114, 106, 119}, {112, 109, 101, 110, 113, 104, 114, 106, 119}},
        {{112, 102, 109, 103, 113, 104, 114, 106, 120},
         {112, 102, 109, 103, 113, 104, 114, 106, 108}},  // 120 is locked
    };
    for (const auto& c : cases) {
        Edit([&](Call&, Account& account) {
            auto& tree = ActiveHero(account).spellTree;
            for (auto& deck : tree.spellDecks) deck.spellSlotDefinitionIds = c.stored;
            // The cheat has unlocked 120 as well, so it is taken away again to make the last row's
            // deck invalid.
            std::erase_if(tree.spellSlots, [](const auto& spell) { return spell.spellSlotDefinitionId == 120; });
        });
        for (int index = 0; index < 3; ++index) {
            EXPECT_EQ(Hero().spellTree.spellDecks.at(index).spellSlotDefinitionIds, c.adapted);
            // A deck that the server hands out must also pass its own check when it is sent back,
            // for each of the three decks.
            client.Send(routes.setSelectedSpells, {Hero().id, index, c.adapted}).Check();
        }
    }
}

TEST_F(ServerHeroes, TokensUnlockASpellOnceForARisingPrice) {
    const std::string heroId = Hero().id;
    const int slotId = SpareSpell();
    const auto& category = *StartHero().spellTree->GetSpellSlot(slotId)->spell->category;
    // The 0 is the number of earlier unlocks, which the hero's spellUnlockCounter keeps.
    const int price = backend::rules::UnlockCost(category, 0);
    Edit([&](Call&, Account& account) {
        // Puts the player in the last area, so that progress does not stand in the way and the
        // tokens decide.
        account.progress.areaId = LastArea().Id();
        account.progress.stageId = LastArea().stages.front()->Id();
        account.wallet.unlockTokens = price - 1;
    });
    ExpectRefused(routes.unlockSpellWithTokens,
                  {{heroId, slotId}, {heroId, Deck().at(0)}, {heroId, -7}, {"x", slotId}});
    // One token more than the price, so that exactly 1 must be left.
    Edit([&](Call&, Account& account) { account.wallet.unlockTokens = price + 1; });
    const auto result = *client.Send(routes.unlockSpellWithTokens, {heroId, slotId});
    EXPECT_EQ(result.user->unlockTokens, 1);
    EXPECT_EQ(Hero().spellUnlockCounter, 1);
    EXPECT_TRUE(std::ranges::count(Hero().spellTree.spellSlots, slotId, &backend::BackendSpell::spellSlotDefinitionId));
    ExpectRefused(routes.unlockSpellWithTokens, {{heroId, slotId}});
}

TEST_F(ServerHeroes, SkinFragmentsAreSoldUntilTheSkinIsWhole) {
    const auto& skins = StartHero().skins;
    const auto skin = std::ranges::find_if(skins, &player::SkinDefinition::isPurchaseable);
    ASSERT_NE(skin, skins.end());
    const int needed = (*skin)->requiredFragments, price = (*skin)->pricePerFragment;
    // Pays for all fragments but one, which the cheat provides, plus 1 credit. With 10 fragments
    // at 5 credits that is 46: buying 1 and then 8 costs 45 and leaves 1.
    Edit([&](Call&, Account& account) { account.wallet.credits = (needed - 1) * price + 1; });
    const auto buy = [&](int amount) {
        return backend::BackendBuySkinFragmentRequest{Hero().id, (*skin)->Id(), amount};
    };
    // Refused despite enough credits, as the player has no fragment of this skin yet.
    ExpectRefused(routes.buySkinFragment, {buy(1)});
    Cheat("getSkinFragmentForActiveHero", Hero().heroDefinitionId, (*skin)->Id());
    // One fragment is there already, so needed would be one too many.
    ExpectRefused(routes.buySkinFragment, {buy(0), buy(-1), buy(needed), {Hero().id, -3, 1}});
    client.Send(routes.buySkinFragment, buy(1)).Check();
    // 1 from the cheat, 1 bought and needed - 2 make the skin whole, which adds it to skinIds.
    const auto result = *client.Send(routes.buySkinFragment, buy(needed - 2));
    EXPECT_EQ(result.user->credits, 1);
    EXPECT_TRUE(std::ranges::count(Hero().skinIds, (*skin)->Id()));
    ExpectRefused(routes.buySkinFragment, {buy(1)});
}

}
}
