#pragma once

#include "engine/component.h"
#include "platform/game_services_plugin.h"

// For builds without the platform's game services. The game itself uses neither of them.
namespace quintara::platform {

// Simulates a sign-in with the values that are set in its scene.
class EditorGameServices : public engine::Component, public IGameServices {
public:
    static void Describe(engine::Description<EditorGameServices>& d);

    bool IsLoggedIn() const override { return isLoggedIn; }
    std::string UserId() const override { return userId; }
    std::string UserName() const override { return userName; }
    std::string Proof() const override { return ""; }

    engine::Promise<> LoginToGameServices(bool forced) override;
    engine::Promise<> LogoutOfGameServices() override;
    void ResetLoginPromise() override { gameServiceLoginPromise.reset(); }

    engine::Promise<> LoadAchievements() override;
    engine::Promise<bool> UpdateAchievment(const std::string& achievementId, double percentageCompleted) override;
    void ShowNativeAchievementDialog(engine::Callback<bool> onClosed, bool forceLogin) override;

    bool isSupported = true;
    float authenticationDuration = 3;  // in seconds
    std::string userId, userName = "DummyNativeUser";

private:
    void OnLoggedInIntoGameServices();

    bool isLoggedIn = false;
    std::optional<engine::Promise<>> gameServiceLoginPromise;  // kept after the sign-in
};

// For a platform without game services: every sign-in fails, and ratings are not available.
class NativeService : public IGameServices {
public:
    void Init();
    void ShowRateMyApp();

    bool IsLoggedIn() const override { return false; }
    std::string UserId() const override { return ""; }
    std::string UserName() const override { return ""; }
    std::string Proof() const override { return ""; }

    engine::Promise<> LoginToGameServices(bool forced) override;
    engine::Promise<> LogoutOfGameServices() override { return engine::Promise<>::Resolved(); }
    void ResetLoginPromise() override {}

    engine::Promise<> LoadAchievements() override;
    engine::Promise<bool> UpdateAchievment(const std::string& achievementId, double percentageCompleted) override;
    void ShowNativeAchievementDialog(engine::Callback<bool>, bool) override {}

private:
    void OnUserUpdated(const player::User&);
};

}
