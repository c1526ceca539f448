#pragma once

#include <stdexcept>

namespace quintara::social {

// The player declined a confirmation popup.
class UserCanceledException : public std::runtime_error {
public:
    UserCanceledException() : std::runtime_error("Canceled by user!") {}
};

}
