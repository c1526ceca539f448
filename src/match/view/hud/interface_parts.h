#pragma once

#include "match/view/hud/hit_point_views.h"
#include "toolbox/layout/collection_renderer.h"
#include "toolbox/scene/prefab_instance_setup.h"

// Small components for the templates of the match interface.
namespace quintara::match {

class SpellDefinition;

// Replaces the animator graph of the opponent's panel, which a `TemplateLink` on the same object creates.
class OpponentCharacterInformationPanelSetup : public toolbox::APrefabInstanceSetup<CharacterInformationPanel> {
public:
    static void Describe(engine::Description<OpponentCharacterInformationPanelSetup>& d);

private:
    void OnPrefabInstantiated(CharacterInformationPanel& panel) override { panel.OverrideAnimator(overrideController); }

    const engine::AnimatorGraph* overrideController = nullptr;
};

class UnlockedCardRenderer : public toolbox::ARendererComponent<const SpellDefinition*> {
public:
    static void Describe(engine::Description<UnlockedCardRenderer>& d);
    void SetData(const SpellDefinition* const& spell) override;

private:
    engine::Ref<engine::Image> cardIcon;
};

// Shows spells by their icons.
class UnlockedCardCollectionRenderer : public toolbox::ACollectionRendererComponent<const SpellDefinition*> {
public:
    static void Describe(engine::Description<UnlockedCardCollectionRenderer>& d);

protected:
    Renderer& GetRendererTemplate() override { return *rendererPrefab; }

private:
    engine::Ref<UnlockedCardRenderer> rendererPrefab;
};

// A property of a spell in a tooltip.
class SpellTooltipIconNamePanel : public engine::Component {
public:
    static void Describe(engine::Description<SpellTooltipIconNamePanel>& d);
    void SetUp(std::string iconName, const engine::Sprite& icon);

private:
    engine::Ref<engine::Image> attributeImage;
    engine::Ref<ui::LocalizedTextComponent> attributeName;
};

}
