#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::player {
class CharacterDefinition;
}

// The lessons that come with new heroes and their success.
namespace quintara::tutorial {

// Introduces a hero whom the player has just unlocked.
struct MainMenuAsyncTutorialHeroUnlockedDialog : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialHeroUnlockedDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // the hero was played, or the player knows heroes

    const player::CharacterDefinition* hero = nullptr;
    int maxUnlockHeroCount = -1;  // with more heroes the player knows them; below 1: never
};

// Then lets the player choose the hero.
struct MainMenuAsyncTutorialHeroGuidance : MainMenuAsyncTutorialHeroUnlockedDialog {
    static void Describe(engine::Description<MainMenuAsyncTutorialHeroGuidance>& d);
    bool CanBeSkipped() const override;

    const TutorialDialogue* closingDialog = nullptr;

protected:
    TutorialSteps GetAdditionalTutorialSteps() const override;
    std::vector<meta::EMainDialogTabs> GetAllowedTabs() const override;
};

// Tells of a hero who is on his way, while the player is within a range of stages.
struct MainMenuAsyncTutorialHeroProgress : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialHeroProgress>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    int minStage = 0, maxStage = 0;  // ids; 0 leaves that end open, and the last stage itself is too late
    const player::CharacterDefinition* hero = nullptr;
    float minUnlockProgress = 0, maxUnlockProgress = 1;  // the share of his runes
};

// Speaks when a hero has reached a rank.
struct MainMenuAsyncTutorialRanUpDialog : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuAsyncTutorialRanUpDialog>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;
    TutorialSteps GetTutorialSteps() const override;

    int rank = 0;
    const TutorialDialogue* openingDialogue = nullptr;
};

// Speaks when a hero can have several decks.
struct MainMenuAsynTutorialMultiDecks : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsynTutorialMultiDecks>& d);
    bool IsReadyToStart() const override;

protected:
    bool DoLockScrolling() const override { return true; }
};

}
