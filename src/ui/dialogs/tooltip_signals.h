/*
 * Declares three signals that carry a pointer to a mana, spell or token definition, for which
 * forward declarations are enough.
 */
#pragma once

#include "engine/signal.h"

namespace quintara::match {
class ManaDefinition;
class SpellDefinition;
class TokenDefinition;
}

namespace quintara::ui {

class ShowManaTooltipSignal : public engine::Signal<const match::ManaDefinition*> {};
class ShowSpellTooltipSignal : public engine::Signal<const match::SpellDefinition*> {};
class ShowTokenTooltipSignal : public engine::Signal<const match::TokenDefinition*> {};

}
