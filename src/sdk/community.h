#pragma once

#include <optional>
#include <string>

#include "engine/callback.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The window of the players' community. Here it is a sheet that says that this game has none.
class Community : public StandIn {
public:
    void Start();  // reports that the community can be reached

    void Login(const std::string& userId, engine::Callback<const std::optional<ServiceError>&> onDone);
    void SetName(const std::string& name, engine::Callback<const std::optional<ServiceError>&> onDone);
    bool SetLanguage(const std::string& code) const { return !code.empty(); }

    void Show();
    void Dismiss();

    bool IsEnabled() const { return isAvailable; }
    bool IsShowing() const { return isShowing; }
    bool IsLoggedIn() const { return isLoggedIn; }

    engine::Callback<> onAppeared, onDisappeared, onSoundStarted, onSoundStopped;
    engine::Callback<bool> onActivityChanged, onAvailabilityChanged, onLoginStatusChanged;

    bool isAvailable = true;
    std::optional<ServiceError> failure;  // of the login and of a new name

private:
    void Close();

    bool isShowing = false, isLoggedIn = false;
};

}
