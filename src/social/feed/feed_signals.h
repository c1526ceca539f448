#pragma once

#include "engine/signal.h"

namespace quintara::social {

class SocialFeedActivitySignal : public engine::Signal<> {};  // the player's feed has new messages

}
