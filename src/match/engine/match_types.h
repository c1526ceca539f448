#pragma once

#include <string_view>

// The clock of a match: every device counts the same ticks, and five of them are a turn.
namespace quintara::match::MatchTypes {

constexpr std::string_view VERSION = "0.3.b";
constexpr int TICKS_PER_TURN = 5;
constexpr int LOCKSTEP_TURNS = 2;  // the number of turns until an input takes effect
constexpr float TURN_TIME = 0.5f;  // in seconds
constexpr float TICK_TIME = TURN_TIME / TICKS_PER_TURN;

constexpr int GetTurn(int tick) { return (tick - 1) / TICKS_PER_TURN + 1; }  // ticks 0 to 5 are turn 1
constexpr int GetTickOfTurn(int tick) { return (tick - 1) % TICKS_PER_TURN + 1; }
constexpr int GetFirstTickOfTurn(int turn) { return TICKS_PER_TURN * (turn - 1) + 1; }

enum class EMatchmakingAbortedReason { None, Error, NetworkError, UserCancelRequested, StrongBotMatchRequested };
enum class EMatchmakingFailedReason {
    Timeout,
    Error,
    TooManyAttempts,
    NotConnected,
    NotInRoom,
    TooManyPlayers,
    NotEnoughPlayers,
    OtherPlayerDisconnected,
    Disconnected,
    RoomDoesNotExist,
    UserDoesNotExistInRoom
};

}
