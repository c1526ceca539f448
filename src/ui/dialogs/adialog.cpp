/*
 * Moves a dialog through its life: initialized once, then opened and closed any number of times,
 * and finally destroyed. Visibility and foreground are separate states on top of being open, and
 * each change updates the canvas first, then runs the dialog's own hook, then tells the outside.
 * Hooks may open or close dialogs themselves, so flags are set before hooks run and checked again
 * afterwards. Requests to close go through the dialog controller, which owns the stack.
 */
#include "ui/dialogs/adialog.h"

#include "core/messaging/global_context.h"
#include "ui/dialogs/canvas_sorting.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/dialog_frame.h"
#include "ui/dialogs/dialog_renderer.h"
#include "ui/sound/menu_audio_service.h"

namespace quintara::ui {

using core::GlobalContext::GetSignal;
using engine::ESortingLayer;

namespace {

void TellListeners(const ADialog& dialog, void (IDialogVisibilityListener::*hook)()) {
    for (auto* const listener : dialog.Object().GetAllBelow<IDialogVisibilityListener>(false)) {
        CallHook(dialog, [&] { (listener->*hook)(); });
    }
}

void FadeMenuAudio(void (MenuAudioService::*fade)(float), float seconds) {
    // Without a bound audio service there is nothing to fade, and dialogs still open and close.
    if (!core::GlobalContext::Services().HasBinding<MenuAudioService>()) return;
    (*core::GlobalContext::GetService<MenuAudioService>().*fade)(seconds);
}

}

void ADialog::Describe(engine::Description<ADialog>& d) {
    using D = ADialog;
    d.Base<Component>()
        .Fields<&D::isFullscreen, &D::canBeRecovered, &D::fadeOutMenuAudio, &D::fadeOutTime>()
        .Call<&D::RequestClose>("RequestClose");
}

engine::TypeKey ADialog::DialogType() const { return engine::Classes::Of(*this).key; }

void ADialog::Initialize(DialogController& controller) {
    // Later calls do nothing, and a destroyed dialog can't be initialized again.
    if (state != AWidget::EViewState::NotInitialized) return;
    state = AWidget::EViewState::Initialized;
    const auto* const frame = Object().Get<DialogFrame>();
    // A modal frame overrides the authored setting. This must come before the next check, so that
    // modal dialogs get the dimmed bars as well.
    if (frame && frame->IsModal()) isFullscreen = false;
    if (!isFullscreen) {
        banderole = BanderoleContext::Dimmed();
        currencyBar = CurrencyBarContext::Dimmed();
    }
    dialogController = &controller;
    canvas = &Object().GetOrAdd<engine::Canvas>();
    // The dialog starts hidden, with its canvas off and its alpha at 0. BecomeVisible reverses
    // both.
    canvas->SetEnabled(false);
    canvasGroup = &Object().GetOrAdd<engine::CanvasGroup>();
    canvasGroup->SetAlpha(0);
    canvasSorter = &Object().GetOrAdd<CanvasSorter>();
    interaction.emplace(*canvasGroup);
    UpdateInteraction();
    // Widgets come first, so that InitializeView can already use them.
    for (AWidget* const widget : Object().GetAllBelow<AWidget>()) widget->Initialize();
    CallHook(*this, [this] { InitializeView(); });
}

void ADialog::OnDestroyed() {
    // A dialog that was never initialized has no canvas or interaction to clean up.
    if (state != AWidget::EViewState::Initialized) return;
    state = AWidget::EViewState::Destroyed;
    // Closing comes before DestroyView, so the closing hooks still find a complete view. The event
    // subscribers are dropped last and thus still hear of the changes that closing causes.
    Close();
    CallHook(*this, [this] { DestroyView(); });
    for (AWidget* const widget : Object().GetAllBelow<AWidget>()) widget->Destroy();
    events = {};
}

void ADialog::SetContext(std::shared_ptr<IDialogContext> newContext) {
    context = std::move(newContext);
    // Before initialization the context is only stored, because there is no view yet that could
    // react to it.
    if (state == AWidget::EViewState::Initialized) CallHook(*this, [this] { OnContextChanged(); });
}

void ADialog::Open() {
    if (isOpen) return;
    isOpen = true;
    flowState = EFlowStates::Opening;
    // Forgets a request that was made while the dialog was closed. One that a hook makes from here
    // on is kept and carried out at the end of Open.
    closeRequested = false;
    Renderer().OnOpened.Add(engine::Bind<&ADialog::OnRendererOpened>(this));
    CallHook(*this, [this] {
        OnOpenAction(*this);
        OnOpen();
    });
    BecomeVisible();
    // A hook may have opened another dialog in front.
    if (!dialogController->FindInStack(DialogType())) BecomeForeground();
    // Going on would open the renderer and set the flow state to Open for a dialog that is already
    // closed.
    if (!isOpen) return;  // a hook may have closed this dialog
    CallHook(*this, [this] { Renderer().Open(); });
    if (fadeOutMenuAudio) FadeMenuAudio(&MenuAudioService::FadeOutSound, fadeOutTime);
    flowState = EFlowStates::Open;
    // RequestClose only leaves a note while the state is Opening, so a dialog whose OnOpen asks to
    // close finishes opening first and is closed here.
    if (closeRequested) dialogController->CloseDialog(DialogType());
}

void ADialog::OnRendererOpened() {
    // A full-screen dialog counts as covering the screen only once its renderer reports that it is
    // open, so the stack isn't updated for it earlier.
    coversScreen = isFullscreen;
    if (coversScreen) dialogController->UpdateStackVisibility();
}

void ADialog::Close() {
    if (!isOpen) return;
    // Cleared before any hook runs: a nested Close then returns at once, and BecomeVisible and
    // BecomeForeground refuse to bring the dialog back.
    isOpen = coversScreen = false;
    Renderer().OnOpened.Remove(engine::Bind<&ADialog::OnRendererOpened>(this));
    flowState = EFlowStates::Closing;
    closeRequested = false;
    // The hooks below, OnClose included, no longer find a context here. OnContextChanged isn't
    // called for this.
    context = nullptr;
    BecomeBackground();
    BecomeInvisible();
    CallHook(*this, [this] { OnClose(); });
    // Comes after OnClose, so that routines which that hook starts on this dialog are stopped too.
    StopAllRoutines();
    CallHook(*this, [this] { Renderer().Close(); });
    if (fadeOutMenuAudio) FadeMenuAudio(&MenuAudioService::FadeInSound, fadeOutTime);
    flowState = EFlowStates::Closed;
}

void ADialog::RequestClose() {
    if (flowState == EFlowStates::Open)
        dialogController->CloseDialog(DialogType());
    else
        closeRequested = true;
}

void ADialog::OnBackButtonPressed() {
    // A dialog in the background isn't interactable, so the back key doesn't close it. During
    // opening, the request is postponed like any other.
    if (interaction->IsInteractable()) RequestClose();
}

// In these four functions, a hook may undo the change, for instance by closing the dialog. The listeners are then not
// told of the change.
void ADialog::BecomeVisible() {
    if (isVisible || !isOpen) return;
    canvas->SetEnabled(true);
    canvas->SetOwnSorting(true);
    canvasGroup->SetAlpha(1);
    canvasGroup->SetBlocksTouches(true);
    isVisible = true;
    CallHook(*this, [this] { OnBecomeVisible(); });
    if (!isVisible) return;
    TellListeners(*this, &IDialogVisibilityListener::OnDialogBecomesVisible);
    events.OnBecomeVisible();
}

void ADialog::BecomeInvisible() {
    if (!isVisible) return;
    canvas->SetEnabled(false);
    canvasGroup->SetAlpha(0);
    canvasGroup->SetBlocksTouches(false);
    UpdateInteraction();
    isVisible = false;
    CallHook(*this, [this] { OnBecomeInvisible(); });
    if (isVisible) return;
    TellListeners(*this, &IDialogVisibilityListener::OnDialogBecomesInvisible);
    events.OnBecomeInvisible();
}

void ADialog::BecomeForeground() {
    if (isForeground || !isOpen) return;
    HandleTopHud();
    isForeground = true;
    // Only the layer changes. The order within it belongs to SetDialogSortingIndex.
    canvas->SetSorting({SortingLayer(), canvas->GetSorting().order});
    UpdateInteraction();
    CallHook(*this, [this] { OnBecomeForeground(); });
    if (!isForeground) return;
    events.OnBecomeForeground();
}

void ADialog::BecomeBackground() {
    if (!isForeground) return;
    isForeground = false;
    canvas->SetSorting({ESortingLayer::UI, canvas->GetSorting().order});
    events.OnSortingChanged(canvas->GetSorting());
    UpdateInteraction();
    CallHook(*this, [this] { OnBecomeBackground(); });
    if (isForeground) return;
    events.OnBecomeBackground();
}

void ADialog::UpdateInteraction() { interaction->SetInteractable(foregroundInteractionAnchor, isForeground); }

void ADialog::SetDialogSortingIndex(int sortingIndex) {
    const engine::Sorting sorting{isForeground ? SortingLayer() : ESortingLayer::UI, sortingIndex};
    // Compared before the new value is set. Listeners hear only of real changes, while the sorter
    // is marked in any case.
    const bool hasChanged = canvas->GetSorting() != sorting;
    canvas->SetOwnSorting(true);
    canvas->SetSorting(sorting);
    canvasSorter->MarkSortingAsDirty();
    if (hasChanged) events.OnSortingChanged(sorting);
}

void ADialog::HandleTopHud() {
    GetSignal<UpdateCurrencyBarSignal>().Dispatch(currencyBar, false);
    // There are three cases: no banderole hides the current one, one with a value or dimming
    // replaces it, and an empty one without dimming sends nothing and leaves the current one as it
    // is.
    if (!banderole)
        GetSignal<HideBanderoleSignal>().Dispatch();
    else if (banderole->HasValue() || banderole->isDimmed)
        GetSignal<ShowBanderoleSignal>().Dispatch(*banderole);
}

DialogRenderer& ADialog::Renderer() {
    // A renderer that was placed on the object takes precedence over the default one. The result
    // is kept, so opening and closing use the same renderer.
    if (!renderer) renderer = Object().Get<DialogRenderer>();
    if (!renderer) renderer = &CreateRenderer();
    return *renderer;
}

DialogRenderer& ADialog::CreateRenderer() { return Object().Add<DialogRenderer>(); }

}
