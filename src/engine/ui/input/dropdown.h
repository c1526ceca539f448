#pragma once

#include <string>
#include <vector>

#include "engine/ui/input/button.h"
#include "engine/ui/label.h"

namespace quintara::engine {

// Shows one of several options, and all of them in a list while the player chooses.
class Dropdown : public Selectable, public IPointerClick {
public:
    static void Describe(Description<Dropdown>& d);

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> value);
    int Value() const { return value; }  // the index of the option
    void SetValue(int newValue);

    Event<int> OnValueChanged;

    void OnPointerClick(const Pointer&) override;

protected:
    void OnCreated() override { Refresh(); }
    void OnDisabled() override;

private:
    void Open();
    void Close() { Destroy(list.Get()); }
    void Refresh();

    Ref<Label> label;
    Ref<SceneObject> optionTemplate, chosenTemplate;  // buttons with a label
    std::vector<std::string> options;
    int value = 0;
    Ref<SceneObject> list;
};

}
