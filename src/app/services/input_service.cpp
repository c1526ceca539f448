#include "app/services/input_service.h"

#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"

namespace quintara::app {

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
    // Reset first, because the callback may ask for the next text.
    const auto answer = std::exchange(keyboard, nullptr);
    const auto callback = std::exchange(keyboardCallback, nullptr);
    const bool isDone = answer->status == EKeyboardStatus::Done;
    callback(isDone, isDone ? answer->text : "");
}

void InputService::Dispose() {
    core::GlobalContext::GetSignal<UnityUpdateSignal>().RemoveListener(engine::Bind<&InputService::Update>(this));
}

}
