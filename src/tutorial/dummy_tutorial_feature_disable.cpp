/*
 * Switches the target on or off once, when the component starts, by whether the tutorial game mode
 * is finished; finishing it later does not change the target here.
 */
#include "tutorial/dummy_tutorial_feature_disable.h"

#include "engine/scene_object.h"
#include "pvp/modes/game_mode_definitions.h"

namespace quintara::tutorial {

void DummyTutorialFeatureDisable::Describe(engine::Description<DummyTutorialFeatureDisable>& d) {
    using D = DummyTutorialFeatureDisable;
    d.Base<Component>().Fields<&D::target, &D::tutorialGameMode>();
}

void DummyTutorialFeatureDisable::OnStarted() { target->SetActive(tutorialGameMode->HasFinishedTutorial()); }

}
