#pragma once

#include "tutorial/tutorial_step.h"

// The parts of the menu that a tutorial can lock. Each function does nothing if its dialog does not exist.
namespace quintara::tutorial {

void MainDialogInteraction(const engine::Living& anchor, bool isLocked);  // also locks the currency bar
void MainDialogScrolling(const engine::Living& anchor,
                         bool isLocked);  // swiping between tabs, and scrolling inside of them
void MainDialogDragging(const engine::Living& anchor, bool isLocked);  // only swiping between tabs
void SpellTreeScrolling(const engine::Living& anchor, bool isLocked);
void CurrencyBarInteraction(const engine::Living& anchor, bool isLocked);
void ShopUpdates(const engine::Living& anchor, bool isLocked);

}
