#pragma once

#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::social {

// The player's account on the social network. Screens offer the sign-in only where this service is bound.
class FacebookService : public core::IService {
public:
    virtual bool IsLoggedIn() const = 0;
    virtual engine::Promise<> Login() = 0;  // rejected when offline
    virtual void Logout() = 0;
};

}
