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
    // True from the search for an opponent until the match is decided, and again while the game leaves its scene.
    bool IsInMatch() const;

private:
    bool mockOffline = false;
};

}
