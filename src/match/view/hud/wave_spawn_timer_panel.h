#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "match/grid/grid_waves.h"
#include "match/view/hud/player_view.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::match {

// Fills until the next wave of the player comes. When the wave is put off, it waits.
class WaveSpawnTimerPanel : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<WaveSpawnTimerPanel>& d);
    void SetPlayer(QuintaraPlayer* player) override;

protected:
    void OnStarted() override;

private:
    void ResetProgress();
    void UpdateProgress();
    void OnWaveTurnUpdated(QuintaraPlayer* player, const engine::Living& caller, EWaveTurnUpdateReasons reason,
                           int turn);

    engine::Ref<engine::Animator> animator;
    engine::Ref<toolbox::ProgressBar> progressBar;
    QuintaraPlayer* owner = nullptr;
    int progressStartTick = 0, nextSpawnTick = 0;
    float shownProgress = -1;
    std::vector<engine::LifeToken> pauseCallers;  // who have put the wave off since the bar moved last
};

}
