#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "match/engine/spell_chain.h"

namespace quintara::match {

// Says which entries may be linked. The answer must depend only on the chain and the grid.
class ISpellChainRule {
public:
    virtual ~ISpellChainRule() = default;
    virtual std::string Label() const = 0;  // for developers
    // `isCompleted`: the chain is locked in, not still being built.
    virtual bool IsSpellChainValid(const SpellChain& chain, bool isCompleted) const = 0;
    virtual bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const = 0;
};

// Accepts what all active rules accept. Without active rules, it accepts everything.
class SpellChainRuleSet {
public:
    void AddRule(const ISpellChainRule& rule) { rules.push_back({&rule, true}); }
    std::vector<const ISpellChainRule*> GetRules() const;  // including the inactive ones

    void SetRuleState(const ISpellChainRule& rule, bool isActive);  // adds the rule if it is missing
    bool GetRuleState(const ISpellChainRule& rule) const;

    bool IsSpellChainValid(const SpellChain& chain, bool isCompleted) const;
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const;

private:
    struct RuleEntry {
        const ISpellChainRule* rule;
        bool isActive;
    };
    std::vector<RuleEntry> rules;
};

// An authored rule.
class SpellChainRuleDefinition : public engine::Asset, public ISpellChainRule {
public:
    static void Describe(engine::Description<SpellChainRuleDefinition>& d) { d.Base<Asset>(); }
};

// The authored rules of a game mode.
class SpellChainRuleSetDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellChainRuleSetDefinition>& d) {
        d.Base<Asset>().Fields<&SpellChainRuleSetDefinition::rules>();
    }
    std::shared_ptr<const SpellChainRuleSet> CreateRuleSet() const;

    std::vector<const SpellChainRuleDefinition*> rules;
};

}
