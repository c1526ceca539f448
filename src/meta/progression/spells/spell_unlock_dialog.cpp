/*
 * Two independent events drive this dialog: the animator entering "Idle" after the intro, and the
 * promise from the context being fulfilled. Whichever comes second calls EnterIdleState, which
 * shows the continue overlay and makes taps count. A tap then starts the hide animation, and
 * leaving the "Hide" state calls the finished callback and closes the dialog.
 */
#include "meta/progression/spells/spell_unlock_dialog.h"

#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/widgets/continue_overlay.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

using engine::Bind;

void SpellUnlockDialog::Describe(engine::Description<SpellUnlockDialog>& d) {
    using D = SpellUnlockDialog;
    d.Base<ADialog>()
        .Fields<&D::animator, &D::spellNameTxt, &D::categoryNameTxt, &D::spellCategoryIcon, &D::spellCard,
                &D::continueOverlay>();
}

void SpellUnlockDialog::InitializeView() {
    using enum toolbox::EAnimatorStateEventTypes;
    currencyBar.reset();
    banderole.reset();
    AddEventListener(*animator, StateEntered, "Idle", Bind<&SpellUnlockDialog::OnShown>(this));
    AddEventListener(*animator, StateLeft, "Hide", Bind<&SpellUnlockDialog::OnHidden>(this));
}

void SpellUnlockDialog::OnOpen() {
    // Both halves of the handshake start fresh, so an earlier opening can't count as a resolved
    // promise or a finished intro.
    promiseResolved = false;
    presentationState = EPresentationStates::Show;
    ui::Hide(*continueOverlay, true);
    animator->Play("Hidden");
    animator->SetBool("IsVisible", true);
    const auto* const context = GetContext<SpellUnlockDialogContext>();
    if (!context) return;
    finishedCallback = context->finishedCallback;
    const match::SpellDefinition& spell = *context->spell;
    spellCard->SetSpell(spell);
    spellNameTxt->SetKey(spell.description->name);
    categoryNameTxt->SetKey(spell.category->categoryName);
    spellCategoryIcon->SetSprite(spell.category->uiIcon);

    // Each opening binds its promise callbacks to a listener of its own, which has to exist before
    // Done is called.
    activeListener = std::make_unique<engine::Living>();
    context->promise.Done(Bind(activeListener.get(), [this] { OnPromiseResolved(); }),
                          Bind(activeListener.get(), [this](const std::exception&) { RequestClose(); }));
}

void SpellUnlockDialog::OnClose() {
    activeListener = nullptr;
    presentationState = EPresentationStates::Hidden;
    animator->Rebind();
}

// If the promise was faster than the intro, there is nothing left to wait for. Otherwise
// OnPromiseResolved takes the last step.
void SpellUnlockDialog::OnShown() {
    if (promiseResolved) return EnterIdleState();
    presentationState = EPresentationStates::WaitForPromise;
}

void SpellUnlockDialog::OnPromiseResolved() {
    promiseResolved = true;
    if (presentationState == EPresentationStates::WaitForPromise) EnterIdleState();
}

void SpellUnlockDialog::EnterIdleState() {
    presentationState = EPresentationStates::Idle;
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::SpellsUnlocked);
    ui::Show(*continueOverlay, false);
}

void SpellUnlockDialog::OnPointerClick(const engine::Pointer&) {
    // Ignores taps and the back button until the dialog is idle, and also a second tap while it is
    // hiding.
    if (presentationState != EPresentationStates::Idle) return;
    presentationState = EPresentationStates::Hiding;
    ui::Hide(*continueOverlay, false);
    animator->SetBool("IsVisible", false);
}

void SpellUnlockDialog::OnHidden() {
    if (!IsOpen()) return;
    // The member is emptied before the call, so the same callback can't run twice.
    std::exchange(finishedCallback, nullptr)();
    RequestClose();
}

}
