#pragma once

#include "cheats/debug/dummy_reward_creator.h"
#include "engine/component.h"
#include "match/engine/match_result.h"

namespace quintara::match {
class GameModeDefinition;
}

namespace quintara::cheats {

// For developers: shows the result of a fictitious match. It changes the local user and his heroes accordingly, until
// the backend sends the user again.
class MatchResultDialogDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MatchResultDialogDebugger>& d);

    void DebugIt();

private:
    struct State {
        static void Describe(engine::Description<State>& d);
        void Apply() const;  // applies the settings to the user and the active hero

        int keys = 0, rank = 1, highestReachedRank = 1;
        float teamBonus = 0;
        int stagePoints = 0;
    };

    match::EMatchResults result = match::EMatchResults::Victory;
    const match::GameModeDefinition* gameMode = nullptr;
    State previousState, newState;
    int highestHeroRank = 1, highestReachedRank = 1;  // of the other heroes
    int softCurrency = 0, hardCurrency = 0;
    float consumedTeamBonus = 0;
    bool newMaxHeroRank = false;
    int opponentRewardDefinitionId = -1;  // negative: no opponent reward
    cheats::DummyRewardCreator::RewardConfig opponentReward;
};

}
