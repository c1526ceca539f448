#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::player {
class CharacterDefinition;
}

// The lessons about new heroes and their progress.
namespace quintara::tutorial {

// Introduces a hero whom the player has just unlocked.
struct MainMenuAsyncTutorialHeroUnlockedDialog : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialHeroUnlockedDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // true if the hero has played, or the player has many heroes

    const player::CharacterDefinition* hero = nullptr;
    int maxUnlockHeroCount = -1;  // skipped if the player has more heroes; below 1: no limit
};

// Introduces an unlocked hero, and then lets the player choose him.
struct MainMenuAsyncTutorialHeroGuidance : MainMenuAsyncTutorialHeroUnlockedDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialHeroGuidance>& d);
    bool CanBeSkipped() const override;

    const TutorialDialogue* closingDialog = nullptr;

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
    std::vector<meta::EMainDialogTabs> GetAllowedTabs() const override;
};

// Announces a hero whom the player has partly unlocked, while the player is within a range of stages.
struct MainMenuAsyncTutorialHeroProgress : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialHeroProgress>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    int minStage = 0, maxStage = 0;  // ids; 0 means no limit, and `maxStage` is exclusive
    const player::CharacterDefinition* hero = nullptr;
    float minUnlockProgress = 0, maxUnlockProgress = 1;  // the share of the hero's runes that is collected
};

// Shows a dialogue when a hero has reached a rank.
struct MainMenuAsyncTutorialRanUpDialog : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuAsyncTutorialRanUpDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;
    TutorialSteps GetTutorialSteps() const override;

    int rank = 0;
    const TutorialDialogue* openingDialogue = nullptr;
};

// Explains the decks when a hero can have several.
struct MainMenuAsynTutorialMultiDecks : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsynTutorialMultiDecks>& d);
    bool IsReadyToStart() const override;

protected:
    bool DoLockScrolling() const override { return true; }
};

}
