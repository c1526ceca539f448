#pragma once

#include <string>
#include "core/messaging/binding.h"

namespace quintara::app {

// Identifies this device for the backend and the analytics.
class SystemService : public core::IService {
public:
    SystemService();

    const std::string& GetDeviceId() const { return deviceId; }
    void OverrideDeviceId(const std::string& id);  // an empty id is ignored

private:
    std::string deviceId;
};

}
