#include "engine/ui/input/dropdown.h"

#include <limits>

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace quintara::engine {

void Dropdown::Describe(Description<Dropdown>& d) {
    d.Base<Selectable>()
        .Field<&Dropdown::label>("label")
        .Field<&Dropdown::options>("options")
        .Field<&Dropdown::value>("value")
        .Field<&Dropdown::OnValueChanged>("onValueChanged");
}

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    options = std::move(newOptions);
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

// The list hangs below the control, before everything else. A shade around it takes the touch that closes it.
void Dropdown::Open() {
    Canvas* const canvas = Object().GetAbove<Canvas>();
    if (!canvas || list) return;
    list = &NewObject("Options", &canvas->Root().Object());
    list->GetTransform().FillParent();
    auto& own = list->Add<Canvas>();
    own.SetOwnSorting(true);
    own.SetSorting({ESortingLayer::Character, std::numeric_limits<int>::max()});
    list->Add<Image>().SetColor({0, 0, 0, 0.3f});
    list->Add<Button>().OnClick.Add(Bind<&Dropdown::Close>(this));

    const Vector2 size = GetTransform().Size();
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        SceneObject& option = NewObject(options[i], list.Get());
        option.GetTransform().SetWorldPlaceLike(GetTransform());
        option.GetTransform().SetPivot(GetTransform().Pivot());
        option.GetTransform().SetSize(size);
        const Vector3 down = GetTransform().LocalToWorld().Vector({0, -size.y * static_cast<float>(i + 1), 0});
        option.GetTransform().SetPosition(GetTransform().Position() + down);
        option.Add<Image>().SetColor(i == value ? Color{0.3f, 0.45f, 0.75f} : Color{0.14f, 0.16f, 0.22f});
        option.Add<Button>().OnClick.Add(Bind(this, [this, i] {
            Close();
            SetValue(i);
        }));
        SceneObject& text = NewObject("Label", &option);
        text.GetTransform().FillParent();
        text.Add<Label>().SetText(options[i]);
    }
}

}
