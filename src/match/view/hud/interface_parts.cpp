/*
 * Registers the fields of small interface components and fills their images and texts from the
 * data they receive. For a collection of spells, the collection renderer provides the template for
 * one card, and the card takes its sprite from the spell's definition.
 */
#include "match/view/hud/interface_parts.h"

#include "match/spells/spell_definition.h"

namespace quintara::match {

void OpponentCharacterInformationPanelSetup::Describe(engine::Description<OpponentCharacterInformationPanelSetup>& d) {
    d.Base<APrefabInstanceSetup<CharacterInformationPanel>>()
        .Fields<&OpponentCharacterInformationPanelSetup::overrideController>();
}

void UnlockedCardRenderer::Describe(engine::Description<UnlockedCardRenderer>& d) {
    d.Base<ARendererComponent<const SpellDefinition*>>().Fields<&UnlockedCardRenderer::cardIcon>();
}

// Needs a spell that isn't null, because its visuals are read without a check.
void UnlockedCardRenderer::SetData(const SpellDefinition* const& spell) { cardIcon->SetSprite(spell->visuals.icon); }

void UnlockedCardCollectionRenderer::Describe(engine::Description<UnlockedCardCollectionRenderer>& d) {
    d.Base<ACollectionRendererComponent<const SpellDefinition*>>()
        .Fields<&UnlockedCardCollectionRenderer::rendererPrefab>();
}

void SpellTooltipIconNamePanel::Describe(engine::Description<SpellTooltipIconNamePanel>& d) {
    d.Base<Component>()
        .Field<&SpellTooltipIconNamePanel::attributeImage>("AttributeImage")
        .Field<&SpellTooltipIconNamePanel::attributeName>("AttributeName");
}

// The component takes a localized text rather than a string, so the name is wrapped first. It is
// moved, as this parameter is already a copy.
void SpellTooltipIconNamePanel::SetUp(std::string iconName, const engine::Sprite& icon) {
    attributeImage->SetSprite(icon);
    attributeName->SetText(ui::FixedLocalizedText(std::move(iconName)));
}

}
