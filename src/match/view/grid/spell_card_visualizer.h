#pragma once

#include <functional>

#include "engine/ui/image.h"

namespace quintara::match {

class SpellDefinition;

// Draws the card of a spell, in matches and in the menu.
class SpellCardVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<SpellCardVisualizer>& d);

    // `selector` can return another background than that of the spell's mana type, or an empty sprite for the usual
    // one.
    void SetSpell(const SpellDefinition& spell, const std::function<engine::Sprite()>& backgroundSelector = {});
    void SetTintColor(engine::Color color);  // tints the whole card
    void ShowCategoryEffect(engine::SceneObject& effect);
    void SetCategoryGemVisible(bool isVisible);

private:
    engine::Ref<engine::Image> categoryIcon, spellIcon, spellRaritySocket, cardBackground, spellIconRing;
    engine::Ref<engine::Image> cardRing;  // only for the spells of an event
};

}
