#pragma once

#include "engine/component.h"

namespace quintara::pvp {
class TutorialGameModeDefinition;
}

namespace quintara::tutorial {

// Shows an object only to players who have finished the matches of the tutorial.
class DummyTutorialFeatureDisable : public engine::Component {
public:
    static void Describe(engine::Description<DummyTutorialFeatureDisable>& d);

protected:
    void OnStarted() override;

private:
    engine::Ref<engine::SceneObject> target;
    const pvp::TutorialGameModeDefinition* tutorialGameMode = nullptr;
};

}
