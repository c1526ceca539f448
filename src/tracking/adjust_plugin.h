#pragma once

#include <string>

#include "core/messaging/binding.h"

namespace quintara::tracking {

// Reports a new player's milestones to the service that attributes installations to advertisements, starting with the
// first login. Also tells the backend the ids by which that service knows the device.
class AdjustPlugin : public core::IService {
public:
    void Init();

    const std::string& GetAndroidAdvertisingId() const { return gps_adid; }  // empty until the service has reported it
    void UpdateDeviceInfo() const;

private:
    void OnUserLoaded();

    std::string gps_adid;
};

}
