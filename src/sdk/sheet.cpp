#include "sdk/sheet.h"

#include <algorithm>
#include <cmath>

#include "engine/assets.h"
#include "engine/scenes.h"
#include "engine/time.h"
#include "engine/ui/input/input_field.h"
#include "engine/ui/layout/layout_element.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

using engine::The;

namespace {

struct OpenSheet {
    engine::Ref<Sheet> sheet;
};

void ShowOrHide(engine::Label& label, const std::string& text) {
    label.SetText(text);
    label.Object().SetActive(!text.empty());
}

}

void Sheet::Describe(engine::Description<Sheet>& d) {
    using D = Sheet;
    d.Base<Component>()
        .Fields<&D::title, &D::text, &D::note, &D::hint, &D::seconds, &D::list, &D::rows, &D::countdown, &D::buttons,
                &D::input, &D::progress, &D::rowTemplate, &D::firstButtonTemplate, &D::buttonTemplate,
                &D::maxListHeight>()
        .Call<&D::Dismiss>("Dismiss");
}

void Sheet::Show(SheetContent content) {
    while (Sheet* const before = Current()) before->Dismiss();  // a loop, because the callback may open another sheet
    engine::SceneObject& object = engine::Instantiate(The<engine::Assets>().LoadTemplate("sdk/sheet"));
    The<engine::SceneSystem>().KeepAlive(object);
    Sheet* const sheet = object.Get<Sheet>();
    The<OpenSheet>().sheet = sheet;
    sheet->content = std::move(content);
    sheet->Fill();
}

Sheet* Sheet::Current() { return The<OpenSheet>().sheet.Get(); }

void Sheet::Fill() {
    title->SetText(content.title);
    ShowOrHide(*text, content.text);
    note->SetText(Translate("label_note_sheet"));
    hint->SetText(content.inputHint);
    input->Object().SetActive(!content.inputHint.empty());
    secondsLeft = static_cast<float>(content.countdown);
    countdown->SetActive(content.countdown > 0);
    if (content.countdown > 0) ShowCountdown();
    buttons->SetActive(!content.buttons.empty());
    for (const auto& button : content.buttons) AddButton(button);
    FillRows();
    if (content.inputHint.empty()) return;
    input->OnEndEdit.Add(engine::Bind(this, [this](const std::string&) {
        if (input->WasCanceled()) Dismiss();
    }));
    input->Select();
}

void Sheet::FillRows() {
    list->Object().SetActive(!content.rows.empty());
    for (const auto& row : content.rows) {
        const engine::SceneObject& view = engine::Instantiate(*rowTemplate, rows.Get());
        ShowOrHide(*view.Find("Texts/Heading")->Get<engine::Label>(), row.heading);
        ShowOrHide(*view.Find("Texts/Text")->Get<engine::Label>(), row.text);
        view.Find("Mark")->SetActive(row.isMarked);
    }
    engine::RebuildNow(Object());  // the height of the rows depends on their width
    list->preferred.y = std::min(engine::MeasureLayout(*rows, 1).preferred, maxListHeight);
}

void Sheet::AddButton(const SheetContent::Button& button) {
    const bool isFirst = buttons->Children().empty();
    engine::Button& view = engine::Instantiate(isFirst ? *firstButtonTemplate : *buttonTemplate, buttons.Get());
    view.Object().GetBelow<engine::Label>()->SetText(button.label);
    view.OnClick.Add(engine::Bind(this, [this, onPressed = button.onPressed] {
        if (Close()) onPressed(input->Text());
    }));
    if (isFirst) {
        input->OnSubmit.Add(engine::Bind(&view, [&view](const std::string&) {
            if (view.IsInteractable()) view.OnClick();
        }));
    }
    if (!button.needsInput) return;
    view.SetInteractable(false);
    input->OnValueChanged.Add(engine::Bind(&view, [&view](const std::string& entered) {
        view.SetInteractable(entered.find_first_not_of(" \n") != entered.npos);
    }));
}

void Sheet::OnFrame() {
    if (content.countdown <= 0) return;
    secondsLeft -= The<engine::Clock>().UnscaledDeltaTime();
    if (secondsLeft > 0) return ShowCountdown();
    if (Close()) content.onCountedDown();
}

void Sheet::ShowCountdown() {
    seconds->SetText(std::to_string(static_cast<int>(std::ceil(secondsLeft))));
    progress->SetAnchors({0, 0}, {1 - secondsLeft / static_cast<float>(content.countdown), 1});
}

void Sheet::Dismiss() {
    if (Close()) content.onDismissed();
}

bool Sheet::Close() {
    if (Current() != this) return false;
    The<OpenSheet>().sheet = nullptr;
    engine::Destroy(&Object());
    return true;
}

}
