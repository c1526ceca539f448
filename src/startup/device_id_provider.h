#pragma once

#include <string>

#include "app/services/timer_service.h"

namespace quintara::startup {

// Uses the advertising id as the device id of the analytics, if it arrives in time. The backend does not get it: the id
// by which it recognises the device is another one.
class DeviceIdProvider {
public:
    static void Provide(engine::Callback<> finishedCallback, float duration);  // calls back exactly once

private:
    void OnId(const std::string& id);
    void OnTimeout();
    void Finish();

    engine::Callback<> finishedCallback;
    app::TimerHandle handle;
    bool hasBeenFinished = false;
};

}
