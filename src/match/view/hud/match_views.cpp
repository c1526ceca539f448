/*
 * Connects three small HUD components to match signals. The visibility flag follows the start and
 * finish of the match, and a disconnect becomes a toast with the player's name. The quit button
 * goes straight to the menu in friend and clan training matches. Otherwise it opens a popup whose
 * confirm button leads to the same return, and the weak pointer to that popup lets the end of the
 * match close a question that is still open.
 */
#include "match/view/hud/match_views.h"

#include "app/scenes/game_scenes.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_state_model.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "match/records/replay_source.h"
#include "match/view/hear.h"
#include "player/player_profile.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

static void ReturnToMenu() {
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

void MatchViewAnimator::OnStarted() {
    Hear<MatchStartedSignal>(this, [](MatchViewAnimator* view) { view->SetVisible(true); });
    Hear<MatchFinishedSignal>(this, [](MatchViewAnimator* view) { view->SetVisible(false); });
}

void MatchQuitButton::Describe(engine::Description<MatchQuitButton>& d) {
    d.Base<Component>().Fields<&MatchQuitButton::button>();
}

// Hidden in replays, which have their own controls.
void MatchQuitButton::OnStarted() {
    // The game mode may be unset here, and then the button stays visible and usable. Leaving early
    // in a replay also skips the click listener and the finish handler below.
    const auto gameMode = GetModel<MatchConfigurationModel>()->gameMode;
    if (gameMode && gameMode->GetGameModule<IReplaySource>()) return button->SetVisible(false);
    button->AddListener(engine::Bind<&MatchQuitButton::OnClicked>(this));
    Hear<MatchFinishedSignal>(this, [](MatchQuitButton* quitButton) {
        // CloseDialog is given only a dialog type, so the weak pointer has to tell whether this
        // question is still the one on show. Without the check, another popup could be closed.
        if (!quitButton->question.expired()) ui::CloseDialog<ui::PopupDialog>();
    });
}

void MatchQuitButton::OnClicked() {
    if (!GetModel<MatchStateModel>()->isMatchRunning) return;  // the result comes next
    const EMatchTypes type = GetModel<MatchConfigurationModel>()->gameMode->MatchType();
    const bool isTraining = type == EMatchTypes::FriendMatch || type == EMatchTypes::ClanTrainingMatch;
    isTraining ? ReturnToMenu() : AskWhetherToGiveUp();
}

void MatchQuitButton::AskWhetherToGiveUp() {
    // An online match counts even if it has lost its connection and went on offline.
    const bool counts = GetModel<MatchConfigurationModel>()->matchId.has_value();
    const auto popup = std::make_shared<ui::PopUpDialogContext>("MatchQuitButton-GiveUp");
    popup->headerText = ui::LocalizedText("label_header_giveUp");
    popup->messageText = ui::LocalizedText(counts ? "label_message_giveUp" : "label_messageOffline_giveUp");
    // Only confirming has a callback here. Cancelling sets none, so the match simply goes on.
    popup->buttons = {{.buttonLabelKey = ui::LocalizedText("button_confirm_giveUp"),
                       .buttonCallback = engine::Bind<&ReturnToMenu>(),
                       .isSecondary = true},
                      {.buttonLabelKey = ui::LocalizedText("button_cancel_giveUp")}};
    question = popup;
    ui::OpenDialog(popup);
}

void FriendMatchUIService::Describe(engine::Description<FriendMatchUIService>& d) {
    d.Base<Component>().Call<&FriendMatchUIService::TestPlayerDisconnect>("TestPlayerDisconnect");
}

void FriendMatchUIService::OnCreated() {
    Hear<PlayerDisconnectedSignal>(this, &FriendMatchUIService::OnPlayerDisconnected);
}

void FriendMatchUIService::OnPlayerDisconnected(QuintaraPlayer* player) {
    // The name is an argument of the localized sentence. The player is dereferenced at once, so
    // the signal must not carry null.
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(
        "label_playerLeft_friendMatch", ui::SharedText(ui::PlayerText(player->PlayerProfile().PlayerName())))));
}

void FriendMatchUIService::TestPlayerDisconnect() {
    // Sends the same signal as a real disconnect, so its other listeners react to the test too.
    GetSignal<PlayerDisconnectedSignal>().Dispatch(
        core::GlobalContext::GetService<PlayerService>()->GetOpponentOfLocalPlayer());
}

}
