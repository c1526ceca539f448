#pragma once

#include <algorithm>
#include <vector>

namespace quintara::match {

class ISpellPowerModifier;
struct SpellChain;

// The power of a chain is found in two passes: one builds it card by card, the other works on the sum.
enum class ESpellPowerModifierModes { SpellPower, TotalSpellPower };

// The strength of a cast, and which modifiers made it so.
struct SpellPower {
    struct ModifierEntry {
        ESpellPowerModifierModes mode;
        int entryIndex;  // the place in the chain of the card that held it, or that of the player's own modifiers
        const ISpellPowerModifier* modifier;
    };
    static constexpr int PlayerIndex = -1;

    // Whether a modifier that passes the test changed the power in that pass.
    template<class Test> bool HasBeenModifiedByEntry(ESpellPowerModifierModes mode, int entryIndex, Test test) const {
        return std::ranges::any_of(modifiers, [&](const ModifierEntry& entry) {
            return entry.mode == mode && entry.entryIndex == entryIndex && test(*entry.modifier);
        });
    }

    int power = 0;
    std::vector<ModifierEntry> modifiers = {};  // in the order in which they changed it
};

// What a modifier makes of the power. Only who says that he changed it is heard, and remembered.
struct SpellPowerModificationResult {
    static SpellPowerModificationResult Unchanged(int power) { return {power, false}; }
    static SpellPowerModificationResult Modified(int power) { return {power, true}; }
    static SpellPowerModificationResult FromPowerDelta(int originalPower, int newPower) {
        return {newPower, originalPower != newPower};
    }

    int power;
    bool hasBeenModified;
};

// Held by a card or a player. Reads the match as it is at the moment of the calculation and changes nothing.
class ISpellPowerModifier {
public:
    virtual ~ISpellPowerModifier() = default;
    virtual SpellPowerModificationResult ModifySpellPower(const SpellChain&, int spellPower) const {
        return SpellPowerModificationResult::Unchanged(spellPower);
    }
    // The unmodified total is the result of the first pass.
    virtual SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain&, int totalSpellPower,
                                                               int /*unmodifiedTotalSpellPower*/) const {
        return SpellPowerModificationResult::Unchanged(totalSpellPower);
    }
};

}
