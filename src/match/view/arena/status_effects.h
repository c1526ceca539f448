/*
 * Switches the drawing of decorations on a hero and passes his status changes to an animator. The
 * template finds its renderer on its own object, so code that holds an `ICharacterEffect` needn't
 * know whether a mesh or particles are drawn. The visualizer is separate from that: it turns calls
 * into a lasting animator flag and into one-time triggers.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/world_graphics.h"

namespace quintara::match {

// A visual effect on a hero, such as glow or particles, that can be switched off.
class ICharacterEffect {
public:
    virtual ~ICharacterEffect() = default;
    virtual void SetVisible(bool isVisible) = 0;
};

template<class Derived, class Renderer>
class ACharacterEffect : public engine::WithoutFields<Derived, engine::Component>, public ICharacterEffect {
public:
    void SetVisible(bool isVisible) override {
        // The renderer is looked up at each call. An object without one is left as it is.
        if (auto* const renderer = this->Object().template Get<Renderer>()) renderer->SetEnabled(isVisible);
    }
};

class MeshRendererCharacterEffect : public ACharacterEffect<MeshRendererCharacterEffect, engine::MeshRenderer> {};
class ParticleSystemCharacterEffect : public ACharacterEffect<ParticleSystemCharacterEffect, engine::ParticleRenderer> {
};

// Shows buffs and debuffs on a hero. Authored events call it.
class CharacterStatusEffectVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<CharacterStatusEffectVisualizer>& d);

    void Activate() { SetActive(true); }
    void Deactivate() { SetActive(false); }
    void Break();
    void ShowBuff() { Trigger("Buff", hasBuff); }
    void ShowDebuff() { Trigger("Debuff", hasDebuff); }

private:
    void SetActive(bool isActive) { animator->SetBool("IsActive", isActive); }
    // A trigger is sent only if its flag is set: with `hasBuff` false, `ShowBuff` leaves the
    // animator untouched.
    void Trigger(std::string_view name, bool isWanted) {
        if (isWanted) animator->SetTrigger(name);
    }

    engine::Ref<engine::Animator> animator;
    bool hasBuff = false, hasDebuff = false, hasBreak = false;
};

}
