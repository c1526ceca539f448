#pragma once

#include <vector>

#include "app/features/feature_service.h"

namespace quintara::app {

EFeatureStatus UserFeatureBarrier(const player::User& user, EFeatures feature);  // unlocked by the backend
EFeatureStatus IdleRewardFeatureBarrier(const player::User& user, EFeatures feature);
EFeatureStatus HeroKeyFeatureBarrier(const player::User& user, EFeatures feature);
EFeatureStatus UnlockedBarrier(const player::User& user, EFeatures feature);

FeatureBarrier AreaFeatureBarrier(int areaIndex);  // unlocked from this area of the map on
// Unlocked if all barriers are; stops at the first locked one.
FeatureBarrier CompositeFeatureBarrier(std::vector<FeatureBarrier> barriers);

}
