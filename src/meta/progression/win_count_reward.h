#pragma once

#include <memory>

#include "backend/shared/rules.h"
#include "core/messaging/command.h"
#include "engine/signal.h"

namespace quintara::player {
struct User;
struct Reward;
}

// The daily chest: five wins fill it, and after it is collected there is a cooldown of a day. The backend counts both.
namespace quintara::meta {

enum class EWinCountRewardStates { Cooldown, Charging, Collectable };

namespace WinCountRewardHelper {

constexpr int RequiredWinCount = backend::rules::dailyChestWins;
constexpr int CooldownDuration = backend::rules::dailyChestRestSeconds;

EWinCountRewardStates GetState(int timePassed, int winCount);
EWinCountRewardStates GetState(const player::User& user);  // the current state

}

class CollectWinCountRewardSignal : public engine::Signal<> {};  // a request by the player
class WinCountRewardCollectedSignal : public engine::Signal<std::shared_ptr<player::Reward>> {
};  // after the backend's answer

// Opens the rewards dialog at once. Afterwards asks the player to allow notifications or to rate the game.
class CollectWinCountRewardCommand : public core::ICommand<> {
public:
    void Execute() override;
};

}
