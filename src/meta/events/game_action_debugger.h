#pragma once

#include <vector>

#include "engine/component.h"
#include "meta/events/game_action.h"

namespace quintara::meta {

// For developers: reports these actions to the backend as if the player had done them. It takes only those of spells.
class GameActionDebugger : public engine::Component {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        EGameActionType actionType = EGameActionType::CLIENT;
        int count = 1;
        GameAction::Parameters parameters;
    };

    static void Describe(engine::Description<GameActionDebugger>& d);
    void SendAction();

private:
    std::vector<Entry> actions;
};

}
