#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/description.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The platform's account and its achievements. The first sign-in makes the account, which is a file with a secret: a
// copy of it restores the player's progress on another device.
class GameServices : public StandIn {
public:
    static constexpr const char* accountFile = "game-services-account.json";

    // What the file contains.
    struct Account {
        static void Describe(engine::Description<Account>& d);

        std::string secret, name;
        std::map<std::string, double> achievements;  // in percent
    };

    struct Achievement {
        std::string id, name, description;
    };

    void Activate() { isActive = true; }
    bool HasLocalUser() const { return isActive && isAvailable; }

    void Authenticate(engine::Callback<bool> onResult);
    void SignOut() { account.reset(); }
    bool IsAuthenticated() const { return account.has_value(); }

    // Empty while nobody is signed in.
    std::string Secret() const { return account ? account->secret : ""; }
    std::string Id() const;  // the secret's SHA-256 in hex
    std::string UserName() const { return account ? account->name : ""; }

    void ReportProgress(const std::string& achievementId, double percent, engine::Callback<bool> onResult);
    // The player can sign out there.
    void ShowAchievements(const std::vector<Achievement>& achievements, engine::Callback<> onClosed);

    enum class ESignIn { Accept, Refuse, NeverAnswer };
    ESignIn signIn = ESignIn::Accept;
    bool isAvailable = true;

private:
    bool OpenAccount();

    bool isActive = false;
    std::optional<Account> account;
};

}
