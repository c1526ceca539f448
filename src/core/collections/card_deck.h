#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "core/common/subtractive_random.h"

namespace quintara::core {

class ICard {
public:
    virtual ~ICard() = default;
};

// A card that is compared by its id.
class ACard : public ICard {
public:
    explicit ACard(std::int32_t id) : id(id) {}
    std::int64_t Id() const { return id; }
    friend bool operator==(const ACard& a, const ACard& b) { return a.id == b.id; }

private:
    std::int64_t id;
};

// Cards in an order, shared with whoever shows or upgrades them; a place may be empty. The card's own == says which
// cards are equal.
template<class TCard> class CardDeck {
public:
    using Card = std::shared_ptr<TCard>;

    CardDeck() = default;
    explicit CardDeck(std::vector<Card> cards) : cards(std::move(cards)) {}
    CardDeck(const CardDeck& other) { other.GetCards(cards); }  // leaves empty places out
    CardDeck(CardDeck&&) = default;
    CardDeck& operator=(CardDeck other) {
        cards = std::move(other.cards);
        return *this;
    }

    int Count() const { return static_cast<int>(cards.size()); }
    Card GetCard(int index) const { return index >= 0 && index < Count() ? cards[index] : nullptr; }
    const std::vector<Card>& Cards() const { return cards; }
    auto begin() const { return cards.begin(); }
    auto end() const { return cards.end(); }

    // Puts all cards, or those of one class, into the container in place of what it held.
    template<class T> void GetCards(std::vector<std::shared_ptr<T>>& container) const {
        container.clear();
        for (const Card& card : cards) {
            if (auto found = std::dynamic_pointer_cast<T>(card)) container.push_back(std::move(found));
        }
    }
    int GetCardCount(const Card& card) const { return static_cast<int>(std::ranges::count_if(cards, EqualTo(card))); }
    bool Contains(const Card& card) const { return std::ranges::any_of(cards, EqualTo(card)); }

    void Add(Card card) { cards.push_back(std::move(card)); }
    bool Remove(const Card& card) {  // removes the first equal card
        const auto found = std::ranges::find_if(cards, EqualTo(card));
        if (found == cards.end()) return false;
        cards.erase(found);
        return true;
    }
    void Clear() { cards.clear(); }

private:
    static auto EqualTo(const Card& card) {
        return [&card](const Card& own) { return own == card || (own && card && *own == *card); };
    }

    std::vector<Card> cards;
};

// The share of a card in a deck, from 0 to 1.
template<class TCard> float GetCardRatio(const CardDeck<TCard>& deck, const std::shared_ptr<TCard>& card) {
    if (deck.Count() < 1) return 0;
    return static_cast<float>(deck.GetCardCount(card)) / static_cast<float>(deck.Count());
}

// Deals the cards that a deck held at the last shuffle. With a seed, equal decks are dealt in the same order.
template<class TCard> class CardPile {
public:
    using Card = std::shared_ptr<TCard>;

    explicit CardPile(const CardDeck<TCard>& deck, std::optional<int> seed = std::nullopt)
        : deck(deck),
          random(seed ? SubtractiveRandom(*seed) : SubtractiveRandom()) {
        Reset();
    }

    void Reset() {
        cardsOnPile.clear();
        std::vector<Card> cards;
        deck.GetCards(cards);
        while (!cards.empty()) {
            const auto drawn = cards.begin() + random.Next(0, static_cast<int>(cards.size()));
            cardsOnPile.push_back(std::move(*drawn));
            cards.erase(drawn);
        }
    }

    int RemainingCards() const { return static_cast<int>(cardsOnPile.size()); }
    bool HasRemainingCards() const { return !cardsOnPile.empty(); }

    Card DrawCard() {
        if (cardsOnPile.empty()) return nullptr;
        Card card = std::move(cardsOnPile.back());
        cardsOnPile.pop_back();
        return card;
    }
    Card PeekCard(int offsetFromTop) const {
        const int offset = std::max(offsetFromTop, 0);
        return offset < RemainingCards() ? cardsOnPile[RemainingCards() - 1 - offset] : nullptr;
    }

private:
    const CardDeck<TCard>& deck;
    std::vector<Card> cardsOnPile;  // the next one last
    SubtractiveRandom random;
};

}

template<> struct std::hash<quintara::core::ACard> {
    std::size_t operator()(const quintara::core::ACard& card) const noexcept {
        return std::hash<std::int64_t>{}(card.Id());
    }
};
