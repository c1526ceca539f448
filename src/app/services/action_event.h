#pragma once

namespace quintara::app {

enum class EActionEvent { ButtonDown, ButtonUp, ButtonClicked };

// What a button of the game tells its listeners.
struct ActionEvent {
    EActionEvent actionType;
};

}
