#include "ui/dialogs/dialog_controller.h"

#include <algorithm>
#include <limits>

#include "app/assets/asset_loading_service.h"
#include "app/context/application_signals.h"
#include "app/scenes/scenes.h"
#include "cheats/debug_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/ui/plain_view.h"
#include "toolbox/scene/template_linking.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_provider_definition.h"
#include "ui/dialogs/dialog_renderer.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::TypeKey;

namespace {

constexpr int sortingStep = 1000;  // room for what sorts itself inside of a dialog

// From the top down to the first that hides the rest.
void ShowDialogs(const std::vector<ADialog*>& stack) {
    for (auto each = stack.rbegin(); each != stack.rend(); ++each) {
        (*each)->BecomeVisible();
        if ((*each)->IsFullscreen()) return;
    }
}

}

void DialogProviderDefinition::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::identifier>("Identifier").Field<&Entry::path>("Path");
}

void DialogProviderDefinition::Describe(engine::Description<DialogProviderDefinition>& d) {
    d.Base<Asset>().Fields<&DialogProviderDefinition::entries>();
}

ADialog* DialogProviderDefinition::GetDialog(TypeKey dialogType) const {
    const auto entry = std::ranges::find(entries, dialogType.Name(), &Entry::identifier);
    return entry == entries.end() ? nullptr : GetService<app::AssetLoadingService>()->LoadAsset<ADialog>(entry->path);
}

// While one exists, requests to open dialogs wait.
class DialogController::StackChange {
public:
    explicit StackChange(DialogController& controller) : controller(controller) { ++controller.runningChanges; }
    ~StackChange() { --controller.runningChanges; }
    StackChange(const StackChange&) = delete;
    StackChange& operator=(const StackChange&) = delete;

private:
    DialogController& controller;
};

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
    isStarted = true;
    for (ADialog* const dialog : Object().GetAllBelow<ADialog>()) {
        dialog->Object().SetActive(true);
        AddDialog(*dialog);
    }
    for (const auto& dialog : dialogsToPreload) {
        AddDialog(toolbox::TemplateInstantiator::Instantiate(*dialog, &Object()));
    }
}

void DialogController::OnDestroyed() {
    if (!isStarted) return;
    isStarted = false;
    GetService<DialogControllerService>()->Unregister(*this);
    StopWaitingForOpened();
    cachedDialogs.clear();
    dialogStack.clear();
    foregroundDialog = nullptr;
}

void DialogController::AddDialog(ADialog& dialog) {
    dialog.Initialize(*this);
    dialog.Object().layer = Object().layer;
    cachedDialogs[dialog.DialogType()] = &dialog;
}

ADialog* DialogController::FindTemplate(TypeKey dialogType) const {
    ADialog* const authored = dialogProvider ? dialogProvider->GetDialog(dialogType) : nullptr;
    if (authored) return authored;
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

std::vector<ADialog*> DialogController::GetOpenDialogs() const {
    auto dialogs = GetDialogStack();
    if (foregroundDialog) dialogs.push_back(foregroundDialog.Get());
    return dialogs;
}

DialogController::Stack::const_iterator DialogController::FindInStack(TypeKey dialogType) const {
    return std::ranges::find_if(dialogStack,
                                [&](const auto& each) { return each && each->DialogType() == dialogType; });
}

bool DialogController::IsForegroundDialog(TypeKey dialogType) const {
    return foregroundDialog && foregroundDialog->DialogType() == dialogType;
}

bool DialogController::IsDialogOpen(TypeKey dialogType) const {
    return IsForegroundDialog(dialogType) || FindInStack(dialogType) != dialogStack.end();
}

bool DialogController::MustWait(std::function<void()> request) {
    if (runningChanges == 0) return false;
    waiting.push_back(std::move(request));
    return true;
}

void DialogController::RunWaiting() {
    while (runningChanges == 0 && !waiting.empty()) {
        const auto request = std::move(waiting.front());
        waiting.erase(waiting.begin());
        request();
    }
}

void DialogController::OpenDialog(const OpenDialogVO& vo) {
    if (MustWait([this, vo] { OpenDialog(vo); })) return;
    if (IsForegroundDialog(vo.dialogType)) {
        core::Logger<DialogController>().LogInfo("Dialog '{0}' is foreground dialog. Applied new context.",
                                                 vo.dialogType.Name());
        foregroundDialog->SetContext(vo.context);
    } else if (IsDialogOpen(vo.dialogType)) {
        BringDialogToFront(vo.dialogType, false, vo.context);
    } else {
        OpenClosedDialog(vo);
        GetSignal<cheats::ReportDebugDataSignal>().Dispatch(cheats::DebugData::RunningTime);
    }
}

void DialogController::OpenClosedDialog(const OpenDialogVO& vo) {
    ADialog* const dialog = GetDialog(vo.dialogType, true);
    if (!dialog)
        return core::Logger<DialogController>().LogError("[DialogController] Could not find dialog '{0}'!",
                                                         vo.dialogType.Name());
    {
        const StackChange change(*this);
        if (dialog->IsFullscreen()) {
            StopWaitingForOpened();
            openingRenderer = &dialog->Renderer();
            openingRenderer->OnOpened.Add(Bind<&DialogController::OnFullscreenDialogOpened>(this));
        }
        PlaceInFront(*dialog);
        dialog->SetContext(vo.context);
        dialog->Open();
    }
    GetSignal<DialogOpenedSignal>().Dispatch(vo.dialogType);
    core::Logger<DialogController>().LogInfo("Opened dialog '{0}'", vo.dialogType.Name());
    RunWaiting();
}

// In place of the one that is there now, which goes onto the stack.
void DialogController::PlaceInFront(ADialog& dialog) {
    if (foregroundDialog) {
        dialogStack.push_back(foregroundDialog);
        foregroundDialog->BecomeBackground();
    }
    std::erase(dialogStack, &dialog);
    int highest = 0;
    for (const ADialog* each : GetDialogStack()) highest = std::max(highest, each->GetSorting().order);
    foregroundDialog = &dialog;
    dialog.Object().SetSiblingIndex(std::numeric_limits<int>::max());
    dialog.SetDialogSortingIndex(highest + sortingStep);
}

void DialogController::BringTopOfStackToFront() {
    foregroundDialog = nullptr;
    if (dialogStack.empty()) return;
    foregroundDialog = dialogStack.back();
    dialogStack.pop_back();
    foregroundDialog->BecomeVisible();
    foregroundDialog->BecomeForeground();
}

void DialogController::StopWaitingForOpened() {
    if (openingRenderer) {
        openingRenderer->OnOpened.Remove(Bind<&DialogController::OnFullscreenDialogOpened>(this));
    }
    openingRenderer = nullptr;
}

void DialogController::OnFullscreenDialogOpened() {
    StopWaitingForOpened();
    UpdateStackVisibility();
}

void DialogController::UpdateStackVisibility() {
    const StackChange change(*this);
    bool isHidden = foregroundDialog && foregroundDialog->IsFullscreen();
    const auto stack = GetDialogStack();
    for (auto each = stack.rbegin(); each != stack.rend(); ++each) {
        isHidden ? (*each)->BecomeInvisible() : (*each)->BecomeVisible();
        isHidden |= (*each)->IsFullscreen();
    }
}

void DialogController::BringDialogToFront(TypeKey dialogType, bool openIfClosed,
                                          std::shared_ptr<IDialogContext> optionalContext) {
    if (MustWait([=, this] { BringDialogToFront(dialogType, openIfClosed, optionalContext); })) return;
    if (!IsDialogOpen(dialogType)) {
        if (openIfClosed) OpenDialog({dialogType, std::move(optionalContext)});
        return;
    }
    if (IsForegroundDialog(dialogType)) {
        if (optionalContext) foregroundDialog->SetContext(std::move(optionalContext));
        return;
    }
    core::Logger<DialogController>().LogInfo("Bringing dialog to foreground: {0}", dialogType.Name());
    {
        const StackChange change(*this);
        ADialog& dialog = **FindInStack(dialogType);
        PlaceInFront(dialog);
        if (optionalContext) dialog.SetContext(std::move(optionalContext));
        dialog.BecomeVisible();
        dialog.BecomeForeground();
        UpdateStackVisibility();
    }
    RunWaiting();
}

void DialogController::CloseDialogsInFront(TypeKey dialogType, bool openIfClosed,
                                           std::shared_ptr<IDialogContext> optionalContext) {
    if (MustWait([=, this] { CloseDialogsInFront(dialogType, openIfClosed, optionalContext); })) return;
    if (IsForegroundDialog(dialogType)) {
        if (optionalContext) foregroundDialog->SetContext(std::move(optionalContext));
        return;
    }
    core::Logger<DialogController>().LogInfo("Closing dialogs in front of: {0}", dialogType.Name());
    const auto found = FindInStack(dialogType);
    if (found == dialogStack.end()) {
        if (openIfClosed) OpenDialog({dialogType, std::move(optionalContext)});
        return;
    }
    {
        const StackChange change(*this);
        ADialog& dialog = **found;
        const Stack inFront(found + 1, dialogStack.cend());
        if (foregroundDialog) CloseOne(*foregroundDialog);
        for (const auto& each : inFront) CloseOne(*each);
        std::erase_if(dialogStack, [](const auto& each) { return !each || !each->IsOpen(); });
        if (optionalContext && dialog.IsOpen()) dialog.SetContext(std::move(optionalContext));
        BringTopOfStackToFront();
        if (foregroundDialog && !foregroundDialog->IsFullscreen()) ShowDialogs(GetDialogStack());
    }
    RunWaiting();
}

void DialogController::CloseOne(ADialog& dialog) {
    if (!dialog.IsOpen()) return;  // a hook was faster
    dialog.Close();
    GetSignal<DialogClosedSignal>().Dispatch(dialog.DialogType());
    core::Logger<DialogController>().LogInfo("Closed dialog '{0}'", dialog.DialogType().Name());
}

void DialogController::CloseCurrentDialog() {
    if (!foregroundDialog || !foregroundDialog->IsOpen()) return;  // or it is closing already
    ADialog& dialog = *foregroundDialog;
    {
        const StackChange change(*this);
        StopWaitingForOpened();
        if (dialog.IsFullscreen()) ShowDialogs(GetDialogStack());
        dialog.Close();
        BringTopOfStackToFront();
    }
    GetSignal<DialogClosedSignal>().Dispatch(dialog.DialogType());
    core::Logger<DialogController>().LogInfo("Closed active dialog '{0}'", dialog.DialogType().Name());
    RunWaiting();
}

void DialogController::CloseDialog(TypeKey dialogType) {
    if (IsForegroundDialog(dialogType)) return CloseCurrentDialog();
    const auto found = FindInStack(dialogType);
    if (found == dialogStack.end()) return;
    {
        const StackChange change(*this);
        ADialog& dialog = **found;
        const auto isFullscreen = [](const auto& each) { return each->IsFullscreen(); };
        const bool isHidden = (foregroundDialog && foregroundDialog->IsFullscreen()) ||
                              std::any_of(found + 1, dialogStack.cend(), isFullscreen);
        auto below = GetDialogStack();
        below.resize(static_cast<std::size_t>(found - dialogStack.cbegin()));
        if (!isHidden && dialog.IsFullscreen()) ShowDialogs(below);
        std::erase(dialogStack, &dialog);
        CloseOne(dialog);
    }
    RunWaiting();
}

void DialogController::CloseAllDialogs() {
    {
        const StackChange change(*this);
        const auto dialog = std::exchange(foregroundDialog, nullptr);
        if (dialog) CloseOne(*dialog);
        for (ADialog* const each : GetDialogStack()) CloseOne(*each);
        dialogStack.clear();
    }
    RunWaiting();
}

void DialogController::UpdateDialogContext(TypeKey dialogType, const std::shared_ptr<IDialogContext>& context) {
    if (!IsDialogOpen(dialogType)) {
        return core::Logger<DialogController>().LogWarning("Dialog '{0}' is not open, cannot update dialog context!",
                                                           dialogType.Name());
    }
    GetDialog(dialogType, false)->SetContext(context);
    core::Logger<DialogController>().LogInfo("Updated dialog context '{0}'", dialogType.Name());
}

void DialogController::OnBackButtonPressed() {
    if (foregroundDialog) CallHook(*foregroundDialog, [this] { foregroundDialog->OnBackButtonPressed(); });
}

DialogController* DialogControllerService::Controller() const {
    const auto exists = [](const auto& each) { return each && !each->IsLeaving(); };
    const auto found = std::ranges::find_if(dialogControllers, exists);
    return found == dialogControllers.end() ? nullptr : found->Get();
}

void DialogControllerService::Register(DialogController& controller) {
    if (std::ranges::find(dialogControllers, &controller) == dialogControllers.end()) {
        dialogControllers.emplace_back(&controller);
    }
}

void DialogControllerService::Unregister(DialogController& controller) { std::erase(dialogControllers, &controller); }

}
