#include "engine/ui/input/keyboard.h"

#include <limits>

#include "engine/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace quintara::engine {

namespace {

// An area between two corners of its parent, given as shares of it.
SceneObject& AddArea(SceneObject& parent, const char* name, Vector2 low, Vector2 high, Color color) {
    SceneObject& area = NewObject(name, &parent);
    area.GetTransform().FillParent();
    area.GetTransform().SetAnchors(low, high);
    area.Add<Image>().SetColor(color);
    return area;
}

Label& AddLabel(SceneObject& parent, EHorizontalAlignment alignment) {
    SceneObject& object = NewObject("Label", &parent);
    object.GetTransform().FillParent();
    object.GetTransform().SetSizeDelta({-40, -20});
    auto& label = object.Add<Label>();
    TextStyle style = label.Style();
    style.horizontal = alignment;
    style.size = 44;
    label.SetStyle(style);
    return label;
}

}

std::shared_ptr<const KeyboardInput> OpenKeyboard(const KeyboardOptions& options) {
    auto answer = std::make_shared<KeyboardInput>();
    SceneObject& object = NewObject("Keyboard");
    The<SceneSystem>().KeepAlive(object);
    auto& canvas = object.Add<Canvas>();
    canvas.SetSorting({ESortingLayer::Character, std::numeric_limits<int>::max()});
    object.Add<KeyboardPanel>().Open(options, answer);
    return answer;
}

void KeyboardPanel::Describe(Description<KeyboardPanel>& d) { d.Base<Component>(); }

void KeyboardPanel::Open(const KeyboardOptions& options, std::shared_ptr<KeyboardInput> newAnswer) {
    answer = std::move(newAnswer);
    answer->text = options.text;
    AddArea(Object(), "Shade", {0, 0}, {1, 1}, {0, 0, 0, 0.6f});
    const float low = options.isMultiline ? 0.55f : 0.62f;
    SceneObject& bar = AddArea(Object(), "Bar", {0, low}, {1, 0.7f}, {0.14f, 0.16f, 0.22f});
    SceneObject& box = AddArea(bar, "Field", {0.03f, 0.12f}, {0.78f, 0.88f}, {0.95f, 0.95f, 0.97f});
    box.Add<Mask>();
    Label& label = AddLabel(box, EHorizontalAlignment::Left);
    label.SetColor({0.1f, 0.1f, 0.14f});
    field = &box.Add<InputField>();
    field->SetLabel(label);
    field->SetKind(options.kind);
    field->SetMultiline(options.isMultiline);
    field->SetCharacterLimit(options.characterLimit);
    field->SetText(options.text);
    field->OnSubmit.Add(Bind<&KeyboardPanel::OnSubmit>(this));
    field->OnEndEdit.Add(Bind<&KeyboardPanel::OnEndEdit>(this));
    SceneObject& accept = AddArea(bar, "Accept", {0.81f, 0.12f}, {0.97f, 0.88f}, {0.25f, 0.6f, 0.35f});
    AddLabel(accept, EHorizontalAlignment::Center).SetText("OK");
    accept.Add<Button>().OnClick.Add(Bind<&KeyboardPanel::Accept>(this));
    field->Select();
}

void KeyboardPanel::OnEndEdit(const std::string&) {
    if (field->WasCanceled()) Close(EKeyboardStatus::Canceled);
}

void KeyboardPanel::Close(EKeyboardStatus status) {
    if (answer->status != EKeyboardStatus::Visible) return;
    answer->status = status;
    answer->text = field->Text();
    Destroy(&Object());
}

}
