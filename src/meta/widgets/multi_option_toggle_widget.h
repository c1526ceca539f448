/*
 * Separates the choice among options from where their texts come from. The widget asks its
 * provider for a count and for the text at an index, and itself keeps just the selected index. A
 * provider can be backed by a list, be empty, or compute its texts on demand.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"
#include "ui/widgets/long_press_button.h"

namespace quintara::meta {

class IMultiOptionDataProvider {
public:
    virtual ~IMultiOptionDataProvider() = default;
    virtual int GetOptionCount() const = 0;
    virtual ui::SharedText GetOption(int index) const = 0;

    // The widget reads this when it steps and when it refreshes its buttons, so set it before
    // SetDataProvider.
    bool CyclyThrough = false;  // stepping past an end wraps around
};

class EmptyDataProvider : public IMultiOptionDataProvider {
public:
    int GetOptionCount() const override { return 0; }
    ui::SharedText GetOption(int) const override { return ui::EmptyText(); }
};

// Turns each entry into text when it is asked for, so the converter must be callable as soon as an
// option is shown.
template<class T> class ListMultiOptionDataProvider : public IMultiOptionDataProvider {
public:
    explicit ListMultiOptionDataProvider(std::function<ui::SharedText(const T&)> converter)
        : converter(std::move(converter)) {}

    int GetOptionCount() const override { return static_cast<int>(Options.size()); }
    ui::SharedText GetOption(int index) const override {
        return index >= 0 && index < GetOptionCount() ? converter(Options[index]) : ui::EmptyText();
    }

    // The widget is not told of changes here. Hand the provider to SetDataProvider again after
    // changing the entries, which also selects the first one.
    std::vector<T> Options;

private:
    std::function<ui::SharedText(const T&)> converter;
};

// Shows one option between a "previous" and a "next" button, which step on while they are held.
class MultiOptionToggleWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MultiOptionToggleWidget>& d);

    void SetDataProvider(std::shared_ptr<const IMultiOptionDataProvider> provider);  // selects its first option
    const IMultiOptionDataProvider& DataProvider() const { return *dataProvider; }
    int OptionCount() const { return dataProvider->GetOptionCount(); }

    int SelectedIndex() const { return selectedIndex; }  // -1 without options
    void SelectOption(int index);                        // an index outside the options is ignored

    // Called after the index, text and buttons are updated, so a listener can read the new
    // selection.
    engine::CallbackList<int> OnOptionChanged;

protected:
    void InitializeWidget() override;

private:
    void Step(int direction);
    void UpdateButtons();

    engine::Ref<ui::LongPressButton> prevOptionButton, nextOptionButton;
    engine::Ref<ui::LocalizedTextComponent> optionTxt;

    // Starts with an empty provider, so that the count can be read before SetDataProvider is
    // called.
    std::shared_ptr<const IMultiOptionDataProvider> dataProvider = std::make_shared<EmptyDataProvider>();
    int selectedIndex = -1;
};

}
