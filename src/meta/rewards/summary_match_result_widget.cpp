/*
 * Presents a match result while a timed intro and the arrival of the reward run side by side. The
 * optional items tell whether the reward has come, and the active state of summary tells whether
 * the intro is over; whichever comes second calls ShowSummary. If the reward is overdue, the
 * player may continue without it.
 */
#include "meta/rewards/summary_match_result_widget.h"

#include "core/messaging/global_context.h"
#include "meta/profile/global_achievement_service.h"
#include "meta/rewards/granted_items_view.h"
#include "ui/widgets/base_button.h"
#include "ui/widgets/clickable_panel.h"

namespace quintara::meta {

void SummaryMatchResultWidget::Describe(engine::Description<SummaryMatchResultWidget>& d) {
    using D = SummaryMatchResultWidget;
    d.Base<MatchResultWidget>()
        .Fields<&D::clickArea, &D::summary, &D::waitingVisuals, &D::unpaidVisuals, &D::overdueVisuals, &D::itemsView,
                &D::continueButton, &D::introDuration, &D::overdueAfter>();
}

void SummaryMatchResultWidget::InitializeWidget() {
    clickArea->OnClickedEvent = engine::Bind<&SummaryMatchResultWidget::Step>(this);
    continueButton->AddListener(engine::Bind<&SummaryMatchResultWidget::Finish>(this));
    continueButton->SetVisible(false);
    summary->SetActive(false);
}

// Taps do nothing during the intro: the player's finger may still be linking cards.
engine::Routine SummaryMatchResultWidget::Present() {
    co_await engine::Seconds(introDuration);
    summary->SetActive(true);
    if (items) ShowSummary();
    co_await engine::Seconds(overdueAfter);
    // With the default times, this is reached 6.5 seconds after the start: 1.5 for the intro and 5
    // of waiting.
    if (items) co_return;
    waitingVisuals->SetActive(false);
    overdueVisuals->SetActive(true);
    AllowToContinue();
}

void SummaryMatchResultWidget::ShowReward(const std::shared_ptr<MatchReward>& reward) {
    // Set even for a null reward: an empty list means that the match paid nothing, while no list
    // means still waiting.
    items.emplace();
    for (const auto& part : {reward ? reward->reward : nullptr, reward ? reward->opponentReward : nullptr}) {
        if (part) items->insert(items->end(), part->rewards.begin(), part->rewards.end());
    }
    if (summary->IsActive()) ShowSummary();
}

void SummaryMatchResultWidget::ShowSummary() {
    waitingVisuals->SetActive(false);
    // A reward can still come after the overdue notice, which it then replaces.
    overdueVisuals->SetActive(false);
    unpaidVisuals->SetActive(items->empty());
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(EPlayerStatTypes::MatchWon);
    itemsView->Show(*items, engine::Bind<&SummaryMatchResultWidget::AllowToContinue>(this));
}

void SummaryMatchResultWidget::AllowToContinue() { continueButton->SetVisible(true); }

void SummaryMatchResultWidget::Step() {
    // A tap during the reveal completes it; a further tap finishes once the button is active.
    if (itemsView->IsRevealing()) return itemsView->RevealAll();
    if (continueButton->Object().IsActive()) Finish();
}

}
