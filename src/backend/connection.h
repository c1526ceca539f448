#pragma once

#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::backend {

class IBackendConnetion : public core::IService {
public:
    virtual engine::Promise<> WhenNoOpenRequests() = 0;  // resolved at once when there are none
};

}
