/*
 * Presents a range of whole numbers as options of a toggle, and reports the toggle's choice as a
 * number. The provider converts between numbers and option indexes, while the selection itself is
 * kept by the toggle.
 */
#include "meta/widgets/number_toggle_widget.h"

#include <algorithm>
#include <cmath>

#include "engine/log.h"

namespace quintara::meta {

void NumberRangeDataProvider::SetRange(int first, int last, int step) {
    if (step < 1) throw engine::OutOfRangeError("The step of a number range must be positive");
    minimum = std::min(first, last);
    maximum = std::max(first, last);
    stepSize = step;
    // The division rounds down: 0 to 22 in steps of 5 gives 22 / 5 + 1 = 5 options, 0 to 20.
    optionCount = (maximum - minimum) / stepSize + 1;
}

int NumberRangeDataProvider::GetNumber(int index) const { return std::min(minimum + index * stepSize, maximum); }

int NumberRangeDataProvider::GetIndex(int number) const {
    const double steps = static_cast<double>(std::clamp(number, minimum, maximum) - minimum) / stepSize;
    // In that range 13 is 2.6 steps and becomes index 3, the number 15. For 0 to 23, the number 23
    // is 4.6 steps and rounds to 5, which is limited to the last index, 4.
    return std::min(static_cast<int>(std::lrint(steps)), optionCount - 1);
}

void NumberToggleWidget::Describe(engine::Description<NumberToggleWidget>& d) {
    using D = NumberToggleWidget;
    d.Base<AWidget>()
        .Fields<&D::toggle>()
        .Field<&D::debugMin>("DebugMin")
        .Field<&D::debugMax>("DebugMax")
        .Field<&D::debugStepSize>("DebugStepSize")
        .Field<&D::debugSelection>("DebugSelection")
        .Call<&D::Debugme>("Debugme")
        .Call<&D::SelectIt>("SelectIt")
        .Call<&D::LogNumber>("LogNumber");
}

void NumberToggleWidget::InitializeWidget() {
    toggle->OnOptionChanged.Add(engine::Bind(this, [this](int) { OnNumberChanged(SelectedNumber()); }));
}

void NumberToggleWidget::SetRange(int minimum, int maximum, int stepSize) {
    // The listener must be on the toggle before SetDataProvider selects the first number, or that
    // change would not be reported.
    Initialize();
    dataProvider->SetRange(minimum, maximum, stepSize);
    toggle->SetDataProvider(dataProvider);
}

void NumberToggleWidget::LogNumber() { engine::Log::Message("{0}", SelectedNumber()); }

}
