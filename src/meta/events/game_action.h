#pragma once

#include <map>
#include <string>

#include "engine/description.h"

namespace quintara::match {
enum class EMatchResults;
}
namespace quintara::player {
enum class EConditionType;
}

namespace quintara::meta {

enum class EGameActionType { LOGIN, MATCH, CLIENT, CURRENCY_EARNED, COLLECT_MAP_REWARD };
enum class EEventClientScoringType { SpellCast, DamageDealt };
enum class ECurrency { HARD, SOFT };

// Something the player did that scores in game events. The game and the server make it with the same functions, so
// that both count alike. Its parameters are the text that authored conditions compare.
struct GameAction {
    using Parameters = std::map<std::string, std::string>;

    static GameAction Match(int gameModeId, match::EMatchResults result, int heroId);
    static GameAction CurrencyEarned(ECurrency currency, int amount);
    static GameAction MapReward(player::EConditionType type);
    static GameAction Client(EEventClientScoringType type, int gameModeId, int spellId);

    // Takes over the count of an action that differs in nothing else. Returns false for any other.
    bool TryMerge(const GameAction& other);

    EGameActionType type = EGameActionType::CLIENT;
    int actionCount = 0;
    Parameters parameters;
};

// The place of a reward in a game event. Both indices count from 0.
struct RewardId {
    static void Describe(engine::Description<RewardId>& d) {
        d.Field<&RewardId::levelIndex>("levelIndex").Field<&RewardId::rewardIndex>("rewardIndex");
    }
    friend bool operator==(const RewardId&, const RewardId&) = default;

    int levelIndex = 0, rewardIndex = 0;
};

}
