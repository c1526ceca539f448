#pragma once

#include <compare>
#include <string>

namespace quintara::match {

// Identifies a player for the backend and other players. Within a match, match player ids are used instead.
struct PlayerId {
    std::string id;

    friend auto operator<=>(const PlayerId&, const PlayerId&) = default;

    static void Transfer(auto& bytes, auto& playerId) { bytes(playerId.id); }
};

enum class EPlayerTypes { Bot = -1, Human = 1 };

}
