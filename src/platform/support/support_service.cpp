/*
 * Starts the help desk late and forwards calls to it. The first loaded user sets a timer that
 * leads to Initialize, and opening a screen calls Initialize directly, so whichever comes first
 * does the work. A non-null updateController is the mark of a finished initialization, and the
 * other methods check it before they use the tool or the count.
 */
#include "platform/support/support_service.h"

#include <utility>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "platform/support/request_update_controller.h"
#include "player/game_state.h"
#include "ui/localization/localization_service.h"

namespace quintara::platform {

using core::GlobalContext::GetSignal;
using engine::Bind;

SupportService::SupportService() {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&SupportService::OnUserLoaded>(this));
}

// Defined here because the header only declares the types held by the unique pointers, and
// deleting them needs the full definitions.
SupportService::~SupportService() = default;

void SupportService::OnUserLoaded(const player::User&) {
    initializeHandle = app::TimerService::Instance()->AddTimer(Bind<&SupportService::Initialize>(this),
                                                               static_cast<float>(initializeDelay.TotalSeconds()));
}

void SupportService::Initialize() {
    // When a screen was opened before the minute was over, the waiting timer is no longer needed.
    app::TimerService::Instance()->RemoveTimer(std::exchange(initializeHandle, {}));
    if (updateController) return;
    const std::string& playerTag = player::LocalUser().playerTag;
    // Leaves updateController null, so no screen opens, and a later call tries again.
    if (playerTag.empty()) return core::Logger<SupportService>().LogWarning("The help desk needs a player.");
    impl = std::make_unique<ZendeskImpl>(SdkSettings::Read().helpDesk);
    UpdateLanguage();
    impl->Initialize(playerTag);
    // The provider lives inside impl. The class declares impl before the controller, so it is
    // destroyed after it; keep that order.
    updateController = std::make_unique<RequestUpdateController>(impl->GetUpdateProvider(), updateInterval);
    updateController->Update(true);
    // Added only now, since UpdateLanguage uses impl without a null check.
    GetSignal<ui::LanguageChangedSignal>().AddListener(Bind<&SupportService::UpdateLanguage>(this));
    core::Logger<SupportService>().LogInfo("Initialized support service.");
}

void SupportService::UpdateLanguage() {
    impl->SetLanguage(
        core::GlobalContext::GetService<ui::LocalizationService>()->GetCurrentLanguage()->zendeskLocaCode);
}

void SupportService::ShowHelpCenter() {
    Initialize();
    ClearUpdates();
    if (updateController) impl->ShowHelpCenter();
}

void SupportService::ShowRequestList() {
    Initialize();
    ClearUpdates();
    if (updateController) impl->ShowRequestList();
}

int SupportService::GetUpdateCount() const { return updateController ? updateController->UpdateCount() : 0; }

void SupportService::UpdateRequestUpdates() {
    if (updateController) updateController->Update(true);
}

void SupportService::ClearUpdates() {
    if (updateController) updateController->ClearUpdates();
}

void SupportService::Dispose() {
    // The user may be loaded but the minute not yet over, so a pending initialization is cancelled
    // as well.
    app::TimerService::Instance()->RemoveTimer(std::exchange(initializeHandle, {}));
    GetSignal<player::UserLoadedSignal>().RemoveListener(Bind<&SupportService::OnUserLoaded>(this));
    GetSignal<ui::LanguageChangedSignal>().RemoveListener(Bind<&SupportService::UpdateLanguage>(this));
    if (updateController) updateController->Dispose();
}

}
