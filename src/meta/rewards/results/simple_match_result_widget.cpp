/*
 * Lets the player continue once two things have happened, in either order: the clip has reached
 * its event and the reward has arrived. Each handler sets its own flag and checks the other, so
 * the later one opens the screen. ShowIntro clears both flags, so it has to run before either
 * handler.
 */
#include "meta/rewards/results/simple_match_result_widget.h"

#include "meta/widgets/continue_overlay.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/widgets/clickable_panel.h"

namespace quintara::meta {

void SimpleMatchResultWidget::Describe(engine::Description<SimpleMatchResultWidget>& d) {
    using D = SimpleMatchResultWidget;
    d.Base<MatchResultWidget>()
        .Fields<&D::clickArea, &D::animator, &D::continueOverlay>()
        .Call<&D::Event_HideMatch>("Event_HideMatch")
        .Call<&D::Event_ShowContinue>("Event_ShowContinue");
}

void SimpleMatchResultWidget::InitializeWidget() {
    clickArea->OnClickedEvent = engine::Bind<&SimpleMatchResultWidget::Step>(this);
    SetMayContinue(false, true);
}

void SimpleMatchResultWidget::ShowIntro(const player::Hero*) {
    hasReceivedRewards = hasFinishedAnimation = false;
    SetMayContinue(false, true);
    animator->Play();
}

void SimpleMatchResultWidget::ShowReward(const std::shared_ptr<player::MatchReward>&) {
    // Only the arrival counts; the reward itself isn't read and may be null.
    hasReceivedRewards = true;
    if (hasFinishedAnimation) SetMayContinue(true, false);
}

void SimpleMatchResultWidget::Event_ShowContinue() {
    hasFinishedAnimation = true;
    if (hasReceivedRewards) SetMayContinue(true, false);
}

void SimpleMatchResultWidget::SetMayContinue(bool mayContinue, bool instant) {
    clickArea->SetEnabled(mayContinue);
    if (mayContinue) return ui::Show(*continueOverlay, instant);
    ui::Hide(*continueOverlay, instant);
}

}
