/*
 * Computes the power of a chain in two passes: the first lets modifiers change the power itself,
 * the second lets them change the total with the result of the first pass at hand. The estimate
 * for bots builds on that power, adds a secondary value scaled by the level and subtracts the
 * further spell cards that the chain uses up. The charge depends only on the length of the chain.
 */
#include "match/spells/spell_calculation.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/spells/player_modifiers.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

// Applies the modifiers of all cards in the order of the chain, then those of the owner.
template<class Modify>
static void ApplyModifiers(const SpellChain& chain, SpellPower& result, ESpellPowerModifierModes mode, Modify modify) {
    const auto apply = [&](const std::vector<ISpellPowerModifier*>& modifiers, int entryIndex) {
        for (const ISpellPowerModifier* modifier : modifiers) {
            // The callbacks read `result.power` by reference, so each modifier works on the value
            // that its predecessors left. Changing the order of the calls can change the result.
            const SpellPowerModificationResult modified = modify(*modifier);
            if (!modified.hasBeenModified) continue;
            result.power = modified.power;
            result.modifiers.push_back({mode, entryIndex, modifier});
        }
    };
    for (int i = 0; i < chain.ChainLength(); ++i) apply(chain.entries[i]->Attachment()->SpellPowerModifiers, i);
    apply(GetModel<SpellPowerModifierModel>()->GetModifiers(chain.owner), SpellPower::PlayerIndex);
}

SpellPower SpellCalculationService::GetSpellPower(const SpellChain& spellChain) const {
    SpellPower result;
    if (spellChain.ChainLength() == 0) return result;
    result.modifiers.reserve(spellChain.ChainLength() + 4);
    ApplyModifiers(spellChain, result, ESpellPowerModifierModes::SpellPower,
                   [&](const auto& modifier) { return modifier.ModifySpellPower(spellChain, result.power); });
    // Saved before the second pass, so that all total modifiers get the same base, however far
    // `result.power` has moved since.
    const int unmodifiedTotal = result.power;
    ApplyModifiers(spellChain, result, ESpellPowerModifierModes::TotalSpellPower, [&](const auto& modifier) {
        return modifier.ModifyTotalSpellPower(spellChain, result.power, unmodifiedTotal);
    });
    return result;
}

int SpellCalculationService::GetPredictedSpellValue(const SpellChain& spellChain) const {
    if (!spellChain.First()) return 0;
    const auto* card = spellChain.First()->Attachment()->As<SpellEntryAttachment>();
    if (!card) return 0;
    const auto isSpell = [](const GridEntry* entry) { return entry->Attachment()->Type() == EAttachmentTypes::Spell; };
    // One spell entry is free: a chain with three of them loses 2 points.
    const auto usedUpSpells = std::ranges::count_if(spellChain.entries, isSpell) - 1;
    return GetPredictedSpellValue(GetSpellPower(spellChain).power, card->Level(), *card->Spell()) -
           static_cast<int>(usedUpSpells);
}

int SpellCalculationService::GetPredictedSpellValue(int castPower, int spellLevel, const SpellDefinition& spell) const {
    // With a scaled secondary value of 5, a power of 10 and 3 projectiles, the result is 5 + 30 =
    // 35.
    return std::max(spell.GetCalculatedMetaInfoSecondaryValue(spellLevel), 0) +
           castPower * spell.metaInfoProjectileCount;
}

int SpellLengthSpellChargeCalculationDefinition::CalculateSpellCharge(const SpellChain& spellChain) const {
    // With an additive of -2 and a multiplier of 1, a chain of 5 gives 3, and a chain of 1 gives 0
    // instead of -1.
    return std::max(additive + spellChain.ChainLength() * multiplier, 0);
}

}
