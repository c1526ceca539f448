#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "engine/promise.h"
#include "engine/ui/image.h"
#include "engine/ui/input/pointer.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {
class SpellDefinition;
class SpellCardVisualizer;
}
namespace quintara::player {
struct Reward;
}

namespace quintara::meta {

class ContinueOverlay;
class SpellUnlockDialog;

// The dialog opens at once, and waits for the promise.
struct SpellUnlockDialogContext : ui::DialogContext<SpellUnlockDialog> {
    SpellUnlockDialogContext(const match::SpellDefinition& spell,
                             engine::Promise<std::shared_ptr<player::Reward>> promise)
        : spell(&spell),
          promise(std::move(promise)) {}

    const match::SpellDefinition* spell;
    engine::Promise<std::shared_ptr<player::Reward>> promise;
    engine::Callback<> finishedCallback;  // called when the dialog is hidden
};

// Shows the animation of a spell that is being unlocked. A tap closes the dialog once both the intro and the request
// have finished. A failed request closes it at once.
//
// Its animator has the bool "IsVisible" and the states "Hidden", "Idle" and "Hide".
class SpellUnlockDialog : public ui::ADialog, public engine::IPointerClick {
public:
    static void Describe(engine::Description<SpellUnlockDialog>& d);
    void OnPointerClick(const engine::Pointer&) override;

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override { OnPointerClick({}); }

private:
    enum class EPresentationStates { Hidden, Show, WaitForPromise, Idle, Hiding };

    void OnShown();
    void OnHidden();
    void OnPromiseResolved();
    void EnterIdleState();

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt, categoryNameTxt;
    engine::Ref<engine::Image> spellCategoryIcon;
    engine::Ref<match::SpellCardVisualizer> spellCard;
    engine::Ref<ContinueOverlay> continueOverlay;

    EPresentationStates presentationState = EPresentationStates::Hidden;
    bool promiseResolved = false;
    engine::Callback<> finishedCallback;
    std::unique_ptr<engine::Living> activeListener;  // destroying it ignores the promise's result
};

}
