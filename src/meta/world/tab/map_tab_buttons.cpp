/*
 * Implements the buttons of the map tab as passive views: callers push counts and flags in, and
 * each setter writes them straight to texts, badges, animators or visuals. The badges of the
 * social and ranking buttons start hidden and appear while their count is above zero. Apart from
 * the time of the last wiggle, nothing is remembered between calls.
 */
#include "meta/world/tab/map_tab_buttons.h"

#include "engine/time.h"

namespace quintara::meta {

void QuestCollectButton::Describe(engine::Description<QuestCollectButton>& d) {
    d.Base<BaseButton>().Fields<&QuestCollectButton::amountTxt, &QuestCollectButton::animator>();
}

void QuestCollectButton::SetQuestCount(int totalCount, int finishedCount) {
    animator->SetBool("HasFinishedQuest", finishedCount > 0);
    // With 5 quests of which 2 are finished it shows 2; with 5 and none finished it shows 5.
    amountTxt->SetKey("button_questCollect_mapTab", finishedCount > 0 ? finishedCount : totalCount);
}

void SocialButton::Describe(engine::Description<SocialButton>& d) {
    using D = SocialButton;
    d.Base<BaseButton>().Fields<&D::notificationBadge, &D::animator, &D::minDelayBetweenActivity>();
}

void SocialButton::InitializeWidget() {
    BaseButton::InitializeWidget();
    notificationBadge->SetAnimated(true);
    notificationBadge->SetVisible(false);
}

void SocialButton::SetNotification(int notificationCount) {
    notificationBadge->SetText(ui::LocalizedNumber(notificationCount));
    notificationBadge->SetVisible(notificationCount > 0);
}

void SocialButton::ShowActivity() {
    const double now = engine::The<engine::Clock>().GameTime();
    if (now - lastShownActivity < minDelayBetweenActivity) return;
    // Calls that come too early leave this time alone, so a steady stream cannot postpone the next
    // wiggle: with a delay of 5, calls at 10, 12 and 16 wiggle at 10 and 16.
    lastShownActivity = now;
    animator->SetTrigger("ShowActivity");
}

void RankingButton::Describe(engine::Description<RankingButton>& d) {
    d.Base<BaseButton>().Fields<&RankingButton::notificationBadge, &RankingButton::notificationTxt>();
}

void RankingButton::InitializeWidget() {
    BaseButton::InitializeWidget();
    // Hides the badge until a count arrives.
    SetNotification(0);
}

void RankingButton::SetNotification(int notificationCount) {
    notificationTxt->SetText(ui::LocalizedNumber(notificationCount));
    notificationBadge->SetActive(notificationCount > 0);
}

void StartMatchWidget::Describe(engine::Description<StartMatchWidget>& d) {
    d.Base<AWidget>().Fields<&StartMatchWidget::normalVisuals, &StartMatchWidget::bossVisuals>();
}

void StartMatchWidget::SetBossAvailable(bool isAvailable) {
    normalVisuals->SetActive(!isAvailable);
    bossVisuals->SetActive(isAvailable);
}

}
