/*
 * Builds a small editor for any registered component from its class description. The panel opens
 * either on the component named by its context or on a list of debuggers, and `Show` then creates
 * or finds the component and adds its inputs and buttons. The inputs point straight into the
 * component's fields and are refreshed on each frame, so `Clear` has to drop them together with
 * the component. While the panel is open, it also collects log lines and lowers the log level to
 * Debug.
 */
#include "cheats/debug/debug_panel.h"

#include <deque>
#include <mutex>

#include "cheats/debug/debugger_notes.h"
#include "core/common/assembly_helper.h"
#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/scenes.h"
#include "engine/ui/plain_view.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::cheats {

using engine::Bind;

// The latest lines of the log. They may be added by any thread.
struct DebugPanel::Log {
    static constexpr std::size_t maxLines = 12;

    void Add(std::string_view line) {
        const std::lock_guard lock(mutex);
        lines.emplace_back(line);
        // With 12 lines held, the 13th pushes out the oldest.
        if (lines.size() > maxLines) lines.pop_front();
    }
    // Builds a copy under the lock, so the caller can use the text while other threads add lines.
    std::string Text() {
        const std::lock_guard lock(mutex);
        std::string text;
        for (const std::string& line : lines) text += line + '\n';
        return text;
    }

    int listener = 0;
    // Read when the object is created. `OnOpen` must therefore create it before changing the
    // level, so that `OnClose` can restore the former one.
    core::EBrendixLogType levelBefore = core::LogManager::LogLevel();
    std::mutex mutex;
    std::deque<std::string> lines;
};

void DebugPanelContext::Describe(engine::Description<DebugPanelContext>& d) {
    d.Base<IDialogContext>().Fields<&DebugPanelContext::component>();
}

void DebugPanel::Describe(engine::Description<DebugPanel>& d) {
    using D = DebugPanel;
    d.Base<ADialog>()
        .Fields<&D::header, &D::inputList, &D::buttonList, &D::inputTemplate, &D::buttonTemplate, &D::noteTxt,
                &D::logTxt>();
}

void DebugPanel::OnContextChanged() {
    const auto* const shown = GetContext<DebugPanelContext>();
    const engine::Class* const type = shown ? engine::Classes::Find(shown->component) : nullptr;
    // The name comes from outside, so the class may be unknown, impossible to create or no
    // component. Each of these cases leads to the list instead.
    if (type && type->make && type->IsA(engine::TypeKey::Of<Component>())) return Show(*type);
    if (shown) core::Logger<DebugPanel>().LogWarning("There is no component '{0}'", shown->component);
    ListDebuggers();
}

void DebugPanel::OnOpen() {
    log = std::make_shared<Log>();
    // Holds the log weakly, so a message that arrives during closing finds either a log that stays
    // alive until the line is added, or none.
    const auto add = [open = std::weak_ptr(log)](std::string_view line, engine::ELogType type) {
        // Ordinary messages are kept only if they come from a debugger or the engine, such as a
        // line with "AdDebugger]" in it. Warnings and errors pass from any source.
        const bool isOfDebugger = line.find("Debugger]") != line.npos || line.find("[Engine]") != line.npos;
        const bool matters = type != engine::ELogType::Log || isOfDebugger;
        const auto target = open.lock();
        if (matters && target) target->Add(line);
    };
    log->listener = engine::Log::AddMessageListener(add);
    core::LogManager::SetLogLevel(core::EBrendixLogType::Debug);  // most debuggers log at this level
}

void DebugPanel::OnClose() {
    // The listener's id is stored in the log, so it has to be removed before the log is released.
    engine::Log::RemoveMessageListener(log->listener);
    core::LogManager::SetLogLevel(log->levelBefore);
    log = nullptr;
    Clear();
}

void DebugPanel::OnFrame() {
    for (const Input& input : inputs) {
        // A selected input is left alone, or the field's old value would overwrite what is being
        // typed. The others follow changes made by operations or by the game.
        if (input.view->IsSelected()) continue;
        const std::string text = input.Text();
        if (input.view->Text() != text) input.view->SetText(text);
    }
    if (log) logTxt->SetText(log->Text());
}

void DebugPanel::ListDebuggers() {
    Clear();
    header->SetText(ui::FixedLocalizedText("Debuggers"));
    constexpr std::string_view ending = "Debugger";
    for (const auto& [type, note] : core::AssemblyHelper::GetTypesWithAttribute<DebuggerNote>(false)) {
        std::string_view name = type->name;
        // Shortens the label only, so `AdDebugger` appears as "Ad". The button still holds the
        // class itself.
        if (name.ends_with(ending)) name.remove_suffix(ending.size());
        AddButton(name, Bind(this, [this, type = type] { Show(*type); }));
    }
}

// In its view on the running game, which is made for the first time that it is shown.
static engine::Component* FindInView(const engine::Class& type, std::string_view viewTemplate) {
    // An instance that is already active is reused, so opening the same debugger again doesn't add
    // a second view.
    for (const auto* each : engine::The<engine::SceneSystem>().FindAllActive<engine::Transform>()) {
        if (auto* const found = each->Object().Get<engine::Component>(type)) return found;
    }
    const auto& view = engine::The<engine::Assets>().LoadTemplate(std::string(viewTemplate));
    return engine::Instantiate(view).Get<engine::Component>(type);
}

void DebugPanel::Show(const engine::Class& type) {
    Clear();
    header->SetText(ui::FixedLocalizedText(engine::Caption(type.name)));
    const auto* const note = core::AssemblyHelper::TryGetAttribute<DebuggerNote>(type, true);
    noteTxt->SetText(note ? std::string(note->text) : "");
    noteTxt->Object().SetActive(note != nullptr);
    // A component from a view belongs to the running game, while one from `MakeComponent` sits
    // below this panel. `Clear` relies on this difference.
    component = note && !note->viewTemplate.empty() ? FindInView(type, note->viewTemplate) : MakeComponent(type);
    // Gives the address of the complete object, which can differ from that of its `Component`
    // part. Fields and operations are resolved from this address.
    void* const object = dynamic_cast<void*>(&*component);
    for (const auto& field : type.fields) {
        // References can't be typed in as text, so they get no input.
        if (!field.type->refer) AddInput(field, field.at(object));
    }
    for (const auto& operation : type.operations) {
        // The operation is captured by reference, so the class description must outlive the
        // button.
        AddButton(operation.name, Bind(&*component, [&operation, object] { operation.call(object, {}); }));
    }
}

engine::Component* DebugPanel::MakeComponent(const engine::Class& type) {
    engine::SceneObject& holder = engine::NewObject(std::string(type.name), &Object());
    holder.SetActive(false);  // activated after its references are set
    engine::Component& made = holder.Add(type);
    void* const object = dynamic_cast<void*>(&made);
    for (const auto& field : type.fields) {
        // Only references are filled in, and the other fields keep the defaults of the class.
        if (field.type->refer) FindView(field, field.at(object));
    }
    holder.SetActive(true);
    return &made;
}

// Sets a reference to a matching object in the running game, if there is one.
void DebugPanel::FindView(const engine::Class::Field& field, void* reference) const {
    for (const auto* each : engine::The<engine::SceneSystem>().FindAllActive<engine::Transform>()) {
        // Objects of the panel itself are skipped, or a reference to a label could end up on one
        // of its own rows. The first match wins, and without a match the reference stays as it is.
        if (!each->Object().IsBelow(Object()) && field.type->refer(reference, each->Object())) return;
    }
}

void DebugPanel::Clear() {
    // Destroys only a component that the panel made itself. One found in a view stays in the game.
    if (component && component->Object().IsBelow(Object())) engine::Destroy(&component->Object());
    component = nullptr;
    // The entries hold plain pointers to the component's fields and to the rows destroyed below,
    // so none may remain for the next frame.
    inputs.clear();
    noteTxt->Object().SetActive(false);
    toolbox::DestroyChildren(*inputList);
    toolbox::DestroyChildren(*buttonList);
}

void DebugPanel::AddInput(const engine::Class::Field& field, void* value) {
    engine::SceneObject& row = engine::Instantiate(*inputTemplate, &*inputList);
    row.GetBelow<engine::Label>()->SetText(engine::Caption(field.name));
    const Input input{&field, value, row.GetBelow<engine::InputField>()};
    // The callback has its own copy of the input, so it isn't affected when the list grows or is
    // cleared.
    input.view->OnEndEdit.Add(Bind(&*component, [input](const std::string& text) { input.Enter(text); }));
    inputs.push_back(input);
}

void DebugPanel::AddButton(std::string_view name, engine::Callback<> action) {
    engine::SceneObject& button = engine::Instantiate(*buttonTemplate, &*buttonList);
    button.name = name;
    button.GetBelow<engine::Label>()->SetText(engine::Caption(name));
    button.Get<engine::Button>()->OnClick.Add(std::move(action));
}

// Text values are shown without the quotes of JSON.
std::string DebugPanel::Input::Text() const {
    // Goes through JSON so that a field of any type can be shown. A text field gives Hello without
    // quotes, while a flag gives true as written.
    engine::JsonWriter json;
    field->type->write(value, json);
    const std::string text = json.Take();
    const engine::JsonDocument document(std::string(field->name), text);
    return document.Root().IsText() ? std::string(document.Root().Text()) : text;
}

// Tries the input as quoted text, then as plain JSON, then without leading zeros, and stops at the
// first form that the field accepts. Text comes first so that 12 stays a text in a text field. For
// a number, 05 is no valid JSON, so the third form sets 5, while a plain 0 already succeeds in the
// second.
void DebugPanel::Input::Enter(const std::string& text) const {
    engine::JsonWriter quoted;
    quoted.Text(text);
    // Ignores leading zeros, because a digit may be typed after the initial 0.
    const std::string behindZero = text.substr(std::min(text.find_first_not_of('0'), text.size()));
    std::string mistake;
    for (const std::string& json : {quoted.Take(), text, behindZero}) {
        try {
            const engine::JsonDocument document(std::string(field->name), json);
            return field->type->read(value, document.Root());
        } catch (const engine::DataError& error) {
            // Each failed attempt replaces the message, so only the last one is logged if all
            // three fail.
            mistake = error.what();
        }
    }
    core::Logger<DebugPanel>().LogWarning("{0}", mistake);
}

}
