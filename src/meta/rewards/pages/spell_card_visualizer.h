#pragma once

#include <functional>

#include "engine/ui/image.h"

namespace quintara::match {
class SpellDefinition;
}

namespace quintara::meta {

// Draws the card of a spell, in a match as in the menu.
class SpellCardVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<SpellCardVisualizer>& d);

    // The selector may choose another background than that of the spell's mana type; an empty sprite chooses none.
    void SetSpell(const match::SpellDefinition& spell, const std::function<engine::Sprite()>& backgroundSelector = {});
    void SetTintColor(engine::Color color);  // of the whole card
    void ShowCategoryEffect(engine::SceneObject& effect);
    void SetCategoryGemVisible(bool isVisible);

private:
    engine::Ref<engine::Image> categoryIcon, spellIcon, spellRaritySocket, cardBackground, spellIconRing;
    engine::Ref<engine::Image> cardRing;  // of the spells of an event
};

}
