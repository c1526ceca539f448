/*
 * Decides which cards may enter a CardDeck and whether the deck as a whole is acceptable. A rule
 * answers these two questions separately: AllowsCard looks at the deck before the card goes in,
 * IsFullfilled at the deck as it stands. RuleSet joins rules and is itself a rule, so sets can
 * nest. GCardDeckBuilder asks its set before adding a card and stores a fresh verdict after each
 * change it makes.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "core/collections/card_deck.h"

namespace quintara::core {

template<class TCard> class IDeckRule {
public:
    virtual ~IDeckRule() = default;
    virtual bool IsFullfilled(const CardDeck<TCard>& deck) const = 0;
    virtual bool AllowsCard(const CardDeck<TCard>& deck,
                            const std::shared_ptr<TCard>& card) const = 0;  // whether one more copy is allowed
};

template<class TCard> class MaximalCardCountRule : public IDeckRule<TCard> {
public:
    explicit MaximalCardCountRule(int maximalCardCount) : maximalCardCount(maximalCardCount) {}

    int MaximalCardCount() const { return maximalCardCount; }
    bool IsFullfilled(const CardDeck<TCard>& deck) const override { return deck.Count() <= maximalCardCount; }
    bool AllowsCard(const CardDeck<TCard>& deck, const std::shared_ptr<TCard>&) const override {
        // Strictly less, as the new card isn't counted yet: with a maximum of 30, a deck of 29
        // takes one more, while a deck of 30 takes none but is still fulfilled.
        return deck.Count() < maximalCardCount;
    }

private:
    int maximalCardCount;
};

template<class TCard> class MinimalCardCountRule : public IDeckRule<TCard> {
public:
    explicit MinimalCardCountRule(int minimalCardCount) : minimalCardCount(minimalCardCount) {}

    int MinimalCardCount() const { return minimalCardCount; }
    bool IsFullfilled(const CardDeck<TCard>& deck) const override { return deck.Count() >= minimalCardCount; }
    // One more card can't break a minimum, and a deck must be allowed to grow from empty.
    bool AllowsCard(const CardDeck<TCard>&, const std::shared_ptr<TCard>&) const override { return true; }

private:
    int minimalCardCount;
};

// Limits the copies of each card.
template<class TCard> class MaximalCardTypeCountRule : public IDeckRule<TCard> {
public:
    explicit MaximalCardTypeCountRule(int maximalCardCount) : maximalCardCount(maximalCardCount) {}

    int MaximalCardCount() const { return maximalCardCount; }
    bool IsFullfilled(const CardDeck<TCard>& deck) const override {
        // Each card triggers a count over the whole deck, so the time grows with the square of its
        // size. An empty deck passes.
        return std::ranges::all_of(deck, [&](const auto& card) { return deck.GetCardCount(card) <= maximalCardCount; });
    }
    bool AllowsCard(const CardDeck<TCard>& deck, const std::shared_ptr<TCard>& card) const override {
        return deck.GetCardCount(card) < maximalCardCount;
    }

private:
    int maximalCardCount;
};

// A rule for cards of class T. Cards of other classes are all allowed, or all refused.
template<class T, class TCard> class AGenericDeckRule : public IDeckRule<TCard> {
public:
    explicit AGenericDeckRule(bool allowsCardIfOtherType) : allowsCardIfOtherType(allowsCardIfOtherType) {}

    bool AllowsCard(const CardDeck<TCard>& deck, const std::shared_ptr<TCard>& card) const final {
        // An empty pointer also casts to null and is treated like a card of another class.
        const auto* own = dynamic_cast<const T*>(card.get());
        return own ? AllowsOwnCard(deck, *own) : allowsCardIfOtherType;
    }

protected:
    // Subclasses put their check here and must still implement IsFullfilled themselves.
    virtual bool AllowsOwnCard(const CardDeck<TCard>& deck, const T& card) const = 0;

private:
    bool allowsCardIfOtherType;
};

// Allows what all of its rules allow.
template<class TCard> class RuleSet : public IDeckRule<TCard> {
public:
    std::vector<std::shared_ptr<const IDeckRule<TCard>>> rules;

    // The set keeps ownership, so the pointer is good only while the rule stays in the list.
    template<class T> const T* GetRule() const {  // the first of a class
        for (const auto& rule : rules) {
            if (const auto* found = dynamic_cast<const T*>(rule.get())) return found;
        }
        return nullptr;
    }
    bool IsFullfilled(const CardDeck<TCard>& deck) const override {
        // A set without rules accepts every deck, and likewise every card.
        return std::ranges::all_of(rules, [&](const auto& rule) { return rule->IsFullfilled(deck); });
    }
    bool AllowsCard(const CardDeck<TCard>& deck, const std::shared_ptr<TCard>& card) const override {
        return std::ranges::all_of(rules, [&](const auto& rule) { return rule->AllowsCard(deck, card); });
    }
};

// Changes a deck as far as the rules allow. A new rule counts for the next card, and for `IsDeckValid` after the next
// change.
template<class TCard> class GCardDeckBuilder {
public:
    using Card = std::shared_ptr<TCard>;

    // The set is still empty here, so the first verdict is true for whatever deck is given.
    explicit GCardDeckBuilder(CardDeck<TCard>& deck) { SetDeck(deck); }

    RuleSet<TCard> ruleSet;

    void SetDeck(CardDeck<TCard>& newDeck) {
        // Only the address is kept, so the deck must outlive its use by the builder.
        deck = &newDeck;
        ValidateDeck();
    }
    const CardDeck<TCard>& Deck() const { return *deck; }
    bool IsDeckValid() const { return isDeckValid; }

    // Forcing skips the question to the rules but not the validation, so a forced card can turn
    // IsDeckValid false.
    bool AddCard(Card card, bool forceAdd = false) {
        if (!forceAdd && !ruleSet.AllowsCard(*deck, card)) return false;
        deck->Add(std::move(card));
        ValidateDeck();
        return true;
    }
    bool RemoveCard(const Card& card) {
        if (!deck->Remove(card)) return false;
        ValidateDeck();
        return true;
    }
    void ClearDeck() {
        deck->Clear();
        ValidateDeck();
    }
    // The copy leaves out empty places, so three places with one empty give a deck of two. The
    // card objects stay shared.
    CardDeck<TCard> BuildDeck() const { return *deck; }

private:
    void ValidateDeck() { isDeckValid = ruleSet.IsFullfilled(*deck); }

    CardDeck<TCard>* deck = nullptr;
    bool isDeckValid = false;
};

}
