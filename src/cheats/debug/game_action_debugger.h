#pragma once

#include <vector>

#include "engine/component.h"
#include "player/shared/game_action.h"

namespace quintara::cheats {

// For developers: reports the authored actions to the backend. It only accepts actions of the type CLIENT.
class GameActionDebugger : public engine::Component {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        player::EGameActionType actionType = player::EGameActionType::CLIENT;
        int count = 1;
        player::GameAction::Parameters parameters;
    };

    static void Describe(engine::Description<GameActionDebugger>& d);
    void SendAction();

private:
    std::vector<Entry> actions;
};

}
