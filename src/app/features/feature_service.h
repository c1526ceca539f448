#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>

#include "core/messaging/binding.h"
#include "engine/signal.h"

namespace quintara::player {
struct User;
}

namespace quintara::app {

enum class EFeatures {
    DEFAULT = 0,
    SHOP_IDLE_REWARD = 1,
    SHOP_AD_OFFER = 2,
    SHOP_KEY_PACK = 3,
    CLANS = 4,
    UNLOCK_TOKENS = 5,
    COMMUNITY = 6,
    MULTI_DECKS = 7,
    EVENTS = 8,
};
enum class EFeatureStatus { LOCKED, UNLOCKED };

class FeatureStatusChangedSignal : public engine::Signal<EFeatures, EFeatureStatus> {};
// The barrier is open, but an override keeps the feature locked.
class FeatureReadyToUnlockSignal : public engine::Signal<EFeatures> {};

// Decides from the player's data whether a feature is unlocked.
using FeatureBarrier = std::function<EFeatureStatus(const player::User& user, EFeatures feature)>;

struct FeatureState {
    EFeatures feature;
    EFeatureStatus status;         // the override, or else the result of the barrier
    EFeatureStatus barrierStatus;  // as of the last evaluation
    std::optional<EFeatureStatus> statusOverride;
    FeatureBarrier barrier;
};

// Knows which features of the menu the player has unlocked. A feature without a state is unlocked.
//
// Nothing is evaluated before the first player is loaded. Then the status of each feature is announced, and from then
// on each change.
class FeatureService : public core::IService {
public:
    FeatureService();

    // An existing feature only gets the new barrier.
    void ConfigureFeature(EFeatures feature, EFeatureStatus defaultStatus, FeatureBarrier barrier);
    FeatureState* GetState(EFeatures feature, bool createIfNull);

    EFeatureStatus GetFeatureStatus(EFeatures feature) const;
    bool HasStatus(EFeatures feature, EFeatureStatus status) const { return GetFeatureStatus(feature) == status; }

    void OverrideStatus(EFeatures feature, EFeatureStatus status);
    void ClearStatusOverride(EFeatures feature);

    void UpdateStates();
    void UpdateState(EFeatures feature);
    void UpdateState(FeatureState& state);

    void SetUnlockArea(EFeatures feature, int areaIndex) { featureUnlockAreas[feature] = areaIndex; }
    int GetUnlockAreaIndex(EFeatures feature) const;

private:
    void OnUserLoaded(const player::User& user);
    void OnUserUpdated(const player::User&) { UpdateStates(); }

    std::deque<FeatureState> states;  // a deque, so that states keep their address while listeners add others
    std::map<EFeatures, int> featureUnlockAreas;
    bool isInitialized = false;
};

}
