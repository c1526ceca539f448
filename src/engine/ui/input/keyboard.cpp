/*
 * Opens a panel with a text field and gives the caller an answer that the panel shares. Close
 * writes the result into it once and then destroys the panel.
 */
#include "engine/ui/input/keyboard.h"

#include "engine/scenes.h"

namespace quintara::engine {

std::shared_ptr<const KeyboardInput> OpenKeyboard(const KeyboardOptions& options) {
    auto answer = std::make_shared<KeyboardInput>();
    SceneObject& object = Instantiate(The<Assets>().LoadTemplate("controls/keyboard"));
    The<SceneSystem>().KeepAlive(object);
    object.Get<KeyboardPanel>()->Open(options, answer);
    return answer;
}

void KeyboardPanel::Describe(Description<KeyboardPanel>& d) {
    using D = KeyboardPanel;
    d.Base<Component>().Fields<&D::panel, &D::field, &D::multilineHeight>().Call<&D::Accept>("Accept");
}

void KeyboardPanel::Open(const KeyboardOptions& options, std::shared_ptr<KeyboardInput> newAnswer) {
    answer = std::move(newAnswer);
    answer->text = options.text;
    if (options.isMultiline) panel->SetHeight(multilineHeight);
    // SetKind and SetMultiline only store their values, so they come before the calls that refresh
    // the label.
    field->SetKind(options.kind);
    field->SetMultiline(options.isMultiline);
    field->SetCharacterLimit(options.characterLimit);
    field->SetText(options.text);
    field->OnSubmit.Add(Bind<&KeyboardPanel::OnSubmit>(this));
    field->OnEndEdit.Add(Bind<&KeyboardPanel::OnEndEdit>(this));
    field->Select();
}

void KeyboardPanel::OnEndEdit(const std::string&) {
    if (field->WasCanceled()) Close(EKeyboardStatus::Canceled);
}

void KeyboardPanel::Close(EKeyboardStatus status) {
    // The first result stays; a later click or end of the input cannot replace it.
    if (answer->status != EKeyboardStatus::Visible) return;
    answer->status = status;
    // A canceled input also returns the edited text, so callers have to check the status.
    answer->text = field->Text();
    Destroy(&Object());
}

}
