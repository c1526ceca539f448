#pragma once

#include "core/messaging/binding.h"

namespace quintara::backend {

class NetworkService : public core::IService {
public:
    // Whether the device is online. The popup tells the player that it isn't, and may ask for a reload.
    virtual bool InternetReachable(bool showPopup, bool requireReload);
    void ShowNoInternetPopup(bool requireReload);
    void MockOfflineConnection(bool state) { mockOffline = state; }  // for developers: offline, without a popup

    bool CanSendMenuRequests() const;  // in the menu, unless it is looking for a match

private:
    bool mockOffline = false;
};

}
