/*
 * Runs an authored conversation on a panel made from the dialogue's template. For each entry it
 * sets the speakers, lets them appear, types the lines with a tap after each, and lets the entry
 * leave. The panel's routines are started on the panel and awaited in turn, so one has ended
 * before the next resets the flags they share.
 */
#include "tutorial/dialogue_tutorial_step.h"

#include "player/character_definition.h"
#include "tutorial/dialogue_tutorial_panel.h"
#include "tutorial/step_panel.h"

namespace quintara::tutorial {

using engine::Finished;

void DialogueEntry::Describe(engine::Description<DialogueEntry>& d) {
    using D = DialogueEntry;
    d.Fields<&D::text, &D::leftCharacter, &D::rightCharacter, &D::scale>();
}

void TutorialDialogue::Describe(engine::Description<TutorialDialogue>& d) {
    using D = TutorialDialogue;
    d.Base<Asset>().Fields<&D::dialogueTemplatePath, &D::dialogueEntries, &D::background>();
}

engine::Routine DialogueTutorialStep::Execute(TutorialController& controller) {
    const StepPanel<DialogueTutorialPanelScript> panel(controller, dialogue.dialogueTemplatePath);
    // Without a panel the step ends at once instead of holding up the tutorial.
    if (!panel) co_return;
    // The panel opens only after this load has ended, so the background does not pop in later.
    panel->SetBackground(dialogue.background);
    while (panel->IsLoadingBackground()) co_await engine::NextFrame();
    const auto opening = panel->StartRoutine(panel->Animate("Open", 1));
    co_await Finished(opening);
    while (startDialogueCondition && !startDialogueCondition()) co_await engine::NextFrame();

    for (const DialogueEntry& entry : dialogue.dialogueEntries) {
        panel->SetSpeakers(entry);
        const auto appearing = panel->StartRoutine(panel->Animate("ShowNextEntry", 3));
        co_await Finished(appearing);
        // An entry without text appears and leaves without asking for a tap.
        for (const std::string& line : entry.text) {
            const auto typing = panel->StartRoutine(panel->TypeLine(line));
            co_await Finished(typing);
            const auto reading = panel->StartRoutine(panel->WaitForClick());
            co_await Finished(reading);
        }
        const auto leaving = panel->StartRoutine(panel->Animate("HideEntry", 3));
        co_await Finished(leaving);
    }
}

SharedTutorialStep ShowDialogue(const TutorialDialogue* dialogue, std::function<bool()> startCondition) {
    if (!dialogue) return nullptr;
    // The step keeps a reference to the dialogue, so the asset must outlive it.
    return std::make_shared<DialogueTutorialStep>(*dialogue, std::move(startCondition));
}

}
