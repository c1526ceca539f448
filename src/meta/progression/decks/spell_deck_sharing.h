#pragma once

#include <functional>

#include "meta/progression/decks/shared_spell_deck.h"

namespace quintara::meta {

class ShareWidget;

// Lets the popup share a deck with the clan, with friends or by a link. Each tap calls `getDeck`.
void ShareDecksWith(ShareWidget& popup, std::function<SharedSpellDeck()> getDeck);

}
