/*
 * Moves a selection through the options of a data provider and shows the text of the selected one.
 * Button ticks pass through Step to SelectOption, which stores the index and refreshes the text
 * and buttons before it tells the listeners.
 */
#include "meta/widgets/multi_option_toggle_widget.h"

namespace quintara::meta {

void MultiOptionToggleWidget::Describe(engine::Description<MultiOptionToggleWidget>& d) {
    using D = MultiOptionToggleWidget;
    d.Base<AWidget>().Fields<&D::prevOptionButton, &D::nextOptionButton, &D::optionTxt>();
}

void MultiOptionToggleWidget::InitializeWidget() {
    prevOptionButton->OnTick.Add(engine::Bind(this, [this] { Step(-1); }));
    nextOptionButton->OnTick.Add(engine::Bind(this, [this] { Step(1); }));
    UpdateButtons();
}

void MultiOptionToggleWidget::SetDataProvider(std::shared_ptr<const IMultiOptionDataProvider> provider) {
    dataProvider = provider ? std::move(provider) : std::make_shared<EmptyDataProvider>();
    // With -1 stored, SelectOption(0) is not taken for a repeat, so the first option is announced
    // even if index 0 was selected before.
    selectedIndex = -1;
    optionTxt->SetText(ui::EmptyText());
    UpdateButtons();
    SelectOption(0);
}

void MultiOptionToggleWidget::SelectOption(int index) {
    if (index == selectedIndex || index < 0 || index >= OptionCount()) return;
    selectedIndex = index;
    optionTxt->SetText(dataProvider->GetOption(index));
    UpdateButtons();
    OnOptionChanged(index);
}

void MultiOptionToggleWidget::Step(int direction) {
    const int count = OptionCount(), next = selectedIndex + direction;
    // With 5 options, a step back from 0 gives (-1 + 5) % 5 = 4 when cycling; otherwise
    // SelectOption ignores the -1.
    if (count > 0) SelectOption(dataProvider->CyclyThrough ? (next + count) % count : next);
}

void MultiOptionToggleWidget::UpdateButtons() {
    const bool cycles = dataProvider->CyclyThrough;
    prevOptionButton->SetInteractable(cycles ? OptionCount() > 1 : selectedIndex > 0);
    nextOptionButton->SetInteractable(cycles ? OptionCount() > 1 : selectedIndex < OptionCount() - 1);
}

}
