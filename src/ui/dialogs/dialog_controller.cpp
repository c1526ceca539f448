/*
 * Keeps one dialog in front, the other open ones on a stack behind it, and the dialogs it has made
 * in a cache by class. Signals and direct calls end up in a few methods that rearrange the stack
 * and run the dialogs' hooks. Hooks may open and close dialogs themselves, so the state is checked
 * again after them. Classes that are being closed are listed in closingDialogs, and requests to
 * open them wait in waitingOpens until RunWaitingOpens. Settle fills an empty front from the stack
 * and updates which dialogs are visible.
 */
#include "ui/dialogs/dialog_controller.h"

#include <algorithm>
#include <limits>

#include "app/context/application_signals.h"
#include "app/scenes/game_scenes.h"
#include "app/services/debug_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/ui/plain_view.h"
#include "toolbox/scene/list_access.h"
#include "toolbox/scene/template_linking.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_provider_definition.h"
#include "ui/dialogs/input_observer.h"
#include "ui/dialogs/keystroke_listener.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::TypeKey;

namespace {

constexpr int sortingStep = 1000;  // leaves room for the sortable components of each dialog

}

void DialogController::Describe(engine::Description<DialogController>& d) {
    using D = DialogController;
    d.Base<Component>()
        .Fields<&D::dialogProvider, &D::dialogsToPreload>()
        .Call<&D::CloseCurrentDialog>("CloseCurrentDialog")
        .Call<&D::CloseAllDialogs>("CloseAllDialogs");
}

void DialogController::OnStarted() {
    GetService<DialogControllerService>()->Register(*this);
    GetSignal<OpenDialogSignal>().AddListener(Bind(this, [this](const OpenDialogVO& vo) { OpenDialog(vo); }));
    GetSignal<CloseDialogSignal>().AddListener(Bind(this, [this](TypeKey dialogType) { CloseDialog(dialogType); }));
    GetSignal<CloseCurrentDialogSignal>().AddListener(Bind<&DialogController::CloseCurrentDialog>(this));
    GetSignal<CloseAllDialogsSignal>().AddListener(Bind<&DialogController::CloseAllDialogs>(this));
    GetSignal<UpdateDialogContextSignal>().AddListener(Bind<&DialogController::UpdateDialogContext>(this));
    GetSignal<app::BeforeChangingSceneSignal>().AddListener(Bind<&DialogController::CloseAllDialogs>(this));
    GetSignal<app::BackButtonPressedSignal>().AddListener(Bind<&DialogController::OnBackButtonPressed>(this));
    // GetDialog returns null until this is set, so it comes before the dialogs are added, whose
    // hooks may already ask for others.
    isStarted = true;
    for (ADialog* const dialog : Object().GetAllBelow<ADialog>()) {
        // A dialog that is already below the controller goes into the cache, so GetDialog uses it
        // instead of instantiating a template.
        dialog->Object().SetActive(true);
        AddDialog(*dialog);
    }
    for (const auto& dialog : dialogsToPreload) {
        AddDialog(toolbox::TemplateInstantiator::Instantiate(*dialog, &Object()));
    }
}

void DialogController::OnDestroyed() {
    // Only drops the references: no dialog is closed from here. With isStarted false, GetDialog
    // returns null from now on.
    if (!isStarted) return;
    isStarted = false;
    GetService<DialogControllerService>()->Unregister(*this);
    waitingOpens.clear();
    cachedDialogs.clear();
    dialogStack.clear();
    foregroundDialog = nullptr;
}

void DialogController::AddDialog(ADialog& dialog) {
    dialog.Initialize(*this);
    dialog.Object().layer = Object().layer;
    // A later dialog of the same class replaces the earlier one in the cache.
    cachedDialogs[dialog.DialogType()] = &dialog;
}

// Without a provider, or if it returns null, the plain view of the class is used. A DataError does
// not lead to the plain view: it is logged and the dialog counts as not found.
ADialog* DialogController::FindTemplate(TypeKey dialogType) const {
    try {
        ADialog* const authored = dialogProvider ? dialogProvider->GetDialog(dialogType) : nullptr;
        if (authored) return authored;
    } catch (const engine::DataError& error) {
        core::Logger<DialogController>().LogException("DataError", error);
        return nullptr;
    }
    const engine::Class* const type = engine::Classes::Find(dialogType.Name());
    if (!type || !type->make || !type->IsA(TypeKey::Of<ADialog>())) return nullptr;
    return engine::GetPlainView(*type).Get<ADialog>();
}

ADialog* DialogController::InstantiateDialog(TypeKey dialogType) {
    const ADialog* const original = FindTemplate(dialogType);
    if (!original) return nullptr;
    ADialog& dialog = toolbox::TemplateInstantiator::Instantiate(*original, &Object());
    dialog.GetTransform().FillParent();
    AddDialog(dialog);
    return &dialog;
}

ADialog* DialogController::GetDialog(TypeKey dialogType, bool forceInstantiating) {
    if (!isStarted) return nullptr;
    const auto cached = cachedDialogs.find(dialogType);
    // The entry can outlast its dialog, so the reference is tested too. A new instance then takes
    // over the entry.
    if (cached != cachedDialogs.end() && cached->second) return cached->second.Get();
    return forceInstantiating ? InstantiateDialog(dialogType) : nullptr;
}

bool DialogController::IsDialogAvailable(TypeKey dialogType) const {
    return cachedDialogs.contains(dialogType) || FindTemplate(dialogType);
}

std::vector<ADialog*> DialogController::GetDialogStack() const {
    std::vector<ADialog*> dialogs;
    for (const auto& dialog : dialogStack) {
        if (dialog) dialogs.push_back(dialog.Get());
    }
    return dialogs;
}

// Ordered from back to front with the foreground dialog last, which UpdateStackVisibility and
// IsCovered rely on when they walk it in reverse.
std::vector<ADialog*> DialogController::GetOpenDialogs() const {
    auto dialogs = GetDialogStack();
    if (foregroundDialog) dialogs.push_back(foregroundDialog.Get());
    return dialogs;
}

ADialog* DialogController::FindInStack(TypeKey dialogType) const {
    for (const auto& each : dialogStack) {
        if (each && each->DialogType() == dialogType) return each.Get();
    }
    return nullptr;
}

bool DialogController::IsForegroundDialog(TypeKey dialogType) const {
    return foregroundDialog && foregroundDialog->DialogType() == dialogType;
}

bool DialogController::IsDialogOpen(TypeKey dialogType) const {
    return IsForegroundDialog(dialogType) || FindInStack(dialogType);
}

bool DialogController::IsClosing(TypeKey dialogType) const {
    return std::ranges::find(closingDialogs, dialogType) != closingDialogs.end();
}

void DialogController::OpenDialog(const OpenDialogVO& vo) {
    // The latest request wins, so at most one waits for each class. If a closing dialog is
    // requested with one context and then with another, only the second request is carried out.
    CancelWaitingOpen(vo.dialogType);
    if (IsClosing(vo.dialogType)) {
        waitingOpens.push_back(vo);
    } else if (IsForegroundDialog(vo.dialogType)) {
        core::Logger<DialogController>().LogInfo("Dialog '{0}' is foreground dialog. Applied new context.",
                                                 vo.dialogType.Name());
        // A null context is applied here too, whereas BringDialogToFront keeps the present one if
        // it gets null.
        foregroundDialog->SetContext(vo.context);
    } else if (IsDialogOpen(vo.dialogType)) {
        BringDialogToFront(vo.dialogType, false, vo.context);
    } else {
        OpenClosedDialog(vo);
        GetSignal<app::ReportDebugDataSignal>().Dispatch(app::DebugData::RunningTime);
    }
}

void DialogController::CancelWaitingOpen(TypeKey dialogType) {
    std::erase_if(waitingOpens, [&](const OpenDialogVO& vo) { return vo.dialogType == dialogType; });
}

void DialogController::RunWaitingOpens() {
    const auto isDue = [this](const OpenDialogVO& vo) { return !IsClosing(vo.dialogType); };
    // The search starts again after each call, because opening a dialog can change the list.
    // Requests for classes that are still closing stay in it for the outer close that will finish
    // later.
    while (true) {
        const auto due = std::ranges::find_if(waitingOpens, isDue);
        if (due == waitingOpens.end()) return;
        OpenDialog(OpenDialogVO(*due));  // a copy, because the call removes it from the list
    }
}

void DialogController::OpenClosedDialog(const OpenDialogVO& vo) {
    ADialog* const dialog = GetDialog(vo.dialogType, true);
    if (!dialog) {
        return core::Logger<DialogController>().LogError("[DialogController] Could not find dialog '{0}'!",
                                                         vo.dialogType.Name());
    }
    // PlaceInFront already makes the dialog count as open in IsDialogOpen, while its own IsOpen is
    // still false. The hooks that run there and in SetContext may close it or open it themselves,
    // and in both cases there is nothing left to do here.
    const auto isStillToOpen = [&] { return IsDialogOpen(vo.dialogType) && !dialog->IsOpen(); };
    PlaceInFront(*dialog);
    if (isStillToOpen()) dialog->SetContext(vo.context);
    if (!isStillToOpen()) return;
    dialog->Open();
    Settle();
    GetSignal<DialogOpenedSignal>().Dispatch(vo.dialogType);
    core::Logger<DialogController>().LogInfo("Opened dialog '{0}'", vo.dialogType.Name());
}

// Brings the dialog to the front. The previous one goes onto the stack, unless it is closing.
void DialogController::PlaceInFront(ADialog& dialog) {
    const auto previous = std::exchange(foregroundDialog, &dialog);
    std::erase(dialogStack, &dialog);
    if (previous && !IsClosing(previous->DialogType())) dialogStack.push_back(previous);
    // The previous dialog is on the stack by now, so its order counts. With orders 1000 and 2000
    // on the stack the dialog gets 3000, and with an empty stack 1000.
    int highest = 0;
    for (const ADialog* each : GetDialogStack()) highest = std::max(highest, each->GetSorting().order);
    dialog.Object().SetSiblingIndex(std::numeric_limits<int>::max());
    dialog.SetDialogSortingIndex(highest + sortingStep);
    // Comes last because its hook may open or close dialogs, which needs the stack and the sorting
    // to be complete.
    if (previous) previous->BecomeBackground();
}

void DialogController::Settle() {
    // A loop, because references on the stack can be null if their dialogs were destroyed.
    while (!foregroundDialog && !dialogStack.empty()) {
        foregroundDialog = dialogStack.back();
        dialogStack.pop_back();
    }
    UpdateStackVisibility();
    // Tested again, since the hooks in UpdateStackVisibility may have changed the dialog in front.
    if (foregroundDialog && !foregroundDialog->IsOpening()) foregroundDialog->BecomeForeground();
}

// Each hook may change the stack, so whether a dialog is covered is checked again for each.
void DialogController::UpdateStackVisibility() {
    // Works on a copy, so hooks can change the stack during the loop.
    const auto dialogs = GetOpenDialogs();
    for (auto each = dialogs.rbegin(); each != dialogs.rend(); ++each) {
        ADialog& dialog = **each;
        if (dialog.IsOpening() || IsClosing(dialog.DialogType())) continue;
        IsCovered(dialog) ? dialog.BecomeInvisible() : dialog.BecomeVisible();
    }
}

// Only dialogs in front of this one count. With A at the back, B covering the screen and a popup C
// in front, C and B are not covered but A is. A closing dialog covers nothing, so those behind it
// can be shown before it closes.
bool DialogController::IsCovered(const ADialog& dialog) const {
    const auto dialogs = GetOpenDialogs();
    for (auto each = dialogs.rbegin(); each != dialogs.rend() && *each != &dialog; ++each) {
        if ((*each)->coversScreen && !IsClosing((*each)->DialogType())) return true;
    }
    return false;
}

void DialogController::BringDialogToFront(TypeKey dialogType, bool openIfClosed,
                                          std::shared_ptr<IDialogContext> optionalContext) {
    if (!IsDialogOpen(dialogType) || IsClosing(dialogType)) {
        if (openIfClosed) OpenDialog({dialogType, std::move(optionalContext)});
        return;
    }
    if (IsForegroundDialog(dialogType)) {
        if (optionalContext) foregroundDialog->SetContext(std::move(optionalContext));
        return;
    }
    core::Logger<DialogController>().LogInfo("Bringing dialog to foreground: {0}", dialogType.Name());
    ADialog& dialog = *FindInStack(dialogType);
    const auto previous = foregroundDialog;
    // No opening animation is started here, so a fullscreen dialog covers the screen at once.
    dialog.coversScreen = dialog.IsFullscreen();
    PlaceInFront(dialog);
    // This also hides a previous dialog that is still opening, which UpdateStackVisibility would
    // skip.
    if (previous && IsCovered(*previous)) previous->BecomeInvisible();
    if (optionalContext && IsDialogOpen(dialogType)) dialog.SetContext(std::move(optionalContext));
    Settle();
}

void DialogController::CloseDialogsInFront(TypeKey dialogType, bool openIfClosed,
                                           std::shared_ptr<IDialogContext> optionalContext) {
    if (IsForegroundDialog(dialogType) || IsClosing(dialogType)) {
        return BringDialogToFront(dialogType, openIfClosed, std::move(optionalContext));
    }
    core::Logger<DialogController>().LogInfo("Closing dialogs in front of: {0}", dialogType.Name());
    ADialog* const dialog = FindInStack(dialogType);
    if (!dialog) {
        if (openIfClosed) OpenDialog({dialogType, std::move(optionalContext)});
        return;
    }
    // With A, B and C on the stack, D in front and B requested, this closes D and then C. A and B
    // stay, and Settle moves B to the front.
    CloseFrom(std::ranges::find(dialogStack, dialog) + 1);
    if (optionalContext && IsDialogOpen(dialogType)) dialog->SetContext(std::move(optionalContext));
    Settle();
    RunWaitingOpens();
}

void DialogController::CloseAllDialogs() {
    // Drops the requests that wait already. Those that hooks make during the closing are added
    // afterwards and still run.
    waitingOpens.clear();
    CloseFrom(dialogStack.begin());
    RunWaitingOpens();
}

// Closes the dialog in front, and the stack from `first` on. None of them becomes the foreground dialog in between, and
// dialogs that their hooks open stay open.
void DialogController::CloseFrom(Stack::iterator first) {
    Stack dialogs{std::exchange(foregroundDialog, nullptr)};
    dialogs.insert(dialogs.end(), first, dialogStack.end());
    dialogStack.erase(first, dialogStack.end());
    // Leaves out dialogs that are gone, that an outer call is closing, or that were placed but not
    // opened yet. The last kind is now off the stack, so OpenClosedDialog finds nothing left to
    // open.
    std::erase_if(dialogs,
                  [this](const auto& each) { return !each || !each->IsOpen() || IsClosing(each->DialogType()); });
    // All are marked before the first hook runs, so a hook that opens one of them has to wait
    // instead of reopening a dialog that is about to be closed. Each mark is removed before the
    // closed signal, so a listener can open that dialog again directly.
    for (const auto& dialog : dialogs) closingDialogs.push_back(dialog->DialogType());
    for (const auto& dialog : dialogs) {
        CallHook(*dialog, [&] { dialog->Close(); });
        std::erase(closingDialogs, dialog->DialogType());
        CallHook(*dialog, [&] { GetSignal<DialogClosedSignal>().Dispatch(dialog->DialogType()); });
        core::Logger<DialogController>().LogInfo("Closed dialog '{0}'", dialog->DialogType().Name());
    }
}

void DialogController::CloseCurrentDialog() {
    if (foregroundDialog && !IsClosing(foregroundDialog->DialogType())) CloseDialog(foregroundDialog->DialogType());
}

// A dialog in front stays the foreground dialog while its hooks run. So if a hook calls CloseCurrentDialog, that does
// not close another dialog.
void DialogController::CloseDialog(TypeKey dialogType) {
    // Done even if the dialog is closed or closing, so closing it also withdraws a request to open
    // it again.
    CancelWaitingOpen(dialogType);
    if (!IsDialogOpen(dialogType) || IsClosing(dialogType)) return;
    ADialog& dialog = *GetDialog(dialogType, false);
    // Read before Close. A dialog that was placed in front but not opened yet sends no closed
    // signal.
    const bool wasInFront = foregroundDialog == &dialog, wasOpen = dialog.IsOpen();
    closingDialogs.push_back(dialogType);
    std::erase(dialogStack, &dialog);
    // The dialog is marked as closing and no longer covers others, so the ones behind it become
    // visible before its Close runs.
    CallHook(dialog, [&] { UpdateStackVisibility(); });
    CallHook(dialog, [&] { dialog.Close(); });
    // A hook may have put another dialog in front, which must stay there. PlaceInFront does not
    // push a closing dialog onto the stack, so this one does not come back.
    if (foregroundDialog == &dialog) foregroundDialog = nullptr;
    CallHook(dialog, [&] { Settle(); });
    // The mark lasts through Settle, so a request for this class from the hooks there still waits
    // and is carried out by RunWaitingOpens below.
    std::erase(closingDialogs, dialogType);
    if (wasOpen) GetSignal<DialogClosedSignal>().Dispatch(dialogType);
    core::Logger<DialogController>().LogInfo(wasInFront ? "Closed active dialog '{0}'" : "Closed dialog '{0}'",
                                             dialogType.Name());
    RunWaitingOpens();
}

void DialogController::UpdateDialogContext(TypeKey dialogType, const std::shared_ptr<IDialogContext>& context) {
    // A waiting request takes the new context, because the dialog itself is still closing and will
    // be opened with what the request holds.
    const auto waiting = std::ranges::find(waitingOpens, dialogType, &OpenDialogVO::dialogType);
    if (waiting != waitingOpens.end()) {
        waiting->context = context;
        return;
    }
    if (!IsDialogOpen(dialogType) || IsClosing(dialogType)) {
        return core::Logger<DialogController>().LogWarning("Dialog '{0}' is not open, cannot update dialog context!",
                                                           dialogType.Name());
    }
    GetDialog(dialogType, false)->SetContext(context);
    core::Logger<DialogController>().LogInfo("Updated dialog context '{0}'", dialogType.Name());
}

// An active tutorial swallows the press. Otherwise one press hides the first visible popup in the
// foreground dialog, and only without such a popup does it reach the dialog's own hook.
void DialogController::OnBackButtonPressed() {
    const bool hasTutorial = core::GlobalContext::Services().HasBinding<IGuidedTutorial>();
    if (hasTutorial && GetService<IGuidedTutorial>()->IsDialogueTutorialActive()) return;
    if (!foregroundDialog) return;
    for (IPopup* const popup : foregroundDialog->Object().GetAllBelow<IPopup>(false)) {
        if (popup->IsVisible()) return popup->Hide(false);
    }
    CallHook(*foregroundDialog, [this] { foregroundDialog->OnBackButtonPressed(); });
}

// Passes over controllers that are gone or leaving, so a later one is found while an old one is
// still registered. Returns null if none is left.
DialogController* DialogControllerService::Controller() const {
    const auto exists = [](const auto& each) { return each && !each->IsLeaving(); };
    const auto found = std::ranges::find_if(dialogControllers, exists);
    return found == dialogControllers.end() ? nullptr : found->Get();
}

void DialogControllerService::Register(DialogController& controller) {
    toolbox::AddIfNotIncluded(dialogControllers, &controller);
}

void DialogControllerService::Unregister(DialogController& controller) { std::erase(dialogControllers, &controller); }

}
