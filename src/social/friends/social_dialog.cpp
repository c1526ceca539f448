/*
 * Runs the social dialog while it is opened, shown, hidden and closed. Opening fills the feed and
 * marks it as read; closing clears it and the selection of a friend. Visibility controls the
 * friend bonus: a timer starts its updates a moment after the dialog appears, and hiding stops
 * both the timer and the updates.
 */
#include "social/friends/social_dialog.h"

#include "meta/widgets/buttons.h"
#include "meta/world/widgets/ktplay_button.h"
#include "pvp/matchmaking/open_search.h"
#include "social/feed/player_feed_widget.h"
#include "social/feed/social_feed_service.h"
#include "social/friends/facebook_signals.h"
#include "social/friends/friend_bonus_service.h"
#include "social/friends/friend_bonus_widget.h"
#include "social/friends/friend_list_widget.h"
#include "social/friends/friend_service.h"
#include "social/links/sharing_service.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void SocialDialog::Describe(engine::Description<SocialDialog>& d) {
    using D = SocialDialog;
    d.Base<ADialog>()
        .Fields<&D::friendBonusUpdateDelay, &D::feedWidget, &D::friendBonusWidget, &D::infoVisualizer,
                &D::inviteFriendsButton, &D::matchInfoButton, &D::friendlyFightButton>()
        .Fields<&D::facebookWaitOverlay, &D::friendList, &D::ktPlayButton>();
}

void SocialDialog::InitializeView() {
    GetSignal<FacebookFriendsRequestedSignal>().AddListener(Bind<&SocialDialog::OnFacebookFriendsRequested>(this));
    // The empty tag names no friend; the banner of a challenge passes the challenger's tag
    // instead.
    friendlyFightButton->AddListener([] { pvp::SearchFriend(""); });
    inviteFriendsButton->AddListener(Bind<&SocialDialog::OnInviteFriends>(this));
    matchInfoButton->AddListener(Bind<&SocialDialog::OnMatchInfo>(this));
}

void SocialDialog::OnOpen() {
    const auto service = GetService<SocialFeedService>();
    feedWidget->SetFeed(service->Feed());
    // Needs the old timestamp, so it must come before SetReadtimestampToNow; otherwise the new
    // messages would already count as read.
    feedWidget->FadeInNewMessages(service->ActivityObserver().LastReadTimestamp());
    service->SetReadtimestampToNow();
    GetService<FriendBonusService>()->Refresh();
}

void SocialDialog::OnClose() {
    friendList->HideSelection();
    feedWidget->ClearFeed();
    // Also covers messages that came in while the dialog was open.
    GetService<SocialFeedService>()->SetReadtimestampToNow();
}

void SocialDialog::OnBecomeVisible() {
    // Only one handle is kept, so an earlier timer must go before a new one is stored, or
    // StopTimer could no longer reach it.
    StopTimer();
    transitionHandle = GetService<app::TimerService>()->AddTimer(
        Bind<&FriendBonusWidgetController::EnableUpdating>(friendBonusWidget.Get()), friendBonusUpdateDelay);
    ktPlayButton->UpdateButton();
}

void SocialDialog::OnBecomeInvisible() {
    // Without this, a pending timer could switch the updates on again while the dialog is hidden.
    StopTimer();
    friendBonusWidget->DisableUpdating();
}

void SocialDialog::StopTimer() {
    GetService<app::TimerService>()->RemoveTimer(transitionHandle);
    transitionHandle = {};
}

void SocialDialog::OnFacebookFriendsRequested(bool isFinished) { facebookWaitOverlay->SetActive(!isFinished); }
void SocialDialog::OnInviteFriends() { GetService<SharingService>()->ShareFriendInvitation(); }
void SocialDialog::OnMatchInfo() { infoVisualizer->Toggle(this); }

}
