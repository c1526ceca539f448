#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/callback.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/spell_deck_signals.h"
#include "social/links/replay_link.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/dialogs/ingame_notification.h"

namespace quintara::meta {

// Work that waits for an idle menu; see MenuActionService.
class IMenuAction : public engine::Living {
public:
    virtual void Execute(engine::Callback<> finishedCallback) = 0;  // calls back exactly once, maybe before it returns
};

class DelegatedMenuAction : public IMenuAction {
public:
    using Work = std::function<void(engine::Callback<> finishedCallback)>;

    explicit DelegatedMenuAction(engine::Callback<> action);                  // finishes when it returns
    explicit DelegatedMenuAction(Work action) : action(std::move(action)) {}  // finishes when it calls back
    void Execute(engine::Callback<> finishedCallback) override { action(std::move(finishedCallback)); }

private:
    Work action;
};

// These dispatch a signal, and finish at once.
struct IngameNotificationMenuAction : DelegatedMenuAction {
    explicit IngameNotificationMenuAction(ui::IngameNotificationContext context);
};
struct ShowPlayerProfileMenuAction : DelegatedMenuAction {
    ShowPlayerProfileMenuAction(std::string playerTag, EPlayerProfileTabs tab);
};
struct ShowReplayMenuAction : DelegatedMenuAction {
    explicit ShowReplayMenuAction(social::ReplayLink link);
};
struct ShowSpellDeckMenuAction : DelegatedMenuAction {
    explicit ShowSpellDeckMenuAction(std::shared_ptr<const SharedSpellDeck> deck);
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

// Shows the clan of an invitation, or tells the player in a popup why he cannot join one.
class JoinClanMenuAction : public IMenuAction {
public:
    JoinClanMenuAction(std::string tag, std::string joinToken) : tag(std::move(tag)), joinToken(std::move(joinToken)) {}
    void Execute(engine::Callback<> finishedCallback) override;

private:
    std::string tag, joinToken;
    std::shared_ptr<OpenDialogMenuAction> popupAction;
};

// A popup with one button, which the back key closes, too.
std::shared_ptr<OpenDialogMenuAction> CreateNoticeAction(std::string debugName, std::string headerKey,
                                                         std::string messageKey);

}
