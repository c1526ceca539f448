/*
 * Plays the celebration of a level that the hero has already gained, led by the states of an
 * animator. OnOpen fills the view from the context and sets "IsOpen"; entering
 * "ProgressBarAnimation" starts to empty the experience bar, and entering "Finished" allows a tap.
 * The tap clears "IsOpen", and leaving "Hide" requests the close. The state names used here
 * therefore have to match those in the animator.
 */
#include "meta/progression/heroes/hero_level_up_dialog.h"

#include <cmath>

#include "core/logging/log_manager.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

using engine::Bind;

void HeroLevelUpDialog::Describe(engine::Description<HeroLevelUpDialog>& d) {
    using D = HeroLevelUpDialog;
    d.Base<ADialog>()
        .Fields<&D::nameTxt, &D::subtitleTxt, &D::oldLevelTxt, &D::newLevelTxt, &D::healthTxt, &D::healthGainTxt>()
        .Fields<&D::progressTxt, &D::progressBar, &D::animator, &D::heroAnchor, &D::clickArea>()
        .Call<&D::Event_PlayLevelUpAnimation>("Event_PlayLevelUpAnimation")
        .Call<&D::Event_TriggerAchievement>("Event_TriggerAchievement");
}

void HeroLevelUpDialog::InitializeView() {
    using enum toolbox::EAnimatorStateEventTypes;
    banderole.reset();
    currencyBar.reset();
    AddEventListener(*animator, StateEntered, "ProgressBarAnimation",
                     Bind<&HeroLevelUpDialog::OnProgressBarAnimation>(this));
    AddEventListener(*animator, StateEntered, "Finished", Bind<&HeroLevelUpDialog::OnFinished>(this));
    AddEventListener(*animator, StateLeft, "Hide", Bind<&HeroLevelUpDialog::OnHidden>(this));
    clickArea->OnClick.Add(Bind<&HeroLevelUpDialog::OnTapped>(this));
}

void HeroLevelUpDialog::OnOpen() {
    const auto* const context = GetContext<HeroLevelUpDialogContext>();
    if (!context) return RequestClose();
    closedCallback = context->closedCallback;
    Setup(*context->character);
    // Taps have no effect from here until the animator enters "Finished".
    isAnimating = true;
    animator->SetBool("IsOpen", true);
    animator->Advance(0);
}

void HeroLevelUpDialog::OnClose() {
    // A close can come while the bar is still running, and the tween would go on calling
    // ShowProgress.
    progressAnimation.Kill();
    animator->Rebind();
    heroAnchor->Clear();
    // The member is emptied before the call, so the callback runs once, and a callback that it
    // stores anew by reopening the dialog isn't wiped afterwards.
    std::exchange(closedCallback, nullptr)();
}

void HeroLevelUpDialog::Setup(const player::Hero& hero) {
    const player::CharacterDefinition& definition = hero.Definition();
    // The hero already has the new level: at level 5, the texts show 4 and 5.
    const int oldLevel = hero.level - 1;
    if (oldLevel < 1) {
        core::Logger<HeroLevelUpDialog>().LogException(
            "Invalid HeroLevelUp", engine::Error(engine::Format("HeroLevelUp opened for hero {0} which has level {1}!",
                                                                definition.details.characterName, hero.level)));
    }
    nameTxt->SetKey(definition.details.characterName);
    subtitleTxt->SetKey(definition.details.characterSubtitle);
    oldLevelTxt->SetKey("label_level_heroLevelUp", oldLevel);
    if (hero.IsMaxLevel())
        newLevelTxt->SetKey("label_maxLevel_heroLevelUp");
    else
        newLevelTxt->SetKey("label_level_heroLevelUp", hero.level);
    // Has to be set before ShowProgress, which multiplies by it. The bar starts full, with the
    // experience that the old level required.
    requiredXpForLevelUp = definition.levelDefinition->GetRequiredXp(oldLevel);
    ShowProgress(1);
    const int oldHealth = definition.GetHealthPoints(static_cast<float>(oldLevel));
    healthTxt->SetText(ui::LocalizedNumber(oldHealth));
    // The hero's health already belongs to the new level, so the difference is the gain: 1290 now
    // and 1200 before gives 90.
    healthGainTxt->SetText(std::make_shared<ui::LocalizedRewardAmount>(hero.HealthPoints() - oldHealth));
    heroAnchor->SetSkinUI("HeroLevelUpDialog", hero.ActiveSkin().Definition(), definition.defaultSkin);
}

void HeroLevelUpDialog::ShowProgress(float progress) {
    // With 200 required, a progress of 0.25 shows 50 of 200.
    const int xp = static_cast<int>(std::nearbyint(progress * static_cast<float>(requiredXpForLevelUp)));
    progressTxt->SetKey("label_levelProgress_heroLevelUp", ui::LocalizedNumber(xp),
                        ui::LocalizedNumber(requiredXpForLevelUp));
    progressBar->SetProgress(progress);
}

void HeroLevelUpDialog::OnProgressBarAnimation() {
    // The tween takes its duration from the animator's current state, so the bar keeps pace when
    // the length of that state changes.
    progressAnimation.Start(1.f, 0.f, animator->CurrentStateLength(), Bind<&HeroLevelUpDialog::ShowProgress>(this),
                            {.ease = engine::Ease::Linear});
}

void HeroLevelUpDialog::OnTapped() {
    // The tap doesn't close the dialog itself. It lets the animator move on to hiding, and
    // OnHidden closes.
    if (!isAnimating) animator->SetBool("IsOpen", false);
}

void HeroLevelUpDialog::OnHidden() {
    // "Hide" can also be left after the dialog was closed another way, and then no second request
    // is made.
    if (IsOpen()) RequestClose();
}

void HeroLevelUpDialog::Event_PlayLevelUpAnimation() { heroAnchor->PlayLevelUpAnimation(); }

void HeroLevelUpDialog::Event_TriggerAchievement() {
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::HeroLevelReached);
}

}
