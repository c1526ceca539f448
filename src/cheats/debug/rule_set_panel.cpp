/*
 * Lets a developer switch the chain rules of a running match. OnStarted puts the rules into a new
 * set, tells the match to use it and makes one entry for each rule. The entries share that set, so
 * a tap in one changes the very object that was dispatched, and no further signal is sent.
 */
#include "cheats/debug/rule_set_panel.h"

#include "core/messaging/global_context.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"

namespace quintara::cheats {

using core::GlobalContext::GetModel;

void SpellChainRuleEntry::Describe(engine::Description<SpellChainRuleEntry>& d) {
    using D = SpellChainRuleEntry;
    d.Base<ARendererComponent<SpellChainRuleVO>>()
        .Fields<&D::ruleNameTxt, &D::enabledState, &D::disabledState, &D::button>();
}

void SpellChainRuleEntry::OnCreated() { button->OnClick.Add(engine::Bind<&SpellChainRuleEntry::OnToggleRule>(this)); }

void SpellChainRuleEntry::SetData(const SpellChainRuleVO& data) {
    ruleVo = data;
    ruleNameTxt->SetText(ui::FixedLocalizedText(data.rule->Label()));
    UpdateUI();
}

void SpellChainRuleEntry::OnToggleRule() {
    // Inverts the state in the set itself. The entry keeps no flag of its own, so UpdateUI reads
    // the state back.
    ruleVo.ruleSet->SetRuleState(*ruleVo.rule, !ruleVo.ruleSet->GetRuleState(*ruleVo.rule));
    UpdateUI();
}

void SpellChainRuleEntry::UpdateUI() {
    const bool isOn = ruleVo.ruleSet->GetRuleState(*ruleVo.rule);
    enabledState->SetActive(isOn);
    disabledState->SetActive(!isOn);
}

void RuleSetPanel::Describe(engine::Description<RuleSetPanel>& d) {
    d.Base<ACollectionRendererComponent<SpellChainRuleVO>>().Fields<&RuleSetPanel::entryPrefab>();
}

void RuleSetPanel::OnStarted() {
    // The model is requested only if it's bound; otherwise the panel stays empty and no signal is
    // sent.
    if (!core::GlobalContext::Models().HasBinding<match::MatchPlayerInputModel>()) return;
    const auto inForce = GetModel<match::MatchPlayerInputModel>()->spellChainRuleSet;
    if (!inForce) return;
    const auto ruleSet = std::make_shared<match::SpellChainRuleSet>();
    std::vector<SpellChainRuleVO> entries;
    for (const match::ISpellChainRule* rule : inForce->GetRules()) {
        ruleSet->AddRule(*rule);
        entries.push_back({rule, ruleSet});
    }
    core::GlobalContext::GetSignal<match::OverrideSpellChainRuleSetSignal>().Dispatch(ruleSet);
    SetCollection(entries);
}

}
