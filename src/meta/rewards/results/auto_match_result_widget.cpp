#include "meta/rewards/results/auto_match_result_widget.h"

namespace quintara::meta {

void AutoMatchResultWidget::Describe(engine::Description<AutoMatchResultWidget>& d) {
    using D = AutoMatchResultWidget;
    // A button and the clip may call these.
    d.Base<MatchResultWidget>().Fields<&D::animator>().Call<&D::Step>("OnClicked");
}

void AutoMatchResultWidget::ShowIntro(const player::Hero*) {
    StopAllRoutines();
    StartRoutine(FinishAfterClip());
}

engine::Routine AutoMatchResultWidget::FinishAfterClip() {
    constexpr float rest = 3;  // in seconds
    animator->Play();
    animator->Advance(0);  // enters the clip
    co_await engine::Seconds(animator->CurrentStateLength() + rest);
    Finish();
}

}
