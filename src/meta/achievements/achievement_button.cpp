/*
 * Shows the number of collectable achievements as localized text, and turns the animator's flag on
 * for counts above 0 and off for 0.
 */
#include "meta/achievements/achievement_button.h"

namespace quintara::meta {

void AchievementButton::Describe(engine::Description<AchievementButton>& d) {
    d.Base<BaseButton>().Fields<&AchievementButton::animator, &AchievementButton::notificationTxt>();
}

void AchievementButton::SetNotification(int notificationCount) {
    notificationTxt->SetText(ui::LocalizedNumber(notificationCount));
    animator->SetBool("IsAchievementCollectable", notificationCount > 0);
}

}
