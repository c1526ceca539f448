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

// For components below a dialog that want to know when it can be seen.
class IDialogVisibilityListener {
public:
    virtual ~IDialogVisibilityListener() = default;
    virtual void OnDialogBecomesVisible() = 0;
    virtual void OnDialogBecomesInvisible() = 0;
};

// For code outside that follows a dialog, to sort effects with it for example.
struct DialogEvents {
    engine::CallbackList<> OnBecomeForeground, OnBecomeBackground, OnBecomeVisible, OnBecomeInvisible;
    engine::CallbackList<engine::Sorting> OnSortingChanged;
};

// The base of every screen. There is one of each class per DialogController, which makes it when it is first opened;
// closing only hides it. OpenDialog opens it, in the template that dialogs/all.json names for it or else in a plain
// view. meta/profile/language_selection_dialog.h is the model to follow.
//
// A dialog overrides the hooks that it needs, and has no need to call those of this class. They may open and close
// dialogs themselves.
class ADialog : public engine::Component {
public:
    enum class EFlowStates { Closed, Opening, Open, Closing };

    static void Describe(engine::Description<ADialog>& d);

    bool IsOpen() const { return isOpen; }
    bool IsVisible() const { return isVisible; }
    bool IsForeground() const { return isForeground; }
    bool IsDestroyed() const { return state == AWidget::EViewState::Destroyed; }
    bool IsFullscreen() const { return isFullscreen; }      // then those behind it are hidden
    bool CanBeRecovered() const { return canBeRecovered; }  // opens again when its scene comes back
    engine::TypeKey DialogType() const;

    virtual void RequestClose();  // also while it is opening

    // For the time between two scenes. Without a value there is nothing to bring back.
    virtual std::any SerializeState() { return {}; }
    virtual void RecoverState(const std::any&) {}

    ui::InteractionController& InteractionController() { return *interaction; }
    DialogRenderer& Renderer();
    DialogEvents& Events() { return events; }
    engine::CallbackList<ADialog&> OnOpenAction;

    engine::Sorting GetSorting() const { return canvas->GetSorting(); }

    // For its controller.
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
    virtual engine::ESortingLayer SortingLayer() const { return engine::ESortingLayer::UI; }  // while it is in front
    virtual DialogRenderer& CreateRenderer();  // when its object has none

    virtual void InitializeView() {}    // once; the widgets below it are initialized already
    virtual void DestroyView() {}       // once, with its scene
    virtual void OnContextChanged() {}  // before it opens, and whenever it gets another context later
    virtual void OnOpen() {}
    virtual void OnClose() {}  // the context is gone
    virtual void OnBecomeVisible() {}
    virtual void OnBecomeInvisible() {}
    virtual void OnBecomeForeground() {}
    virtual void OnBecomeBackground() {}
    virtual void OnBackButtonPressed();  // while it is in front; asks to be closed, unless it is locked

    // The context, if it is a T.
    template<class T> T* GetContext() const { return dynamic_cast<T*>(context.get()); }
    DialogController& Controller() const { return *dialogController; }

    void HandleTopHud();  // tells what the dialog wants of the banner and the currency bar, which it may change
    std::optional<CurrencyBarContext> currencyBar;
    std::optional<BanderoleContext> banderole;

    // Authored. A constructor sets what is right for a plain view.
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
    bool coversScreen = false;  // it is full-screen, and its opening animation is over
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
