/*
 * Fills a spellbook definition from the fields, lets the factory build its intro below this object
 * and plays it. Tap and Hide act on the intro of the last Show and do nothing before it.
 */
#include "cheats/debug/spellbook_reward_intro_debugger.h"

#include "core/logging/log_manager.h"
#include "match/players/mana_definition.h"
#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "player/character_definition.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::cheats {

void SpellbookRewardIntroDebugger::Describe(engine::Description<SpellbookRewardIntroDebugger>& d) {
    using D = SpellbookRewardIntroDebugger;
    d.Base<Component>()
        .Fields<&D::spellbookName, &D::spellbook, &D::theme, &D::hero, &D::mana>()
        .Call<&D::Show>("Show")
        .Call<&D::Tap>("Tap")
        .Call<&D::Hide>("Hide");
}

void SpellbookRewardIntroDebugger::Show() {
    meta::SpellbookDefinition book;
    book.type = spellbook;
    book.theme = theme;
    book.hero = hero;
    book.mana = mana;
    // Clears the last intro before the new one is built under the same object; done later, it
    // would remove the new one as well.
    toolbox::DestroyChildren(Object());
    const auto& intros = engine::The<engine::Assets>().Load<meta::RewardIntroDatabase>("rewards/intros");
    intro = meta::SpellbookRewardIntroFactory(ui::FixedLocalizedText(spellbookName), book).BuildIntro(intros, Object());
    intro->Initialize();
    intro->PlayIntro([] { core::Logger<SpellbookRewardIntroDebugger>().LogInfo("Intro finished"); });
}

void SpellbookRewardIntroDebugger::Tap() {
    if (intro) intro->Step();
}

void SpellbookRewardIntroDebugger::Hide() {
    if (intro) intro->Hide();
}

}
