#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/callback.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// What each version has brought, the newest first.
struct CommunityNews : engine::Asset {
    struct Entry {
        static void Describe(engine::Description<Entry>& d);
        std::string version, text;  // the text's key
    };
    static void Describe(engine::Description<CommunityNews>& d);

    std::vector<Entry> entries;
};

// The window of the players' community. Here it is a sheet with the news of each version. There is new activity until
// the player has seen the newest.
class Community : public StandIn {
public:
    void Start();  // reports whether the community can be reached, and whether it has something new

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
    bool opensForNews = true;
    std::optional<ServiceError> failure;  // when set, `Login` and `SetName` fail with it

private:
    void Close();

    bool isShowing = false, isLoggedIn = false;
};

}
