#pragma once

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

// Binds heals, projectiles, damage and the triggers of active spells. At the end of a tick, the kill check comes first,
// then negative hit points are raised to 0. Called by `BindSpellSystem`.
void BindEffects(core::ContextBinder& binder);

}
