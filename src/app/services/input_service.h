#pragma once

#include <memory>
#include <string>
#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/disposable.h"
#include "engine/ref.h"
#include "engine/ui/input/keyboard.h"

namespace quintara::app {

class InputService : public core::IService, public engine::IDisposable {
public:
    // Called with whether the player has confirmed the text, which is empty if not.
    using KeyboardInputCallback = engine::Callback<bool, std::string>;

    InputService();

    // Asks the player for a text. Throws while an earlier request is open.
    void GetKeyboardInput(KeyboardInputCallback callback, const engine::KeyboardOptions& options = {});
    void Dispose() override;

private:
    void Update(float);

    std::shared_ptr<const engine::KeyboardInput> keyboard;  // the input of the open request
    KeyboardInputCallback keyboardCallback;
};

}
