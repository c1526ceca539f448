#pragma once

#include "tutorial/tutorial_controller.h"

// Tools for developers: the first in the list of the debug panel, the second in the panel of a match.
namespace quintara::tutorial {
struct AMainMenuTutorialSequenceDefinition;
}

namespace quintara::cheats {

// Runs one lesson of the menu, whatever the player has learned already.
class DebugMenuTutorialController : public tutorial::TutorialController {
public:
    static void Describe(engine::Description<DebugMenuTutorialController>& d);

    void ResetTutorialProgress();  // only on this device, not in the backend
    void IsReadyToStart();         // logs the answer
    void DebugTutorialStep();

    void LeaveMenu() override;
    bool TakeMenu() override;

protected:
    void FinishTutorialStep() override;
    void FinishTutorial() override;

private:
    const tutorial::AMainMenuTutorialSequenceDefinition* TutorialDefinition = nullptr;
    int finishedSteps = 0, totalSteps = 0;
};

// Makes a controller with a tutorial that shows something for five seconds after the next wave.
class TutorialTester : public engine::Component {
public:
    static void Describe(engine::Description<TutorialTester>& d);
    void StartTestTutorial();

private:
    engine::Ref<const tutorial::TutorialController> controllerTemplate;
    engine::Ref<const engine::SceneObject> someTemplate;
};

}
