#include "match/view/hud/match_views.h"

#include "app/scenes/game_scenes.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "match/records/replay_source.h"
#include "match/view/hear.h"
#include "player/player_profile.h"
#include "ui/dialogs/toast.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;

void MatchViewAnimator::OnStarted() {
    Hear<MatchStartedSignal>(this, [](MatchViewAnimator* view) { view->SetVisible(true); });
    Hear<MatchFinishedSignal>(this, [](MatchViewAnimator* view) { view->SetVisible(false); });
}

void MatchQuitButton::Describe(engine::Description<MatchQuitButton>& d) {
    d.Base<Component>().Fields<&MatchQuitButton::button>();
}

// Hidden in replays, which have their own controls.
void MatchQuitButton::OnStarted() {
    const auto gameMode = core::GlobalContext::GetModel<MatchConfigurationModel>()->gameMode;
    if (gameMode && gameMode->GetGameModule<IReplaySource>()) return button->SetVisible(false);
    button->AddListener(
        [] { GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true}); });
}

void FriendMatchUIService::Describe(engine::Description<FriendMatchUIService>& d) {
    d.Base<Component>().Call<&FriendMatchUIService::TestPlayerDisconnect>("TestPlayerDisconnect");
}

void FriendMatchUIService::OnCreated() {
    Hear<PlayerDisconnectedSignal>(this, &FriendMatchUIService::OnPlayerDisconnected);
}

void FriendMatchUIService::OnPlayerDisconnected(QuintaraPlayer* player) {
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(
        "label_playerLeft_friendMatch", ui::SharedText(ui::PlayerText(player->PlayerProfile().PlayerName())))));
}

void FriendMatchUIService::TestPlayerDisconnect() {
    GetSignal<PlayerDisconnectedSignal>().Dispatch(
        core::GlobalContext::GetService<PlayerService>()->GetOpponentOfLocalPlayer());
}

}
