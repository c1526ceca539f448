#pragma once

#include "app/assets/asset_reference.h"
#include "tutorial/tutorial_sequence_definition.h"

// The scripts of the tutorial's matches. Each refers to grid cells, so it must fit the authored waves of its level.
namespace quintara::tutorial {

// What a chain is: an attack, a shield, and a longer attack.
struct TutorialSequenceLevel1 : ATutorialSequenceDefinition {
    static void Describe(engine::Description<TutorialSequenceLevel1>& d);
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
    const TutorialDialogue* finalDialogue = nullptr;
};

struct ATutorialSequenceLevel : ATutorialSequenceDefinition {
    static void Describe(engine::Description<ATutorialSequenceLevel>& d);

    const TutorialDialogue* openingDialogue = nullptr;
    app::AssetReference showTutorialProgressTemplate;
};

// Longer chains make stronger spells.
struct TutorialSequenceLevel2 : ATutorialSequenceLevel {
    static void Describe(engine::Description<TutorialSequenceLevel2>& d) { d.Base<ATutorialSequenceLevel>(); }
    TutorialSteps GetTutorialSteps() const override;
};

// The elements, and a shield at the right time. Then a fight without help.
struct TutorialSequenceLevel3 : ATutorialSequenceLevel {
    static void Describe(engine::Description<TutorialSequenceLevel3>& d);
    TutorialSteps GetTutorialSteps() const override;

    app::AssetReference elementsImageTemplate;
};

// Levels within a match, each of which brings stronger cards.
struct TutorialSequenceLevel4 : ATutorialSequenceLevel {
    static void Describe(engine::Description<TutorialSequenceLevel4>& d);
    TutorialSteps GetTutorialSteps() const override;

    app::AssetReference allCategoriesImageTemplate, advancedImageTemplate, eliteImageTemplate, ultimateImageTemplate;
};

// A match like any other.
struct TutorialSequenceLevel5 : ATutorialSequenceLevel {
    static void Describe(engine::Description<TutorialSequenceLevel5>& d) { d.Base<ATutorialSequenceLevel>(); }
    TutorialSteps GetTutorialSteps() const override;
};

}
