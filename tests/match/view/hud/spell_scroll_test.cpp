/*
 * Gives a scroll object a spell and checks the two sprites it then shows and the tooltip it asks
 * for. The icon comes from the spell itself, the background from the spell's mana type.
 */
#include "match/view/hud/spell_scroll.h"

#include <gmock/gmock.h>

#include "core/messaging/global_context.h"
#include "engine/ui/finger.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_definition.h"
#include "toolbox/layout/test_list.h"
#include "ui/dialogs/tooltip_signals.h"

namespace quintara::match {
namespace {

using engine::NewObject;
using engine::Ref;
using toolbox::Author;

using SpellScrollTest = engine::TouchTest;

TEST_F(SpellScrollTest, SpellScrollShowsItsSpellAndAsksForTheTooltip) {
    engine::Classes::Register<UIScrollObjectScript>();
    ManaDefinition mana;
    // The two areas differ, so swapped sprites would be noticed.
    mana.spellCardBackground.area = {0, 0, 10, 20};
    SpellDefinition spell;
    spell.manaType = &mana;
    spell.visuals.icon.area = {0, 0, 30, 40};

    auto& icon = NewObject("icon").Add<engine::SpriteRenderer>();
    auto& background = NewObject("background").Add<engine::SpriteRenderer>();
    auto& scroll = NewObject("scroll").Add<UIScrollObjectScript>();
    // Both renderers are assigned by field name before Init(), which puts the sprites into them.
    Author(scroll, "ScrollSpriteRenderer", Ref(&icon));
    Author(scroll, "cardBackground", Ref(&background));
    scroll.Init(spell);
    EXPECT_EQ(icon.GetSprite().area, spell.visuals.icon.area);
    EXPECT_EQ(background.GetSprite().area, mana.spellCardBackground.area);

    // The signal has to carry the very definition given to Init(), so the pointers are compared.
    const SpellDefinition* shown = nullptr;
    core::GlobalContext::GetSignal<ui::ShowSpellTooltipSignal>().AddListener([&](auto* asked) { shown = asked; });
    scroll.UserActionTooltip();
    EXPECT_EQ(shown, &spell);
}

}
}
