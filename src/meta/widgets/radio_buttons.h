/*
 * Lets the player pick one option from a set of buttons. A button reports its activation through a
 * callback and is told by SetActive how to look; the selection itself is recorded once, as the
 * index in RadioButtonGroupController. The controller holds its buttons as IRadioButton, so it
 * works with any implementation, while RadioButtonGroup wraps a controller for RadioButton
 * components and has its own OnOptionSelected list.
 */
#pragma once

#include <vector>

#include "engine/ui/input/button.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

class IRadioButton {
public:
    virtual ~IRadioButton() = default;
    virtual void SetActive(bool isActive) = 0;                            // only changes the look
    virtual void SetActivationCallback(engine::Callback<> callback) = 0;  // adds to earlier callbacks
};

class RadioButton : public engine::Component, public IRadioButton {
public:
    static void Describe(engine::Description<RadioButton>& d);
};

class SimpleRadioButton : public RadioButton {
public:
    static void Describe(engine::Description<SimpleRadioButton>& d);

    void SetActive(bool isActive) override;
    void SetActivationCallback(engine::Callback<> callback) override { button->OnClick.Add(std::move(callback)); }

private:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> activeVisuals, inactiveVisuals;
};

class LabeledRadioButton : public SimpleRadioButton {
public:
    static void Describe(engine::Description<LabeledRadioButton>& d);
    void SetLabel(ui::SharedText label) { labelTxt->SetText(std::move(label)); }

private:
    engine::Ref<ui::LocalizedTextComponent> labelTxt;
};

// Keeps at most one of its buttons selected.
class RadioButtonGroupController : public engine::Living {
public:
    int AddButton(IRadioButton& button);  // returns its index, even if it was added before
    // The cast makes the count signed, so that IsValidIndex compares two ints.
    int OptionCount() const { return static_cast<int>(buttons.size()); }

    void SelectOption(int index);  // an index without a button, such as -1, clears the selection
    int GetSelectedIndex() const { return selectedIndex; }
    IRadioButton* GetSelectedButton() const {
        // The check must come first, as selectedIndex is -1 without a selection and would read
        // outside the vector.
        return IsValidIndex(selectedIndex) ? buttons[selectedIndex].Get() : nullptr;
    }
    // With three buttons the indexes 0 to 2 are valid, while -1 and 3 are not.
    bool IsValidIndex(int index) const { return index >= 0 && index < OptionCount(); }

    engine::CallbackList<int> OnOptionSelected;

private:
    std::vector<engine::Ref<IRadioButton>> buttons;
    int selectedIndex = -1;
};

// A controller whose buttons are its children.
class RadioButtonGroup : public ui::AWidget {
public:
    static void Describe(engine::Description<RadioButtonGroup>& d);
    RadioButtonGroup();

    int AddButton(RadioButton& button);
    void SelectOption(int index) { controller.SelectOption(index); }

    engine::CallbackList<int> OnOptionSelected;

private:
    RadioButtonGroupController controller;
};

}
