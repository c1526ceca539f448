/*
 * Hands the lesson classes to the engine's class registry in one call, so a class that is added
 * here needs its header among the includes and its name in one of the lists.
 */
#include "tutorial/classes.h"

#include "tutorial/lessons/main_menu_async_tutorial_free_spellbook.h"
#include "tutorial/lessons/main_menu_async_tutorial_heroes.h"
#include "tutorial/lessons/main_menu_async_tutorial_matches.h"
#include "tutorial/lessons/main_menu_async_tutorial_stages.h"
#include "tutorial/lessons/main_menu_async_tutorial_unlock_tokens.h"
#include "tutorial/lessons/main_menu_tutorial_collect_keys.h"
#include "tutorial/lessons/main_menu_tutorial_deckbuild.h"
#include "tutorial/lessons/main_menu_tutorial_first_fight.h"
#include "tutorial/lessons/main_menu_tutorial_hero_growth.h"
#include "tutorial/lessons/main_menu_tutorial_reminder.h"
#include "tutorial/lessons/main_menu_tutorial_start_quest.h"
#include "tutorial/lessons/main_menu_tutorial_support_slots.h"
#include "tutorial/lessons/main_menu_tutorial_upgrade_spell.h"

// The name is qualified because the definition stands outside the namespace; this compiles only if
// the function has been declared there before.
void quintara::tutorial::RegisterLessonClasses() {
    using engine::Classes::Register;
    // Register takes the classes as template arguments, so a misspelt or undeclared class stops
    // the build instead of failing when the program runs.
    Register<MainMenuTutorialFirstFight, MainMenuTutorialStartQuest, MainMenuTutorialStartQuest2>();
    Register<MainMenuTutorialUpgradeSpell, MainMenuTutorialDeckbuild, MainMenuTutorialCollectKeys>();
    Register<MainMenuTutorialSupportSlots1, MainMenuTutorialAreaPack>();
    Register<MainMenuTutorialUpgradeSpell2, MainMenuTutorialHeroLevelUp, MainMenuTutorialReminder>();

    // MainMenuTutorialNoKeys, at the very end, stands in this group although its name has no Async
    // in it.
    Register<MainMenuAsyncTutorialUnlockTokens1, MainMenuAsyncTutorialUnlockTokens2, MainMenuAsyncTutorialUnlockTokens3,
             MainMenuAsyncTutorialSpellConversion>();
    Register<MainMenuAsyncTutorialHeroUnlockedDialog, MainMenuAsyncTutorialHeroGuidance,
             MainMenuAsyncTutorialHeroProgress, MainMenuAsyncTutorialRanUpDialog, MainMenuAsynTutorialMultiDecks>();
    Register<MainMenuAsyncTutorialStageDialog, MainMenuAsyncTutorialWorldMap, MainMenuAsyncTutorialStageRangeDialog,
             MainMenuAsyncTutorialClanHint, MainMenuAsyncTutorialRename>();
    Register<MainMenuAsyncTutorialFreeSpellbook, MainMenuAsyncTutorialFirstDefeat, MainMenuAsyncTutorialNoVPMultiplier,
             MainMenuTutorialNoKeys>();
}
