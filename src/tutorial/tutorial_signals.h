#pragma once

#include "engine/signal.h"

namespace quintara::tutorial {

struct TutorialLevelDefinition;

class StartTutorialMatchSignal : public engine::Signal<const TutorialLevelDefinition&> {};
class FinishTutorialMatchSignal : public engine::Signal<const TutorialLevelDefinition&> {};

}
