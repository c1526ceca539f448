#pragma once

#include "core/messaging/binding.h"

namespace quintara::meta {

struct GameEventModel : core::IModel {
    int focusedEventUpdateInterval = 30;  // in seconds; how often the screen of a team's event asks for its score
};

}
