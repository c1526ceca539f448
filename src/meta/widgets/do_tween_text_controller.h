#pragma once

#include "engine/ui/label.h"

namespace quintara::meta {

// Types three dots into a label again and again, to show that the game is waiting.
class DoTweenTextController : public engine::Component {
public:
    static void Describe(engine::Description<DoTweenTextController>& d);

protected:
    void OnEnabled() override { typing = StartRoutine(TypeDots()); }
    void OnDisabled() override { StopRoutine(typing); }

private:
    engine::Routine TypeDots();

    engine::Ref<engine::Label> textToUpdate;
    float duration = 2;  // seconds of typing
    float delay = 1;     // seconds for which all dots stay
    engine::RoutineHandle typing;
};

}
