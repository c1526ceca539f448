#pragma once

#include <memory>
#include <set>
#include <vector>

#include "core/messaging/binding.h"
#include "match/engine/match_action.h"
#include "match/players/player_map.h"

namespace quintara::match {

class MatchActionModel : public core::IModel {
public:
    struct PlayerActions {
        int currentChainId = 0;
        std::set<int> canceledChains;  // their remaining actions are skipped
        std::set<int> executedActions;
    };

    bool HasPendingActions() const { return !pendingActions.empty(); }
    bool HasScheduledActions(const QuintaraPlayer* player) const;
    int GetCurrentActionChainId(const QuintaraPlayer* player) { return players[player].currentChainId; }

    std::vector<MatchAction> pendingActions;    // of the local player, until the next turn schedules them
    std::vector<MatchAction> scheduledActions;  // waiting for their tick, in the order of arrival
    PlayerMap<PlayerActions> players;
};

// Creates actions from inputs. By default, an input takes effect at the first tick of the turn after the next.
class MatchActionService : public core::IService {
public:
    explicit MatchActionService(std::shared_ptr<MatchActionModel> model) : model(std::move(model)) {}

    void RegisterAction(QuintaraPlayer* player, PlayerAction action);  // of the local player, who sees it at once
    void ScheduleAction(QuintaraPlayer* player, PlayerAction action);  // of a bot
    void ScheduleAction(QuintaraPlayer* player, PlayerAction action, int executionTick);

    MatchAction CreateAction(const QuintaraPlayer* player, PlayerAction action, int executionTick);
    int GetNextPossibleExecutionTick() const;

    // Continues the ids after `usedId`, so that a bot can take over for a lost player.
    void SkipActionIds(int usedId);

private:
    const std::shared_ptr<MatchActionModel> model;
    int lastActionId = 0;
};

}
