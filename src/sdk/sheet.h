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

// What a sheet shows, from top to bottom. What is empty takes no room. Tags in the texts are shown as they are.
struct SheetContent {
    struct Row {
        std::string heading, text;
        bool isMarked = false;
    };
    struct Button {
        std::string label;
        engine::Callback<std::string> onPressed;  // with the entered text, after the sheet has closed
        bool needsInput = false;                  // locked while nothing is entered
    };

    std::string title, text;
    std::vector<Row> rows;  // they scroll when there are many
    std::string inputHint;  // with one, there is an input field
    int countdown = 0;      // in seconds; then the sheet closes
    std::vector<Button> buttons;

    engine::Callback<> onCountedDown;
    engine::Callback<> onDismissed;  // by the close button, the back key or the next sheet
};

// The one screen of all stand-ins. It lies above the game and never pauses it.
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
    bool Close();  // false when it was closed already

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
