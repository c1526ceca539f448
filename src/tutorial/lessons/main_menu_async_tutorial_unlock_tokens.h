#pragma once

#include "tutorial/tutorial_sequence_definition.h"

// The lessons about unlock tokens, with which the player unlocks spells, and about burning spell points for them.
namespace quintara::tutorial {

// Introduces the tokens. During its dialogue the feature is locked, so the menu shows no tokens yet.
struct MainMenuAsyncTutorialUnlockTokens1 : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialUnlockTokens1>& d);
    bool IsReadyToStart() const override;

protected:
    bool DoLockScrolling() const override { return true; }
    TutorialSteps GetpreDialogTutorialSteps() const override;
    TutorialSteps GetAdditionalTutorialSteps() const override;
};

// Shows in the spell tree which spells could be unlocked, as soon as the player can pay for one.
struct MainMenuAsyncTutorialUnlockTokens2 : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialUnlockTokens2>& d);
    bool IsReadyToStart() const override;
    TutorialSteps GetTutorialSteps() const override;
};

// Tells of the free spellbook, whose spell points can be burnt for tokens.
struct MainMenuAsyncTutorialUnlockTokens3 : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialUnlockTokens3>& d);
    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;

    const ATutorialSequenceDefinition* unlockTokenRewardSpellTreeTutorial = nullptr;  // must be finished first
    // Explains the same; if finished, this one is skipped.
    const ATutorialSequenceDefinition* unlockTokenRewardDialogTutorial = nullptr;

protected:
    std::vector<meta::EMainDialogTabs> GetAllowedTabs() const override;
};

// Explains the burning when the rewards dialog offers it.
struct MainMenuAsyncTutorialSpellConversion : AMainMenuAsyncTutorial {
    static void Describe(engine::Description<MainMenuAsyncTutorialSpellConversion>& d);
    bool IsReadyToStart() const override;
    TutorialSteps GetTutorialSteps() const override;
};

}
