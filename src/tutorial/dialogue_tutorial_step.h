#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "tutorial/tutorial_step.h"

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::tutorial {

struct DialogueEntry {
    static void Describe(engine::Description<DialogueEntry>& d);
    // Who speaks: the left one, if there are two.
    const player::CharacterDefinition* Speaker() const { return leftCharacter ? leftCharacter : rightCharacter; }

    std::vector<std::string> text;  // localization keys, each a line that waits for a tap
    const player::CharacterDefinition* leftCharacter = nullptr;
    const player::CharacterDefinition* rightCharacter = nullptr;
    float scale = 1;  // of the figures
};

// An authored conversation.
struct TutorialDialogue : engine::Asset {
    static void Describe(engine::Description<TutorialDialogue>& d);

    std::string dialogueTemplatePath = "tutorial/dialogue";
    std::vector<DialogueEntry> dialogueEntries;
    app::AssetReference background;
};

// Shows a conversation line by line. With a condition, the first line waits until it is true.
class DialogueTutorialStep : public ITutorialStep {
public:
    explicit DialogueTutorialStep(const TutorialDialogue& dialogue, std::function<bool()> startCondition = nullptr)
        : dialogue(dialogue),
          startDialogueCondition(std::move(startCondition)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    const TutorialDialogue& dialogue;
    std::function<bool()> startDialogueCondition;
};

// Null without a dialogue; tutorials skip null steps.
SharedTutorialStep ShowDialogue(const TutorialDialogue* dialogue, std::function<bool()> startCondition = nullptr);

}
