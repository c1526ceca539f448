/*
 * Runs a renderer's Initialize a single time, however often SetCellData asks for it.
 */
#include "ui/lists/list_cell_renderer.h"

namespace quintara::ui {

void ListCellRendererComponent::Describe(engine::Description<ListCellRendererComponent>& d) { d.Base<Component>(); }

void ListCellRendererComponent::InitializeOnce() {
    if (isInitialized) return;
    // Set before the call, so that a nested call from Initialize returns at once.
    isInitialized = true;
    Initialize();
}

}
