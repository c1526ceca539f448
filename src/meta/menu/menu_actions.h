#pragma once

#include "engine/callback.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/dialogs/ingame_notification.h"

namespace quintara::meta {

// Work that waits for an idle menu; see MenuActionService.
class IMenuAction : public engine::Living {
public:
    virtual void Execute(engine::Callback<> finishedCallback) = 0;  // calls back once, perhaps inside the call
};

class DelegatedMenuAction : public IMenuAction {
public:
    explicit DelegatedMenuAction(engine::Callback<> action) : action(std::move(action)) {}
    void Execute(engine::Callback<> finishedCallback) override;

private:
    engine::Callback<> action;
};

class IngameNotificationMenuAction : public IMenuAction {
public:
    explicit IngameNotificationMenuAction(ui::IngameNotificationContext context) : context(std::move(context)) {}
    void Execute(engine::Callback<> finishedCallback) override;

private:
    ui::IngameNotificationContext context;
};

// Finishes when a dialog of its type closes, so that queued popups appear one after the other.
class OpenDialogMenuAction : public IMenuAction {
public:
    explicit OpenDialogMenuAction(ui::OpenDialogVO request) : request(std::move(request)) {}
    template<class D> static std::shared_ptr<OpenDialogMenuAction> Create(ui::ContextOf<D> context = nullptr) {
        return std::make_shared<OpenDialogMenuAction>(ui::OpenDialogVO::Of<D>(std::move(context)));
    }
    void Execute(engine::Callback<> finishedCallback) override;

    bool waitForClosedDialog = true;

private:
    void OnDialogClosed(engine::TypeKey dialogType);

    ui::OpenDialogVO request;
    engine::Callback<> onFinished;
};

}
