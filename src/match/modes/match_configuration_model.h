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

// Describes the running match, or the next one.
class MatchConfigurationModel : public core::IModel {
public:
    bool IsConfigured() const { return gameMode != nullptr; }

    std::shared_ptr<const GameMode> gameMode;
    std::optional<std::string> matchId;   // assigned by the room of an online match; reset when the match is left
    MatchParticipants matchParticipants;  // in the order of the players
};

class ConfigureMatchSignal : public engine::Signal<std::shared_ptr<const GameMode>, MatchParticipants> {};
class SetMatchIdSignal : public engine::Signal<std::string> {};

}
