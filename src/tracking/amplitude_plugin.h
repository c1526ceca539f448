#pragma once

#include "core/messaging/binding.h"

namespace quintara::player {
struct User;
}

namespace quintara::tracking {

// Reports most records to the product analytics without changes, and also verified purchases. Starts with the first
// login.
class AmplitudePlugin : public core::IService {
public:
    void Init();

private:
    void OnUserLoaded(const player::User& user);
};

}
