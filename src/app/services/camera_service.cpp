/*
 * Keeps one main camera and gives each registration a number, so that only the latest registration
 * can be undone.
 */
#include "app/services/camera_service.h"

#include "core/logging/log_manager.h"
#include "engine/scene_object.h"

namespace quintara::app {

CameraHandle CameraService::SetMainCamera(engine::Camera* camera) {
    if (!camera) throw engine::MissingArgumentError("Camera");
    const CameraHandle handle{nextHandleId++};
    mainCamera = camera;
    activeHandle = handle;
    core::LogManager::GetLogger<CameraService>().LogDebug("Set main camera to {0} with handle {1}",
                                                          camera->Object().name, handle.handle);
    return handle;
}

void CameraService::UnregisterCamera(CameraHandle handle) {
    // If A registered as 0 and B then as 1, a late call with 0 leaves B's camera in place.
    if (activeHandle != handle) return;
    core::LogManager::GetLogger<CameraService>().LogDebug("Unregistered camera with handle {0}", handle.handle);
    activeHandle.reset();
    mainCamera = nullptr;
}

}
