#pragma once

namespace quintara::core {
class ContextBinder;
}

// The parts of the spell system, in the order in which a match binds them.
namespace quintara::match {

void BindCasting(core::ContextBinder& binder);
void BindActiveSpells(core::ContextBinder& binder, int breakTurnDelay);
void BindTokens(core::ContextBinder& binder);

}
