/*
 * Declares a scroll that Init binds to one spell, whose pictures it shows and whose tooltip it can
 * request.
 */
#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/world_graphics.h"

namespace quintara::match {

class SpellDefinition;

// A spell that is shown as a scroll in the world.
class UIScrollObjectScript : public engine::Component {
public:
    static void Describe(engine::Description<UIScrollObjectScript>& d);

    void Init(const SpellDefinition& newSpell);
    void Reveal() { animator->SetTrigger("Revealed"); }
    void UserActionTooltip();

private:
    // Points to the definition given to Init without owning it, so that must outlive its use here.
    const SpellDefinition* spell = nullptr;
    engine::Ref<engine::SpriteRenderer> scrollSpriteRenderer, cardBackground;
    engine::Ref<engine::Animator> animator;
};

}
