#pragma once

#include "core/messaging/binding.h"

namespace quintara::player {
struct User;
}

namespace quintara::tracking {

// Reports to the general analytics: the first steps of a new player as they are, and selected events that are made from
// other records.
class FirebaseTrackingService : public core::IService {
public:
    void Init();

private:
    void OnUserLoggedIn(const player::User& user);
};

}
