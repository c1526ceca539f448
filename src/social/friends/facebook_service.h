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

// The player's account on the social network. His friends there who also play this game become friends in the game.
class FacebookService : public core::IService {
public:
    void Init();  // connects at the first login to the game

    bool IsLoggedIn() const;
    std::string Proof() const;  // a secret that proves to the backend that the player owns the account; never log it

    engine::Promise<> Login();  // rejected if the player cancels or is offline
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

    std::vector<FacebookFriend> friends;  // friends are only added, never removed
    std::optional<engine::Promise<>> facebookLoginPromise;
};

struct FacebookConfig : core::IConfigEntry {
    static void Describe(engine::Description<FacebookConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
