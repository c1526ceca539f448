#pragma once

#include "core/messaging/binding.h"

namespace quintara::meta {

class AdService : public core::IService {
public:
    // How many seconds an ad has left when the game comes back while it plays; 0 or less: no limit.
    virtual void SetBackgroundTimeout(int seconds) = 0;
    virtual void ResetErrorRewards() = 0;  // renews how many failed ads may still be rewarded
};

}
