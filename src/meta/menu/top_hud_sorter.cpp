#include "meta/menu/top_hud_sorter.h"

#include "engine/scene_object.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

void TopHudSorter::OnCreated() {
    core::GlobalContext::GetSignal<ui::UpdateCurrencyBarSignal>().AddListener(
        engine::Bind<&TopHudSorter::OnBarUpdated>(this));
}

void TopHudSorter::OnBarUpdated(const std::optional<ui::CurrencyBarContext>& context, bool) {
    constexpr int aboveDialog = 200;  // over the dialog's own canvases, and under the coins that fly to the bar
    if (!context) return;
    const auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    const ui::ADialog* const dialog = dialogs ? dialogs->GetForegroundDialog() : nullptr;
    if (!dialog) return;
    const bool wantsDimmedBar = dialog->IsFullscreen() && context->isVisible == true;  // or it would hide the bar
    if (context->isDimmed && !wantsDimmedBar) return;
    Object().Get<engine::Canvas>()->SetSorting({engine::ESortingLayer::UI, dialog->GetSorting().order + aboveDialog});
}

}
