#pragma once

#include <string>
#include "core/messaging/binding.h"

namespace quintara::app {

// Tells the backend and the analytics which device this is.
class SystemService : public core::IService {
public:
    SystemService();

    const std::string& GetDeviceId() const { return deviceId; }
    void OverrideDeviceId(const std::string& id);  // an empty one changes nothing

private:
    std::string deviceId;
};

}
