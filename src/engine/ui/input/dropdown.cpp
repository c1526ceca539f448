/*
 * Keeps the index of the chosen option and shows its text in the label. A click builds the list
 * anew, with one button for each option. A click on one of them closes the list and goes through
 * SetValue, which raises OnValueChanged only if the index changes.
 */
#include "engine/ui/input/dropdown.h"

#include <limits>

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/screen.h"

namespace quintara::engine {

void Dropdown::Describe(Description<Dropdown>& d) {
    using D = Dropdown;
    d.Base<Selectable>()
        .Fields<&D::label, &D::optionTemplate, &D::chosenTemplate, &D::options, &D::value>()
        .Field<&D::OnValueChanged>("onValueChanged");
}

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    options = std::move(newOptions);
    // A value of 4 becomes 1 when two options are left, without raising OnValueChanged. With no
    // options it is 0, which is no valid index then, so Refresh checks for that.
    value = std::clamp(value, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    Refresh();
}

void Dropdown::SetValue(int newValue) {
    if (newValue == value || newValue < 0 || newValue >= static_cast<int>(options.size())) return;
    value = newValue;
    Refresh();
    OnValueChanged(value);
}

void Dropdown::Refresh() {
    if (label && !options.empty()) label->SetText(options[value]);
}

void Dropdown::OnDisabled() {
    Close();
    Selectable::OnDisabled();
}

void Dropdown::OnPointerClick(const Pointer&) {
    if (IsInteractable()) Open();
}

// Opens the list below the control, or higher if the screen ends there, in front of everything else. A touch on the
// shade around the list closes it.
void Dropdown::Open() {
    Canvas* const canvas = Object().GetAbove<Canvas>();
    if (!canvas || list) return;
    list = &NewObject("Options", &canvas->Root().Object());
    list->GetTransform().FillParent();
    auto& own = list->Add<Canvas>();
    own.SetOwnSorting(true);
    own.SetSorting({ESortingLayer::Tutorial, std::numeric_limits<int>::max()});
    list->Add<Image>().SetColor({0, 0, 0, 0.4f});
    list->Add<Button>().OnClick.Add(Bind<&Dropdown::Close>(this));

    const Rect rect = GetTransform().LocalRect();
    const int count = static_cast<int>(options.size());
    const float end = ScreenToLocal(GetTransform(), The<Screen>().SafeArea().Min()).y;
    // The lowest place for the first option at which the last one still ends on the screen. With a
    // height of 40, rect.y of -20, five options and the screen's end at -150, it is 30 instead of
    // -40: the last option lies at -130 and reaches down to -150.
    const float first = std::max(-rect.height, end + rect.height * static_cast<float>(count - 1) - rect.y);
    for (int i = 0; i < count; ++i) {
        SceneObject& option = Instantiate(i == value ? *chosenTemplate : *optionTemplate, list.Get());
        option.name = options[i];
        option.GetTransform().SetWorldPlaceLike(GetTransform());
        // With the same pivot and size, places computed for the control also fit the option.
        option.GetTransform().SetPivot(GetTransform().Pivot());
        option.GetTransform().SetSize(rect.Size());
        const float y = first - rect.height * static_cast<float>(i);
        option.GetTransform().SetPosition(GetTransform().LocalToWorld().Point({0, y, 0}));
        option.GetBelow<Label>()->SetText(options[i]);
        option.Get<Button>()->OnClick.Add(Bind(this, [this, i] {
            // Closes first, so that the list also goes away when the chosen option is picked again
            // and SetValue does nothing.
            Close();
            SetValue(i);
        }));
    }
}

}
