#pragma once

#include <memory>
#include <string>

#include "engine/ui/input/input_field.h"

namespace quintara::engine {

struct KeyboardOptions {
    std::string text;
    ETextKind kind = ETextKind::Any;
    int characterLimit = 0;  // 0: none
    bool isMultiline = false;
};

enum class EKeyboardStatus { Visible, Done, Canceled, LostFocus };

// The answer of the player, to be looked at from time to time.
struct KeyboardInput {
    EKeyboardStatus status = EKeyboardStatus::Visible;
    std::string text;
};

// Asks for a text, in a field before everything else.
std::shared_ptr<const KeyboardInput> OpenKeyboard(const KeyboardOptions& options);

// The field's surroundings.
class KeyboardPanel : public Component, public IPointerClick {
public:
    static void Describe(Description<KeyboardPanel>& d);
    void Open(const KeyboardOptions& options, std::shared_ptr<KeyboardInput> newAnswer);
    void OnPointerClick(const Pointer&) override { Close(EKeyboardStatus::LostFocus); }

private:
    void Accept() { Close(EKeyboardStatus::Done); }
    void OnSubmit(const std::string&) { Accept(); }
    void OnEndEdit(const std::string&);
    void Close(EKeyboardStatus status);

    std::shared_ptr<KeyboardInput> answer;
    Ref<Transform> panel;
    Ref<InputField> field;
    float multilineHeight = 520;
};

}
