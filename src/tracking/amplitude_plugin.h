#pragma once

#include "core/messaging/binding.h"

namespace quintara::player {
struct User;
}

namespace quintara::tracking {

// Reports to the product analytics, from the first login on: most records as they are, and verified purchases.
class AmplitudePlugin : public core::IService {
public:
    void Init();

private:
    void OnUserLoaded(const player::User& user);
};

}
