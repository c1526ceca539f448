/*
 * Asks the backend for a fragment of the skin that the details widget shows. The button is bound
 * once at initialization, and its visibility is decided each time the widget is enabled. A press
 * reads the skin at that moment, sends hero and skin id, and applies the returned user before the
 * toast appears.
 */
#include "cheats/skin_cheat_widget.h"

#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "core/logging/log_manager.h"
#include "meta/progression/skins/skin_details_widget.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

void SkinCheatWidget::Describe(engine::Description<SkinCheatWidget>& d) {
    d.Base<AWidget>().Fields<&SkinCheatWidget::button, &SkinCheatWidget::detailsWidget>();
}

void SkinCheatWidget::InitializeWidget() { button->AddListener(engine::Bind<&SkinCheatWidget::OnCheat>(this)); }

void SkinCheatWidget::OnEnabled() {
    // Checked at each enabling, so a change of account takes effect the next time the widget is
    // enabled.
    button->SetVisible(player::LocalUser().account.accountLevel == player::EAccountLevels::DEVELOPER);
}

void SkinCheatWidget::OnCheat() {
    // The details widget must already have a skin when the button is pressed.
    const player::HeroSkin& skin = *detailsWidget->Skin();
    if (skin.isUnlocked) return;
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    const auto apply = [handle](const backend::BackendUser& user) {
        backend::BackendResponseHandler::HandleBackendUser(handle, user);
        core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(
            ui::ToastVO(ui::FixedLocalizedText("Fragment cheated!")));
    };
    // A failure is only logged; the player gets no toast.
    const auto log = [](const std::exception& failure) {
        core::Logger<SkinCheatWidget>().LogError("No fragment was cheated: {0}", failure.what());
    };
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>("getSkinFragmentForActiveHero",
                                                                    {skin.Hero()->id, skin.Id()})
        .Done(apply, log);
}

}
