#pragma once

#include "core/messaging/binding.h"

namespace quintara::backend {

// Keeps the player from touching anything while somebody waits for an answer.
class ActivityIndicatorService : public core::IService {
public:
    virtual void StartIndicator(const engine::Living& anchor) = 0;
    virtual void StopIndicator(const engine::Living& anchor) = 0;
};

}
