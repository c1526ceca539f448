/*
 * Prefills two input fields with the current screen size and applies the size that the user
 * confirms. Confirm clamps to the limit that InitializeView has read, so the view has to be
 * initialized before a tap can arrive.
 */
#include "cheats/debug/resolution_setting_dialog.h"

#include <algorithm>

#include "app/services/game_options_service.h"
#include "engine/draw/display.h"

namespace quintara::cheats {

using ui::FixedLocalizedText;

void ResolutionSettingDialog::Describe(engine::Description<ResolutionSettingDialog>& d) {
    using D = ResolutionSettingDialog;
    d.Base<ADialog>().Fields<&D::confirmButton, &D::sizeXInput, &D::sizeYInput, &D::maxSizeX, &D::maxSizeY>();
}

// The cast cuts off the fraction, so 1079.6 gives 1079.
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

void ResolutionSettingDialog::Confirm() {
    const auto width = app::ParseOptionText<int>(sizeXInput->Text()),
               height = app::ParseOptionText<int>(sizeYInput->Text());
    // Unless both texts parse, the screen keeps its size. With a maximum of 1920 x 1080, an input
    // of 5000 x 100 becomes 1920 x 640.
    if (!width || !height) return;
    // The minimum also applies if the display is smaller.
    engine::SetScreenSize({std::max(minRes.x, std::min(static_cast<float>(*width), maxRes.x)),
                           std::max(minRes.y, std::min(static_cast<float>(*height), maxRes.y))});
}

}
