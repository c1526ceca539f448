/*
 * Implements three small services for the device id, the main camera and the on-screen keyboard.
 * The first two only change state when they are called. The input service also listens to the
 * update signal: a request opens the keyboard, and Update polls it in each frame until it can
 * answer the callback.
 */
#include "app/services/system_services.h"

#include "app/context/application_signals.h"
#include "app/services/installation_id.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::app {

// The backend takes the id as a proof of who this is, and log lines can be read by others.
static std::string Masked(const std::string& id) {
    // "abcdef" becomes "...cdef". The minimum keeps the unsigned subtraction from wrapping for ids
    // shorter than four characters, which would make substr throw.
    return "..." + id.substr(id.size() - std::min<std::size_t>(id.size(), 4));
}

SystemService::SystemService() : deviceId(GetInstallationId("deviceId")) {
    core::LogManager::GetLogger<SystemService>().LogDebug("Android Id: {0}", Masked(deviceId));
}

void SystemService::OverrideDeviceId(const std::string& id) {
    if (id.empty() || id == deviceId) return;
    deviceId = id;
    core::LogManager::GetLogger<SystemService>().LogDebug("DeviceId overriden: {0}", Masked(deviceId));
}

CameraHandle CameraService::SetMainCamera(engine::Camera* camera) {
    if (!camera) throw engine::MissingArgumentError("Camera");
    // Handles count up from 0, so 0 is a valid one, and "no camera" is an empty optional instead
    // of a special number.
    const CameraHandle handle{nextHandleId++};
    mainCamera = camera;
    activeHandle = handle;
    core::LogManager::GetLogger<CameraService>().LogDebug("Set main camera to {0} with handle {1}",
                                                          camera->Object().name, handle.handle);
    return handle;
}

void CameraService::UnregisterCamera(CameraHandle handle) {
    // If camera A got handle 0 and camera B then got 1, a late call with 0 leaves B in place.
    if (activeHandle != handle) return;
    core::LogManager::GetLogger<CameraService>().LogDebug("Unregistered camera with handle {0}", handle.handle);
    activeHandle.reset();
    mainCamera = nullptr;
}

InputService::InputService() {
    core::GlobalContext::GetSignal<UnityUpdateSignal>().AddListener(engine::Bind<&InputService::Update>(this));
}

void InputService::GetKeyboardInput(KeyboardInputCallback callback, const engine::KeyboardOptions& options) {
    if (keyboard) throw engine::Error("Keyboard already shown!");
    keyboard = engine::OpenKeyboard(options);
    keyboardCallback = std::move(callback);
}

void InputService::Update(float) {
    using engine::EKeyboardStatus;
    if (!keyboard || keyboard->status == EKeyboardStatus::Visible) return;
    const auto answer = std::exchange(keyboard, nullptr);  // first, as the callback may ask for the next text
    // Emptied before the call as well, otherwise the callback of a new request would be
    // overwritten afterwards.
    const auto callback = std::exchange(keyboardCallback, nullptr);
    const bool isDone = answer->status == EKeyboardStatus::Done;
    callback(isDone, isDone ? answer->text : "");
}

void InputService::Dispose() {
    core::GlobalContext::GetSignal<UnityUpdateSignal>().RemoveListener(engine::Bind<&InputService::Update>(this));
}

}
