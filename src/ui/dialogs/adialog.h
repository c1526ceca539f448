#pragma once

#include <any>
#include <memory>
#include <optional>

#include "engine/callback_list.h"
#include "engine/ui/canvas.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/dialogs/interaction_controller.h"
#include "ui/dialogs/top_hud.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

class CanvasSorter;
class DialogController;
class DialogRenderer;

// Implemented by components below a dialog that want to know when it is visible.
class IDialogVisibilityListener {
public:
    virtual ~IDialogVisibilityListener() = default;
    virtual void OnDialogBecomesVisible() = 0;
    virtual void OnDialogBecomesInvisible() = 0;
};

// Events for code outside of the dialog, for instance to sort effects with it.
struct DialogEvents {
    engine::CallbackList<> OnBecomeForeground, OnBecomeBackground, OnBecomeVisible, OnBecomeInvisible;
    engine::CallbackList<engine::Sorting> OnSortingChanged;
};

// The base of every screen. A DialogController has one dialog of each class, which it makes when the dialog is first
// opened; closing only hides it. OpenDialog opens a dialog with its template from dialogs/all.json, or else with a
// plain view. meta/settings/language_selection_dialog.h is the model to follow.
//
// A dialog overrides the hooks that it needs; those of this class do nothing and need not be called. Hooks may open and
// close dialogs.
class ADialog : public engine::Component {
public:
    enum class EFlowStates { Closed, Opening, Open, Closing };

    static void Describe(engine::Description<ADialog>& d);

    bool IsOpen() const { return isOpen; }
    bool IsVisible() const { return isVisible; }
    bool IsForeground() const { return isForeground; }
    bool IsDestroyed() const { return state == AWidget::EViewState::Destroyed; }
    bool IsFullscreen() const { return isFullscreen; }      // hides the dialogs behind it
    bool CanBeRecovered() const { return canBeRecovered; }  // is opened again when its scene is loaded again
    engine::TypeKey DialogType() const;

    virtual void RequestClose();  // also works while the dialog is opening

    // Store the dialog's state while its scene is unloaded. An empty value: there is nothing to restore.
    virtual std::any SerializeState() { return {}; }
    virtual void RecoverState(const std::any&) {}

    ui::InteractionController& InteractionController() { return *interaction; }
    DialogRenderer& Renderer();
    DialogEvents& Events() { return events; }
    engine::CallbackList<ADialog&> OnOpenAction;

    engine::Sorting GetSorting() const { return canvas->GetSorting(); }

    // Called by the DialogController.
    void Initialize(DialogController& controller);
    void SetContext(std::shared_ptr<IDialogContext> newContext);
    void SetDialogSortingIndex(int sortingIndex);
    void Open();
    void Close();
    void BecomeVisible();
    void BecomeInvisible();
    void BecomeForeground();
    void BecomeBackground();

protected:
    // The layer while it is in front.
    virtual engine::ESortingLayer SortingLayer() const { return engine::ESortingLayer::UI; }
    virtual DialogRenderer& CreateRenderer();  // called if its object has no renderer

    virtual void InitializeView() {}    // once, after the widgets below it are initialized
    virtual void DestroyView() {}       // once, when the scene is unloaded
    virtual void OnContextChanged() {}  // before it opens, and whenever it gets another context
    virtual void OnOpen() {}
    virtual void OnClose() {}  // the context is already null
    virtual void OnBecomeVisible() {}
    virtual void OnBecomeInvisible() {}
    virtual void OnBecomeForeground() {}
    virtual void OnBecomeBackground() {}
    virtual void OnBackButtonPressed();  // called while it is in front; closes the dialog unless it is locked

    // The context, if it is a T.
    template<class T> T* GetContext() const { return dynamic_cast<T*>(context.get()); }
    DialogController& Controller() const { return *dialogController; }

    void HandleTopHud();  // updates the banner and the currency bar with the values below
    std::optional<CurrencyBarContext> currencyBar;
    std::optional<BanderoleContext> banderole;

    // Set in data. The constructor of a dialog sets the values for its plain view.
    bool isFullscreen = true;
    bool canBeRecovered = true;

    void OnDestroyed() final;

private:
    friend class DialogController;

    bool IsOpening() const { return flowState == EFlowStates::Opening; }
    void OnRendererOpened();
    void UpdateInteraction();

    bool fadeOutMenuAudio = false;
    float fadeOutTime = 1;

    AWidget::EViewState state = AWidget::EViewState::NotInitialized;
    EFlowStates flowState = EFlowStates::Closed;
    bool isOpen = false, isVisible = false, isForeground = false;
    bool closeRequested = false;
    bool coversScreen = false;  // it is fullscreen, and its opening animation has ended
    std::shared_ptr<IDialogContext> context;

    engine::Ref<DialogController> dialogController;
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<CanvasSorter> canvasSorter;
    engine::Ref<DialogRenderer> renderer;
    std::optional<ui::InteractionController> interaction;
    engine::Living foregroundInteractionAnchor;
    DialogEvents events;
};

}
