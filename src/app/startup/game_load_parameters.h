#pragma once

namespace quintara::app {

struct GameLoadParameters {
    bool isNewUser = false;  // the player has neither begun nor finished the tutorial
};

}
