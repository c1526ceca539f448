#pragma once

#include <memory>
#include <optional>

#include "app/context/application_state.h"
#include "app/context/vellmora_game_context.h"
#include "app/services/camera_service.h"
#include "core/messaging/command.h"
#include "engine/component.h"
#include "engine/time.h"

namespace quintara::startup {

class UpdateSignalComponent : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<UpdateSignalComponent>& d) { d.Base<Component>(); }
    void OnFrame() override;
};

// Forwards the device's focus and pause events to the game's signals, from the first frame on.
class BackgroundComponent : public engine::Component {
public:
    static void Describe(engine::Description<BackgroundComponent>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;

private:
    void OnApplicationFocus(bool hasFocus);
    void OnApplicationPause(bool isPaused);
};

// Makes the camera of its object the main one.
class CameraRegister : public engine::Component {
public:
    static void Describe(engine::Description<CameraRegister>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    std::optional<app::CameraHandle> handle;
};

class ApplicationState : public app::IApplicationState {
public:
    bool IsInBackground() const override { return isInBackground; }
    bool isInBackground = false;
};

// Measures how long the game was in the background.
class GameInBackgroundCommand : public core::ICommand<bool> {
public:
    explicit GameInBackgroundCommand(std::shared_ptr<ApplicationState> state);
    void Execute(bool isPaused) override;

private:
    std::shared_ptr<ApplicationState> applicationState;
    engine::DateTime backgroundStartTime;
};

// Restarts the game from its loading screen, on request or after ten minutes in the background.
class ReloadGameCommand : public core::ICommand<>, public core::ICommand<engine::TimeSpan> {
public:
    explicit ReloadGameCommand(std::shared_ptr<app::GameLoadModel> model) : model(std::move(model)) {}
    void Execute() override;
    void Execute(engine::TimeSpan backgroundTime) override;

private:
    void ReloadGame();

    std::shared_ptr<app::GameLoadModel> model;
};

// Frees memory when the device reports that it is running out of it.
class LowMemoryWarningCommand : public core::IService {
public:
    LowMemoryWarningCommand();

private:
    void Execute();

    double lastCollection = 0;  // seconds since the start of the program
};

class ChangeQualityCommand : public core::ICommand<bool> {
public:
    void Execute(bool highQuality) override;
};

}
