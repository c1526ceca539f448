#pragma once

#include <map>
#include <string>

#include "engine/description.h"

namespace quintara::match {
enum class EMatchResults;
}

namespace quintara::player {

enum class EConditionType;

enum class EGameActionType { LOGIN, MATCH, CLIENT, CURRENCY_EARNED, COLLECT_MAP_REWARD };
enum class EEventClientScoringType { SpellCast, DamageDealt };
enum class ECurrency { HARD, SOFT };

// An action of the player that can score in game events. The game and the server create it with the same functions, so
// that both count alike. The conditions of the events compare its parameters as text.
struct GameAction {
    using Parameters = std::map<std::string, std::string>;

    static GameAction Match(int gameModeId, match::EMatchResults result, int heroId);
    static GameAction CurrencyEarned(ECurrency currency, int amount);
    static GameAction MapReward(EConditionType type);
    static GameAction Client(EEventClientScoringType type, int gameModeId, int spellId);

    // Adds the other action's count if all else is equal; otherwise returns false.
    bool TryMerge(const GameAction& other);

    EGameActionType type = EGameActionType::CLIENT;
    int actionCount = 0;
    Parameters parameters;
    std::string reportId;  // of the report to the server that contains it
};

// Identifies a reward of a game event. Both indices start at 0.
struct RewardId {
    static void Describe(engine::Description<RewardId>& d) {
        d.Field<&RewardId::levelIndex>("levelIndex").Field<&RewardId::rewardIndex>("rewardIndex");
    }
    friend bool operator==(const RewardId&, const RewardId&) = default;

    int levelIndex = 0, rewardIndex = 0;
};

}
