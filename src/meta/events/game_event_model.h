#pragma once

#include "core/messaging/binding.h"

namespace quintara::meta {

struct GameEventModel : core::IModel {
    int focusedEventUpdateInterval = 30;  // in seconds, while the view of a team event is open
};

}
