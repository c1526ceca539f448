/*
 * Takes the player through a first spell upgrade, from the map tab to the hero's spell tree,
 * through the upgrade and back to the map, where the fight button is shown. The steps are only
 * listed here and run later, so whatever depends on an open dialog is passed as a function and
 * looked up at that time. Locks are handed from step to step through onOpen and onClose, which
 * makes the order of the steps part of their meaning. Readiness asks for an upgrade that the
 * active hero can afford, while a spell already upgraded on any hero makes the lesson skippable.
 */
#include "tutorial/lessons/main_menu_tutorial_upgrade_spell.h"

#include "meta/menu/main_dialog.h"
#include "meta/progression/spells/spell_collection_widget.h"
#include "meta/progression/spells/spell_details_dialog.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "meta/progression/spells/spell_upgrade_dialog.h"
#include "player/game_state.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/lessons/main_menu_tutorial_first_fight.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

using match::SpellVO;
using meta::EMainDialogTabs;
using meta::SpellTreeDialog;
using player::LocalUser;

void MainMenuTutorialUpgradeSpell::Describe(engine::Description<MainMenuTutorialUpgradeSpell>& d) {
    using D = MainMenuTutorialUpgradeSpell;
    d.Base<AMainMenuTutorialSequenceDefinition>()
        .Fields<&D::openingDialogue, &D::closingDialogue, &D::hero, &D::spell>();
}

bool MainMenuTutorialUpgradeSpell::CanUpgradeSpell(const match::SpellDefinition* spell,
                                                   const player::CharacterDefinition* hero) {
    const player::Hero* const activeHero = LocalUser().heroStorage.ActiveHero();
    // Only the active hero is examined; if another hero is required, the answer is no, even when
    // that one could upgrade.
    if (!activeHero || (hero && &activeHero->Definition() != hero)) return false;
    return std::ranges::any_of(activeHero->SpellTree().SpellList(), [spell](const auto& each) {
        // The cost is asked for only once an upgrade is known to be available. Having exactly the
        // price is enough: with a cost of 100, an amount of 100 passes and 99 does not.
        return (!spell || each->SpellDefinition() == spell) && each->HasUpgradeAvailable() &&
               each->GetUpgradeCost()->softCurrency <= LocalUser().softCurrency.Amount();
    });
}

bool MainMenuTutorialUpgradeSpell::IsReadyToStart() const {
    // Gives null when the main dialog is not in front, so the lesson does not begin beneath
    // another dialog.
    const auto* const dialog = FindForegroundDialog<meta::MainDialog>();
    return dialog && dialog->IsTabOpened(EMainDialogTabs::Map) && CanUpgradeSpell(spell, hero);
}

bool MainMenuTutorialUpgradeSpell::CanBeSkipped() const {
    // Level 2 is the first level that counts as upgraded, and a locked spell does not count at any
    // level.
    const auto isUpgraded = [](const auto& each) { return !each->IsLocked() && each->Level() >= 2; };
    return std::ranges::any_of(LocalUser().heroStorage.GetHeroes(), [&](const auto& each) {
        return std::ranges::any_of(each->SpellTree().SpellList(), isUpgraded);
    });
}

static bool IsSpellUpgraded() {
    // Closing the details dialog is not enough, since the upgrade dialog must exist as well; a
    // player who merely backs out does not complete the step.
    return !IsInFront<meta::SpellDetailsDialog>() && FindDialog<meta::SpellUpgradeDialog>();
}

static bool IsSpellTreeClosed() { return !IsInFront<SpellTreeDialog>(); }

static void CloseSpellTree() {
    if (auto* const dialog = FindForegroundDialog<SpellTreeDialog>()) dialog->RequestClose();
}

// Finds the widget of `spell`, or of the first spell that can be upgraded. Prefers its card in the deck, which is
// visible on every screen size.
static engine::SceneObject* FindSpellToUpgrade(const match::SpellDefinition* spell) {
    const auto* const dialog = FindForegroundDialog<SpellTreeDialog>();
    if (!dialog) return nullptr;
    // A given spell is matched whether or not it has an upgrade; the search for an available
    // upgrade applies only when none is given.
    const auto widgets = dialog->GetSpellWidgets(
        [spell](const SpellVO& each) { return spell ? each.SpellDefinition() == spell : each.HasUpgradeAvailable(); });
    if (widgets.empty()) return nullptr;
    // The first match decides the spell, and its card is then sought in the deck. A spell without
    // a card there falls back to the widget that was found.
    const auto* const card = dialog->DeckWidget().GetSlotWidget(*widgets.front()->Spell());
    return card ? &card->Object() : &widgets.front()->Object();
}

TutorialSteps MainMenuTutorialUpgradeSpell::GetTutorialSteps() const {
    using Controller = TutorialController;
    TutorialSteps steps = WaitForMainDialogTransition(false);
    steps.Add(ShowDialogue(openingDialogue));
    steps.Add(LeadToHero());
    steps.Lock(MainDialogInteraction);
    // On closing, this step locks the spell tree that has just opened, and the next step's onOpen
    // releases it, so no tap gets through between the two.
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.hint = "tutorial_upgradespell_hint2",
                 .targets = {PartOfHero("Spells")},
                 .userActionValid = IsInFront<SpellTreeDialog>,
                 .onOpen = UnlockMainDialog,
                 .onClose = [](Controller& controller) { controller.SetLocked(SpellTreeInteraction, true); }});
    // The target is a function because the spell tree is not yet open when this list is built.
    // Scrolling stays locked while the hint is shown, so that the spell cannot be moved away from
    // under it.
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.hint = "tutorial_upgradespell_hint3",
                 .targets = {[spell = spell] { return FindSpellToUpgrade(spell); }},
                 .userActionValid = IsInFront<meta::SpellDetailsDialog>,
                 .onOpen =
                     [](Controller& controller) {
                         controller.SetLocked(SpellTreeInteraction, false);
                         controller.SetLocked(SpellTreeScrolling, true);
                     },
                 .onClose = [](Controller& controller) { controller.SetLocked(SpellTreeScrolling, false); }});
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_upgradespell_hint5",
                                             .targets = {"SpellDetailsDialog/Upgrade"},
                                             .userActionValid = IsSpellUpgraded,
                                             .inputDelay = 0.1f});
    // Comes directly after the upgrade, ahead of the closing dialogue and the way back to the map.
    steps.Add<NotifyFinishedTutorialStep>();

    // The lock follows only after the tree has come to rest, since the upgrade's dialogs are in
    // front of it until then.
    steps.WaitUntil(IsSpellTreeAtRest);
    steps.Lock(SpellTreeInteraction);  // a tap or the back key only continues the lesson
    steps.Lock(CurrencyBarInteraction);
    steps.Add(ShowDialogue(closingDialogue));
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_upgradespell_hint6"});
    // Has to precede the next step, which needs the player to reach the tree's close button.
    steps.Unlock(SpellTreeInteraction);
    steps.Unlock(CurrencyBarInteraction);
    // One condition both completes and skips the step, so a tree that is already closed does not
    // leave the lesson waiting. The back key requests the same closing as the button.
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.targets = {"SpellTreeDialog/Close"},
                                             .userActionValid = IsSpellTreeClosed,
                                             .onBackKey = CloseSpellTree,
                                             .shouldBeSkipped = IsSpellTreeClosed,
                                             .inputDelay = 0.1f});
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.targets = {TabButton(EMainDialogTabs::Map)},
                 .onClose = [](Controller& controller) { controller.SetLocked(MainDialogInteraction, true); },
                 .inputDelay = 0.1f});
    steps.Add(ShowTab(EMainDialogTabs::Map));
    steps.Add(MainMenuTutorialFirstFight::ShowFightButton(0.1f));
    steps.Unlock(MainDialogScrolling);
    return steps;
}

}
