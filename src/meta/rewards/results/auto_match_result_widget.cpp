#include "meta/rewards/results/auto_match_result_widget.h"

namespace quintara::meta {

void AutoMatchResultWidget::Describe(engine::Description<AutoMatchResultWidget>& d) {
    using D = AutoMatchResultWidget;
    // `Step` is called by a button and by the animation.
    d.Base<MatchResultWidget>().Fields<&D::animator>().Call<&D::Step>("OnClicked");
}

void AutoMatchResultWidget::ShowIntro(const player::Hero*) {
    StopAllRoutines();
    StartRoutine(FinishAfterClip());
}

engine::Routine AutoMatchResultWidget::FinishAfterClip() {
    constexpr float rest = 3;  // seconds to wait after the animation
    animator->Play();
    animator->Advance(0);  // enters the state
    co_await engine::Seconds(animator->CurrentStateLength() + rest);
    Finish();
}

}
