#pragma once

#include "engine/signal.h"

namespace quintara::social {

class SocialFeedActivitySignal : public engine::Signal<> {};  // something new stands in the player's feed

}
