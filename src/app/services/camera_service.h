#pragma once

#include <optional>
#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/ref.h"
#include "engine/ui/screen.h"

namespace quintara::app {

struct CameraHandle {
    int handle;
    friend bool operator==(CameraHandle, CameraHandle) = default;
};

// Knows the main camera of the current scene.
class CameraService : public core::IService {
public:
    CameraHandle SetMainCamera(engine::Camera* camera);
    void UnregisterCamera(CameraHandle handle);  // does nothing if another camera has replaced it
    engine::Camera* GetMainCamera() const { return mainCamera.Get(); }

private:
    int nextHandleId = 0;
    engine::Ref<engine::Camera> mainCamera;
    std::optional<CameraHandle> activeHandle;
};

}
