/*
 * Declares a widget that keeps a plain pointer to its hero, who must therefore outlive its use
 * here. `SetHero` comes first: until then the pointer is null and `UpdateManaWidgets` does
 * nothing.
 */
#pragma once

#include <vector>

#include "meta/widgets/async_hero_anchor.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class Hero;
}

namespace quintara::meta {

class ManaIconWidget;

// Shows a hero, his name and the mana types of his cards.
class HeroUnlockWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroUnlockWidget>& d);

    void SetHero(const player::Hero& character);
    void UpdateManaWidgets(bool state, bool instant);

private:
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, heroSubtitleTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    std::vector<engine::Ref<ManaIconWidget>> manaWidgets;
    const player::Hero* hero = nullptr;
};

}
