#pragma once

#include "meta/widgets/multi_option_toggle_widget.h"

namespace quintara::meta {

// The numbers from a minimum up to a maximum, in steps.
class NumberRangeDataProvider : public IMultiOptionDataProvider {
public:
    void SetRange(int first, int last, int step);  // also takes `first` above `last`; throws for a step below 1

    int Minimum() const { return minimum; }
    int Maximum() const { return maximum; }
    int StepSize() const { return stepSize; }
    int GetNumber(int index) const;
    int GetIndex(int number) const;  // of the nearest option

    int GetOptionCount() const override { return optionCount; }
    ui::SharedText GetOption(int index) const override { return ui::LocalizedNumber(GetNumber(index)); }

private:
    int minimum = 0, maximum = 0, stepSize = 1;
    int optionCount = 0;
};

// Lets the player choose a whole number of a range.
class NumberToggleWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<NumberToggleWidget>& d);

    void SetRange(int minimum, int maximum, int stepSize);  // selects the first number
    int SelectedNumber() const { return dataProvider->GetNumber(toggle->SelectedIndex()); }
    void SelectNumber(int number) { toggle->SelectOption(dataProvider->GetIndex(number)); }

    engine::CallbackList<int> OnNumberChanged;

protected:
    void InitializeWidget() override;

private:
    // To try the widget in a developers' scene, whose data calls this by name.
    void Debugme() { SetRange(debugMin, debugMax, debugStepSize); }
    void SelectIt() { SelectNumber(debugSelection); }
    void LogNumber();

    engine::Ref<MultiOptionToggleWidget> toggle;
    int debugMin = 0, debugMax = 22, debugStepSize = 5, debugSelection = 5;
    std::shared_ptr<NumberRangeDataProvider> dataProvider = std::make_shared<NumberRangeDataProvider>();
};

}
