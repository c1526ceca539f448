/*
 * Declares the dialog that joins the friend list, the feed and the friend bonus with the buttons
 * around them. It refers to its widgets through Ref members and forward declarations, so code that
 * includes this header doesn't pull in theirs.
 */
#pragma once

#include "app/services/timer_service.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {
class KtPlayButton;
class LabelButton;
}
namespace quintara::ui {
class BaseButton;
class PopupWidgetVisualizer;
}

namespace quintara::social {

class FriendBonusWidgetController;
class FriendListWidget;
class PlayerFeedWidget;

// Shows the friends, the feed and the friend bonus.
class SocialDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<SocialDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBecomeVisible() override;
    void OnBecomeInvisible() override;

private:
    void OnInviteFriends();
    void OnMatchInfo();
    void OnFacebookFriendsRequested(bool isFinished);
    void StopTimer();

    // Counted from the moment the dialog becomes visible until the bonus widget starts to update.
    float friendBonusUpdateDelay = 1;  // in seconds
    engine::Ref<PlayerFeedWidget> feedWidget;
    engine::Ref<FriendBonusWidgetController> friendBonusWidget;
    engine::Ref<ui::PopupWidgetVisualizer> infoVisualizer;
    engine::Ref<meta::LabelButton> inviteFriendsButton;
    engine::Ref<ui::BaseButton> matchInfoButton, friendlyFightButton;
    engine::Ref<engine::SceneObject> facebookWaitOverlay;
    engine::Ref<FriendListWidget> friendList;
    engine::Ref<meta::KtPlayButton> ktPlayButton;
    // The timer for this delay; empty after StopTimer.
    app::TimerHandle transitionHandle;
};

}
