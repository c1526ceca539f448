/*
 * Builds one cell per currency reward, counts the cells up in turn and waits for a tap before
 * closing. ShowRewards starts the animator, and leaving its "Show" state starts the routine that
 * fills the cells. Taps arrive in Step, where currentState decides between skipping ahead,
 * starting the way out and cutting it short. Leaving "Hide" ends the page through Finish. A cell
 * and its reward share an index in cells and rewards, so both lists must keep their order.
 */
#include "meta/rewards/pages/currencies_reward_widget.h"

#include "meta/widgets/continue_overlay.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

void CurrenciesRewardWidget::Scaling::Describe(engine::Description<Scaling>& d) {
    d.Fields<&Scaling::cellScale, &Scaling::spacing>();
}

void CurrenciesRewardWidget::Describe(engine::Description<CurrenciesRewardWidget>& d) {
    using D = CurrenciesRewardWidget;
    d.Base<RewardWidget>()
        .Fields<&D::scaling, &D::cellPrefab, &D::cellContainer, &D::animator, &D::continueOverlay>()
        .Fields<&D::showInterval, &D::hideDuration>();
}

void CurrenciesRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateLeft, "Show",
                              engine::Bind<&CurrenciesRewardWidget::OnShowCurrencies>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&CurrenciesRewardWidget::OnHidden>(this));
}

void CurrenciesRewardWidget::ShowRewards() {
    currentState = EShowStates::Showing;
    ui::Hide(*continueOverlay, true);
    // With three entries, two rewards use index 1 and five rewards use index 2. Needs at least one
    // reward and one entry, because the index would otherwise wrap around and at() would throw.
    const Scaling& look = scaling.at(std::min(rewards.size(), scaling.size()) - 1);
    cellContainer->spacing = look.spacing;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        CurrencyRewardCell& cell = engine::Instantiate(*cellPrefab, &cellContainer->Object());
        cell.GetTransform().SetLocalScale({look.cellScale, look.cellScale, look.cellScale});
        cells.push_back(&cell);
    }
    animator->SetBool("IsVisible", true);
}

void CurrenciesRewardWidget::OnShowCurrencies() {
    // After a tap during "Show" the cells are already filled and the state has moved on, but the
    // animator still leaves "Show" later. Without this check the count would start again.
    if (currentState != EShowStates::Showing) return;
    currentState = EShowStates::Presenting;
    StartRoutine(PresentRewards());
}

engine::Routine CurrenciesRewardWidget::PresentRewards() {
    co_await engine::NextFrame();
    engine::RoutineHandle lastCount;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        lastCount = cells[i]->ShowReward(rewards[i], false);
        co_await engine::Seconds(showInterval);
    }
    co_await engine::Finished(lastCount);
    WaitForClick();
}

void CurrenciesRewardWidget::WaitForClick() {
    currentState = EShowStates::WaitingForClick;
    SetPresentationState(ERewardPresentationStates::Currency);
    ui::Show(*continueOverlay, false);
}

void CurrenciesRewardWidget::Step() {
    switch (currentState) {
        case EShowStates::None:
            return;
        case EShowStates::Showing:
            animator->Play("Show", 0, 0.999f);
            [[fallthrough]];
        case EShowStates::Presenting:
            // Must end PresentRewards before the cells are filled, or it would go on counting in
            // cells that already show their final value.
            StopAllRoutines();
            for (std::size_t i = 0; i < cells.size(); ++i) cells[i]->ShowInstant(*rewards[i], false);
            skipOutro = true;
            return WaitForClick();
        case EShowStates::WaitingForClick:
            return Hide();
        case EShowStates::Hiding:
            return animator->Play("Hide", 0, 0.999f);
    }
}

void CurrenciesRewardWidget::Hide() {
    currentState = EShowStates::Hiding;
    ui::Hide(*continueOverlay, true);
    // Starting at 99.9 % leaves almost nothing to play, yet the animator still leaves "Hide", and
    // that is what calls OnHidden.
    if (skipOutro) return animator->Play("Hide", 0, 0.999f);
    StartRoutine(ShrinkCells());
}

engine::Routine CurrenciesRewardWidget::ShrinkCells() {
    for (const auto& cell : cells) {
        engine::Transform& transform = cell->GetTransform();
        engine::Tween().Start(transform.LocalScale(), {}, hideDuration,
                              engine::Bind<&engine::Transform::SetLocalScale>(&transform));
    }
    // The tweens run side by side, so one wait covers them all, and the page fades only after the
    // cells have shrunk.
    co_await engine::Seconds(hideDuration);
    animator->SetBool("IsVisible", false);
}

void CurrenciesRewardWidget::OnHidden() {
    currentState = EShowStates::None;
    Finish();
}

}
