/*
 * Covers decks, shuffled piles and the rules for building decks. Cards are shared pointers
 * compared by their id, and a deck may hold empty places. A pile draws from a shuffled order of
 * its deck, while a builder changes its deck directly and asks its rule set before each card
 * unless it is forced. Small helpers turn decks into lists of ids, so that order and gaps can be
 * compared at once.
 */
#include "core/collections/card_deck.h"

#include <gmock/gmock.h>

#include "core/collections/deck_rules.h"

namespace quintara::core {
namespace {

struct FireCard : ACard {
    using ACard::ACard;
};

using Card = std::shared_ptr<ACard>;
using Deck = CardDeck<ACard>;

Deck DeckOf(std::initializer_list<int> ids) {
    Deck deck;
    for (int id : ids) deck.Add(std::make_shared<ACard>(id));
    return deck;
}

// Writes -1 for an empty place, so gaps show up in the comparison instead of being skipped.
std::vector<std::int64_t> Ids(const auto& cards) {
    std::vector<std::int64_t> ids;
    for (const auto& card : cards) ids.push_back(card ? card->Id() : -1);
    return ids;
}

TEST(CardDeck, KeepsEmptyPlacesAndCopiesOnlyCards) {
    const Deck deck(
        {std::make_shared<FireCard>(3), nullptr, std::make_shared<ACard>(1), std::make_shared<FireCard>(2)});
    EXPECT_EQ(Ids(deck), (std::vector<std::int64_t>{3, -1, 1, 2}));
    // The copy constructor drops the empty place, so positions in a copy can differ from those in
    // the original.
    EXPECT_EQ(Ids(Deck(deck)), (std::vector<std::int64_t>{3, 1, 2}));
    EXPECT_EQ(deck.GetCardCount(nullptr), 1);
    // Both ends are tested: the deck has four places, so -1 and 4 lie just outside and give null
    // instead of failing.
    EXPECT_EQ(deck.GetCard(-1), nullptr);
    EXPECT_EQ(deck.GetCard(4), nullptr);

    // Starts with an entry in it to show that GetCards replaces the content. Only cards of the
    // element type are taken, so card 1 and the empty place are left out.
    std::vector<std::shared_ptr<FireCard>> fireCards{nullptr};
    deck.GetCards(fireCards);
    EXPECT_EQ(Ids(fireCards), (std::vector<std::int64_t>{3, 2}));
}

TEST(CardDeck, TellsCardsApartByTheirEquality) {
    Deck deck = DeckOf({1, 2, 1, 3});
    // A separate object with the same id, which must count as equal to both cards 1 in the deck.
    const auto one = std::make_shared<ACard>(1);
    EXPECT_EQ(deck.GetCardCount(one), 2);
    // Two of the four cards are equal to it, which makes 0.5.
    EXPECT_FLOAT_EQ(GetCardRatio(deck, one), 0.5f);
    EXPECT_TRUE(deck.Remove(one));
    // Only the first equal card is removed, and the rest keep their order.
    EXPECT_EQ(Ids(deck), (std::vector<std::int64_t>{2, 1, 3}));
    EXPECT_FALSE(deck.Remove(std::make_shared<ACard>(4)));
    // An empty deck gives 0 instead of dividing by its count.
    EXPECT_EQ(GetCardRatio(Deck(), one), 0);
}

TEST(CardPile, DealsEachCardOnceInTheOrderOfItsSeed) {
    Deck deck = DeckOf({1, 2, 3, 4, 5, 6, 7, 8});
    CardPile<ACard> pile(deck, 5);
    const Deck equalDeck = deck;
    // The same cards and the same seed must give the same order, which is compared draw by draw
    // below.
    CardPile<ACard> same(equalDeck, 5);
    deck.Clear();  // counts from the next shuffle on
    std::vector<std::int64_t> dealt;
    while (pile.HasRemainingCards()) {
        // A negative position is treated like 0, the next card, while a position past the last
        // card gives null.
        EXPECT_EQ(pile.PeekCard(0), pile.PeekCard(-1));
        EXPECT_EQ(pile.PeekCard(pile.RemainingCards()), nullptr);
        dealt.push_back(pile.DrawCard()->Id());
        EXPECT_EQ(dealt.back(), same.DrawCard()->Id());
    }
    EXPECT_THAT(dealt, testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
    EXPECT_EQ(pile.DrawCard(), nullptr);
    // The pile still refers to the deck, which was cleared above, so the new shuffle has no cards
    // to deal.
    pile.Reset();
    EXPECT_FALSE(pile.HasRemainingCards());
}

// The flag of the constructor answers for cards that are not FireCards, including null.
// AllowsOwnCard is asked only about FireCards.
struct AtMostOneFireCard : AGenericDeckRule<FireCard, ACard> {
    using AGenericDeckRule::AGenericDeckRule;
    bool IsFullfilled(const Deck&) const override { return true; }
    bool AllowsOwnCard(const Deck& deck, const FireCard&) const override {
        std::vector<std::shared_ptr<FireCard>> cards;
        deck.GetCards(cards);
        return cards.empty();
    }
};

TEST(DeckRules, AllowCardsAndJudgeDecks) {
    const Card one = std::make_shared<ACard>(1);
    const auto fire = std::make_shared<FireCard>(9);
    Deck withFire = DeckOf({1});
    withFire.Add(fire);
    const struct {
        std::shared_ptr<IDeckRule<ACard>> rule;
        Deck deck;
        Card card;
        // The first flag is about adding the card, the second judges the deck as it stands. With a
        // maximum of 3, a deck of three cards is fulfilled and yet refuses a fourth, and a deck of
        // four fails both.
        bool isAllowed, isFullfilled;
    } cases[] = {
        {std::make_shared<RuleSet<ACard>>(), DeckOf({}), one, true, true},
        {std::make_shared<MaximalCardCountRule<ACard>>(3), DeckOf({1, 2}), one, true, true},
        {std::make_shared<MaximalCardCountRule<ACard>>(3), DeckOf({1, 2, 3}), one, false, true},
        {std::make_shared<MaximalCardCountRule<ACard>>(3), DeckOf({1, 2, 3, 4}), one, false, false},
        {std::make_shared<MinimalCardCountRule<ACard>>(2), DeckOf({1}), one, true, false},
        {std::make_shared<MinimalCardCountRule<ACard>>(2), DeckOf({1, 2}), one, true, true},
        {std::make_shared<MaximalCardTypeCountRule<ACard>>(2), DeckOf({1, 2, 2}), one, true, true},
        {std::make_shared<MaximalCardTypeCountRule<ACard>>(2), DeckOf({1, 2, 1}), one, false, true},
        {std::make_shared<MaximalCardTypeCountRule<ACard>>(2), DeckOf({2, 1, 1, 1}), one, false, false},
        {std::make_shared<AtMostOneFireCard>(true), withFire, fire, false, true},
        {std::make_shared<AtMostOneFireCard>(true), withFire, one, true, true},
        {std::make_shared<AtMostOneFireCard>(false), withFire, nullptr, false, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        EXPECT_EQ(c.rule->AllowsCard(c.deck, c.card), c.isAllowed);
        EXPECT_EQ(c.rule->IsFullfilled(c.deck), c.isFullfilled);
    }
}

TEST(DeckRules, GuideTheBuilderUnlessForced) {
    Deck deck;
    GCardDeckBuilder<ACard> builder(deck);
    // Together the two rules demand exactly one card.
    builder.ruleSet.rules = {std::make_shared<MinimalCardCountRule<ACard>>(1),
                             std::make_shared<MaximalCardCountRule<ACard>>(1)};
    EXPECT_EQ(builder.ruleSet.GetRule<MaximalCardCountRule<ACard>>(), builder.ruleSet.rules[1].get());
    EXPECT_EQ(builder.ruleSet.GetRule<AtMostOneFireCard>(), nullptr);

    const Card one = std::make_shared<ACard>(1);
    EXPECT_TRUE(builder.AddCard(one));
    EXPECT_FALSE(builder.AddCard(one));
    EXPECT_TRUE(builder.IsDeckValid());
    // Forcing skips the rules, so the deck now holds two cards and is no longer valid.
    EXPECT_TRUE(builder.AddCard(one, true));
    EXPECT_FALSE(builder.IsDeckValid());
    // The built deck is a copy: it keeps its two cards while the builder goes on changing its own.
    const Deck built = builder.BuildDeck();
    EXPECT_TRUE(builder.RemoveCard(one));
    EXPECT_TRUE(builder.IsDeckValid());
    builder.ClearDeck();
    EXPECT_FALSE(builder.IsDeckValid());
    // The builder works on the deck it was given, so clearing it empties this one too.
    EXPECT_EQ(deck.Count(), 0);
    EXPECT_EQ(built.Count(), 2);
}

}
}
