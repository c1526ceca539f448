#pragma once

#include "engine/signal.h"

namespace quintara::player {

class GameStateUpdatedSignal : public engine::Signal<> {};
class AreaUnlockedSignal : public engine::Signal<int> {};  // the id of the area

}
