#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/description.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The player's account at a social network. The first login asks for a name and creates the account, which is a file
// with a secret. The player's friends are those whose ids are listed in that file.
class SocialNetwork : public StandIn {
public:
    static constexpr const char* accountFile = "social-account.json";

    struct Friend {
        static void Describe(engine::Description<Friend>& d);

        std::string id, name;
    };

    struct Result {
        bool isCancelled = false;
        std::string error;  // empty after a success
    };

    void Initialize(engine::Callback<> onDone);  // restores the login of the last run
    bool IsInitialized() const { return isInitialized; }

    void LogIn(engine::Callback<const Result&> onDone);
    void LogOut();
    bool IsLoggedIn() const { return account.isLoggedIn; }

    std::string UserId() const;  // the secret's SHA-256 in hex; empty while nobody is logged in
    std::string Secret() const { return IsLoggedIn() ? account.secret : ""; }

    void RequestFriends(engine::Callback<const Result&, const std::vector<Friend>&> onDone);
    // Empty if the account has no address.
    void RequestEmail(engine::Callback<const Result&, const std::string&> onDone);

    std::string failure;  // if not empty, logins and queries fail with it

private:
    struct Account {
        static void Describe(engine::Description<Account>& d);

        std::string id;                   // the player's friends enter this id in their files
        std::string secret, name, email;  // the address can be entered in the file by hand, like the friends
        bool isLoggedIn = false;
        std::vector<Friend> friends;
    };

    std::optional<Account> Read() const;
    Result ReadAgain();
    void MakeAccount(const std::string& name, const engine::Callback<const Result&>& onDone);
    void Enter(Account opened, const engine::Callback<const Result&>& onDone);

    bool isInitialized = false;
    Account account;
};

}
