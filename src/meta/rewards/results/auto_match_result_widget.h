#pragma once

#include "engine/animation/clip_player.h"
#include "meta/rewards/results/match_result_widget.h"

namespace quintara::meta {

// For matches without a player: plays one animation, and finishes by itself some seconds later.
class AutoMatchResultWidget : public MatchResultWidget {
public:
    static void Describe(engine::Description<AutoMatchResultWidget>& d);

    void ShowIntro(const player::Hero* hero) override;
    void Step() override { Finish(); }

private:
    engine::Routine FinishAfterClip();

    engine::Ref<engine::ClipPlayer> animator;
};

}
