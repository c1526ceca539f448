#pragma once

#include "core/messaging/binding.h"

namespace quintara::backend {

class NetworkService : public core::IService {
public:
    // Returns whether the device is online. If it is not, `showPopup` tells the player so, and `requireReload` leaves
    // him only a reload.
    virtual bool InternetReachable(bool showPopup, bool requireReload);
    void ShowNoInternetPopup(bool requireReload);
    // For developers: simulates that the device is offline, without a popup.
    void MockOfflineConnection(bool state) { mockOffline = state; }

    bool CanSendMenuRequests() const;  // true in the menu, except during matchmaking
    bool IsInMatch() const;            // from the search for an opponent until the match is decided

private:
    bool mockOffline = false;
};

}
