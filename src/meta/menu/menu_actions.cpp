#include "meta/menu/menu_actions.h"

#include "ui/dialogs/notification_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

void DelegatedMenuAction::Execute(engine::Callback<> finishedCallback) {
    action();
    finishedCallback();
}

void IngameNotificationMenuAction::Execute(engine::Callback<> finishedCallback) {
    GetSignal<ui::ShowIngameNotificationSignal>().Dispatch(context);
    finishedCallback();
}

void OpenDialogMenuAction::Execute(engine::Callback<> finishedCallback) {
    GetSignal<ui::OpenDialogSignal>().Dispatch(request);
    if (!waitForClosedDialog) return finishedCallback();
    onFinished = std::move(finishedCallback);
    GetSignal<ui::DialogClosedSignal>().AddListener(engine::Bind<&OpenDialogMenuAction::OnDialogClosed>(this));
}

void OpenDialogMenuAction::OnDialogClosed(engine::TypeKey dialogType) {
    if (dialogType != request.dialogType) return;
    GetSignal<ui::DialogClosedSignal>().RemoveListener(engine::Bind<&OpenDialogMenuAction::OnDialogClosed>(this));
    onFinished();
}

}
