#pragma once

#include "core/messaging/binding.h"

namespace quintara::platform {

// The window of the players' community, which lies over the game.
class KTplayService : public core::IService {
public:
    virtual void Hide() = 0;
};

}
