#pragma once

#include <memory>

#include "backend/shared/friend_bonus.h"
#include "core/messaging/binding.h"
#include "engine/description.h"
#include "engine/signal.h"
#include "player/cooldowns.h"

namespace quintara::player {
struct Reward;
struct User;
}

namespace quintara::social {

using backend::rules::EFriendBonusStates;
using backend::rules::FriendBonusTier;
using backend::rules::FriendBonusTiers;

class FriendBonusCollectableSignal : public engine::Signal<> {};
class FriendBonusScoreChangedSignal : public engine::Signal<> {};
class FriendBonusCollectedSignal : public engine::Signal<std::shared_ptr<player::Reward>> {};

struct FriendBonusSnapshot {
    static void Describe(engine::Description<FriendBonusSnapshot>& d);

    EFriendBonusStates state = EFriendBonusStates::Running;
    int score = 0;
};

// The daily bonus for the victories of the player and his friends. The backend counts the victories, and the player's
// area determines the rewards.
class FriendBonusService : public core::IService {
public:
    FriendBonusService();

    FriendBonusSnapshot GetCurrent() const;
    const FriendBonusTiers& Tiers() const;  // of the player's current area
    void Refresh();                         // fetches the current scores from the backend

    player::Cooldown friendBonusCooldown{"FriendBonus-Cooldown"};  // until the end of the day

private:
    void OnUserLoaded(const player::User& user);
    void OnScoreChanged(int oldScore, int newScore);
    void OnCooldownFinished();

    mutable FriendBonusTiers tiers;
    mutable int tierAreaId = -1;
};

}
