#pragma once

#include <memory>

#include "engine/ui/input/button.h"
#include "match/engine/spell_chain_rules.h"
#include "toolbox/layout/collection_renderer.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

struct SpellChainRuleVO {
    const match::ISpellChainRule* rule;
    std::shared_ptr<match::SpellChainRuleSet> ruleSet;
};

// Enables or disables one rule.
class SpellChainRuleEntry : public toolbox::ARendererComponent<SpellChainRuleVO> {
public:
    static void Describe(engine::Description<SpellChainRuleEntry>& d);
    void SetData(const SpellChainRuleVO& data) override;
    void OnToggleRule();

protected:
    void OnCreated() override;

private:
    void UpdateUI();

    engine::Ref<ui::LocalizedTextComponent> ruleNameTxt;
    engine::Ref<engine::SceneObject> enabledState, disabledState;
    engine::Ref<engine::Button> button;
    SpellChainRuleVO ruleVo;
};

// Lists the chain rules of the running match. From then on, the match uses the rules that are enabled in the list.
class RuleSetPanel : public toolbox::ACollectionRendererComponent<SpellChainRuleVO> {
public:
    static void Describe(engine::Description<RuleSetPanel>& d);

protected:
    void OnStarted() override;
    Renderer& GetRendererTemplate() override { return *entryPrefab; }

private:
    engine::Ref<SpellChainRuleEntry> entryPrefab;
};

}
