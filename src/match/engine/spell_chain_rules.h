#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "match/engine/spell_chain.h"

namespace quintara::match {

// Says which entries may be linked. Always answers the same for the same chain and grid.
class ISpellChainRule {
public:
    virtual ~ISpellChainRule() = default;
    virtual std::string Label() const = 0;                                                // for developers
    virtual bool IsSpellChainValid(const SpellChain& chain, bool isCompleted) const = 0;  // or still being built
    virtual bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const = 0;
};

// Accepts what each rule that is switched on accepts, and without any everything.
class SpellChainRuleSet {
public:
    void AddRule(const ISpellChainRule& rule) { rules.push_back({&rule, true}); }
    std::vector<const ISpellChainRule*> GetRules() const;  // those that are switched off, too

    void SetRuleState(const ISpellChainRule& rule, bool isActive);  // adds a rule that is missing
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
