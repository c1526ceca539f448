#pragma once

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

class SpellDurationDefinitions;

// Binds spells, tokens and damage. Each tick processes them in this order: casts, active spells, tokens, kill check.
// The tick phase model must be bound before. When an active spell is broken, the next wave of its player is delayed by
// `activeSpellBreakTurnDelay` turns.
void BindSpellSystem(core::ContextBinder& binder, const SpellDurationDefinitions& durations,
                     int activeSpellBreakTurnDelay);

}
