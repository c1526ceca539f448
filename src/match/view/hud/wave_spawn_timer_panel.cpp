/*
 * Fills a bar from the last reset to the first tick of the player's next wave turn. Match ticks
 * push the progress forward, a spawn update restarts it, and other turn updates shift the waiting
 * period and mark the bar as paused. The pause ends when the progress exceeds what was last shown.
 * While automatic waves are off, the bar is held at zero.
 */
#include "match/view/hud/wave_spawn_timer_panel.h"

#include <algorithm>
#include "match/engine/match_signals.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_types.h"
#include "match/modes/game_mode.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

void WaveSpawnTimerPanel::Describe(engine::Description<WaveSpawnTimerPanel>& d) {
    d.Base<Component>().Fields<&WaveSpawnTimerPanel::animator, &WaveSpawnTimerPanel::progressBar>();
}

void WaveSpawnTimerPanel::OnStarted() {
    Hear<NextWaveTurnUpdatedSignal>(this, &WaveSpawnTimerPanel::OnWaveTurnUpdated);
    Hear<CardWaveSpawnedSignal>(this, [](WaveSpawnTimerPanel* panel, QuintaraPlayer* player) {
        if (player != panel->owner) return;
        panel->progressBar->SetProgress(1);
        panel->shownProgress = -1;  // the next tick shows its progress, even if an effect has put off the next wave
        panel->animator->SetTrigger("Spawn");
    });
    Hear<MatchTickSignal>(this, &WaveSpawnTimerPanel::UpdateProgress);
    Hear<MatchStartedSignal>(this, &WaveSpawnTimerPanel::ResetProgress);
    Hear<MatchFinishedSignal>(this, [](WaveSpawnTimerPanel* panel) { panel->progressBar->SetProgress(1); });
    ResetProgress();
}

void WaveSpawnTimerPanel::SetPlayer(QuintaraPlayer* player) {
    owner = player;
    ResetProgress();
}

void WaveSpawnTimerPanel::ResetProgress() {
    // Without a player there is no wave to look up. SetPlayer calls this again once there is one.
    if (!owner) return;
    progressBar->SetProgress(0);
    progressStartTick = GetModel<MatchStateModel>()->currentTick;
    nextSpawnTick = MatchTypes::GetFirstTickOfTurn(GetModel<GridWaveModel>()->GetPlayerData(owner).nextSpawnTurn);
    // While automatic waves are off, UpdateProgress returns before it changes this value, so the
    // first tick after they are switched on is sure to be shown.
    shownProgress = -1;
    UpdateProgress();
}

void WaveSpawnTimerPanel::UpdateProgress() {
    // Without automatic waves, for instance in the tutorial, the next wave is unknown.
    if (!GetModel<GridWaveModel>()->autoSpawnWaves) return progressBar->SetProgress(0);
    const int currentTick = GetModel<MatchStateModel>()->currentTick;
    // From tick 40 to tick 120 the wait is 80, so tick 60 shows 20 / 80 = 0.25. The lower bound of
    // 1 avoids dividing by zero.
    const auto wait = static_cast<float>(std::max(nextSpawnTick - progressStartTick, 1));
    const float progress = std::clamp(static_cast<float>(currentTick - progressStartTick) / wait, 0.0f, 1.0f);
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
    // Moving both ticks keeps the wait at its length. If a wave due at tick 120 is put off to 160,
    // the period 40 to 120 becomes 80 to 160, and a bar at 0.25 moves again after tick 100.
    const int delay = MatchTypes::GetFirstTickOfTurn(turn) - nextSpawnTick;
    nextSpawnTick += delay;
    progressStartTick += delay;
    UpdateProgress();
    // A caller that puts the wave off repeatedly triggers the animation once, until the bar moves
    // and the list is cleared.
    if (std::ranges::find(pauseCallers, caller.GetLife()) == pauseCallers.end()) {
        pauseCallers.push_back(caller.GetLife());
        animator->SetTrigger("Pause");
    }
    // Set last, because UpdateProgress may just have cleared it.
    animator->SetBool("IsPaused", true);
}

}
