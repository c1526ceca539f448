#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "match/grid/grid_waves.h"
#include "match/view/hud/player_view.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::match {

// A progress bar until the player's next wave. It stops while the wave is being delayed.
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
    std::vector<engine::LifeToken> pauseCallers;  // what has delayed the wave since the bar last moved
};

}
