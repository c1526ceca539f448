#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"

namespace quintara::core {
class ContextBinder;
}

namespace quintara::match {

class BotBehaviourController;
class BotDefinition;
class QuintaraPlayer;

// The bots of the running match, in the order in which they came.
class MatchBotModel : public core::IModel {
public:
    bool botsStarted = false;
    bool botsPaused = false;
    std::vector<BotBehaviourController*> activeBots;
};

// A bot takes over for a player, possibly during the match, or gives the control back.
class AttachBotToPlayerSignal : public engine::Signal<QuintaraPlayer*, const BotDefinition&> {};
class DetachBotFromPlayerSignal : public engine::Signal<QuintaraPlayer*> {};
class PauseBotsSignal : public engine::Signal<bool> {};

// What a game mode binds for bots, after the match engine.
void BindBots(core::ContextBinder& binder);

}
