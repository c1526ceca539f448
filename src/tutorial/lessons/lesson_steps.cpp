/*
 * Supplies the parts that menu lessons are put together from: functions that find widgets in the
 * open menu, and functions that return steps. Building a sequence changes nothing in the menu; its
 * lambdas look up dialogs, tabs and cells when they run, and a lookup that finds nothing gives
 * null. ShowTab, LeadToHero and CollectFreePackage lift a lock, move the menu, and set the lock
 * again. AskToCollect is a loop that runs a guided step again and again until the package is
 * collected.
 */
#include "tutorial/lessons/lesson_steps.h"

#include "meta/menu/main_dialog.h"
#include "meta/progression/heroes/hero_selection_tab_panel.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_tab_panel.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "player/game_state.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/menu_locks.h"
#include "tutorial/tutorial_pling.h"

namespace quintara::tutorial {

using meta::EMainDialogTabs;

template<class Tab> static Tab* FindTab(engine::Ref<meta::MainDialogTabPanel> meta::MainDialog::MainMenuTabs::*tab) {
    // The member pointer chooses the tab to read. The result is null without a main dialog, and
    // also if the tab found is of another type.
    const meta::MainDialog* const dialog = FindMainDialog();
    return dialog ? dynamic_cast<Tab*>((dialog->Tabs().*tab).Get()) : nullptr;
}

static meta::MapTabPanel* FindMapTab() { return FindTab<meta::MapTabPanel>(&meta::MainDialog::MainMenuTabs::mapTab); }

meta::ShopTabPanel* FindShopTab() { return FindTab<meta::ShopTabPanel>(&meta::MainDialog::MainMenuTabs::shopTab); }

template<class Component>
static Component* FindBelow(const engine::Component* parent, const std::function<bool(Component&)>& test) {
    // Lets callers pass the result of a lookup unchecked: a missing dialog or tab simply means
    // that nothing is found.
    if (!parent) return nullptr;
    for (Component* const each : parent->Object().GetAllBelow<Component>(false)) {
        if (test(*each)) return each;
    }
    return nullptr;
}

TutorialTarget TabButton(EMainDialogTabs tab) {
    // Searches on each call instead of keeping a pointer, so the target can be made before the
    // button exists.
    return [tab] {
        return FindBelow<ui::TabBarButton>(FindMainDialog(), [tab](const ui::TabBarButton& button) {
            const auto* const panel = dynamic_cast<const meta::MainDialogTabPanel*>(button.Tab());
            return panel && panel->TabType() == tab;
        });
    };
}

static meta::HeroListCellRenderer* FindHeroCell(const player::CharacterDefinition* character) {
    auto* const tab = FindTab<meta::HeroSelectionTabPanel>(&meta::MainDialog::MainMenuTabs::heroSelectionTab);
    // Without a character, the cell of the active hero is meant.
    return FindBelow<meta::HeroListCellRenderer>(tab, [character](const meta::HeroListCellRenderer& cell) {
        return character ? cell.GetHero().Definition() == *character : cell.GetHero().IsActive();
    });
}

TutorialTarget PartOfHero(std::string name, const player::CharacterDefinition* character) {
    // Keeps the bare character pointer, so the definition has to live as long as the target.
    return [name = std::move(name), character] {
        const auto* const cell = FindHeroCell(character);
        return cell ? cell->Object().Find(name) : nullptr;
    };
}

TutorialTarget QuestOnMap(int slotId) {
    return [slotId] {
        const auto* const slot = FindBelow<meta::MapSlotWidget>(
            FindMapTab(), [slotId](const meta::MapSlotWidget& each) { return each.SlotId() == slotId; });
        return slot ? slot->RewardWidget() : nullptr;
    };
}

void SpellTreeInteraction(const engine::Living& anchor, bool isLocked) {
    if (auto* const dialog = FindDialog<meta::SpellTreeDialog>())
        dialog->InteractionController().SetInteractable(anchor, !isLocked);
}

bool IsSpellTreeOpen() {
    const auto* const spellTree = FindDialog<meta::SpellTreeDialog>();
    return spellTree && spellTree->IsOpen();
}

bool IsSpellTreeAtRest() {
    auto* const dialog = FindForegroundDialog<meta::SpellTreeDialog>();
    // If the spell tree is not in the foreground, the menu counts as at rest only while the main
    // dialog is in front.
    return dialog ? dialog->InteractionController().IsInteractable() : IsInFront<meta::MainDialog>();
}

void UnlockMainDialog(TutorialController& controller) { controller.SetLocked(MainDialogInteraction, false); }

TutorialSteps ShowTab(EMainDialogTabs tab) {
    TutorialSteps steps;
    steps.Unlock(MainDialogScrolling);  // `ShowTab` does nothing while this is locked
    steps.Do([tab] {
        if (auto* const dialog = FindMainDialog()) dialog->ShowTab(tab, false);
    });
    steps.Lock(MainDialogScrolling);
    return steps;
}

TutorialSteps LeadToHero(const player::CharacterDefinition* character) {
    TutorialSteps steps;
    // The main dialog is unlocked when the panel opens, so that the player can use the tab button.
    // The step ends after a tap, whether or not the tab has changed, so ShowTab then asks for it
    // in any case.
    steps.Add<GuidedUiTutorialStep>(GuidedUi{
        .targets = {TabButton(EMainDialogTabs::HeroSelection)}, .onOpen = UnlockMainDialog, .inputDelay = 0.1f});
    steps.Add(ShowTab(EMainDialogTabs::HeroSelection));
    steps.Unlock(MainDialogScrolling);  // `ScrollToHero` does nothing while this is locked
    steps.Do([character] {
        const auto* const cell = FindHeroCell(character);
        if (cell) cell->Object().GetAbove<meta::HeroListWidget>()->ScrollToHero(cell->GetHero(), 0);
    });
    steps.Lock(MainDialogScrolling);
    return steps;
}

// Used for the scroll and for the waits after it, so that they change together.
constexpr float shopScrollTime = 0.5f;

static void ScrollToFreePackages() {
    if (auto* const shop = FindShopTab())
        shop->ScrollToCategory(player::EShopPackageCategory::Free,
                               {.duration = shopScrollTime, .ease = engine::Ease::Linear});
}

static bool IsWhollyOnScreen(const TutorialTarget& part) {
    const engine::SceneObject* const found = part.Find();
    if (!found) return false;
    // Both corners must lie in the safe area: in one from (0, 0) to (1000, 2000), a part from
    // (900, 100) to (1100, 300) fails, as its right edge is at 1100.
    const engine::Rect place = ScreenRect(*found), screen = engine::The<engine::Screen>().SafeArea();
    return screen.Contains(place.Min()) && screen.Contains(place.Max());
}

// Asks the player to collect the package. If he scrolls it out of view, the shop scrolls back to it.
static engine::Routine AskToCollect(std::string hint, TutorialTarget package, std::function<bool()> isCollected,
                                    TutorialController& controller) {
    // Also true while the main dialog is not in front. Inside the loop, where isCollected was just
    // false, that is what it tells, and the loop waits frame by frame until the main dialog is
    // back.
    const std::function<bool()> isCollecting = [isCollected] {
        return isCollected() || !IsInFront<meta::MainDialog>();
    };
    while (!isCollected()) {
        if (isCollecting()) {
            co_await engine::NextFrame();
            continue;
        }
        controller.SetLocked(MainDialogInteraction, true);
        ScrollToFreePackages();
        co_await engine::Seconds(shopScrollTime);
        UnlockMainDialog(controller);
        controller.SetLocked(CurrencyBarInteraction, true);  // its counters would lead the player to other packages
        // Another dialog may have opened during the scroll, so this is asked again before the
        // package is pointed at.
        if (isCollecting()) continue;
        if (!package.Find()) throw TutorialAbandoned();  // the shop no longer offers it
        GuidedUi ui{.hint = hint,
                    .targets = {package},
                    .contextPanel = app::AssetReference("tutorial/notice"),
                    .userActionValid = [=] { return isCollecting() || !IsWhollyOnScreen(package); }};
        // After a press, the step ends if the package is collected, the main dialog is covered or
        // the package is no longer wholly in view. The loop then asks isCollected again, which
        // tells the first case from the others.
        const auto step = controller.Run(std::make_shared<GuidedUiTutorialStep>(std::move(ui)));
        co_await engine::Finished(step);
    }
}

TutorialSteps CollectFreePackage(std::string hint,
                                 std::shared_ptr<meta::ShopPackage> (meta::ShopPackageService::*package)() const,
                                 std::function<bool()> isCollected) {
    const auto findPackage = [package]() -> engine::Transform* {
        const meta::ShopTabPanel* const shop = FindShopTab();
        // The service is asked anew on each search, so a package that is no longer offered gives
        // null, and AskToCollect abandons the tutorial on that.
        const auto found = (*core::GlobalContext::GetService<meta::ShopPackageService>().*package)();
        return shop && found ? shop->GetShopPackageAnchor(*found) : nullptr;
    };
    TutorialSteps steps;
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.targets = {TabButton(EMainDialogTabs::Shop)}, .onOpen = UnlockMainDialog});
    steps.Unlock(MainDialogDragging);  // `ShowTab` does nothing while this is locked
    steps.Do([] {
        if (auto* const dialog = FindMainDialog()) dialog->ShowTab(EMainDialogTabs::Shop, false);
    });
    steps.Lock(MainDialogDragging);
    steps.Lock(ShopUpdates);
    steps.Lock(MainDialogInteraction);
    steps.Wait(0.5f);
    steps.Do(ScrollToFreePackages);
    steps.Wait(shopScrollTime);
    steps.Add<PlingTutorialStep>(EPlingShapes::Circle, EPlingScalingModes::Min, findPackage);
    steps.Wait(0.5f);
    steps.Add<GroupedTutorialStep>([=](TutorialController& controller) {
        return AskToCollect(hint, TutorialTarget(findPackage), isCollected, controller);
    });
    steps.Unlock(MainDialogInteraction);
    // Undoes the lock that AskToCollect sets in its loop and does not lift itself.
    steps.Unlock(CurrencyBarInteraction);
    steps.Unlock(MainDialogDragging);
    steps.Unlock(ShopUpdates);
    return steps;
}

TutorialSteps ScrollToMapSlot(int slotId) {
    constexpr float duration = 0.25f;
    TutorialSteps steps;
    steps.Do([slotId] {
        auto* const map = FindMapTab();
        if (map)
            map->WorldWidget().Scroller().ScrollToSlot(slotId, {.duration = duration, .ease = engine::Ease::Linear});
    });
    // The scroll is only started above, so the sequence waits for as long as it takes. It also
    // waits when there is no map.
    steps.Wait(duration);
    return steps;
}

// Locks the buttons that lie over the map, such as the one to fight.
static void MapOverlay(const engine::Living&, bool isLocked) {
    if (auto* const map = FindMapTab()) map->SetOverlayInteractable(!isLocked);
}

// The step also ends if the quest disappears before the player has opened it.
SharedTutorialStep OpenQuest(std::string hint, int slotId) {
    // Reads the slot afresh each time. The test for a missing slot must stand before the one that
    // uses it.
    const auto isOpenOrGone = [slotId] {
        const auto slot = player::LocalUser().GetMapSlot(slotId);
        return IsInFront<meta::QuestDetailsDialog>() || !slot || !slot->HasActiveMapReward();
    };
    return std::make_shared<GuidedUiTutorialStep>(
        GuidedUi{.hint = std::move(hint),
                 .targets = {QuestOnMap(slotId)},
                 .userActionValid = isOpenOrGone,
                 .onOpen =
                     [](TutorialController& controller) {
                         UnlockMainDialog(controller);
                         // The function MapOverlay itself tells the controller what to lock, and
                         // onClose releases it by the same name.
                         controller.SetLocked(MapOverlay, true);
                     },
                 .onClose = [](TutorialController& controller) { controller.SetLocked(MapOverlay, false); }});
}

}
