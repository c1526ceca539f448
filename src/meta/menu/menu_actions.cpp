/*
 * Turns queued menu work into signals and dialogs. The simple actions wrap a callback that
 * dispatches one signal, and finish as soon as Dispatch returns. The dialog action opens its
 * dialog and then either finishes at once or keeps the finished callback until a dialog of that
 * type closes. The clan action passes its callback on with a signal, or shows a notice popup whose
 * end becomes its own end.
 */
#include "meta/menu/menu_actions.h"

#include "app/features/feature_service.h"
#include "core/logging/log_manager.h"
#include "player/game_state.h"
#include "social/clans/clan_signals.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

template<class S, class... A> static engine::Callback<> Dispatching(A... arguments) {
    // The arguments are captured by value, because the action may run long after the constructor
    // that supplied them has returned.
    return [=] { GetSignal<S>().Dispatch(arguments...); };
}

DelegatedMenuAction::DelegatedMenuAction(engine::Callback<> action)
    : action([action](const engine::Callback<>& finishedCallback) {
          action();
          finishedCallback();
      }) {}

IngameNotificationMenuAction::IngameNotificationMenuAction(ui::IngameNotificationContext context)
    : DelegatedMenuAction(Dispatching<ui::ShowIngameNotificationSignal>(std::move(context))) {}

ShowPlayerProfileMenuAction::ShowPlayerProfileMenuAction(std::string playerTag, EPlayerProfileTabs tab)
    : DelegatedMenuAction(Dispatching<ShowPlayerProfileSignal>(ShowPlayerProfileData::Tag(std::move(playerTag), tab))) {
}

ShowReplayMenuAction::ShowReplayMenuAction(social::ReplayLink link)
    : DelegatedMenuAction(Dispatching<social::LoadAndShowReplaySignal>(std::move(link), true)) {}

ShowSpellDeckMenuAction::ShowSpellDeckMenuAction(std::shared_ptr<const SharedSpellDeck> deck)
    : DelegatedMenuAction(Dispatching<ShowSpellDeckSignal>(std::move(deck))) {}

void OpenDialogMenuAction::Execute(engine::Callback<> finishedCallback) {
    GetSignal<ui::OpenDialogSignal>().Dispatch(request);
    // A dialog that could not be opened, or has already closed, will not dispatch DialogClosedSignal.
    const ui::DialogController* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    const bool isOpen = dialogs && dialogs->IsDialogOpen(request.dialogType);
    if (!waitForClosedDialog || !isOpen) return finishedCallback();
    // Stored before the listener is added, so that OnDialogClosed always finds a callback to call.
    onFinished = std::move(finishedCallback);
    GetSignal<ui::DialogClosedSignal>().AddListener(engine::Bind<&OpenDialogMenuAction::OnDialogClosed>(this));
}

void OpenDialogMenuAction::OnDialogClosed(engine::TypeKey dialogType) {
    // Other dialogs may close while this one stays open, and they must not end the wait.
    if (dialogType != request.dialogType) return;
    // Removed before calling back, so that a later dialog of the same type cannot finish this
    // action a second time.
    GetSignal<ui::DialogClosedSignal>().RemoveListener(engine::Bind<&OpenDialogMenuAction::OnDialogClosed>(this));
    onFinished();
}

void JoinClanMenuAction::Execute(engine::Callback<> finishedCallback) {
    if (GetService<app::FeatureService>()->HasStatus(app::EFeatures::CLANS, app::EFeatureStatus::LOCKED)) {
        // Kept in a member, because the popup's action is still needed when its dialog closes,
        // after Execute has returned.
        popupAction = CreateNoticeAction("ClanModifyDialog-Locked", "label_clansNotUnlocked_popUpHeader",
                                         "label_clansNotUnlocked_popUpMessage");
    } else if (player::LocalUser().clan) {
        popupAction = CreateNoticeAction("JoinClanMenuAction-AlreadyClanMember", "label_alreadyInClan_popUpHeader",
                                         "label_alreadyInClan_popUpMessage");
    } else {
        // The callback travels with the signal, so it is up to the receiver to finish this action.
        return GetSignal<social::ShowClanDetailsSignal>().Dispatch({tag, joinToken, std::move(finishedCallback)});
    }
    popupAction->Execute([finishedCallback] {
        core::Logger<JoinClanMenuAction>().LogDebug("Clan joining canceled.");
        finishedCallback();
    });
}

std::shared_ptr<OpenDialogMenuAction> CreateNoticeAction(std::string debugName, std::string headerKey,
                                                         std::string messageKey) {
    const auto popup = std::make_shared<ui::PopUpDialogContext>(std::move(debugName));
    popup->headerText = ui::LocalizedText(std::move(headerKey));
    popup->messageText = ui::LocalizedText(std::move(messageKey));
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    return OpenDialogMenuAction::Create<ui::PopupDialog>(popup);
}

}
