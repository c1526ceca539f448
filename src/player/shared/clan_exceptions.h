#pragma once

#include <stdexcept>

namespace quintara::player {

// The player declined a confirmation popup.
class UserCanceledException : public std::runtime_error {
public:
    UserCanceledException() : std::runtime_error("Canceled by user!") {}
};

// The given player is not in the local player's clan.
class NoClanMemberException : public std::runtime_error {
public:
    NoClanMemberException() : std::runtime_error("Not a member of the clan.") {}
};

}
