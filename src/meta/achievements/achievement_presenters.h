#pragma once

#include "meta/achievements/global_achievement_service.h"

// The ways to tell the player of a milestone. An initial one was reached before this run of the game: the platform is
// told of it again, but it gets no banner.
namespace quintara::meta::AchievementPresenters {

using ReachedMilestone = GlobalAchievementService::ReachedMilestone;

void PresentOffline(ReachedMilestone reached, bool isInitial);  // as a banner

// Through the game services, with the banner as the fallback. A milestone without an id there is not presented at all.
void PresentOnAndroid(ReachedMilestone reached, bool isInitial);
void PresentOniOS(ReachedMilestone reached, bool isInitial);

}
