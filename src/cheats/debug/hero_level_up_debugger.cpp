/*
 * Sets the active hero's level and opens the level-up dialog for him; without an active hero, it
 * does nothing.
 */
#include "cheats/debug/hero_level_up_debugger.h"

#include "meta/progression/heroes/hero_level_up_dialog.h"
#include "player/game_state.h"
#include "player/hero.h"

namespace quintara::cheats {

void HeroLevelUpDebugger::Describe(engine::Description<HeroLevelUpDebugger>& d) {
    d.Base<Component>().Fields<&HeroLevelUpDebugger::level>().Call<&HeroLevelUpDebugger::LevelUp>("LevelUp");
}

void HeroLevelUpDebugger::LevelUp() {
    player::Hero* const hero = player::LocalUser().heroStorage.ActiveHero();
    if (!hero) return;
    // Set before the dialog's context is created from the hero. The value replaces his level and
    // isn't added to it.
    hero->level = level;
    ui::OpenDialog(std::make_shared<meta::HeroLevelUpDialogContext>(*hero));
}

}
