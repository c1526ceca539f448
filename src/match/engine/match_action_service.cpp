/*
 * Takes player actions from their creation to the tick at which they change a chain. The service
 * creates actions and sends them out as signals, which BindMatchInput connects to one executor.
 * Actions of the local player are previewed at once and wait as pending until the next turn
 * schedules them, while others are scheduled directly. At the start of each tick the executor runs
 * what is due, in an order that does not depend on arrival between players. The models are shared
 * by the services, the executor and the signal handlers, so all of them see the same state.
 */
#include "match/engine/match_action_service.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "match/engine/chain_building.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_bindings.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_conditions.h"
#include "match/engine/match_input.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_commands.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static void Log(const MatchLogEvent& event, const QuintaraPlayer* player) {
    GetService<MatchLogger>()->Log(event, player);
}
static QuintaraPlayer* PlayerOf(const MatchAction& action) {
    return GetModel<PlayerModel>()->GetPlayer(action.matchPlayerId);
}

// A peer may send INT_MAX, so this adds as unsigned to avoid an overflow.
static int Next(int id) { return static_cast<int>(static_cast<unsigned>(id) + 1); }

bool MatchActionModel::HasScheduledActions(const QuintaraPlayer* player) const {
    return std::ranges::count(scheduledActions, player->MatchPlayerId(), &MatchAction::matchPlayerId) > 0;
}

// Register refuses actions that are due before this tick.
int MatchActionService::GetNextPossibleExecutionTick() const {
    const auto turns = GetService<MatchTurnService>();
    return turns->GetStartTickOfTurn(turns->GetNextLockStepTurn());
}

MatchAction MatchActionService::CreateAction(const QuintaraPlayer* player, PlayerAction action, int executionTick) {
    // The id is raised before use, so the first action gets 1. One counter serves all players for
    // whom this device creates actions.
    return {++lastActionId,
            player->MatchPlayerId(),
            model->GetCurrentActionChainId(player),
            GetModel<MatchStateModel>()->currentTick,
            executionTick,
            action};
}

void MatchActionService::SkipActionIds(int usedId) {
    // No honest device reaches this id. Adopting it from a peer could make our own ids wrap and repeat, and repeated
    // ids are skipped.
    constexpr int unreachableId = 1 << 30;
    // The counter never goes back: with a last id of 7, a used id of 5 changes nothing, while 12
    // makes the next new id 13.
    if (usedId < unreachableId) lastActionId = std::max(lastActionId, usedId);
}

void MatchActionService::RegisterAction(QuintaraPlayer* player, PlayerAction action) {
    GetSignal<RegisterPlayerActionSignal>().Dispatch(CreateAction(player, action, GetNextPossibleExecutionTick()));
}
void MatchActionService::ScheduleAction(QuintaraPlayer* player, PlayerAction action) {
    ScheduleAction(player, action, GetNextPossibleExecutionTick());
}
void MatchActionService::ScheduleAction(QuintaraPlayer* player, PlayerAction action, int executionTick) {
    GetSignal<ScheduleActionSignal>().Dispatch(CreateAction(player, action, executionTick));
}

namespace {

// Takes actions from registration to execution.
class ActionExecutor {
public:
    ActionExecutor(std::shared_ptr<MatchActionModel> model, std::shared_ptr<MatchPlayerInputModel> input)
        : model(std::move(model)),
          input(std::move(input)) {}

    // An action of the local player. The preview shows it at once; the next turn sends it to the peers and schedules
    // it.
    void Register(MatchAction action) {
        QuintaraPlayer* player = PlayerOf(action);
        if (!player || !player->IsLocalPlayer()) {
            return core::Logger<MatchActionService>().LogWarning(
                "Tried to register local player action by player '{0}'",
                player ? player->ToString() : std::to_string(action.matchPlayerId));
        }
        // This is checked before the preview, so that an action that comes too late leaves no
        // trace on the screen.
        if (action.executionTick < GetService<MatchActionService>()->GetNextPossibleExecutionTick()) {
            return core::Logger<MatchActionService>().LogWarning(
                "Execution turn '{0}' of action '{1}' is not far enough in the future", action.executionTick,
                action.ToString());
        }
        // Visualize marks the action as shown, and the copy stored below keeps that mark, so
        // execution does not show it a second time.
        const bool isPossible = Visualize(player, action);
        if (isPossible) {
            model->pendingActions.push_back(action);
            GetSignal<LocalPlayerActionRegisteredSignal>().Dispatch(action);
        }
        // Refused inputs are logged too, although they are neither stored nor announced.
        Log(RegisterActionEvent(action, isPossible), player);
        int& chainId = model->players[player].currentChainId;
        // A lock-in closes the chain, so the next input must start another: after the lock-in of
        // chain 4, CreateAction hands out chain id 5.
        if (action.action.FinishesActionChain()) chainId = Next(chainId);
    }

    void SchedulePending() {
        // The list is emptied as it is read, so each pending action is scheduled once.
        for (const MatchAction& action : std::exchange(model->pendingActions, {})) {
            model->scheduledActions.push_back(action);
            Log(ScheduleActionEvent(action, true), PlayerOf(action));
        }
    }

    // An action of anybody else. If its tick has already passed, it is dropped.
    void Schedule(const MatchAction& action) {
        const QuintaraPlayer* player = PlayerOf(action);
        if (!player)
            return core::Logger<MatchActionService>().LogWarning("Nobody in this match can do '{0}'",
                                                                 action.ToString());
        // The id is adopted even if the action is then dropped for being late, because its sender
        // has used it anyway.
        GetService<MatchActionService>()->SkipActionIds(action.id);
        // The tick must lie strictly ahead. Actions are executed at the start of a tick, so one
        // for tick 50 that arrives during tick 50 is dropped, and one that arrives during tick 49
        // is kept.
        const bool isInTime = GetModel<MatchStateModel>()->currentTick < action.executionTick;
        if (isInTime) model->scheduledActions.push_back(action);
        Log(ScheduleActionEvent(action, isInTime), player);
    }

    void ExecuteDue() {
        const int tick = GetModel<MatchStateModel>()->currentTick;
        const auto isDue = [tick](const MatchAction& action) { return action.executionTick <= tick; };
        auto& scheduled = model->scheduledActions;
        // Due actions move to a list of their own before any of them runs. Executing them sends
        // signals, and listeners may then schedule or withdraw actions without disturbing the
        // loop.
        std::ranges::copy_if(scheduled, std::back_inserter(due), isDue);
        if (due.empty()) return;
        std::erase_if(scheduled, isDue);
        // Sorts by player, because the actions of different players arrive in another order on each device.
        std::ranges::stable_sort(due, {}, [](const auto& a) { return std::pair(a.executionTick, a.matchPlayerId); });
        // If player 2's action for tick 50 arrived before player 1's, player 1's still runs first.
        // Actions of the same player and tick keep their order of arrival, since the sort is
        // stable.
        for (MatchAction& action : due) ExecuteDue(action);
        due.clear();
    }

    void Withdraw(const MatchAction& action) {
        // The id alone is not enough, because each device counts its own ids and two players can
        // have the same one.
        const auto isIt = [&](const MatchAction& other) {
            return other.id == action.id && other.matchPlayerId == action.matchPlayerId;
        };
        const bool wasPending = std::erase_if(model->pendingActions, isIt) > 0;
        // An action in neither list has already been taken out for execution or was not stored, so
        // there is nothing to cancel. The scheduled list is searched only if the action was not
        // pending.
        if (!wasPending && std::erase_if(model->scheduledActions, isIt) == 0) return;
        Cancel(PlayerOf(action), action);
        core::Logger<MatchActionService>().LogInfo(
            "[Turn {0}] Canceled action '{1}' (Execution turn {2}){3}!", GetModel<MatchStateModel>()->currentTurn,
            action.ToString(), action.executionTick, wasPending ? " before it was communicated" : "");
    }

private:
    void ExecuteDue(MatchAction& action) {
        QuintaraPlayer* player = PlayerOf(action);
        auto& actions = model->players[player];
        const int chainId = action.actionChainId;
        // The insertion fails for an id that this player has already used, so a repeated action
        // has no effect. It comes first in the condition, so ids of canceled chains are recorded
        // as well.
        if (!actions.executedActions.insert(action.id).second || actions.canceledChains.contains(chainId)) {
            Log(PlayerActionSkippedEvent(action), player);
        } else {
            // This shows actions of others for the first time, and does nothing for those that
            // were previewed at registration.
            Visualize(player, action);
            const bool isPossible = Execute(player, action);
            if (!isPossible) {
                // One impossible action ends its whole chain. If chain 3 breaks, its later actions
                // are skipped, and the current id goes from 3 to 4, but stays 5 if the player is
                // already that far.
                actions.canceledChains.insert(chainId);
                // The player may already be building a later chain, which stays valid.
                actions.currentChainId = std::max(actions.currentChainId, Next(chainId));
                // Cancel releases the cards of the preview chain, so it must run before that chain
                // is removed.
                Cancel(player, action);
                // No lock-in will come for a chain that breaks under the finger of the local player.
                input->GetPlayerInputState(player).RemovePreviewSpellChain(chainId);
            }
            Log(PlayerActionExecutedEvent(action, isPossible), player);
        }
        // This also runs for a skipped lock-in, so that no preview chain is left behind. It must
        // follow Execute, which still needs the preview to report a failed lock-in.
        if (action.action.FinishesActionChain()) input->GetPlayerInputState(player).RemovePreviewSpellChain(chainId);
    }

    const std::shared_ptr<MatchActionModel> model;
    const std::shared_ptr<MatchPlayerInputModel> input;
    std::vector<MatchAction> due;  // kept as a member to avoid allocations in each tick
};

}

void BindMatchInput(core::ContextBinder& binder) {
    const auto input = std::make_shared<MatchPlayerInputModel>(GetModel<MatchStore>()->shared_from_this());
    const auto actions = std::make_shared<MatchActionModel>();
    // The executor is kept alive by the handlers below, which each hold a shared pointer to it.
    const auto executor = std::make_shared<ActionExecutor>(actions, input);

    binder.BindModel(input);
    binder.BindModel(actions);
    binder.BindService(std::make_shared<MatchInputService>(input));
    binder.BindService(std::make_shared<MatchActionService>(actions));
    // ExecuteLockIn sends this signal once the chain has passed the rules, which completes the way
    // from input to spell.
    core::BindSignal<SpellChainLockedInSignal>(binder, engine::Bind<&BuildSpellFromChain>());
    core::BindSignal<SetSpellChainInputRulesSignal>(binder,
                                                    [input](const auto& rules) { input->spellChainRuleSet = rules; });
    core::BindSignal<RegisterPlayerActionSignal>(binder,
                                                 [executor](const auto& action) { executor->Register(action); });
    core::BindSignal<ScheduleActionSignal>(binder, [executor](const auto& action) { executor->Schedule(action); });
    core::BindSignal<CancelActionSignal>(binder, [executor](const auto& action) { executor->Withdraw(action); });
    core::BindSignal<SetInputAllowedSignal>(binder, [input](bool isAllowed) { input->inputAllowed = isAllowed; });
    core::BindSignal<OverrideSpellChainRuleSetSignal>(binder, [input](const auto& rules) {
        if (CanDevelopersChange(*GetModel<PlayerModel>())) input->spellChainRuleSet = rules;
    });
    // BuildSpellFromChain sends this signal as well, so a finished spell can interrupt chains that
    // are still being built.
    core::BindSignal<UpdateGridsSignal>(binder, engine::Bind<&InterruptInvalidChains>());
    GetModel<TurnPhaseModel>()->RegisterAction(ETurnPhases::PostTurnStart, [executor] { executor->SchedulePending(); });
    // Schedule relies on execution at the start of the tick when it refuses actions for the
    // current one.
    GetModel<TickPhaseModel>()->RegisterAction(ETickPhase::Start, [executor] { executor->ExecuteDue(); });
    core::BindSignal<PlayerGridInputStartedSignal>(binder, [input] { input->isInputRunning = true; });
    core::BindSignal<PlayerGridInputFinishedSignal>(binder, [input] { input->isInputRunning = false; });
    core::BindSignal<UpdateGridCandidatesSignal>(binder, engine::Bind<&UpdateGridCandidates>());
}

}
