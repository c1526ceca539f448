#include "cheats/debug/resolution_setting_dialog.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/draw/display.h"

namespace quintara::cheats {

using ui::FixedLocalizedText;

void ResolutionSettingDialog::Describe(engine::Description<ResolutionSettingDialog>& d) {
    using D = ResolutionSettingDialog;
    d.Base<ADialog>().Fields<&D::confirmButton, &D::sizeXInput, &D::sizeYInput, &D::maxSizeX, &D::maxSizeY>();
}

static std::string Whole(float number) { return std::to_string(static_cast<int>(number)); }

void ResolutionSettingDialog::InitializeView() {
    confirmButton->OnClick.Add(engine::Bind<&ResolutionSettingDialog::Confirm>(this));
    maxRes = engine::LargestScreenSize();
    maxSizeX->SetText(FixedLocalizedText("Max: " + Whole(maxRes.x)));
    maxSizeY->SetText(FixedLocalizedText("Max: " + Whole(maxRes.y)));
}

void ResolutionSettingDialog::OnOpen() {
    const engine::Vector2 size = engine::The<engine::Screen>().Size();
    sizeXInput->SetText(Whole(size.x));
    sizeYInput->SetText(Whole(size.y));
}

static std::optional<int> ReadNumber(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

void ResolutionSettingDialog::Confirm() {
    const auto width = ReadNumber(sizeXInput->Text()), height = ReadNumber(sizeYInput->Text());
    if (!width || !height) return;
    // The least size counts also on a display that is smaller.
    engine::SetScreenSize({std::max(minRes.x, std::min(static_cast<float>(*width), maxRes.x)),
                           std::max(minRes.y, std::min(static_cast<float>(*height), maxRes.y))});
}

}
