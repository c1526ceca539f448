#pragma once

#include "meta/achievements/global_achievement_service.h"

// The ways to present a milestone to the player. `isInitial` means that it was reached before this start of the game:
// it is reported to the platform again, but without a banner.
namespace quintara::meta::AchievementPresenters {

using ReachedMilestone = GlobalAchievementService::ReachedMilestone;

void PresentOffline(ReachedMilestone reached, bool isInitial);  // as a banner

// These show the banner and report the milestone to the platform's game services, which show none themselves. A
// milestone without an id for the platform is not presented at all.
void PresentOnAndroid(ReachedMilestone reached, bool isInitial);
void PresentOniOS(ReachedMilestone reached, bool isInitial);

}
