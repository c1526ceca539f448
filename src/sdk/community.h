#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/callback.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The news of each version, newest first.
struct CommunityNews : engine::Asset {
    struct Entry {
        static void Describe(engine::Description<Entry>& d);
        std::string version, text;  // `text` is a key for the translation
    };
    static void Describe(engine::Description<CommunityNews>& d);

    std::vector<Entry> entries;
};

// The players' community. This stand-in is a sheet with the news of each version. It reports new activity until the
// player has seen the newest entry.
class Community : public StandIn {
public:
    void Start();  // reports whether the community is available, and whether there are news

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
