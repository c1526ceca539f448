#pragma once

#include <string>

#include "app/services/timer_service.h"

namespace quintara::app {

// Makes the advertising id the device id of the analytics, if it arrives in time. The backend never sees it as the
// device's secret, which is another text.
class DeviceIdProvider {
public:
    static void Provide(engine::Callback<> finishedCallback, float duration);  // calls back once

private:
    void OnId(const std::string& id);
    void OnTimeout();
    void Finish();

    engine::Callback<> finishedCallback;
    TimerHandle handle;
    bool hasBeenFinished = false;
};

}
