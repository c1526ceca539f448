#pragma once

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

class SpellDurationDefinitions;

// What a match binds of spells, tokens and damage, in the order in which they work in each tick: casts, active spells,
// tokens, and at its end the kill check. Needs the tick phase model. A broken active spell puts off the next wave of
// its player by so many turns.
void BindSpellSystem(core::ContextBinder& binder, const SpellDurationDefinitions& durations,
                     int activeSpellBreakTurnDelay);

}
