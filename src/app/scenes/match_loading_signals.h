#pragma once

#include "engine/signal.h"

namespace quintara::app {

class MatchLoadingStartedSignal : public engine::Signal<> {};
class MatchLoadingAbortedSignal : public engine::Signal<> {};  // the player stays in the current scene

}
