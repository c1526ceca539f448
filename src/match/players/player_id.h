#pragma once

#include <compare>
#include <string>

namespace quintara::match {

// Who a player is for the backend and for other players. A match tells its players apart by their match player ids.
struct PlayerId {
    std::string id;

    friend auto operator<=>(const PlayerId&, const PlayerId&) = default;

    static void Transfer(auto& bytes, auto& playerId) { bytes(playerId.id); }
};

enum class EPlayerTypes { Bot = -1, Human = 1 };

}
