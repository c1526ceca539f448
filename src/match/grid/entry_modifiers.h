#pragma once

#include <algorithm>
#include <vector>

#include "app/assets/asset_reference.h"
#include "match/grid/card_signal.h"

namespace quintara::match {

class AGridEntryAttachment;
class MultiplierSpellPowerModifier;

// A temporary change of cards. The same object may be attached to many cards at once.
class AGridEntryModifier {
public:
    // Modifiers with the same id share one badge, which is created from `visualizer`.
    AGridEntryModifier(int modifierId, app::AssetReference visualizer)
        : modifierId(modifierId),
          visualizer(std::move(visualizer)) {}
    virtual ~AGridEntryModifier() = default;

    int ModifierId() const { return modifierId; }
    const app::AssetReference& Visualizer() const { return visualizer; }

    virtual void AttachTo(AGridEntryAttachment&) {}
    virtual void DetachFrom(AGridEntryAttachment&) {}

private:
    const int modifierId;
    const app::AssetReference visualizer;
};

// A card with this modifier cannot be chained.
class DisableGridEntryModifier : public AGridEntryModifier {
public:
    using AGridEntryModifier::AGridEntryModifier;
};

class SpellPowerModifierGridEntryModifier : public AGridEntryModifier {
public:
    SpellPowerModifierGridEntryModifier(int modifierId, app::AssetReference visualizer, int multiplier);

    int Multiplier() const { return multiplier; }
    void AttachTo(AGridEntryAttachment& attachment) override;
    void DetachFrom(AGridEntryAttachment& attachment) override;

private:
    const int multiplier;
    MultiplierSpellPowerModifier* const powerModifier;
};

// The modifiers of one card, each object once, in the order of adding.
class EntryModifierMap {
public:
    explicit EntryModifierMap(AGridEntryAttachment& owner) : owner(owner) {}

    AGridEntryAttachment& Owner() const { return owner; }
    void AddModifier(AGridEntryModifier* modifier);
    void RemoveModifier(AGridEntryModifier* modifier);

    const std::vector<AGridEntryModifier*>& GetModifiers() const { return modifiers; }
    int GetModifierCount(int modifierId) const;
    template<class T> bool HasModifier() const {
        return std::ranges::any_of(modifiers, [](auto* each) { return dynamic_cast<T*>(each) != nullptr; });
    }

    CardSignal<AGridEntryModifier*> ModifierAddedSignal, ModifierRemovedSignal;
    CardSignal<> ModifierUpdatedSignal;  // sent after each of the two

private:
    AGridEntryAttachment& owner;
    std::vector<AGridEntryModifier*> modifiers;
};

}
