#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ref.h"
#include "tutorial/tutorial_step.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::tutorial {

struct UITutorialStepSubstep {
    static void Describe(engine::Description<UITutorialStepSubstep>& d);

    std::string textKey;
    engine::Ref<const engine::Transform> additionalUi;  // a template that is shown with the text
    std::function<void()> onStartAction = {};
};

// A part of a scene that explains something in several texts, with a tap between them. The last text stays until the
// pre-close step has run. To use it in a tutorial, run it from a GroupedTutorialStep.
class UITutorialStep : public engine::Component {
public:
    static void Describe(engine::Description<UITutorialStep>& d);

    void SetSubSteps(std::vector<UITutorialStepSubstep> value) { subSteps = std::move(value); }
    void SetPreCloseStep(SharedTutorialStep value) { preCloseStep = std::move(value); }
    void UserActionClick();
    engine::Routine Execute(TutorialController& controller);

protected:
    void OnCreated() override;

private:
    bool IsLastSubStep() const { return currentSubStep + 1 >= static_cast<int>(subSteps.size()); }
    void UpdateUI();

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> descriptionTxt;
    engine::Ref<engine::SceneObject> subStepUIContainer, clickableArea;
    std::vector<UITutorialStepSubstep> subSteps;

    SharedTutorialStep preCloseStep;
    bool running = false;
    int currentSubStep = 0;
};

}
