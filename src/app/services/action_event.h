#pragma once

namespace quintara::app {

enum class EActionEvent { ButtonDown, ButtonUp, ButtonClicked };

// The event of a QuintaraButton.
struct ActionEvent {
    EActionEvent actionType;
};

}
