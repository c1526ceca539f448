/*
 * Decides which grid entries a player may link, and whether a whole chain is acceptable. An
 * authored definition yields a rule set that points to its rules and keeps an active flag for
 * each; a chain or a candidate entry then goes to the active rules in turn until one refuses. Each
 * rule answers both questions, and the two can differ for an empty chain: some rules let a first
 * entry in but refuse a chain without entries. The rules keep no state between calls, so a chain
 * can be judged again whenever the grid has changed.
 */
#include "match/engine/spell_chain_rules.h"

#include <algorithm>

#include "match/engine/classes.h"
#include "match/grid/grid_entry_attachments.h"

namespace quintara::match {

std::vector<const ISpellChainRule*> SpellChainRuleSet::GetRules() const {
    std::vector<const ISpellChainRule*> all;
    for (const RuleEntry& entry : rules) all.push_back(entry.rule);
    return all;
}

// Rules are identified by address, not by label or content. If a rule was added twice, only its
// first entry changes and the second keeps its state.
void SpellChainRuleSet::SetRuleState(const ISpellChainRule& rule, bool isActive) {
    auto entry = std::ranges::find(rules, &rule, &RuleEntry::rule);
    // `insert` at the end returns an iterator to the new element, which stays usable even if the
    // vector had to reallocate. The `true` is only a placeholder, overwritten by the next line.
    if (entry == rules.end()) entry = rules.insert(entry, {&rule, true});
    entry->isActive = isActive;
}

// False means either inactive or not in the set.
bool SpellChainRuleSet::GetRuleState(const ISpellChainRule& rule) const {
    const auto entry = std::ranges::find(rules, &rule, &RuleEntry::rule);
    return entry != rules.end() && entry->isActive;
}

bool SpellChainRuleSet::IsSpellChainValid(const SpellChain& chain, bool isCompleted) const {
    return std::ranges::all_of(
        rules, [&](const RuleEntry& e) { return !e.isActive || e.rule->IsSpellChainValid(chain, isCompleted); });
}

bool SpellChainRuleSet::CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const {
    return std::ranges::all_of(
        rules, [&](const RuleEntry& e) { return !e.isActive || e.rule->CanEntryBeAdded(chain, entry); });
}

// Each call builds a separate set in which every rule starts active. The set stores only pointers
// to the rules, so these assets must outlive it.
std::shared_ptr<const SpellChainRuleSet> SpellChainRuleSetDefinition::CreateRuleSet() const {
    auto ruleSet = std::make_shared<SpellChainRuleSet>();
    for (const SpellChainRuleDefinition* rule : rules) ruleSet->AddRule(*rule);
    return ruleSet;
}

namespace {

// The entry must have an attachment, as it is dereferenced unchecked.
bool IsSpellCard(const GridEntry& entry) { return entry.Attachment()->Type() == EAttachmentTypes::Spell; }

struct AdjacentEntrySpellChainRuleDefinition : SpellChainRuleDefinition {
    static void Describe(engine::Description<AdjacentEntrySpellChainRuleDefinition>& d) {
        d.Base<SpellChainRuleDefinition>();
    }
    std::string Label() const override { return "Adjacent entries"; }
    bool IsSpellChainValid(const SpellChain& chain, bool) const override {
        const auto isApart = [](const GridEntry* a, const GridEntry* b) {
            return !a->Coordinates().IsAdjacent(b->Coordinates());
        };
        // Looks for the first pair of neighbours in the chain that don't touch on the grid. For A,
        // B, C with C away from B, the pair (B, C) is found and the chain is refused. A single
        // entry has no pairs and passes; the empty chain is refused by the check of `First()`.
        return chain.First() && std::ranges::adjacent_find(chain.entries, isApart) == chain.entries.end();
    }
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const override {
        // Only the last entry counts, since the chain grows at its end. Any entry may begin a
        // chain.
        return !chain.Last() || chain.Last()->Coordinates().IsAdjacent(entry.Coordinates());
    }
};

struct ManaTypeSpellChainRuleDefinition : SpellChainRuleDefinition {
    static void Describe(engine::Description<ManaTypeSpellChainRuleDefinition>& d) {
        d.Base<SpellChainRuleDefinition>();
    }
    std::string Label() const override { return "Equal mana type"; }
    bool IsSpellChainValid(const SpellChain& chain, bool) const override {
        // Compares each entry with the first one, so the first trivially matches itself. An empty
        // chain passes.
        return std::ranges::all_of(chain.entries, [&](const GridEntry* each) { return CanEntryBeAdded(chain, *each); });
    }
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const override {
        return !chain.First() || chain.First()->Attachment()->ManaType() == entry.Attachment()->ManaType();
    }
};

struct MinLengthSpellChainRuleDefinition : SpellChainRuleDefinition {
    static void Describe(engine::Description<MinLengthSpellChainRuleDefinition>& d) {
        d.Base<SpellChainRuleDefinition>().Fields<&MinLengthSpellChainRuleDefinition::minLength>();
    }
    std::string Label() const override { return "Minimal chain length of " + std::to_string(minLength); }
    bool IsSpellChainValid(const SpellChain& chain, bool isCompleted) const override {
        // A short chain passes while it is being built, or no chain could ever grow to the
        // minimum. With `minLength` 3, a chain of 2 is valid until it is completed, and then
        // refused.
        return !isCompleted || chain.ChainLength() >= minLength;
    }
    // One more entry can only bring the chain closer to the minimum.
    bool CanEntryBeAdded(const SpellChain&, const GridEntry&) const override { return true; }

    // With 0, even an empty completed chain passes.
    int minLength = 0;
};

struct SpellStartSpellChainRuleDefinition : SpellChainRuleDefinition {
    static void Describe(engine::Description<SpellStartSpellChainRuleDefinition>& d) {
        d.Base<SpellChainRuleDefinition>();
    }
    std::string Label() const override { return "Start with Spell"; }
    bool IsSpellChainValid(const SpellChain& chain, bool) const override {
        return chain.First() && IsSpellCard(*chain.First());
    }
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const override {
        // Judges only the opening entry; once the chain has one, this rule accepts whatever
        // follows.
        return chain.First() || IsSpellCard(entry);
    }
};

struct SingleSpellCardSpellChainRule : SpellChainRuleDefinition {
    static void Describe(engine::Description<SingleSpellCardSpellChainRule>& d) { d.Base<SpellChainRuleDefinition>(); }
    std::string Label() const override { return "Spell card only at the start"; }
    bool IsSpellChainValid(const SpellChain& chain, bool) const override {
        // The first entry is exempt, whatever its type, so this rule alone doesn't demand a spell
        // card at the start. Together with `SpellStartSpellChainRuleDefinition`, a valid chain has
        // exactly one, in front.
        return std::ranges::none_of(chain.entries,
                                    [&](const auto* each) { return each != chain.First() && IsSpellCard(*each); });
    }
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const override {
        return !chain.First() || !IsSpellCard(entry);
    }
};

// A rule that judges each entry by itself.
struct AEntrySpellChainRule : SpellChainRuleDefinition {
    // Both questions are final here and lead to `Accepts`, so a derived rule can't answer them
    // differently. An empty chain passes.
    bool IsSpellChainValid(const SpellChain& chain, bool) const final {
        return std::ranges::all_of(chain.entries, [this](const GridEntry* each) { return Accepts(*each); });
    }
    bool CanEntryBeAdded(const SpellChain&, const GridEntry& entry) const final { return Accepts(entry); }
    virtual bool Accepts(const GridEntry& entry) const = 0;
};

struct OnGridSpellChainRuleDefinition : AEntrySpellChainRule {
    // Names `SpellChainRuleDefinition` as the base because the class in between has no description
    // or fields of its own.
    static void Describe(engine::Description<OnGridSpellChainRuleDefinition>& d) { d.Base<SpellChainRuleDefinition>(); }
    std::string Label() const override { return "Only active entries"; }
    // Asked anew on each validation, so a chain that was valid while being linked is refused once
    // one of its entries has left the grid.
    bool Accepts(const GridEntry& entry) const override { return entry.IsOnGrid(); }
};

struct EnabledEntrySpellChainRuleDefinition : AEntrySpellChainRule {
    static void Describe(engine::Description<EnabledEntrySpellChainRuleDefinition>& d) {
        d.Base<SpellChainRuleDefinition>();
    }
    std::string Label() const override { return "Ignore disabled entries"; }
    bool Accepts(const GridEntry& entry) const override {
        return !entry.Attachment()->ModifierMap.HasModifier<DisableGridEntryModifier>();
    }
};

struct TokenSpellChainRuleDefinition : AEntrySpellChainRule {
    static void Describe(engine::Description<TokenSpellChainRuleDefinition>& d) {
        d.Base<SpellChainRuleDefinition>().Fields<&TokenSpellChainRuleDefinition::tokensAllowed>();
    }
    std::string Label() const override { return "Consumeable Tokens"; }
    bool Accepts(const GridEntry& entry) const override {
        const auto* token = entry.Attachment()->As<TokenEntryAttachment>();
        // Entries that aren't tokens always pass. With `tokensAllowed` false, a token passes only
        // if it is consumable.
        return tokensAllowed || !token || token->IsConsumable();
    }

    bool tokensAllowed = false;  // if false, only tokens that any chain may contain
};

// Accepts what all of its rules accept (`needsAll`), or at least one of them. Without rules, the former accepts
// everything and the latter nothing.
template<bool needsAll> struct LogicalSpellChainRule : SpellChainRuleDefinition {
    // With `needsAll` false, a single rule must accept the entire chain; it isn't enough that each
    // entry suits some rule. `CanEntryBeAdded` asks afresh for each entry, so different rules may
    // admit different entries.
    bool IsSpellChainValid(const SpellChain& chain, bool isCompleted) const override {
        return Ask([&](const auto* rule) { return rule->IsSpellChainValid(chain, isCompleted); });
    }
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const override {
        return Ask([&](const auto* rule) { return rule->CanEntryBeAdded(chain, entry); });
    }
    bool Ask(auto&& accepts) const {
        return needsAll ? std::ranges::all_of(rules, accepts) : std::ranges::any_of(rules, accepts);
    }

    // May hold other logical rules, which allows nesting, but never this rule itself, directly or
    // through another: the calls would not end.
    std::vector<const SpellChainRuleDefinition*> rules;
};

struct LogicalAndSpellChainRule : LogicalSpellChainRule<true> {
    static void Describe(engine::Description<LogicalAndSpellChainRule>& d) {
        d.Base<SpellChainRuleDefinition>().Fields<&LogicalAndSpellChainRule::rules>();
    }
    std::string Label() const override { return "All of several"; }
};

struct LogicalOrSpellChainRule : LogicalSpellChainRule<false> {
    static void Describe(engine::Description<LogicalOrSpellChainRule>& d) {
        d.Base<SpellChainRuleDefinition>().Fields<&LogicalOrSpellChainRule::rules>();
    }
    std::string Label() const override { return "One of several"; }
};

}

// The rule types are local to this file, so a new one has to be added to this list.
// `AEntrySpellChainRule` and `LogicalSpellChainRule` are left out because they are abstract.
void RegisterSpellChainRules() {
    engine::Classes::Register<AdjacentEntrySpellChainRuleDefinition, EnabledEntrySpellChainRuleDefinition,
                              LogicalAndSpellChainRule, LogicalOrSpellChainRule, ManaTypeSpellChainRuleDefinition,
                              MinLengthSpellChainRuleDefinition, OnGridSpellChainRuleDefinition,
                              SingleSpellCardSpellChainRule, SpellChainRuleSetDefinition,
                              SpellStartSpellChainRuleDefinition, TokenSpellChainRuleDefinition>();
}

}
