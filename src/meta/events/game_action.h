#pragma once

#include <map>
#include <string>

namespace quintara::meta {

enum class EGameActionType { LOGIN, MATCH, CLIENT, CURRENCY_EARNED, COLLECT_MAP_REWARD };

// Something the player did that scores in game events.
struct GameAction {
    EGameActionType type = EGameActionType::CLIENT;
    int actionCount = 0;
    std::map<std::string, std::string> parameters;
};

// The place of a reward in a game event. Both indices count from 0.
struct RewardId {
    int levelIndex = 0, rewardIndex = 0;
};

}
