#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/messaging/game_context.h"
#include "engine/description.h"
#include "engine/promise.h"
#include "sdk/social_network.h"
#include "social/friends/facebook_signals.h"

namespace quintara::player {
struct User;
}

namespace quintara::social {

// The player's account on the social network. Friends there who play the game, too, become friends in the game.
class FacebookService : public core::IService {
public:
    void Init();  // starts with the first login to the game

    bool IsLoggedIn() const;
    std::string Proof() const;  // shows the backend that the account is the player's own; never log it

    engine::Promise<> Login();  // rejected when the player cancels, or is offline
    void Logout();

private:
    void OnUserLoaded(const player::User&);
    void OnInitialized();
    void OnLoginFinished(const sdk::SocialNetwork::Result& result);
    void EnterNetwork();
    void LoadEmail();
    void LoadFriends();
    void OnFriendsLoaded(const sdk::SocialNetwork::Result& result,
                         const std::vector<sdk::SocialNetwork::Friend>& loaded);

    std::vector<FacebookFriend> friends;  // only grows
    std::optional<engine::Promise<>> facebookLoginPromise;
};

struct FacebookConfig : core::IConfigEntry {
    static void Describe(engine::Description<FacebookConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
