#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// A developer tool that changes the friend bonus on this device only, and logs the resulting state.
class FriendBonusDebugger : public engine::Component {
public:
    static void Describe(engine::Description<FriendBonusDebugger>& d);

    void SetScore();
    void SetTimeLeft();
    void SetCollected();
    void GetCurrentReward();
    void GetUpcomingTier();
    void GetState();

private:
    int Score = 0;
    int RemainingTime = 0;  // in seconds
    bool Collected = false;
};

}
