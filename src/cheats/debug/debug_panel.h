#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/input/button.h"
#include "engine/ui/input/input_field.h"
#include "engine/ui/label.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

class DebugPanel;

struct DebugPanelContext : ui::DialogContext<DebugPanel> {
    static void Describe(engine::Description<DebugPanelContext>& d);

    std::string component;  // the name of a registered class
};

// A developer tool that runs a component without a view of its own. It shows an input for each described field, with
// the value in JSON, a button for each operation, and the log below.
//
//     ./run --developer --open DebugPanel --context '{"component": "ClanDebugger"}'
//
// Without a context, the panel lists all debuggers. If it is opened from the cheat menu, it affects the running game.
class DebugPanel : public ui::ADialog, public engine::IPerFrame {
public:
    static void Describe(engine::Description<DebugPanel>& d);
    void OnFrame() override;

protected:
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    struct Input {
        std::string Text() const;
        void Enter(const std::string& text) const;

        const engine::Class::Field* field;
        void* value;
        engine::Ref<engine::InputField> view;
    };
    struct Log;

    void ListDebuggers();
    void Show(const engine::Class& type);
    engine::Component* MakeComponent(const engine::Class& type);
    void FindView(const engine::Class::Field& field, void* reference) const;
    void Clear();
    void AddInput(const engine::Class::Field& field, void* value);
    void AddButton(std::string_view name, engine::Callback<> action);

    engine::Ref<ui::LocalizedTextComponent> header;
    engine::Ref<engine::SceneObject> inputList, buttonList;
    engine::Ref<engine::SceneObject> inputTemplate, buttonTemplate;
    engine::Ref<engine::Label> noteTxt, logTxt;

    engine::Ref<engine::Component> component;
    std::vector<Input> inputs;
    std::shared_ptr<Log> log;  // only while the dialog is open
};

}
