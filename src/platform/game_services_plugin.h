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
    virtual std::string UserId() const = 0;    // SHA-256 of `Proof` in hex; empty while signed out
    virtual std::string UserName() const = 0;  // may be empty
    // The account's secret, which proves to the backend that the id belongs to the player. Never log it.
    virtual std::string Proof() const = 0;

    // Without `forced` it only tries on the first start and if the last sign-in was successful. The promise may never
    // be settled.
    virtual engine::Promise<> LoginToGameServices(bool forced) = 0;
    virtual engine::Promise<> LogoutOfGameServices() = 0;
    virtual void ResetLoginPromise() = 0;  // forgets the sign-in in progress

    virtual engine::Promise<> LoadAchievements() = 0;
    virtual engine::Promise<bool> UpdateAchievment(const std::string& achievementId, double percentageCompleted) = 0;
    virtual void ShowNativeAchievementDialog(engine::Callback<bool> onClosed, bool forceLogin) = 0;
};

// Signs in automatically at the first UserUpdatedSignal. A stored flag prevents asking a player again who has refused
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
    // Ignores both arguments.
    void ShowNativeAchievementDialog(engine::Callback<bool> onClosed, bool forceLogin) override;

private:
    void OnUserUpdated(const player::User&);
    void OnAuthenticated(bool isSuccess);
    void ShowAchievements();
    void OnAchievementsClosed();
    void OnGameToBackground();

    std::optional<engine::Promise<>> gameServiceLoginPromise;
};

}
