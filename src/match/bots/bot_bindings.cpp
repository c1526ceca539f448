/*
 * Puts bots in charge of players during a match. `BindBots` binds one shared `MatchBotModel` and
 * wires the match's signals to the static functions, which receive that model. Attaching a bot
 * adds a controller to `activeBots`, and the start and finish of the match start and stop the
 * whole list. The flag `botsStarted` joins these two paths: a bot attached before the start waits
 * for it, a later one starts at once.
 */
#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "match/bots/bot_behaviour_controller.h"
#include "match/bots/bot_logic_service.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/records/match_logger.h"
#include "player/player_profile.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

static auto FindBot(MatchBotModel& model, const QuintaraPlayer* player) {
    return std::ranges::find(model.activeBots, player, &BotBehaviourController::Player);
}

// A player has at most one bot, so a second request is logged and changes nothing. A player who
// gets a bot in mid-turn has missed the action at that turn's start, which is why `reportedTurn`
// is set here too.
static void AttachBot(MatchBotModel& model, QuintaraPlayer* player, const BotDefinition& definition) {
    const std::string name = player->PlayerProfile().PlayerName();
    if (FindBot(model, player) != model.activeBots.end()) {
        return core::Logger<MatchBotModel>().LogWarning("Player already has a bot: {0}", name);
    }
    core::Logger<MatchBotModel>().LogInfo("Attaching bot to player: {0}", name);
    auto* const bot = MakeInMatch<BotBehaviourController>(player, definition);
    model.activeBots.push_back(bot);
    player->reportedTurn = GetModel<MatchStateModel>()->currentTurn;
    player->playerType = EPlayerTypes::Bot;
    if (model.botsStarted) bot->StartBot();
}

static void DetachBot(MatchBotModel& model, QuintaraPlayer* player) {
    const auto found = FindBot(model, player);
    if (found == model.activeBots.end()) return;
    // Logged while the player still has the type `Bot`.
    GetService<MatchLogger>()->Log(DetachBotEvent(), player);
    player->playerType = EPlayerTypes::Human;
    (*found)->StopBot();
    model.activeBots.erase(found);
}

// Loops by index: starting or stopping a bot runs its own code, which may change the list.
static void RunBots(MatchBotModel& model, bool isRunning) {
    // A repeated signal ends here. The flag changes before the loop, so `AttachBot` starts a bot
    // that is attached while the others are being started.
    if (std::exchange(model.botsStarted, isRunning) == isRunning) return;
    for (std::size_t i = 0; i < model.activeBots.size(); ++i) {
        if (isRunning)
            model.activeBots[i]->StartBot();
        else
            model.activeBots[i]->StopBot();
    }
}

void BindBots(core::ContextBinder& binder) {
    const auto model = std::make_shared<MatchBotModel>();
    binder.BindModel(model);
    binder.BindService(std::make_shared<BotLogicService>());
    core::BindSignal<AttachBotToPlayerSignal>(binder, [model](QuintaraPlayer* player, const BotDefinition& definition) {
        AttachBot(*model, player, definition);
    });
    core::BindSignal<DetachBotFromPlayerSignal>(binder, [model](QuintaraPlayer* player) { DetachBot(*model, player); });
    // Only stores the flag; the list and the running bots are left as they are.
    core::BindSignal<PauseBotsSignal>(binder, [model](bool isPaused) { model->botsPaused = isPaused; });
    core::BindSignal<MatchStartedSignal>(binder, [model] { RunBots(*model, true); });
    // `TurnPhaseModel` is fetched right away, unlike the state model inside the action, so it must
    // be bound before this runs.
    GetModel<TurnPhaseModel>()->RegisterAction(ETurnPhases::TurnStart, [model] {
        const int turn = GetModel<MatchStateModel>()->currentTurn;
        for (const BotBehaviourController* bot : model->activeBots) bot->Player()->reportedTurn = turn;
    });
    core::BindSignal<MatchFinishedSignal>(binder, [model](const MatchResultVO&) { RunBots(*model, false); });
}

}
