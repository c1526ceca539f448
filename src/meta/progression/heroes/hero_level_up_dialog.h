/*
 * Declares the dialog for a hero's new level, and the context that it is opened with. The dialog
 * takes over the context's callback on opening and calls it on closing. While isAnimating is true,
 * a tap and the back button do nothing; afterwards both go through OnTapped to the hiding
 * animation, whose end closes the dialog.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/input/button.h"
#include "toolbox/views/progress_bar.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::player {
class Hero;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;
class HeroLevelUpDialog;

struct HeroLevelUpDialogContext : ui::DialogContext<HeroLevelUpDialog> {
    // Keeps the hero's address, so he has to live at least until OnOpen has read him. The dialog
    // itself stores no pointer to him.
    explicit HeroLevelUpDialogContext(const player::Hero& character, engine::Callback<> closedCallback = nullptr)
        : character(&character),
          closedCallback(std::move(closedCallback)) {}

    const player::Hero* character;      // already has the new level
    engine::Callback<> closedCallback;  // called once, however the dialog is closed
};

// Celebrates the new level of a hero, and waits for a tap.
class HeroLevelUpDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<HeroLevelUpDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    // Treated as a tap, so the back button can't cut the animation short either.
    void OnBackButtonPressed() override { OnTapped(); }

private:
    void Setup(const player::Hero& hero);
    void ShowProgress(float progress);  // runs from 1 to 0

    void OnProgressBarAnimation();
    void OnFinished() { isAnimating = false; }
    void OnTapped();
    void OnHidden();
    void Event_PlayLevelUpAnimation();
    void Event_TriggerAchievement();

    engine::Ref<ui::LocalizedTextComponent> nameTxt, subtitleTxt, oldLevelTxt, newLevelTxt, healthTxt, healthGainTxt,
        progressTxt;
    engine::Ref<toolbox::ProgressBar> progressBar;
    engine::Ref<engine::Animator> animator;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<engine::Button> clickArea;

    engine::Callback<> closedCallback;
    // Experience that the old level required; ShowProgress scales its fraction by it.
    int requiredXpForLevelUp = 0;
    engine::Tween progressAnimation;
    bool isAnimating = false;
};

}
