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

// What the lessons of the menu have in common.
namespace quintara::tutorial {

template<class Dialog> bool IsInFront() { return FindForegroundDialog<Dialog>() != nullptr; }
meta::ShopTabPanel* FindShopTab();  // null outside of the menu

TutorialTarget TabButton(meta::EMainDialogTabs tab);  // in the bar of the main dialog
TutorialTarget QuestOnMap(int slotId);
// By its name, in the list of the heroes. Here and below, null stands for the active hero.
TutorialTarget PartOfHero(std::string name, const player::CharacterDefinition* character = nullptr);

void UnlockMainDialog(TutorialController& controller);                   // to be a guided step's onOpen
void SpellTreeInteraction(const engine::Living& anchor, bool isLocked);  // a TutorialLock
bool IsSpellTreeAtRest();  // after an upgrade; or the player has been so quick as to close it

// Changes the tab for the player, who cannot change it himself before and after.
TutorialSteps ShowTab(meta::EMainDialogTabs tab, bool playSound = true);

// The player goes to the tab of the heroes, where the list then shows one of them.
TutorialSteps LeadToHero(const player::CharacterDefinition* character = nullptr);

// Leads the player to a free package of the shop, and keeps the shop still until he has collected it. The hint returns
// whenever he comes back from elsewhere without it.
TutorialSteps CollectFreePackage(std::string hint,
                                 std::shared_ptr<meta::ShopPackage> (meta::ShopPackageService::*package)() const,
                                 std::function<bool()> isCollected);

TutorialSteps ScrollToMapSlot(int slotId);                   // not while MainDialogScrolling is locked
SharedTutorialStep OpenQuest(std::string hint, int slotId);  // points at the quest until the player has opened it

}
