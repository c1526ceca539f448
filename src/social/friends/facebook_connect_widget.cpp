/*
 * Shows a button that starts the Facebook login and dims it while the player is connected.
 * `InitializeWidget` subscribes to the user, friend and id signals, and their handlers all end in
 * `SetInteractable`.
 */
#include "social/friends/facebook_connect_widget.h"

#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "social/friends/facebook_service.h"
#include "social/friends/facebook_signals.h"
#include "social/friends/friend_service.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void FacebookConnectWidget::Describe(engine::Description<FacebookConnectWidget>& d) {
    d.Base<AWidget>().Fields<&FacebookConnectWidget::button, &FacebookConnectWidget::label>();
}

void FacebookConnectWidget::InitializeWidget() {
    // Without a bound `FacebookService` the widget hides itself and adds no listeners, so the
    // handlers below can rely on the service.
    if (!core::GlobalContext::Services().HasBinding<FacebookService>()) return Object().SetActive(false);
    // Accepts any arguments, so one handler serves signals with different payloads.
    const auto update = Bind(this, [this](const auto&...) { UpdateFacebookConnectButton(); });
    button->OnClick.Add(Bind<&FacebookConnectWidget::OnButtonPressed>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(update);
    GetSignal<UpdateFacebookFriendsSignal>().AddListener(update);
    GetSignal<FacebookIdUpdatedSignal>().AddListener(Bind<&FacebookConnectWidget::OnFacebookIdUpdated>(this));
    UpdateFacebookConnectButton();
}

bool FacebookConnectWidget::IsConnectedToFacebook() const {
    return GetService<FriendService>()->IsConnectedToFacebook() && GetService<FacebookService>()->IsLoggedIn();
}

void FacebookConnectWidget::SetInteractable(bool isInteractable) {
    button->SetInteractable(isInteractable);
    engine::Color color = label->GetColor();
    // Only the opacity changes, to 1 or 0.7; the label keeps its colour.
    color.a = isInteractable ? 1 : 0.7f;
    label->SetColor(color);
}

// Uses the new `id`, because the user record gets it only after this signal.
void FacebookConnectWidget::OnFacebookIdUpdated(const std::string& id) {
    // An empty id enables the button. A filled id disables it only while the network session is
    // also logged in.
    SetInteractable(id.empty() || !GetService<FacebookService>()->IsLoggedIn());
}

void FacebookConnectWidget::OnButtonPressed() {
    // The login signal asks a logged-in player whether to log out, so a press while connected must
    // not send it.
    if (!IsConnectedToFacebook()) GetSignal<FacebookLoginSignal>().Dispatch();
}

}
