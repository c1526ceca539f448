#pragma once

#include "tutorial/tutorial_step.h"

// What a tutorial of the menu may withhold for a while. Each does nothing without its dialog.
namespace quintara::tutorial {

void MainDialogInteraction(const engine::Living& anchor, bool isLocked);  // and that of the currency bar
void MainDialogScrolling(const engine::Living& anchor, bool isLocked);    // the tabs, and what scrolls inside of them
void MainDialogDragging(const engine::Living& anchor, bool isLocked);     // only the tabs
void SpellTreeScrolling(const engine::Living& anchor, bool isLocked);
void CurrencyBarInteraction(const engine::Living& anchor, bool isLocked);
void ShopUpdates(const engine::Living& anchor, bool isLocked);

}
