/*
 * Shows and hides the banner by one animator bool, and reports back when the matching animation
 * has ended. Show and Hide each store a callback, which is taken out and called as soon as the
 * animator leaves the state of that name. A callback therefore serves for one run only.
 */
#include "meta/rewards/results/banner_result_widget.h"

#include "meta/rewards/results/match_result_widget.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void BannerResultWidget::Describe(engine::Description<BannerResultWidget>& d) {
    using D = BannerResultWidget;
    d.Base<AWidget>().Fields<&D::animator>().Call<&D::Event_HideWinnerHero>("Event_HideWinnerHero");
}

void BannerResultWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateLeft, "Show", engine::Bind<&BannerResultWidget::OnShown>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&BannerResultWidget::OnHidden>(this));
}

void BannerResultWidget::Show(engine::Callback<> finishedCallback) {
    // Stored before the bool changes, as leaving "Show" consumes it.
    shownCallback = std::move(finishedCallback);
    animator->SetBool("IsVisible", true);
}

void BannerResultWidget::Hide(engine::Callback<> finishedCallback) {
    hiddenCallback = std::move(finishedCallback);
    animator->SetBool("IsVisible", false);
}

void BannerResultWidget::Event_HideWinnerHero() { HideMatch(); }

}
