#pragma once

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

// What a match binds of its effects: heals, projectiles, damage, and the triggers of active spells. The tick ends with
// the kill check, then nobody stays below 0 hit points. BindSpellSystem calls it.
void BindEffects(core::ContextBinder& binder);

}
