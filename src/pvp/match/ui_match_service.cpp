/*
 * Connects the end of a match with the player's way out of it, and keeps his online status up to
 * date. `OnCreated` subscribes to three signals: the start publishes whom or what he is fighting,
 * the finish publishes the result and opens the result dialog, and a failure opens an error.
 * Closing the result calls `OnMatchResultShown`, which chooses the next scene, while the error's
 * button leads straight to the menu.
 */
#include "pvp/match/ui_match_service.h"

#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "backend/requests/settings_requests.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/modes/participant_modules.h"
#include "match/players/player_model.h"
#include "match/records/replay_source.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"
#include "pvp/matchmaking/local_controllers.h"
#include "tutorial/tutorial_level_definition.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::pvp {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static void GoToMenu() {
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

static void PublishFight(const match::GameMode& gameMode) {
    const auto players = GetService<match::PlayerService>();
    auto& publish = GetSignal<player::ChangeClientOnlineStatusSignal>();
    // Checked first, because a replay keeps the match type of the recorded match. A replayed boss
    // match must show as a replay, not as a boss match.
    if (gameMode.GetGameModule<match::IReplaySource>()) {
        return publish.Dispatch(player::ReplayPlayerStatus::Instance());
    }
    // A boss match is described by the local player's area instead of an opponent.
    if (gameMode.MatchType() == match::EMatchTypes::BossMatch) {
        const int areaId = players->GetLocalPlayer()->PlayerProfile().AreaId();
        return publish.Dispatch(std::make_shared<player::BossMatchPlayerStatus>(areaId));
    }
    const auto* const opponent = players->GetOpponentOfLocalPlayer();
    // Without an opponent the status is still published, with an empty tag and name.
    const std::string tag = opponent ? opponent->PlayerProfile().PlayerTag() : "";
    const std::string name = opponent ? opponent->PlayerProfile().PlayerName() : "";
    publish.Dispatch(std::make_shared<player::MatchPlayerStatus>(gameMode.MatchType(), tag, name));
}

static void PublishResult(const match::MatchResultVO& matchResult) {
    const auto players = GetService<match::PlayerService>();
    const match::EMatchResults result = matchResult.GetMatchResult();
    auto& publish = GetSignal<player::ChangeClientOnlineStatusSignal>();
    // Follows the same split as `PublishFight`. Replays need no branch, since `OnFinishedMatch`
    // does not call this for them.
    if (matchResult.gameMode->MatchType() == match::EMatchTypes::BossMatch) {
        const int areaId = players->GetLocalPlayer()->PlayerProfile().AreaId();
        return publish.Dispatch(std::make_shared<player::BossMatchResultPlayerStatus>(areaId, result));
    }
    const std::string opponentName = players->GetOpponentOfLocalPlayer()->PlayerProfile().PlayerName();
    publish.Dispatch(std::make_shared<player::MatchResultPlayerStatus>(result, opponentName));
}

void UIMatchService::Describe(engine::Description<UIMatchService>& d) {
    d.Base<Component>().Fields<&UIMatchService::dialogController>();
}

void UIMatchService::OnCreated() {
    // The mode is read when the match starts, not when the component is created, so it is the mode
    // of that match.
    GetSignal<match::MatchStartedSignal>().AddListener(engine::Bind(
        this, [] { PublishFight(*core::GlobalContext::GetModel<match::MatchConfigurationModel>()->gameMode); }));
    GetSignal<match::MatchFinishedSignal>().AddListener(engine::Bind<&UIMatchService::OnFinishedMatch>(this));
    GetSignal<match::MatchFailedSignal>().AddListener(engine::Bind<&UIMatchService::OnMatchFailed>(this));
}

void UIMatchService::OnFinishedMatch(const match::MatchResultVO& matchResult) {
    // Has to come before `OpenDialog`, or it would close the result dialog too.
    dialogController->CloseAllDialogs();
    if (!matchResult.gameMode->GetGameModule<match::IReplaySource>()) PublishResult(matchResult);
    const int heroId = GetService<match::PlayerService>()->GetLocalPlayer()->TheCharacterDefinition().Id();
    const auto context = std::make_shared<meta::MatchResultDialogContext>();
    context->matchResult = matchResult.GetMatchResult();
    context->gameMode = matchResult.gameMode;
    context->hero = player::LocalUser().heroStorage.GetHero(heroId);
    // The scene changes only through this callback, so the player can look at the result first.
    context->resultShownCallback = engine::Bind<&UIMatchService::OnMatchResultShown>(this);
    ui::OpenDialog(context);
}

void UIMatchService::OnMatchResultShown() {
    const auto gameMode = core::GlobalContext::GetModel<match::MatchConfigurationModel>()->gameMode;
    // A mode with its own way out decides alone; neither the tutorial step nor the menu below is
    // reached.
    if (const auto* const module = gameMode->GetGameModule<match::ICustomLeaveModule>()) return module->LeaveMatch();
    if (gameMode->GetGameModule<match::TutorialModule>()) {
        // While levels remain, the next tutorial match loads. After the last one the progress is
        // sent once and the player goes to the menu.
        if (!tutorial::HasFinishedTutorial()) return LoadTutorialMatch(gameMode);
        backend::SetTutorialProgressBackendRequest::SendRequest(0, -1, false);
    }
    GoToMenu();
}

void UIMatchService::OnMatchFailed() {
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::Exception,
                                               {{ui::DefaultPopUpButtonLabels::Ok, engine::Bind<&GoToMenu>()}});
}

}
