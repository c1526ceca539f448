#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/description.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The player's account at a social network. The first login asks for a name and makes the account, which is a file with
// a secret. The player's friends are those whose ids are listed in it.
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

    void Initialize(engine::Callback<> onDone);  // a player who was logged in is so again
    bool IsInitialized() const { return isInitialized; }

    void LogIn(engine::Callback<const Result&> onDone);
    void LogOut();
    bool IsLoggedIn() const { return account.isLoggedIn; }

    std::string UserId() const;  // the secret's SHA-256 in hex; empty while nobody is logged in
    std::string Secret() const { return IsLoggedIn() ? account.secret : ""; }

    void RequestFriends(engine::Callback<const Result&, const std::vector<Friend>&> onDone);
    void RequestEmail(engine::Callback<const Result&, const std::string&> onDone);  // empty when the account has none

    std::string failure;  // of logins and queries

private:
    struct Account {
        static void Describe(engine::Description<Account>& d);

        std::string id;                   // for the player's friends to list
        std::string secret, name, email;  // the address can be written into the file, like the friends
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
