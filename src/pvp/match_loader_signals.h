#pragma once

#include <memory>

#include "app/scenes/match_loading_signals.h"
#include "engine/signal.h"
#include "match/bots/bot_participants.h"
#include "match/modes/game_module.h"

namespace quintara::match {
class MatchReplay;
}

namespace quintara::pvp {

class MatchLoaderInstance;

struct MatchLoadParameters {
    std::shared_ptr<const match::GameMode> gameMode;
    // By actor number; without a connection, the local player has number 1.
    match::IMatchParticipantCreator::PlayerData players;
    std::shared_ptr<match::BotConfig> botConfig;       // the opponent, if it is a bot
    std::shared_ptr<const match::MatchReplay> replay;  // its first participant is shown as the local player
};

// Loads a match, whatever the current scene is.
class LoadMatchSignal : public engine::Signal<const MatchLoadParameters&> {};

class MatchIntroStartingSignal : public engine::Signal<std::shared_ptr<const match::GameMode>> {};

// A step for the player between the intro and the match.
class IMatchPreparation {
public:
    virtual ~IMatchPreparation() = default;
    // Calls back exactly once. False cancels the match.
    virtual void Execute(MatchLoaderInstance& loaderInstance, engine::Callback<bool> callback) = 0;
};

}
