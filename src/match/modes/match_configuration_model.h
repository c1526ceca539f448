#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"

namespace quintara::match {

class GameMode;
class IMatchParticipant;

using MatchParticipants = std::vector<std::shared_ptr<IMatchParticipant>>;

// Which match is played next, or now.
class MatchConfigurationModel : public core::IModel {
public:
    bool IsConfigured() const { return gameMode != nullptr; }

    std::shared_ptr<const GameMode> gameMode;
    std::optional<std::string> matchId;   // from the room of a match over the network, until that match is left
    MatchParticipants matchParticipants;  // in the order of the players
};

class ConfigureMatchSignal : public engine::Signal<std::shared_ptr<const GameMode>, MatchParticipants> {};
class SetMatchIdSignal : public engine::Signal<std::string> {};

}
