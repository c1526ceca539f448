#pragma once

#include <functional>

#include "meta/progression/decks/shared_spell_deck.h"

namespace quintara::meta {

class ShareWidget;

// Lets the popup share a deck with the clan, with the friends or by a link. The deck is made for each tap.
void ShareDecksWith(ShareWidget& popup, std::function<SharedSpellDeck()> getDeck);

}
