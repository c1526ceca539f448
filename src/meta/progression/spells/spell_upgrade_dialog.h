#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "match/spells/owned_spell.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {
class SpellDescriptionDefinition;
class SpellCardVisualizer;
}
namespace quintara::toolbox {
class ProgressBar;
}
namespace quintara::ui {
class AnimationKeyAudioPlayer;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;
class SpellUpgradeDialog;
class SpellValueUpgradeWidget;

struct SpellUpgradeDialogContext : ui::DialogContext<SpellUpgradeDialog> {
    explicit SpellUpgradeDialogContext(const match::SpellUpgradeResult& upgradeResult) : upgradeResult(upgradeResult) {}

    match::SpellUpgradeResult upgradeResult;
};

// Shows the animations of an upgrade that the player has just bought: the spell points fly into the card, it reaches
// the next level, its values increase, and the hero gains experience. A tap skips ahead, first to the new level and
// then to the result.
//
// The animator passes through the states "ProgressBarAnimation", "LevelUp", "ValuePresentation", "HeroXpPresentation",
// "WaitForClick" and "Hide". It waits for the trigger "NextStep" before the first state, after the values, and for the
// tap that closes the dialog. The float "OutroSpeed" speeds it up after a skip.
class SpellUpgradeDialog : public ui::ADialog {
public:
    struct DetailEntry {
        engine::Sprite icon;
        std::string title;
        int oldValue = 0, newValue = 0;
    };

    static void Describe(engine::Description<SpellUpgradeDialog>& d);
    // The values that the upgrade has changed, in the order of the spell's details.
    static std::vector<DetailEntry> CollectValues(const match::SpellDescriptionDefinition& description,
                                                  int previousLevel, int newLevel);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override { OnClick(); }

private:
    enum class EAnimationStates {
        Hidden,
        Intro,
        ConsumeSpellPoints,
        LevelUp,
        PresentingValues,
        PresentingHeroXp,
        WaitingForClick,
        Hiding
    };

    void Setup(const match::SpellUpgradeResult& result);
    void SetupValueWidgets(const match::SpellUpgradeResult& result);

    void OnConsumeSpellPoints();
    void OnPresentValues();
    void OnHide();
    void OnHidden();
    void OnClick();

    void TriggerNextStep() { animator->SetTrigger("NextStep"); }
    void SkipToLevelUp();
    void SkipToResult();
    void PlayNow(const char* state);
    engine::Routine RevealValues();
    void ShowSpellPoints(float points);
    void Event_TriggerAchievement();

    float valueShowInterval = 0.3f;  // in seconds
    int valueWidgetsPerRow = 3;
    float outroSkipAnimationSpeed = 2;
    std::vector<engine::Ref<engine::SceneObject>> valueLists;  // the rows
    engine::Ref<SpellValueUpgradeWidget> valueWidgetTemplate;
    engine::Ref<engine::Animator> animator;
    engine::Ref<match::SpellCardVisualizer> spellCard;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt, spellCategoryTxt, oldLevelTxt, newLevelTxt, progressTxt;
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, xpIncomeTxt;
    engine::Ref<toolbox::ProgressBar> progressBar;
    engine::Ref<engine::Image> categoryIcon;
    engine::Ref<engine::Button> clickArea;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::AnimationKeyAudioPlayer> audioPlayer;

    EAnimationStates animationState = EAnimationStates::Hidden;
    int consumedSpellPoints = 0;
    std::vector<engine::Ref<SpellValueUpgradeWidget>> valuesToShow;
    engine::Tween spellPointCount;
};

}
