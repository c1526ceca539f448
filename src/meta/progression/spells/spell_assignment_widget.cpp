/*
 * Moves one spell widget from its resting place to a deck slot and reports its arrival.
 * StartAssigning puts the widget back and shows the spell, AssignToSlot starts the tween, and
 * OnArrived runs the caller's callback before it ends the animation. The tween and the two
 * animator bools are shared by these calls, and EndAssigning resets both.
 */
#include "meta/progression/spells/spell_assignment_widget.h"

#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "meta/progression/spells/spell_widget.h"

namespace quintara::meta {

void SpellAssignmentWidget::Describe(engine::Description<SpellAssignmentWidget>& d) {
    using D = SpellAssignmentWidget;
    d.Base<AWidget>()
        .Fields<&D::categoryIcon, &D::spellNameTxt, &D::animator, &D::moveDuration, &D::moveEase, &D::spellWidget>();
}

// Remembers the authored parent, because AssignToSlot takes the spell out of it and StartAssigning
// has to put it back.
void SpellAssignmentWidget::InitializeWidget() { animatedSpellParent = spellWidget->Object().Parent(); }

void SpellAssignmentWidget::StartAssigning(std::shared_ptr<match::SpellVO> spell) {
    // A flight still running would go on moving the spell after its return to the start.
    move.Kill();
    spellWidget->Object().SetActive(true);
    spellWidget->Object().SetParent(animatedSpellParent.Get(), false);
    spellWidget->GetTransform().SetLocalPosition({});
    categoryIcon->SetSprite(spell->SpellDefinition()->category->uiIcon);
    spellNameTxt->SetKey(spell->SpellDefinition()->description->name);
    spellWidget->SetSpell(std::move(spell), false);
    animator->SetBool("AssignAnimationRunning", false);
    animator->SetBool("IsAssigning", true);
}

void SpellAssignmentWidget::AssignToSlot(engine::Vector3 slotPosition, engine::Callback<> whenThere) {
    animator->SetBool("AssignAnimationRunning", true);
    engine::Transform& spell = spellWidget->GetTransform();
    // The parent changes before the tween reads Position, so the flight starts where the spell
    // stands under its new parent.
    spellWidget->Object().SetParent(&Object(), true);
    move.Start(spell.Position(), slotPosition, moveDuration, engine::Bind<&engine::Transform::SetPosition>(&spell),
               {.ease = moveEase, .onCompleted = engine::Bind(this, [this, whenThere] { OnArrived(whenThere); })});
}

// Hides the flying spell, as `whenThere` shows it in the slot.
void SpellAssignmentWidget::OnArrived(const engine::Callback<>& whenThere) {
    spellWidget->Object().SetActive(false);
    whenThere();
    EndAssigning(false);
}

void SpellAssignmentWidget::EndAssigning(bool instant) {
    move.Kill();
    animator->SetBool("AssignAnimationRunning", false);
    animator->SetBool("IsAssigning", false);
    if (instant) spellWidget->Object().SetActive(false);
}

}
