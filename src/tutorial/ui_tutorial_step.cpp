/*
 * Leads the player through a list of texts, with a click to get from one to the next. Execute
 * shows the first text and then waits in each frame for a flag that UserActionClick clears on
 * reaching the last one. A click only advances the index and triggers the animation; the new text
 * is filled in later, when the animator leaves its hiding state.
 */
#include "tutorial/ui_tutorial_step.h"

#include "core/logging/log_manager.h"
#include "toolbox/animation/animation_events.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {

void UITutorialStepSubstep::Describe(engine::Description<UITutorialStepSubstep>& d) {
    d.Fields<&UITutorialStepSubstep::textKey, &UITutorialStepSubstep::additionalUi>();
}

void UITutorialStep::Describe(engine::Description<UITutorialStep>& d) {
    using D = UITutorialStep;
    d.Base<Component>()
        .Fields<&D::animator, &D::descriptionTxt, &D::subStepUIContainer, &D::clickableArea>()
        .OptionalFields<&D::subSteps>()
        .Call<&D::UserActionClick>("UserActionClick");
}

// Changes the text at the end of the state "HideStep", when it is invisible.
void UITutorialStep::OnCreated() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "HideStep",
                              engine::Bind<&UITutorialStep::UpdateUI>(this));
}

engine::Routine UITutorialStep::Execute(TutorialController& controller) {
    if (subSteps.empty()) {
        core::Logger<UITutorialStep>().LogWarning("No substeps applied!");
        co_return;
    }
    currentSubStep = 0;
    // A single text has nothing to click through, so the routine goes straight on to the pre-close
    // step.
    running = subSteps.size() > 1;
    // The first text is filled in directly, as no hiding animation comes before it.
    UpdateUI();
    animator->SetBool("IsVisible", true);
    while (running) co_await engine::NextFrame();
    if (preCloseStep) {
        const auto closing = controller.Run(preCloseStep);
        co_await engine::Finished(closing);
    }
    animator->SetBool("IsVisible", false);
}

void UITutorialStep::UserActionClick() {
    if (IsLastSubStep()) return;
    ++currentSubStep;
    animator->SetTrigger("ShowNextStep");
    // With three texts, the first click moves to index 1 and keeps running true. The second moves
    // to index 2, the last, and ends the wait. Later clicks return above.
    running = !IsLastSubStep();
}

void UITutorialStep::UpdateUI() {
    // The animator can call this while the list is still empty, and index 0 would then be out of
    // range.
    if (currentSubStep >= static_cast<int>(subSteps.size())) return;
    const UITutorialStepSubstep& step = subSteps[currentSubStep];
    descriptionTxt->SetKey(step.textKey);
    while (!subStepUIContainer->Children().empty()) engine::Destroy(subStepUIContainer->Children().back().get());
    if (step.additionalUi) engine::Instantiate(*step.additionalUi, subStepUIContainer.Get());
    // The last text takes no clicks, because the pre-close step decides when it goes.
    clickableArea->SetActive(!IsLastSubStep());
    if (step.onStartAction) step.onStartAction();
}

}
