#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/disposable.h"
#include "engine/ref.h"
#include "engine/ui/input/keyboard.h"
#include "engine/ui/screen.h"

namespace quintara::app {

// Tells the backend and the analytics which device this is.
class SystemService : public core::IService {
public:
    SystemService();

    const std::string& GetDeviceId() const { return deviceId; }
    void OverrideDeviceId(const std::string& id);  // an empty one changes nothing

private:
    std::string deviceId;
};

struct CameraHandle {
    int handle;
    friend bool operator==(CameraHandle, CameraHandle) = default;
};

// Knows the main camera of the scene that is shown now.
class CameraService : public core::IService {
public:
    CameraHandle SetMainCamera(engine::Camera* camera);
    void UnregisterCamera(CameraHandle handle);  // does nothing once another camera has taken over
    engine::Camera* GetMainCamera() const { return mainCamera.Get(); }

private:
    int nextHandleId = 0;
    engine::Ref<engine::Camera> mainCamera;
    std::optional<CameraHandle> activeHandle;
};

class InputService : public core::IService, public engine::IDisposable {
public:
    // Hears whether the player has confirmed the text, which is empty if not.
    using KeyboardInputCallback = engine::Callback<bool, std::string>;

    InputService();

    // Asks for a text. Throws while an earlier request is open.
    void GetKeyboardInput(KeyboardInputCallback callback, const engine::KeyboardOptions& options = {});
    void Dispose() override;

private:
    void Update(float);

    std::shared_ptr<const engine::KeyboardInput> keyboard;  // of the open request
    KeyboardInputCallback keyboardCallback;
};

class IApplicationState : public core::IModel {
public:
    virtual bool IsInBackground() const = 0;
};

}
