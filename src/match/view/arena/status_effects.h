#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/world_graphics.h"

namespace quintara::match {

// Marks what glows or sparkles on a hero, and can be switched off.
class ICharacterEffect {
public:
    virtual ~ICharacterEffect() = default;
    virtual void SetVisible(bool isVisible) = 0;
};

template<class Derived, class Renderer>
class ACharacterEffect : public engine::WithoutFields<Derived, engine::Component>, public ICharacterEffect {
public:
    void SetVisible(bool isVisible) override {
        if (auto* const renderer = this->Object().template Get<Renderer>()) renderer->SetEnabled(isVisible);
    }
};

class MeshRendererCharacterEffect : public ACharacterEffect<MeshRendererCharacterEffect, engine::MeshRenderer> {};
class ParticleSystemCharacterEffect : public ACharacterEffect<ParticleSystemCharacterEffect, engine::ParticleRenderer> {
};

// Lets authored events show on a hero that something strengthens or weakens him.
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
    void Trigger(std::string_view name, bool isWanted) {
        if (isWanted) animator->SetTrigger(name);
    }

    engine::Ref<engine::Animator> animator;
    bool hasBuff = false, hasDebuff = false, hasBreak = false;
};

}
