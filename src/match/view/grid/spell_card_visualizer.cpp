/*
 * Fills the images of a spell card from the spell's definition, its mana type and its category.
 * SetSpell overwrites what it shows, including the icon's material and the ring's visibility, so
 * one card can be used for several spells in turn. Tint, category effect and gem visibility are
 * set by separate calls.
 */
#include "match/view/grid/spell_card_visualizer.h"

#include <algorithm>
#include <filesystem>

#include "match/players/mana_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::match {

using engine::Color;
using engine::Sprite;

void SpellCardVisualizer::Describe(engine::Description<SpellCardVisualizer>& d) {
    using D = SpellCardVisualizer;
    d.Base<Component>()
        .Fields<&D::categoryIcon, &D::spellIcon, &D::spellRaritySocket, &D::cardBackground, &D::spellIconRing,
                &D::cardRing>();
}

static Color RingColorOf(const SpellDefinition& spell) {
    // An entry for the spell's own category wins. If the mana type lists categories A and B, a
    // spell of category C gets the general ring colour.
    const auto& entries = spell.manaType->ringColorEntries;
    const auto own = std::ranges::find(entries, spell.category, &SpellRingColorEntry::category);
    return own == entries.end() ? spell.manaType->spellIconRingColor : own->color;
}

void SpellCardVisualizer::SetSpell(const SpellDefinition& spell, const std::function<Sprite()>& backgroundSelector) {
    const auto& material = spell.visuals.iconMaterial;
    // Test scripts find the card by this name.
    spellIcon->Object().name = std::filesystem::path(spell.Path()).filename();
    spellIcon->SetSprite(spell.visuals.icon);
    // Null takes away the material that an earlier spell may have left on the icon.
    spellIcon->SetMaterial(material.empty() ? nullptr
                                            : &engine::The<engine::Assets>().Load<engine::Material>(material));
    // Calling an empty std::function would throw, hence the check. A sprite without a picture
    // counts as no choice.
    const Sprite chosen = backgroundSelector ? backgroundSelector() : Sprite();
    cardBackground->SetSprite(chosen.picture ? chosen : spell.manaType->spellCardBackground);
    categoryIcon->SetSprite(spell.category->cardIcon);
    spellRaritySocket->SetSprite(spell.category->spellCardRaritySocket);
    spellIconRing->SetColor(RingColorOf(spell));
    cardRing->Object().SetActive(spell.theme == ESpellTheme::Event);
}

void SpellCardVisualizer::SetTintColor(Color color) {
    // This also replaces the ring colour from SetSpell, so a tint has to be applied after it.
    for (auto* graphic : Object().GetAllBelow<engine::Image>(false)) graphic->SetColor(color);
}

void SpellCardVisualizer::ShowCategoryEffect(engine::SceneObject& effect) {
    // Removes the effect of an earlier call, so that effects don't pile up. As a child of the
    // icon, the new one is also hidden by SetCategoryGemVisible.
    toolbox::DestroyChildren(categoryIcon->Object());
    effect.SetParent(&categoryIcon->Object(), false);
}

void SpellCardVisualizer::SetCategoryGemVisible(bool isVisible) {
    categoryIcon->Object().SetActive(isVisible);
    spellRaritySocket->Object().SetActive(isVisible);
}

}
