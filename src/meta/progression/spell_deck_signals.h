/*
 * Declares the signal that carries a read-only shared spell deck.
 */
#pragma once

#include <memory>

#include "engine/signal.h"

namespace quintara::meta {

struct SharedSpellDeck;

class ShowSpellDeckSignal : public engine::Signal<std::shared_ptr<const SharedSpellDeck>> {};

}
