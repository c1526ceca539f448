#pragma once

#include <algorithm>
#include <vector>

namespace quintara::match {

class ISpellPowerModifier;
struct SpellChain;

// The power of a chain is calculated in two passes: `SpellPower` adds it up card by card, `TotalSpellPower` modifies
// the sum.
enum class ESpellPowerModifierModes { SpellPower, TotalSpellPower };

// The power of a cast, and the modifiers that changed it.
struct SpellPower {
    struct ModifierEntry {
        ESpellPowerModifierModes mode;
        int entryIndex;  // the index of the modifier's card in the chain, or `PlayerIndex`
        const ISpellPowerModifier* modifier;
    };
    static constexpr int PlayerIndex = -1;

    // Whether a modifier that passes the test changed the power in this pass.
    template<class Test> bool HasBeenModifiedByEntry(ESpellPowerModifierModes mode, int entryIndex, Test test) const {
        return std::ranges::any_of(modifiers, [&](const ModifierEntry& entry) {
            return entry.mode == mode && entry.entryIndex == entryIndex && test(*entry.modifier);
        });
    }

    int power = 0;
    std::vector<ModifierEntry> modifiers = {};  // in the order in which they were applied
};

// The power after a modifier. It is ignored unless `hasBeenModified` is true.
struct SpellPowerModificationResult {
    static SpellPowerModificationResult Unchanged(int power) { return {power, false}; }
    static SpellPowerModificationResult Modified(int power) { return {power, true}; }
    static SpellPowerModificationResult FromPowerDelta(int originalPower, int newPower) {
        return {newPower, originalPower != newPower};
    }

    int power;
    bool hasBeenModified;
};

// A modifier of a card or player. It may read the current state of the match, but must not change it.
class ISpellPowerModifier {
public:
    virtual ~ISpellPowerModifier() = default;
    virtual SpellPowerModificationResult ModifySpellPower(const SpellChain&, int spellPower) const {
        return SpellPowerModificationResult::Unchanged(spellPower);
    }
    // `unmodifiedTotalSpellPower` is the result of the first pass.
    virtual SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain&, int totalSpellPower,
                                                               int /*unmodifiedTotalSpellPower*/) const {
        return SpellPowerModificationResult::Unchanged(totalSpellPower);
    }
};

}
