#pragma once

#include "engine/signal.h"

namespace quintara::tutorial {

struct ATutorialSequenceDefinition;
struct TutorialLevelDefinition;

// The new progress, and the id of a finished asynchronous tutorial or -1.
class SetTutorialProgressSignal : public engine::Signal<int, int> {};
class IncremenetTutorialProgressSignal : public engine::Signal<> {};
class OnTutorialProgressUpdatedSignal : public engine::Signal<const ATutorialSequenceDefinition&> {};

class StartTutorialMatchSignal : public engine::Signal<const TutorialLevelDefinition&> {};
class FinishTutorialMatchSignal : public engine::Signal<const TutorialLevelDefinition&> {};

}
