#pragma once

#include <exception>

#include "app/startup/game_loader.h"

namespace quintara::app {

class SceneLoadingDialog;

// The start-up behind the loading dialog, which runs again after each reload: advertising id, user agreement, version
// check, login, and then the game loader. A step that fails ends in an error popup, and nothing follows it.
class LoadingScreenStart : public engine::Component, public IGameLoadingObserver {
public:
    static void Describe(engine::Description<LoadingScreenStart>& d);

    void ReportProgress(int progress, bool instant) override;
    int GetPreSceneLoadingProgress() const override { return 50; }

    void OnShadersLoaded();
    void FetchAdvertisingId() { UpdateLoadingProgress(1); }  // only shows the step; DeviceIdProvider gets the id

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
    const player::User* loadedProfile = nullptr;  // from the login until it is turned away or handed to the game loader
};

}
