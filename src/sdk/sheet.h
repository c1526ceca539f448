#pragma once

#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"

namespace quintara::engine {
class Button;
class InputField;
class Label;
class LayoutElement;
}

namespace quintara::sdk {

// The content of a sheet, from top to bottom. Empty parts are left out. Tags in the texts are not interpreted.
struct SheetContent {
    struct Row {
        std::string heading, text;
        bool isMarked = false;
    };
    struct Button {
        std::string label;
        engine::Callback<std::string> onPressed;  // called with the entered text after the sheet has closed
        bool needsInput = false;                  // disabled while no text is entered
    };

    std::string title, text;
    std::vector<Row> rows;  // can be scrolled if there are many
    std::string inputHint;  // if not empty, there is an input field with this hint
    int countdown = 0;      // seconds after which the sheet closes; 0: never
    std::vector<Button> buttons;

    engine::Callback<> onCountedDown;
    engine::Callback<> onDismissed;  // closed by the close button, the back key or the next sheet
};

// The one dialog that all stand-ins use. It is in front of the game and never pauses it.
class Sheet : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<Sheet>& d);

    static void Show(SheetContent content);
    static Sheet* Current();  // or null

    const SheetContent& Content() const { return content; }
    void Dismiss();
    void OnFrame() override;

private:
    void Fill();
    void FillRows();
    void AddButton(const SheetContent::Button& button);
    void ShowCountdown();
    bool Close();  // false if it was already closed

    SheetContent content;
    float secondsLeft = 0;

    engine::Ref<engine::Label> title, text, note, hint, seconds;
    engine::Ref<engine::LayoutElement> list;
    engine::Ref<engine::SceneObject> rows, countdown, buttons;
    engine::Ref<engine::InputField> input;
    engine::Ref<engine::Transform> progress;
    engine::Ref<engine::SceneObject> rowTemplate;
    engine::Ref<engine::Button> firstButtonTemplate, buttonTemplate;
    float maxListHeight = 0;
};

}
