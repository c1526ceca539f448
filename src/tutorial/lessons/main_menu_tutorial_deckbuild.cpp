/*
 * Builds the lesson that takes the player from the menu to the spell tree and has him put a newly
 * unlocked spell into the active deck. The "new" notifications are the shared state:
 * MarkSpellsAsNew sets them, and FindNewSpell reads them to choose the spell that is scrolled to
 * and pointed at. The fixed steps lead into the dialog, then AskForNewDeck loops over two hints,
 * one for the spell and one for the slot, until the deck holds an unlocked spell that is not a
 * default one. Other lessons use HasHeroUnlockedSpells to give way to this one.
 */
#include "tutorial/lessons/main_menu_tutorial_deckbuild.h"

#include <algorithm>

#include "meta/menu/main_dialog.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/spells/spell_collection_widget.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "player/game_state.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/menu_locks.h"
#include "tutorial/tutorial_pling.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using match::SpellVO;
using meta::NotificationService;
using meta::SpellTreeDialog;
using meta::ENotificationEvents::SpellUnlocked;
using player::LocalUser;

void MainMenuTutorialDeckbuild::Describe(engine::Description<MainMenuTutorialDeckbuild>& d) {
    using D = MainMenuTutorialDeckbuild;
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&D::openingDialogue, &D::closingDialogue>();
}

static bool IsExtraSpell(const SpellVO& spell) { return !spell.IsLocked() && !spell.IsDefaultSpell(); }

// With isActivated false, one unlocked spell that is not a default spell is enough; with true,
// such a spell must also be in the active deck. A hero with one extra spell outside the deck thus
// gives true for false, and false for true.
static bool HasExtraSpell(const player::Hero& hero, bool isActivated) {
    return std::ranges::any_of(hero.SpellTree().SpellList(), [&](const auto& spell) {
        return IsExtraSpell(*spell) && (!isActivated || spell->IsInActiveDeck());
    });
}

// Without an active hero the result is false for both values, so the lesson neither starts nor
// counts as solved.
bool MainMenuTutorialDeckbuild::HasHeroUnlockedSpells(bool isActivated) {
    const player::Hero* const hero = LocalUser().heroStorage.ActiveHero();
    return hero && HasExtraSpell(*hero, isActivated);
}

bool MainMenuTutorialDeckbuild::CanBeSkipped() const {
    const player::HeroStorage& heroes = LocalUser().heroStorage;
    // Looks at every hero, not just the active one: an extra spell in any active deck shows that
    // the player has already done this.
    return heroes.UnlockedHeroCount() > 1 ||
           std::ranges::any_of(heroes.GetHeroes(), [](const auto& hero) { return HasExtraSpell(*hero, true); });
}

// Marks the extra spells of all heroes, whether or not they are in a deck. Without these marks
// FindNewSpell finds nothing, and the hints have no spell to point at.
static void MarkSpellsAsNew() {
    for (const auto& hero : LocalUser().heroStorage.GetHeroes()) {
        for (const auto& spell : hero->SpellTree().SpellList()) {
            if (IsExtraSpell(*spell))
                GetService<NotificationService>()->AddNotification(SpellUnlocked, spell->SpellSlotDefinitionId());
        }
    }
}

// False also while the player looks at the spells of another hero.
static bool IsAtSpellsOfHero() {
    const auto* const dialog = FindDialog<SpellTreeDialog>();
    return dialog && dialog->IsOpen() && dialog->Hero() == LocalUser().heroStorage.ActiveHero();
}

// Null without the dialog, or when its hero has no new spell.
static const SpellVO* FindNewSpell() {
    const auto* const dialog = FindDialog<SpellTreeDialog>();
    if (!dialog || !dialog->Hero()) return nullptr;
    const auto& spells = dialog->Hero()->SpellTree().SpellList();
    // Takes the first match in list order, so scrolling and pointing agree on the same spell as
    // long as the marks do not change.
    const auto found = std::ranges::find_if(spells, [](const auto& spell) {
        return !spell->IsLocked() &&
               GetService<NotificationService>()->HasNotification(SpellUnlocked, spell->SpellSlotDefinitionId());
    });
    return found == spells.end() ? nullptr : found->get();
}

static void ScrollToNewSpell() {
    // A spell is found only if the dialog exists, so the dialog needs no second check here or in
    // FindNewSpellWidget.
    if (const SpellVO* const spell = FindNewSpell())
        FindDialog<SpellTreeDialog>()->ScrollTo(*spell->SpellDefinition(),
                                                {.duration = 1, .ease = engine::Ease::InOutExpo});
}

static engine::Transform* FindNewSpellWidget() {
    const SpellVO* const spell = FindNewSpell();
    const auto* const widget =
        spell ? FindDialog<SpellTreeDialog>()->CollectionWidget().GetSpellWidget(*spell) : nullptr;
    return widget ? &widget->GetTransform() : nullptr;
}

// Keeps the spell marked as new when it is tapped, and disables the button that leads to the skins.
static void NewSpellMarks(const engine::Living&, bool isLocked) {
    auto* const dialog = FindDialog<SpellTreeDialog>();
    if (!dialog) return;
    dialog->SetNewSpellFlagLocked(isLocked);
    dialog->SetSkinButtonEnabled(!isLocked);
}

static bool IsInAssignmentMode() {
    const auto* const dialog = FindForegroundDialog<SpellTreeDialog>();
    return dialog && dialog->IsInAssignmentMode();
}

static void FlashMatchingSlots() {
    const auto* const dialog = FindForegroundDialog<SpellTreeDialog>();
    // AssigningSpell is read only in assignment mode, so this test must stay ahead of it.
    if (!dialog || !dialog->IsInAssignmentMode()) return;
    const auto* const category = dialog->AssigningSpell()->SpellDefinition()->category;
    for (const match::DeckSlot& slot : dialog->Hero()->ActiveDeck().DeckSlots()) {
        // Only filled slots of the same category flash. If the deck holds two spells of the new
        // spell's category, one of another and an empty slot, two slots flash.
        if (!slot.spell || slot.spell->SpellDefinition()->category != category) continue;
        if (const auto* const widget = dialog->DeckWidget().GetSlotWidget(*slot.spell))
            core::GlobalContext::GetSignal<ShowPlingSignal>().Dispatch(TutorialPlingData::Create(
                EPlingShapes::Rectangle, EPlingScalingModes::Separated, widget->GetTransform()));
    }
}

// Ends when the player has chosen a spell, which starts the assignment mode, or when the spell
// tree is no longer in front. The caller then looks at the state again and picks the next hint.
// Opening it renews the marks, since they may have been lost while the player was away and
// NewSpellMarks was unlocked.
static GuidedUi AskForSpell() {
    return {.hint = "tutorial_deckbuild_hint3",
            .targets = {FindNewSpellWidget},
            .contextPanel = app::AssetReference("tutorial/notice"),
            .userActionValid = [] { return !IsInFront<SpellTreeDialog>() || IsInAssignmentMode(); },
            .onOpen =
                [](TutorialController&) {
                    MarkSpellsAsNew();
                    ScrollToNewSpell();
                }};
}

// Ends on success, but also when the assignment mode is left without a choice; AskForNewDeck then
// goes back to the hint for the spell. Scrolling is locked only while this hint is open.
static GuidedUi AskForSlot() {
    return {.hint = "tutorial_deckbuild_hint4",
            .targets = {"SpellTreeDialog/Deck"},
            .contextPanel = app::AssetReference("tutorial/notice"),
            .userActionValid =
                [] { return MainMenuTutorialDeckbuild::HasHeroUnlockedSpells(true) || !IsInAssignmentMode(); },
            .onOpen =
                [](TutorialController& controller) {
                    controller.SetLocked(SpellTreeScrolling, true);
                    FlashMatchingSlots();
                },
            .onClose = [](TutorialController& controller) { controller.SetLocked(SpellTreeScrolling, false); },
            .inputDelay = 0.1f};
}

// Repeats its hints until the new spell is in the deck. If the player leaves the dialog before, the menu is unlocked,
// and the hints return when he comes back.
static engine::Routine AskForNewDeck(TutorialController& controller) {
    while (!MainMenuTutorialDeckbuild::HasHeroUnlockedSpells(true)) {
        // Gives the menu back while the player is elsewhere. TakeMenu is tried only once he is at
        // the spells of the active hero again, and the locks return only after it has succeeded.
        // The loop condition is not tested in between, so the routine ends with both locks set, as
        // the steps after it expect.
        if (!IsAtSpellsOfHero()) {
            controller.SetLocked(CurrencyBarInteraction, false);
            controller.SetLocked(NewSpellMarks, false);
            controller.LeaveMenu();
            while (!IsAtSpellsOfHero() || !controller.TakeMenu()) co_await engine::NextFrame();
            controller.SetLocked(CurrencyBarInteraction, true);
            controller.SetLocked(NewSpellMarks, true);
        }
        if (!IsInFront<SpellTreeDialog>()) {  // another dialog covers it, such as a spell's details
            // Without this wait the loop would spin within one frame and never let the other
            // dialog close.
            co_await engine::NextFrame();
            continue;
        }
        // Chosen anew in each pass. Tapping the spell ends AskForSpell, the next pass sees the
        // assignment mode and runs AskForSlot, and filling a slot ends the loop.
        GuidedUi hint = IsInAssignmentMode() ? AskForSlot() : AskForSpell();
        const auto step = controller.Run(std::make_shared<GuidedUiTutorialStep>(std::move(hint)));
        co_await engine::Finished(step);
    }
}

TutorialSteps MainMenuTutorialDeckbuild::GetTutorialSteps() const {
    using enum meta::EMainDialogTabs;
    TutorialSteps steps = WaitForMainDialogTransition(false, {Map, Shop});
    steps.Add(ShowDialogue(openingDialogue));
    steps.Do(MarkSpellsAsNew);
    steps.Add(LeadToHero());
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_deckbuild_hint2",
                                             .targets = {PartOfHero("Spells")},
                                             .userActionValid = IsInFront<SpellTreeDialog>,
                                             .inputDelay = 0.1f});
    steps.Lock(CurrencyBarInteraction);
    // Must follow the step that opens the spell tree, because NewSpellMarks does nothing without
    // that dialog.
    steps.Lock(NewSpellMarks);
    steps.Do(ScrollToNewSpell);
    steps.Unlock(MainDialogScrolling);
    // As long as the scrolling of ScrollToNewSpell, so that the pling appears where the spell
    // comes to rest.
    steps.Wait(1);
    steps.Add<PlingTutorialStep>(EPlingShapes::Circle, EPlingScalingModes::Max, FindNewSpellWidget);
    steps.Add<GroupedTutorialStep>(AskForNewDeck);
    steps.Unlock(CurrencyBarInteraction);
    steps.Unlock(NewSpellMarks);
    // The lesson is finished once the deck is changed; the closing dialogue comes after that.
    steps.Add<NotifyFinishedTutorialStep>();
    steps.Wait(1);
    steps.Lock(SpellTreeInteraction);
    steps.Add(ShowDialogue(closingDialogue));
    return steps;
}

}
