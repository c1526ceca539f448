#pragma once

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// A hero who can be unlocked in an area that the player has just reached.
class UnlockedHeroCell : public ui::AWidget {
public:
    static void Describe(engine::Description<UnlockedHeroCell>& d);
    void SetHero(const player::CharacterDefinition& character);

private:
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt;
};

}
