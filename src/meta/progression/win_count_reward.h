#pragma once

#include <memory>

#include "backend/shared/rules.h"
#include "core/messaging/command.h"
#include "engine/signal.h"

namespace quintara::player {
struct User;
}

// The daily chest: five wins fill it, and once it is collected it rests for a day. The backend counts both.
namespace quintara::meta {

struct Reward;

enum class EWinCountRewardStates { Cooldown, Charging, Collectable };

namespace WinCountRewardHelper {

constexpr int RequiredWinCount = backend::rules::dailyChestWins;
constexpr int CooldownDuration = backend::rules::dailyChestRestSeconds;

EWinCountRewardStates GetState(int timePassed, int winCount);
EWinCountRewardStates GetState(const player::User& user);  // at this moment

}

class CollectWinCountRewardSignal : public engine::Signal<> {};                           // the player asks for it
class WinCountRewardCollectedSignal : public engine::Signal<std::shared_ptr<Reward>> {};  // the backend has paid it

// Opens the rewards dialog at once, and afterwards asks the player for notifications or for a rating.
class CollectWinCountRewardCommand : public core::ICommand<> {
public:
    void Execute() override;
};

}
