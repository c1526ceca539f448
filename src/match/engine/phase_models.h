#pragma once

#include <algorithm>
#include <array>
#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "core/messaging/command.h"
#include "engine/callback.h"

namespace quintara::match {

enum class ETickPhase { Start, Tick, End };
enum class ETurnPhases { PreTurnStart, TurnStart, PostTurnStart, PreTurnEnd, TurnEnd, PostTurnEnd };

// The actions of each phase, in the order of registration, which must be the same on every device. An action must not
// change the phase that it runs in.
template<class Phase, int phaseCount> class PhaseModel : public core::IModel {
public:
    using Action = engine::Callback<>;

    void RegisterAction(Phase phase, Action action) { Actions(phase).push_back(std::move(action)); }
    void UnregisterAction(Phase phase, const Action& action) {
        auto& list = Actions(phase);
        if (const auto found = std::ranges::find(list, action); found != list.end()) list.erase(found);
    }

    // Keeps the command alive.
    void RegisterCommand(Phase phase, std::shared_ptr<core::ICommand<>> command) {
        RegisterAction(phase, ActionOf(*command));
        commands.push_back(std::move(command));
    }
    void UnregisterCommand(Phase phase, core::ICommand<>& command) { UnregisterAction(phase, ActionOf(command)); }

    void Execute(Phase phase) const {
        for (const Action& action : actions[static_cast<int>(phase)]) action();
    }

private:
    static Action ActionOf(core::ICommand<>& command) { return engine::Bind<&core::ICommand<>::Execute>(&command); }
    std::vector<Action>& Actions(Phase phase) { return actions[static_cast<int>(phase)]; }

    std::array<std::vector<Action>, phaseCount> actions;
    std::vector<std::shared_ptr<core::ICommand<>>> commands;
};

using TickPhaseModel = PhaseModel<ETickPhase, 3>;
using TurnPhaseModel = PhaseModel<ETurnPhases, 6>;

}
