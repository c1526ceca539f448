#pragma once

#include <optional>
#include <string>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/promise.h"

namespace quintara::player {
struct User;
}

namespace quintara::platform {

// The player's account on the device's platform: sign-in, id, name and achievements.
class IGameServices : public core::IService {
public:
    virtual bool IsLoggedIn() const = 0;
    virtual std::string UserId() const = 0;    // the SHA-256 of Proof in hex; empty when not signed in
    virtual std::string UserName() const = 0;  // may be empty
    // The account's secret, which shows the backend that the id is the player's own. Never log it.
    virtual std::string Proof() const = 0;

    // Without `forced` it tries only on the first start and after an earlier success. The promise may never settle.
    virtual engine::Promise<> LoginToGameServices(bool forced) = 0;
    virtual engine::Promise<> LogoutOfGameServices() = 0;
    virtual void ResetLoginPromise() = 0;  // forgets the sign-in in progress

    virtual engine::Promise<> LoadAchievements() = 0;
    virtual engine::Promise<bool> UpdateAchievment(const std::string& achievementId, double percentageCompleted) = 0;
    virtual void ShowNativeAchievementDialog(engine::Callback<bool> onClosed, bool forceLogin) = 0;
};

// Signs in by itself at the first UserUpdatedSignal. A stored flag keeps it from asking a player again who has refused
// or signed out.
class GameServicesPlugin : public IGameServices {
public:
    static constexpr const char* KEY_REQUESTED = "GameServicesRequested";
    static constexpr int LOGGED_IN = 1, LOGGED_OUT = 0;

    void Init();

    bool IsLoggedIn() const override;
    std::string UserId() const override;
    std::string UserName() const override;
    std::string Proof() const override;

    engine::Promise<> LoginToGameServices(bool forced) override;
    engine::Promise<> LogoutOfGameServices() override;
    void ResetLoginPromise() override { gameServiceLoginPromise.reset(); }

    engine::Promise<> LoadAchievements() override;  // always rejected: the device only reports progress
    engine::Promise<bool> UpdateAchievment(const std::string& achievementId, double percentageCompleted) override;
    void ShowNativeAchievementDialog(engine::Callback<bool> onClosed, bool forceLogin) override;  // ignores both

private:
    void OnUserUpdated(const player::User&);
    void OnAuthenticated(bool isSuccess);
    void ShowAchievements();
    void OnAchievementsClosed();
    void OnGameToBackground();

    std::optional<engine::Promise<>> gameServiceLoginPromise;
};

}
