#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "app/assets/asset_reference.h"
#include "core/messaging/binding.h"
#include "engine/assets.h"
#include "engine/callback_list.h"
#include "engine/signal.h"
#include "match/players/player_map.h"

namespace quintara::match {

class ISpellPowerModifier;
struct SpellChain;

// Changes a number that belongs to a player, while it is added to one of the models below.
class IPlayerModifier {
public:
    virtual ~IPlayerModifier() = default;
    virtual int Modify(const QuintaraPlayer* player, int value) const = 0;
};

class CastSpeedModifier : public IPlayerModifier {
public:
    explicit CastSpeedModifier(int ticks) : ticks(ticks) {}
    int Modify(const QuintaraPlayer*, int value) const override { return value + ticks; }

private:
    int ticks;
};

class ChargeBarModifier : public IPlayerModifier {
public:
    explicit ChargeBarModifier(int mana) : mana(mana) {}
    int Modify(const QuintaraPlayer*, int value) const override { return std::max(value + mana, 0); }

private:
    int mana;
};

class StopSpawnWaveCardCountModifier : public IPlayerModifier {
public:
    int Modify(const QuintaraPlayer*, int) const override { return 0; }
};

// Limits the number. A limit may be missing.
class ClampEffectModifier : public IPlayerModifier {
public:
    ClampEffectModifier(std::optional<int> minimum, std::optional<int> maximum) : minimum(minimum), maximum(maximum) {}
    int Modify(const QuintaraPlayer*, int value) const override {
        if (minimum) value = std::max(value, *minimum);
        return maximum ? std::min(value, *maximum) : value;
    }

private:
    std::optional<int> minimum, maximum;
};

// Applies a second modifier, but only if the first one has changed the number.
class OnChangedEffectModifier : public IPlayerModifier {
public:
    OnChangedEffectModifier(const IPlayerModifier& source, const IPlayerModifier& onChangedModifier)
        : source(source),
          onChangedModifier(onChangedModifier) {}
    int Modify(const QuintaraPlayer* player, int value) const override {
        const int changed = source.Modify(player, value);
        return changed == value ? value : onChangedModifier.Modify(player, changed);
    }

private:
    const IPlayerModifier &source, &onChangedModifier;
};

// Modifiers of each player, applied in the order of adding. A modifier that is added twice is applied twice.
template<class Modifier> class PlayerModifierModel : public core::IModel {
public:
    int GetModifier(const QuintaraPlayer* player, int value) const {
        const auto* modifiers = currentModifiers.Find(player);
        if (!modifiers) return value;
        for (const Modifier* modifier : *modifiers) value = modifier->Modify(player, value);
        return value;
    }
    void AddModifier(const QuintaraPlayer* player, const Modifier* modifier) {
        currentModifiers[player].push_back(modifier);
        OnModifiersChanged();
    }
    void RemoveModifier(const QuintaraPlayer* player, const Modifier* modifier) {
        auto& modifiers = currentModifiers[player];
        const auto found = std::ranges::find(modifiers, modifier);
        if (found != modifiers.end()) modifiers.erase(found);
        OnModifiersChanged();
    }

    engine::CallbackList<> OnModifiersChanged;

private:
    PlayerMap<std::vector<const Modifier*>> currentModifiers;
};

class CastSpeedModifierModel : public PlayerModifierModel<CastSpeedModifier> {};    // the duration of a cast, in ticks
class ChargeBarModifierModel : public PlayerModifierModel<ChargeBarModifier> {};    // the experience that is gained
class WaveCardCountModifierModel : public PlayerModifierModel<IPlayerModifier> {};  // the number of cards in a wave

// Modifiers of the power of all spells of a player.
class SpellPowerModifierModel : public core::IModel {
public:
    const std::vector<ISpellPowerModifier*>& GetModifiers(const QuintaraPlayer* player) { return modifiers[player]; }
    void AddModifier(const QuintaraPlayer* player, ISpellPowerModifier* modifier) {
        modifiers[player].push_back(modifier);
    }
    void RemoveModifier(const QuintaraPlayer* player, ISpellPowerModifier* modifier) {
        auto& own = modifiers[player];
        if (const auto found = std::ranges::find(own, modifier); found != own.end()) own.erase(found);
    }

private:
    PlayerMap<std::vector<ISpellPowerModifier*>> modifiers;
};

class AddCastSpeedModifierSignal : public engine::Signal<QuintaraPlayer*, const CastSpeedModifier*> {};
class RemoveCastSpeedModifierSignal : public engine::Signal<QuintaraPlayer*, const CastSpeedModifier*> {};
class AddChargeBarModifierSignal : public engine::Signal<QuintaraPlayer*, const ChargeBarModifier*> {};
class RemoveChargeBarModifierSignal : public engine::Signal<QuintaraPlayer*, const ChargeBarModifier*> {};
class AddWaveCardCountModifierSignal : public engine::Signal<QuintaraPlayer*, const IPlayerModifier*> {};
class RemoveWaveCardCountModifierSignal : public engine::Signal<QuintaraPlayer*, const IPlayerModifier*> {};
class AddSpellPowerModifierSignal : public engine::Signal<QuintaraPlayer*, ISpellPowerModifier*> {};
class RemoveSpellPowerModifierSignal : public engine::Signal<QuintaraPlayer*, ISpellPowerModifier*> {};

// How much mana a chain with a spell earns, before modifiers.
class ASpellChargeCalculationDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ASpellChargeCalculationDefinition>& d);
    virtual int CalculateSpellCharge(const SpellChain& spellChain) const = 0;

    std::string notes;                    // for designers
    app::AssetReference customProjector;  // the visual effect of mana that flies to the charge bar; null: the default
};

class SpellLengthSpellChargeCalculationDefinition : public ASpellChargeCalculationDefinition {
public:
    static void Describe(engine::Description<SpellLengthSpellChargeCalculationDefinition>& d);
    int CalculateSpellCharge(const SpellChain& spellChain) const override;

    int multiplier = 1;
    int additive = 0;
};

}
