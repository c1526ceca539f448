#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/component.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::ui {

class ADialog;
class DialogProviderDefinition;

// Shows the dialogs of a scene, which are placed below its object: one in front, and a stack of those behind it. A
// fullscreen dialog hides the others once it has opened. Features use it through the dialog signals.
//
// Hooks of dialogs may open and close dialogs, which takes effect at once. Only a dialog that is still closing is not
// opened again before it has closed.
class DialogController : public engine::Component {
public:
    static void Describe(engine::Description<DialogController>& d);

    void OpenDialog(const OpenDialogVO& vo);
    template<class T> void OpenDialog(ContextOf<T> context = nullptr) {
        OpenDialog(OpenDialogVO::Of<T>(std::move(context)));
    }
    void CloseDialog(engine::TypeKey dialogType);
    template<class T> void CloseDialog() { CloseDialog(engine::TypeKey::Of<T>()); }
    void CloseCurrentDialog();
    void CloseAllDialogs();

    // Without a context, these keep the dialog's current one.
    void BringDialogToFront(engine::TypeKey dialogType, bool openIfClosed,
                            std::shared_ptr<IDialogContext> optionalContext = nullptr);
    void CloseDialogsInFront(engine::TypeKey dialogType, bool openIfClosed,
                             std::shared_ptr<IDialogContext> optionalContext = nullptr);
    void UpdateDialogContext(engine::TypeKey dialogType, const std::shared_ptr<IDialogContext>& context);

    ADialog* GetForegroundDialog() const { return foregroundDialog.Get(); }
    std::vector<ADialog*> GetDialogStack() const;  // the dialogs behind the foreground one, lowest first
    std::vector<ADialog*> GetOpenDialogs() const;  // the stack and the foreground dialog
    bool IsDialogOpen(engine::TypeKey dialogType) const;
    template<class T> bool IsDialogOpen() const { return IsDialogOpen(engine::TypeKey::Of<T>()); }
    bool IsForegroundDialog(engine::TypeKey dialogType) const;
    bool IsDialogAvailable(engine::TypeKey dialogType) const;

    // Null if the dialog does not exist yet and `forceInstantiating` is false.
    ADialog* GetDialog(engine::TypeKey dialogType, bool forceInstantiating);
    template<class T> T* GetDialog(bool forceInstantiating) {
        return dynamic_cast<T*>(GetDialog(engine::TypeKey::Of<T>(), forceInstantiating));
    }
    bool IsStarted() const { return isStarted; }  // before that, it does not listen to signals

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    friend class ADialog;
    using Stack = std::vector<engine::Ref<ADialog>>;

    void AddDialog(ADialog& dialog);
    ADialog* FindTemplate(engine::TypeKey dialogType) const;
    ADialog* InstantiateDialog(engine::TypeKey dialogType);
    ADialog* FindInStack(engine::TypeKey dialogType) const;
    bool IsClosing(engine::TypeKey dialogType) const;
    bool IsCovered(const ADialog& dialog) const;

    void OpenClosedDialog(const OpenDialogVO& vo);
    void CancelWaitingOpen(engine::TypeKey dialogType);
    void RunWaitingOpens();
    void PlaceInFront(ADialog& dialog);
    void CloseFrom(Stack::iterator first);
    // Takes the next foreground dialog from the stack if there is none, and updates the state of all dialogs.
    void Settle();
    void UpdateStackVisibility();
    void OnBackButtonPressed();

    const DialogProviderDefinition* dialogProvider = nullptr;
    std::vector<engine::Ref<ADialog>> dialogsToPreload;

    bool isStarted = false;
    std::unordered_map<engine::TypeKey, engine::Ref<ADialog>> cachedDialogs;
    engine::Ref<ADialog> foregroundDialog;
    Stack dialogStack;
    std::vector<engine::TypeKey> closingDialogs;
    std::vector<OpenDialogVO> waitingOpens;  // requests to open dialogs that are still closing, at most one for each
};

// Finds the controller of the current scene.
class DialogControllerService : public core::IService {
public:
    DialogController* Controller() const;  // the first of the registered ones that still exists
    void Register(DialogController& controller);
    void Unregister(DialogController& controller);

private:
    std::vector<engine::Ref<DialogController>> dialogControllers;
};

}
