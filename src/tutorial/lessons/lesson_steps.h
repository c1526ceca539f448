#pragma once

#include <string>

#include "meta/menu/main_dialog_contexts.h"
#include "tutorial/guided_ui_tutorial_step.h"
#include "tutorial/tutorial_controller.h"
#include "tutorial/tutorial_service.h"

namespace quintara::meta {
class ShopPackageService;
class ShopTabPanel;
}
namespace quintara::player {
class CharacterDefinition;
}

// Helpers that several lessons of the menu share.
namespace quintara::tutorial {

template<class Dialog> bool IsInFront() { return FindForegroundDialog<Dialog>() != nullptr; }
meta::ShopTabPanel* FindShopTab();  // null outside of the menu

TutorialTarget TabButton(meta::EMainDialogTabs tab);  // in the bar of the main dialog
TutorialTarget QuestOnMap(int slotId);
// The object of this name in a hero's cell of the hero list. Here and below, null stands for the active hero.
TutorialTarget PartOfHero(std::string name, const player::CharacterDefinition* character = nullptr);

void UnlockMainDialog(TutorialController& controller);                   // to be a guided step's onOpen
void SpellTreeInteraction(const engine::Living& anchor, bool isLocked);  // a TutorialLock
bool IsSpellTreeOpen();
bool IsSpellTreeAtRest();  // true if no upgrade is being shown, or if the spell tree is closed

// Switches to the tab whose button the player has just tapped, which made the sound. Before and after, he cannot change
// the tab himself.
TutorialSteps ShowTab(meta::EMainDialogTabs tab);

// Asks the player to open the tab of the heroes, and scrolls the list to the hero.
TutorialSteps LeadToHero(const player::CharacterDefinition* character = nullptr);

// Leads the player to a free package of the shop, and keeps the shop from scrolling until he has collected it. If he
// leaves the shop without it, the hint is shown again when he comes back.
TutorialSteps CollectFreePackage(std::string hint,
                                 std::shared_ptr<meta::ShopPackage> (meta::ShopPackageService::*package)() const,
                                 std::function<bool()> isCollected);

TutorialSteps ScrollToMapSlot(int slotId);                   // does nothing while MainDialogScrolling is locked
SharedTutorialStep OpenQuest(std::string hint, int slotId);  // points at the quest until the player has opened it

}
