/*
 * Drives several independent HUD widgets from match signals and hands the visible part to
 * animators, progress bars, texts and a tween. The tooltip controller is the exception: it starts
 * from a user action, and a routine then watches the touch flag that the pointer handlers set. The
 * wave timer keeps the most state, as it measures progress between two ticks and shifts both when
 * the wave is put off. It shows nothing useful until it has been given a player. The other widgets
 * keep no match state of their own and read what they need when a signal comes.
 */
#include "match/view/hud/match_widgets.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene_object.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_signals.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void IngameUITooltipController::Describe(engine::Description<IngameUITooltipController>& d) {
    d.Base<Component>()
        .Fields<&IngameUITooltipController::tooltipClosePanel>()
        .Call<&IngameUITooltipController::UserActionTooltip>("UserActionTooltip");
}

void IngameUITooltipController::OnCreated() {
    // The list is collected once, so tooltips that are added below this object later aren't
    // switched by SetVisible.
    for (auto* tooltip : Object().GetAllBelow<TooltipComponent>(false)) tooltips.push_back(&tooltip->Object());
    SetVisible(false);
}

void IngameUITooltipController::SetVisible(bool isVisible) {
    for (const auto& tooltip : tooltips) tooltip->SetActive(isVisible);
    tooltipClosePanel->SetActive(isVisible);
}

engine::Routine IngameUITooltipController::ShowWhileTouched() {
    // A touch must last an eighth of a second. A finger that has left by then shows no tooltip and
    // requests no pause.
    co_await engine::Seconds(0.125f);
    if (!touchActive) co_return;
    SetVisible(true);
    // This local object identifies the pause request. It lives across the waits of the routine, so
    // that the release below names the same caller as the request.
    const engine::Living pause;
    GetSignal<RequestMatchPauseSignal>().Dispatch(true, pause);
    while (touchActive) co_await engine::NextFrame();
    SetVisible(false);
    GetSignal<RequestMatchPauseSignal>().Dispatch(false, pause);
}

void WaveSpawnTimerPanel::Describe(engine::Description<WaveSpawnTimerPanel>& d) {
    d.Base<Component>().Fields<&WaveSpawnTimerPanel::animator, &WaveSpawnTimerPanel::progressBar>();
}

void WaveSpawnTimerPanel::OnStarted() {
    Hear<NextWaveTurnUpdatedSignal>(this, &WaveSpawnTimerPanel::OnWaveTurnUpdated);
    // A spawn fills the bar at once. The restart from zero comes through OnWaveTurnUpdated, when
    // the next turn is announced with the reason Spawn.
    Hear<CardWaveSpawnedSignal>(this, [](WaveSpawnTimerPanel* panel, QuintaraPlayer* player) {
        if (player != panel->owner) return;
        panel->progressBar->SetProgress(1);
        panel->animator->SetTrigger("Spawn");
    });
    Hear<MatchTickSignal>(this, &WaveSpawnTimerPanel::UpdateProgress);
    Hear<MatchStartedSignal>(this, &WaveSpawnTimerPanel::ResetProgress);
    Hear<MatchFinishedSignal>(this, [](WaveSpawnTimerPanel* panel) { panel->progressBar->SetProgress(1); });
    ResetProgress();
}

// The player may arrive before or after OnStarted. Both call ResetProgress, which does nothing
// without an owner, so the bar is set up by whichever comes second.
void WaveSpawnTimerPanel::SetPlayer(QuintaraPlayer* player) {
    owner = player;
    ResetProgress();
}

void WaveSpawnTimerPanel::ResetProgress() {
    if (!owner) return;
    progressBar->SetProgress(0);
    progressStartTick = GetModel<MatchStateModel>()->currentTick;
    // The next turn is read from the model and not from a signal, so the model must already hold
    // the new turn when a spawn update gets here.
    nextSpawnTick = MatchTypes::GetFirstTickOfTurn(GetModel<GridWaveModel>()->GetPlayerData(owner).nextSpawnTurn);
    // Lies below the whole range of 0 to 1, so the update that follows passes its check even at
    // progress 0 and also ends a pause.
    shownProgress = -1;
    UpdateProgress();
}

void WaveSpawnTimerPanel::UpdateProgress() {
    const int currentTick = GetModel<MatchStateModel>()->currentTick;
    // With a start at tick 100 and a spawn at tick 300, tick 150 gives 50 / 200 = 0.25. The
    // minimum of 1 prevents a division by zero when both ticks are equal.
    const auto wait = static_cast<float>(std::max(nextSpawnTick - progressStartTick, 1));
    const float progress = std::clamp(static_cast<float>(currentTick - progressStartTick) / wait, 0.0f, 1.0f);
    // The bar doesn't step back. After a delay the computed progress is lower than the shown one,
    // so the bar and its paused look stay until the progress has caught up.
    if (progress <= shownProgress) return;
    shownProgress = progress;
    animator->SetBool("IsPaused", false);
    pauseCallers.clear();
    progressBar->SetProgress(progress);
}

void WaveSpawnTimerPanel::OnWaveTurnUpdated(QuintaraPlayer* player, const engine::Living& caller,
                                            EWaveTurnUpdateReasons reason, int turn) {
    if (player != owner) return;
    if (reason == EWaveTurnUpdateReasons::Spawn) return ResetProgress();
    // Both ends move by the same delay, which keeps the length of the wait. If ticks 100 to 300
    // become 140 to 340 at tick 150, progress falls from 0.25 to 0.05, and the bar stands still
    // until tick 191.
    const int delay = MatchTypes::GetFirstTickOfTurn(turn) - nextSpawnTick;
    nextSpawnTick += delay;
    progressStartTick += delay;
    UpdateProgress();
    // Each caller triggers the pause animation once until the bar moves again, however often it
    // puts the wave off.
    if (std::ranges::find(pauseCallers, caller.GetLife()) == pauseCallers.end()) {
        pauseCallers.push_back(caller.GetLife());
        animator->SetTrigger("Pause");
    }
    // Has to come after UpdateProgress, which clears this flag whenever the bar moves.
    animator->SetBool("IsPaused", true);
}

void MatchEndCountdownPanelScript::Describe(engine::Description<MatchEndCountdownPanelScript>& d) {
    d.Base<Component>().Fields<&MatchEndCountdownPanelScript::animator, &MatchEndCountdownPanelScript::infoText>();
}

void MatchEndCountdownPanelScript::OnStarted() {
    Hear<SuddenDeathModeStartedSignal>(
        this, [](MatchEndCountdownPanelScript* panel) { panel->Show(ui::LocalizedText("suddendeath_start")); });
    Hear<SuddenDeathCountdownSignal>(
        this, [](MatchEndCountdownPanelScript* panel, int seconds) { panel->Show(ui::LocalizedNumber(seconds)); });
}

// The start message and the countdown numbers share one text, so a later one replaces the earlier
// and triggers the animation again.
void MatchEndCountdownPanelScript::Show(ui::SharedText text) {
    infoText->SetText(std::move(text));
    animator->SetTrigger("Show");
}

void MatchGridForceIndicatorWidget::Describe(engine::Description<MatchGridForceIndicatorWidget>& d) {
    using D = MatchGridForceIndicatorWidget;
    d.Base<AWidget>().Fields<&D::rotationTarget, &D::lerpDuration, &D::lerpEase>();
}

void MatchGridForceIndicatorWidget::InitializeWidget() {
    Hear<MatchStartedSignal>(this, &MatchGridForceIndicatorWidget::Turn);
    Hear<GridForceChangedSignal>(this, &MatchGridForceIndicatorWidget::Turn);
}

void MatchGridForceIndicatorWidget::Turn() {
    const int player = GetService<PlayerService>()->GetLocalPlayer()->MatchPlayerId();
    const GridVector force = GetModel<GridForceModel>()->GetGridForce(player);
    // A force of (1, 0) gives atan2(-1, 0), which is -90 degrees, and (0, 1) gives 0.
    const float angle = std::atan2(-static_cast<float>(force.x), static_cast<float>(force.y));  // from up; 0 for none
    // Starts from the present rotation, so a force that changes in mid-turn doesn't make the
    // indicator jump back.
    tweener.Start(rotationTarget->LocalRotation(),
                  engine::Quaternion::AboutAxis({0, 0, 1}, angle * 180 / std::numbers::pi_v<float>), lerpDuration,
                  engine::Bind<&engine::Transform::SetLocalRotation>(rotationTarget.Get()), {.ease = lerpEase});
}

void OfflineMatchInfoPanel::Describe(engine::Description<OfflineMatchInfoPanel>& d) {
    d.Base<Component>().Fields<&OfflineMatchInfoPanel::animator>();
}

void OfflineMatchInfoPanel::OnStarted() {
    Hear<ConfigureMatchSignal>(this, [](OfflineMatchInfoPanel* panel, const std::shared_ptr<const GameMode>& gameMode,
                                        const MatchParticipants&) { panel->Show(*gameMode); });
    Hear<MatchStartedSignal>(
        this, [](OfflineMatchInfoPanel* panel) { panel->Show(*GetModel<MatchConfigurationModel>()->gameMode); });
}

void OfflineMatchInfoPanel::Show(const GameMode& gameMode) {
    const auto* const settings = gameMode.GetGameModule<IMatchSettingsModule>();
    // A mode without a settings module counts as not offline.
    animator->SetBool("IsOfflineMatch", settings && settings->ConnectionMode() == EConnectionModes::Offline);
}

}
