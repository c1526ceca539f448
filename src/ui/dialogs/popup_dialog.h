/*
 * Declares the popup dialog and the button it repeats for each answer. The dialog copies what it
 * needs from its context into its own fields, so that a click or the closing can still use it
 * later. Buttons are borrowed from a pool and go back when the next popup fills the dialog.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/ui/input/button.h"
#include "toolbox/layout/component_pool.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/popup.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::ui {

class PopUpButton : public engine::Component {
public:
    static void Describe(engine::Description<PopUpButton>& d);

    void SetLabel(SharedText label) { labelTxt->SetText(std::move(label)); }
    void SetIsMain(bool isMain);  // a main button looks more prominent
    // Replaced each time the button is reused; the listener on the engine button stays the same.
    engine::Callback<> ClickCallback;

protected:
    void OnCreated() override;

private:
    void OnClicked();

    engine::Ref<LocalizedTextComponent> labelTxt;
    engine::Ref<engine::Button> button;
};

class PopupDialog : public ADialog {
public:
    static void Describe(engine::Description<PopupDialog>& d);
    PopupDialog();

protected:
    engine::ESortingLayer SortingLayer() const override { return engine::ESortingLayer::Popup; }
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override;

private:
    void ShowButtons(const std::vector<PopUpDialogButtonVO>& entries);
    void OnButtonClicked(const engine::Callback<>& callback);

    engine::Ref<PopUpButton> buttonTemplate;
    engine::Ref<LocalizedTextComponent> headerTxt, messageTxt, codeTxt;
    engine::Ref<engine::SceneObject> buttonContainer;
    engine::Ref<ToggleWidget> showOnceToggle;
    engine::Ref<engine::SceneObject> showOnceToggleContainer;

    // Empty until InitializeView, because the pool needs the template and the container.
    std::optional<toolbox::ComponentPool<PopUpButton>> buttonPool;
    // The buttons of the current popup, in the order of its entries.
    std::vector<engine::Ref<PopUpButton>> buttons;
    bool closeAutomatically = true;
    // In seconds since the start. With -1, even a click at 0 s is more than the double tap limit
    // away and counts.
    double lastClickTime = -1;
    engine::Callback<> closeCallback, showOnceCallback;
};

}
