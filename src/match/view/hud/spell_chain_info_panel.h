#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "match/engine/match_action.h"
#include "match/players/quintara_player.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {

class GridEntry;
class SpellChainValueProviderDefinition;
class SpellDefinition;
struct SpellChain;

class SpellChainValuePanel : public engine::Component {
public:
    static void Describe(engine::Description<SpellChainValuePanel>& d);
    void SetIcon(const engine::Sprite& sprite) { icon->SetSprite(sprite); }
    void SetColor(engine::Color color) { valueTxt->TextComponent().SetColor(color); }
    void SetValue(ui::SharedText text) { valueTxt->SetText(std::move(text)); }

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> valueTxt;
};

// Shows the spell that the current chain would cast, with its values.
class SpellChainInfoPanel : public engine::Component {
public:
    static void Describe(engine::Description<SpellChainInfoPanel>& d);

    void SetData(const SpellDefinition& spell, int spellLevel, const SpellChain& chain, bool isAnimated);
    void SetSide(bool isRight);  // on which side of the card the panel is
    void SetVisible(bool isVisible) { animator->SetBool("IsVisible", isVisible); }

protected:
    void OnCreated() override { originalXPosition = panel->LocalPosition().x; }

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Image> spellIcon;
    engine::Ref<ui::LocalizedTextComponent> spellLevelTxt, mainValueTxt;
    std::vector<engine::Ref<SpellChainValuePanel>> subPanels;  // for the values after the main one
    engine::Ref<engine::Transform> panel;                      // is moved to one side of the card
    engine::Ref<engine::SceneObject> leftAnchor, rightAnchor;  // the arrow that points to the card
    float originalXPosition = 0;
};

// Shows the panel beside the last card of the local player's current chain.
class SpellChainInfoPanelController : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<SpellChainInfoPanelController>& d);
    void OnLateFrame() override;

protected:
    void OnStarted() override;

private:
    void OnSpellChainUpdated(const SpellChain& chain, EActionTypes action, int chainId);
    void Refresh();
    void Show(const SpellChain& chain, bool isAnimated);

    engine::Ref<SpellChainInfoPanel> panel;
    QuintaraPlayer* owner = nullptr;      // null before the match has started
    const GridEntry* lastCard = nullptr;  // of the chain that was shown last
};

}
