#pragma once

#include "startup/game_loader.h"

namespace quintara::startup {

class SceneLoadingDialog;

// The start-up, with the loading dialog in front of it: advertising id, user agreement, version check, login, and then
// the game loader. It runs again after each reload. If a step fails, an error popup is shown and the start-up ends.
class LoadingScreenStart : public engine::Component, public IGameLoadingObserver {
public:
    static void Describe(engine::Description<LoadingScreenStart>& d);

    void ReportProgress(int progress, bool instant) override;
    int GetPreSceneLoadingProgress() const override { return 50; }

    void OnShadersLoaded();
    // Only updates the progress; DeviceIdProvider fetches the id.
    void FetchAdvertisingId() { UpdateLoadingProgress(1); }

protected:
    void OnCreated() override;
    void OnStarted() override { StartRoutine(StartLogin()); }

private:
    engine::Routine StartLogin();
    void ShowUserConsent();
    void CheckVersion();
    void OnVersionAccepted();
    void OnPlayerProfileLoaded(const player::User& user);
    void CheckLoadingState();
    void UpdateLoadingProgress(int progress);

    engine::Ref<ui::DialogController> dialogController;
    engine::Ref<GameLoader> gameLoader;

    engine::Ref<SceneLoadingDialog> loadingDialog;
    bool isNewUser = false;  // the first start on this device
    bool shaderLoadingFinished = false;
    // Null before the login, and again after the profile was rejected or given to the game loader.
    const player::User* loadedProfile = nullptr;
};

}
