/*
 * Wires up the list's cells: a click runs the cheat whose data the cell holds at that moment.
 */
#include "cheats/cheat_selection_widget.h"

namespace quintara::cheats {

void CheatSelectionCell::Describe(engine::Description<CheatSelectionCell>& d) {
    d.Base<DynamicCellRenderer<CheatSelectionData>>().Fields<&CheatSelectionCell::txt, &CheatSelectionCell::button>();
}

void CheatSelectionCell::InitializeWidget() {
    button->OnClick.Add(engine::Bind(this, [this] {
        // Without data in the cell, a click does nothing.
        if (Data()) Data()->execute();
    }));
}

void CheatSelectionWidget::Describe(engine::Description<CheatSelectionWidget>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<CheatSelectionData>>>().Fields<&CheatSelectionWidget::headerTxt>();
}

}
