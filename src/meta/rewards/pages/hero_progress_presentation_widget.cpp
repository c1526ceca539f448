/*
 * Fills a hero's unlock bar in segments and pauses at each milestone to play its widgets.
 * StartPresentation has PlanLerps cut the progress into the lerps queue, and entering "Idle"
 * starts the first segment. ShowNextProgress, LerpProgress and EndLerp then take turns until the
 * queue is empty, with OnUnlockWidgetShown resuming after a milestone. Step shortens single
 * stages. OnHidden puts the widget back into its hidden state and calls the finished callback, so
 * it can be used again.
 */
#include "meta/rewards/pages/hero_progress_presentation_widget.h"

#include "meta/rewards/pages/hero_unlock_reveals.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_offer_notification_widget.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/continue_overlay.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/routines/routines.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

void HeroProgressPresentationWidget::UnlockMilestone::Describe(engine::Description<UnlockMilestone>& d) {
    d.Fields<&UnlockMilestone::requiredProgress, &UnlockMilestone::widgets>();
}

void HeroProgressPresentationWidget::Describe(engine::Description<HeroProgressPresentationWidget>& d) {
    using D = HeroProgressPresentationWidget;
    d.Base<AWidget>()
        .Fields<&D::lerpDuration, &D::unlockProgressBar, &D::unlockProgressTxt, &D::receivedProgressTxt>()
        .Fields<&D::heroNameTxt, &D::heroSubtitleTxt, &D::heroEmblem, &D::milestones, &D::animator>()
        .Fields<&D::continueOverlay, &D::progressLerpAudio, &D::shopWidget, &D::additionalShopVisuals>()
        .Call<&D::Event_ShowShopWidget>("Event_ShowShopWidget");
}

static bool IsHeroPurchasable(const player::CharacterDefinition& hero) {
    return core::GlobalContext::GetService<ShopContentService>()->IsHeroPurchasable(hero);
}

void HeroProgressPresentationWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    using D = HeroProgressPresentationWidget;
    toolbox::AddEventListener(*animator, StateEntered, "Idle", engine::Bind<&D::ShowNextProgress>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&D::OnHidden>(this));
    shopWidget->SetInteractable(false);
    // The default source for whether a hero is sold. StartPresentation calls shopProvider without
    // a check, so one must be set by then.
    SetShopProvider(&IsHeroPurchasable);
}

void HeroProgressPresentationWidget::StartPresentation(const player::HeroRunesReward& reward,
                                                       engine::Callback<> finished) {
    finishedCallback = std::move(finished);
    // Left over from the last presentation, this would make Step ignore the first tap and shorten
    // the outro.
    introSkipped = false;
    totalProgress = reward.TotalProgress();
    const player::CharacterDefinition& hero = reward.hero->Definition();
    PlanLerps(reward.PreviousProgress(), totalProgress, hero);
    ui::Hide(*continueOverlay, true);
    isSoldInShop = shopProvider(hero);
    additionalShopVisuals->SetActive(isSoldInShop);
    shopWidget->SetVisible(false, false);
    heroEmblem->SetMainAsset(hero.details.emblemReference);
    heroNameTxt->SetKey(hero.details.characterName);
    heroSubtitleTxt->SetKey(hero.details.characterSubtitle);
    receivedProgressTxt->SetText(ui::LocalizedPercentageBonus(reward.UnlockProgress()));
    SetProgress(reward.PreviousProgress());

    state = EState::Show;
    animator->Play("Hidden");
    animator->SetBool("IsVisible", true);
}

// With milestones at 0.25, 0.5 and 1, going from 0.3 to 0.6 gives the segments 0.3 to 0.5, which
// ends in a milestone, and 0.5 to 0.6, which does not. The widgets at 0.25 are active at once, the
// others wait. Milestones must be in rising order, because each segment starts where the one
// before it ended.
void HeroProgressPresentationWidget::PlanLerps(float from, float to, const player::CharacterDefinition& hero) {
    lerps.clear();
    float start = from;
    for (const UnlockMilestone& milestone : milestones) {
        const float end = milestone.requiredProgress;
        // The segment keeps a pointer into milestones, so that list must not change while segments
        // are queued.
        if (from <= end && end <= to) lerps.push_back({std::exchange(start, end), end, &milestone});
        for (const auto& widget : milestone.widgets) {
            widget->SetHero(hero);
            if (from > end)
                widget->ActivateInstantly();
            else
                widget->Deactivate();
        }
    }
    // Covers what lies beyond the last milestone reached. Nothing is added if the progress ends
    // exactly on one.
    if (to > start) lerps.push_back({start, to, nullptr});
}

void HeroProgressPresentationWidget::SetProgress(float progress) {
    unlockProgressTxt->SetText(ui::LocalizedPercentage(progress));
    unlockProgressBar->SetProgress(progress);
}

// Called when the animator enters "Idle", after a segment without widgets and after the last
// widget of a milestone. If there was nothing to fill, the first call already ends the progress.
void HeroProgressPresentationWidget::ShowNextProgress() {
    if (lerps.empty()) {
        state = EState::Idle;
        SetProgress(totalProgress);
        return ui::Show(*continueOverlay, false);
    }
    state = EState::Progress;
    StartRoutine(LerpProgress());
}

engine::Routine HeroProgressPresentationWidget::LerpProgress() {
    // The sound of the segment before may still be playing, and its handle is about to be
    // replaced.
    ui::StopSound(lerpAudioHandle);
    lerpAudioHandle = ui::PlayAny(progressLerpAudio);
    co_await engine::Finished(
        StartRoutine(toolbox::Routines::Lerp(lerps.front().startProgress, lerps.front().endProgress, lerpDuration,
                                             engine::Bind<&HeroProgressPresentationWidget::SetProgress>(this))));
    EndLerp();
}

void HeroProgressPresentationWidget::EndLerp() {
    // Read before pop_front destroys the segment. The milestone itself belongs to milestones and
    // stays valid.
    const UnlockMilestone* const milestone = lerps.front().milestone;
    lerps.pop_front();
    if (!milestone || milestone->widgets.empty()) return ShowNextProgress();
    state = EState::Milestone;
    // Set to the full number before the first Activate, so that a widget that reports back at once
    // cannot bring the count to zero too early.
    remainingUnlockWidgets = milestone->widgets.size();
    for (const auto& widget : milestone->widgets) {
        widget->Activate(engine::Bind<&HeroProgressPresentationWidget::OnUnlockWidgetShown>(this));
    }
}

void HeroProgressPresentationWidget::OnUnlockWidgetShown() {
    // Each widget has to report exactly once, as the next segment waits for the last of them.
    if (--remainingUnlockWidgets == 0) ShowNextProgress();
}

void HeroProgressPresentationWidget::Step() {
    switch (state) {
        case EState::Hidden:
        case EState::Milestone:
            // A milestone cannot be skipped, because the progress goes on only when its widgets
            // have reported.
            return;
        case EState::Show:
            if (std::exchange(introSkipped, true)) return;  // skipping twice would restart the animation
            JumpToEndOf("Show");
            // The jump can pass over the animation event that shows the shop widget, so it is
            // called directly.
            return Event_ShowShopWidget();
        case EState::Progress:
            introSkipped = true;
            StopAllRoutines();
            ui::StopSound(lerpAudioHandle);
            // A tap completes only the current segment. In the example of PlanLerps the bar jumps
            // to 0.5 and the milestone still plays, and another tap is needed to skip the way to
            // 0.6.
            SetProgress(lerps.front().endProgress);
            return EndLerp();
        case EState::Idle:
            if (introSkipped) return JumpToEndOf("Hide");
            state = EState::Hide;
            return animator->SetBool("IsVisible", false);
        case EState::Hide:
            return JumpToEndOf("Hide");
    }
}

void HeroProgressPresentationWidget::Event_ShowShopWidget() {
    if (isSoldInShop) shopWidget->PlayShow();
}

void HeroProgressPresentationWidget::JumpToEndOf(std::string_view stateName) { animator->Play(stateName, 0, 0.999f); }

void HeroProgressPresentationWidget::OnHidden() {
    state = EState::Hidden;
    ui::StopSound(lerpAudioHandle);
    ui::Hide(*continueOverlay, true);
    // The shortened outro in Step does not clear the bool, so it is cleared here for both ways
    // out.
    animator->SetBool("IsVisible", false);
    animator->Play("Hidden");
    // The member is emptied before the call, so the callback may start the next presentation and
    // store a new callback without it being lost.
    std::exchange(finishedCallback, nullptr)();
}

void HeroProgressPresentationWidget::CleanUp() {
    for (const UnlockMilestone& milestone : milestones) {
        for (const auto& widget : milestone.widgets) widget->Clear();
    }
}

}
