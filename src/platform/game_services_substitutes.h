#pragma once

#include "engine/component.h"
#include "platform/game_services.h"

// For builds without the platform's game services. The game binds neither of them.
namespace quintara::platform {

// Pretends a sign-in, with the values that its scene gives it.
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
    std::optional<engine::Promise<>> gameServiceLoginPromise;  // stays after the sign-in
};

// Stands for a platform without game services: it refuses the sign-in, and cannot ask for a rating.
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
