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

// The player's input. Whoever has asked for it checks `status` from time to time.
struct KeyboardInput {
    EKeyboardStatus status = EKeyboardStatus::Visible;
    std::string text;
};

// Asks the player for a text, with a field in front of everything else.
std::shared_ptr<const KeyboardInput> OpenKeyboard(const KeyboardOptions& options);

// The panel that contains the field.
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
