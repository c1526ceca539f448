/*
 * Builds up a list of heal modifiers step by step and logs what they make of a base value. Each
 * modifier operation creates an object from the current fields, registers it with the calculation
 * service under one fixed player, and adds a readable label. CalculateHeal then runs the service
 * on `baseValue`, and ClearModifiers starts over.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/log.h"
#include "engine/text.h"
#include "match/effects/heal.h"

namespace quintara::cheats {

// A developer tool that shows the result of a heal after several modifiers. The buttons of its scene call its
// operations.
class HealDebugger : public engine::Component {
public:
    static void Describe(engine::Description<HealDebugger>& d) {
        using D = HealDebugger;
        d.Base<Component>()
            .Field<&D::baseValue>("BaseValue")
            .Field<&D::value>("Value")
            .Field<&D::allowDamage>("AllowDamage")
            .Field<&D::multiplier>("Multiplier")
            .Field<&D::min>("Min")
            .Field<&D::max>("Max")
            .Field<&D::labels>("Modifiers")
            .Call<&D::FlatIncrease>("FlatIncrease")
            .Call<&D::FlatDecrease>("FlatDecrease")
            .Call<&D::BaseMultiply>("BaseMultiply")
            .Call<&D::ClampedMultiply>("ClampedMultiply")
            .Call<&D::Negate>("Negate")
            .Call<&D::ClampedNegate>("ClampedNegate")
            .Call<&D::Disable>("Disable")
            .Call<&D::ClearModifiers>("ClearModifiers")
            .Call<&D::CalculateHeal>("CalculateHeal");
    }

    void FlatIncrease() { Add(Make<match::FlatIncreaseHealModifier>(value), engine::Format("+{0}", value)); }
    void FlatDecrease() {
        Add(Make<match::FlatDecreaseHealModifier>(value, allowDamage), engine::Format("-{0}", value));
    }
    void BaseMultiply() { Add(Make<match::BaseMultiplyHealModifier>(multiplier), engine::Format("*{0}", multiplier)); }
    void ClampedMultiply() {
        // The inner modifier is stored in `modifiers` as well, so it lives as long as the clamp
        // built around it. Only the clamp is registered; adding the inner one too would multiply
        // twice. With the default fields, the label reads "*2 (Min: -10000, Max: 10000)".
        Add(Make<match::HealClampHealModifier>(Make<match::BaseMultiplyHealModifier>(multiplier), min, max),
            engine::Format("*{0} (Min: {1}, Max: {2})", multiplier, min, max));
    }
    void Negate() { Add(Make<match::NegateHealModifier>(), "NEG"); }
    void ClampedNegate() {
        Add(Make<match::DamageClampHealModifier>(Make<match::NegateHealModifier>(), min, max),
            engine::Format("NEG (Min: {0}, Max: {1})", min, max));
    }
    void Disable() { Add(Make<match::DisableHealModifier>(), "Disabled"); }
    void ClearModifiers() {
        labels.clear();
        // The service was given plain pointers, so it has to drop them before the next line
        // destroys the modifiers.
        service.ClearModifiers(playerId);
        modifiers.clear();
    }
    void CalculateHeal() {
        const match::HealValues result = service.CalculateHeal(playerId, baseValue);
        engine::Log::Message("Result: Heal = {0}, Damage = {1}, Apply? {2}", result.heal, result.TotalDamage(),
                             result.applyHeal);
    }

private:
    static constexpr int playerId = 0;

    // Creates a modifier and keeps it alive in `modifiers`, without registering it. The returned
    // reference stays valid when the vector grows, because the vector moves the shared pointers
    // and not the objects they own.
    template<class Modifier, class... A> const Modifier& Make(A&&... arguments) {
        auto modifier = std::make_shared<const Modifier>(std::forward<A>(arguments)...);
        modifiers.push_back(modifier);
        return *modifier;
    }
    void Add(const match::IHealModifier& modifier, std::string label) {
        service.AddModifier(playerId, &modifier);
        labels.push_back(std::move(label));
    }

    int baseValue = 100;
    int value = 10;
    bool allowDamage = false;
    int multiplier = 2;
    int min = -10000, max = 10000;
    // One text for each registered modifier, in the order of adding. Editing this list has no
    // effect on the calculation.
    std::vector<std::string> labels;

    match::HealCalculationService service;
    std::vector<std::shared_ptr<const match::IHealModifier>> modifiers;
};

}
