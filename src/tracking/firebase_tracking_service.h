#pragma once

#include "core/messaging/binding.h"

namespace quintara::player {
struct User;
}

namespace quintara::tracking {

// Reports to the general analytics: the steps of a new player's start as they are, and of other records only what
// its own events are made for.
class FirebaseTrackingService : public core::IService {
public:
    void Init();

private:
    void OnUserLoggedIn(const player::User& user);
};

}
