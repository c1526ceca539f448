/*
 * Builds two lessons about upgrading spells. The first shows a hint and leads to the hero tab when
 * an upgrade is possible; the second shows a dialogue in the open spell tree when the active hero
 * has reached level 2. Both give way to the lesson about the deck, whose HasHeroUnlockedSpells
 * they ask in CanBeSkipped.
 */
#include "tutorial/lessons/main_menu_tutorial_hero_growth.h"

#include "meta/notifications/notification_service.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "player/game_state.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/lessons/main_menu_tutorial_deckbuild.h"
#include "tutorial/lessons/main_menu_tutorial_upgrade_spell.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

using meta::EMainDialogTabs;

void MainMenuTutorialUpgradeSpell2::Describe(engine::Description<MainMenuTutorialUpgradeSpell2>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>();
}

bool MainMenuTutorialUpgradeSpell2::IsReadyToStart() const {
    return MainMenuTutorialUpgradeSpell::CanUpgradeSpell(nullptr, nullptr);
}

// Any unlocked extra spell is enough, even one that is already in the deck.
bool MainMenuTutorialUpgradeSpell2::CanBeSkipped() const {
    return MainMenuTutorialDeckbuild::HasHeroUnlockedSpells(false);
}

TutorialSteps MainMenuTutorialUpgradeSpell2::GetTutorialSteps() const {
    TutorialSteps steps = WaitForMainDialogTransition(false);
    steps.Lock(MainDialogScrolling);
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_upgradespell2_hint1",
                                             .contextPanel = app::AssetReference("tutorial/notice"),
                                             .onOpen = UnlockMainDialog});
    // Comes before the way to the hero tab, so the lesson is finished once the hint has been
    // shown.
    steps.Add<NotifyFinishedTutorialStep>();
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.targets = {TabButton(EMainDialogTabs::HeroSelection)}, .inputDelay = 0.1f});
    steps.Add(ShowTab(EMainDialogTabs::HeroSelection));
    steps.Unlock(MainDialogScrolling);
    return steps;
}

void MainMenuTutorialHeroLevelUp::Describe(engine::Description<MainMenuTutorialHeroLevelUp>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&MainMenuTutorialHeroLevelUp::openingDialogue>();
}

bool MainMenuTutorialHeroLevelUp::IsReadyToStart() const {
    // Without an active hero the lesson cannot start.
    const player::Hero* const hero = player::LocalUser().heroStorage.ActiveHero();
    return hero && hero->level > 1;
}

// Skipped if there is a new spell, because the lesson about the deck is more important then, if the spell tree is
// closed, because the new level is shown there, and if the hero is already above level 2.
bool MainMenuTutorialHeroLevelUp::CanBeSkipped() const {
    using Decks = MainMenuTutorialDeckbuild;
    // A spell is new if the hero has an extra spell, none of them is in the deck, and a
    // SpellUnlocked notification is still there.
    const bool hasNewSpell = Decks::HasHeroUnlockedSpells(false) && !Decks::HasHeroUnlockedSpells(true) &&
                             core::GlobalContext::GetService<meta::NotificationService>()->GetNotificationCountOfEvent(
                                 meta::ENotificationEvents::SpellUnlocked) > 0;
    if (hasNewSpell) return true;
    // IsReadyToStart comes first because it makes sure that there is an active hero before its
    // level is read. At level 1 the lesson is kept for later; at level 2 it is kept if the spell
    // tree is open and skipped if it is closed; at level 3 it is skipped in both cases.
    return IsReadyToStart() && (!IsSpellTreeOpen() || player::LocalUser().ActiveHero().level > 2);
}

TutorialSteps MainMenuTutorialHeroLevelUp::GetTutorialSteps() const {
    TutorialSteps steps;
    // Waits for the spell tree and not for the main dialog, since the lesson plays inside the
    // tree.
    steps.WaitUntil(IsSpellTreeAtRest);
    steps.Add(ShowDialogue(openingDialogue));
    steps.Add<NotifyFinishedTutorialStep>();
    steps.Wait(1);
    return steps;
}

}
