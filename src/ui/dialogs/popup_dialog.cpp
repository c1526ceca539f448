/*
 * Fills one dialog from a PopUpDialogContext and reports the player's answer through the callbacks
 * in it. A new context replaces the texts, the toggle and the pooled buttons. A click goes from
 * the engine button through PopUpButton to the dialog, which can request its own closing before it
 * runs the entry's callback. InitializeView has to create the button pool before a context
 * arrives.
 */
#include "ui/dialogs/popup_dialog.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "engine/ui/visual_style.h"

namespace quintara::ui {

static bool IsWayOut(const SharedText& label) {
    return label == DefaultPopUpButtonLabels::Cancel || label == DefaultPopUpButtonLabels::Quit;
}

void PopUpButton::Describe(engine::Description<PopUpButton>& d) {
    d.Base<Component>().Fields<&PopUpButton::labelTxt, &PopUpButton::button>();
}

void PopUpButton::OnCreated() { button->OnClick.Add(engine::Bind<&PopUpButton::OnClicked>(this)); }

void PopUpButton::SetIsMain(bool isMain) {
    const auto setLook = [](const engine::Component& part, const char* look) {
        if (auto* const styled = part.Object().Get<engine::Styled>()) styled->SetLook(look);
    };
    setLook(*button, isMain ? "Button" : "VioletButton");
    setLook(*labelTxt, isMain ? "ButtonText" : "LightButtonText");
}

void PopUpButton::OnClicked() {
    const auto callback = ClickCallback;  // a copy, because the call may reuse this button for another popup
    callback();
}

PopupDialog::PopupDialog() {
    isFullscreen = false;
    canBeRecovered = false;
}

void PopupDialog::Describe(engine::Description<PopupDialog>& d) {
    using D = PopupDialog;
    d.Base<ADialog>()
        .Fields<&D::headerTxt, &D::messageTxt, &D::codeTxt, &D::showOnceToggle, &D::showOnceToggleContainer,
                &D::buttonContainer, &D::buttonTemplate>();
}

void PopupDialog::InitializeView() {
    constexpr int buttonCount = 5;
    buttonPool.emplace(buttonTemplate, buttonCount);
    buttonPool->parent = buttonContainer;
}

void PopupDialog::OnContextChanged() {
    const auto* const popup = GetContext<PopUpDialogContext>();
    if (!popup) return;
    core::Logger<PopupDialog>().LogInfo("Showing popup: {0}", popup->debugName);
    const auto show = [](LocalizedTextComponent& label, const SharedText& text) {
        label.SetText(text ? text : EmptyText());  // an empty text replaces that of the last popup
    };
    show(*headerTxt, popup->headerText);
    show(*messageTxt, popup->messageText);
    show(*codeTxt, popup->codeText);
    closeAutomatically = popup->closeAutomatically;
    closeCallback = popup->closeCallback;
    showOnceCallback = popup->showOnceCallback;
    // Reset, so that a tick made in the last popup does not run the new showOnceCallback in
    // OnClose.
    showOnceToggle->SetState(false);
    showOnceToggleContainer->SetActive(static_cast<bool>(showOnceCallback));
    ShowButtons(popup->buttons);
}

void PopupDialog::ShowButtons(const std::vector<PopUpDialogButtonVO>& entries) {
    buttonPool->Pool(buttons);
    for (const auto& entry : entries) {
        PopUpButton& button = *buttons.emplace_back(buttonPool->Get());
        // The pool may hand out buttons in any order, so each one is moved behind its siblings to
        // keep the order of the entries.
        button.Object().SetSiblingIndex(static_cast<int>(buttonContainer->Children().size()));
        button.SetLabel(entry.buttonLabelKey);
        // A lone button is main even if it says Cancel. With Cancel and one other button that is
        // not secondary, only the other one is main.
        button.SetIsMain(entries.size() == 1 || !(entry.isSecondary || IsWayOut(entry.buttonLabelKey)));
        // Captures a copy of the entry, because the list belongs to the context, which may be gone
        // when the player clicks.
        button.ClickCallback = engine::Bind(this, [this, entry] { OnButtonClicked(entry.buttonCallback); });
    }
}

// The next popup may have the same button at the same place. The second tap of a double tap must not answer it, because
// the player has not read it yet.
void PopupDialog::OnButtonClicked(const engine::Callback<>& callback) {
    constexpr double doubleTapSeconds = 0.35;
    const double now = engine::The<engine::Clock>().SecondsSinceStart();
    // After a click at 10.0 s, one at 10.2 s is dropped. One at 10.4 s counts, because a dropped
    // click does not move lastClickTime.
    if (now - lastClickTime < doubleTapSeconds) return;
    lastClickTime = now;
    // Requested before the callback runs, so that a callback that opens another popup does so
    // after this request.
    if (closeAutomatically) core::GlobalContext::GetSignal<CloseDialogSignal>().Dispatch<PopupDialog>();
    callback();
}

void PopupDialog::OnOpen() {
    if (!GetContext<PopUpDialogContext>()) RequestClose();  // without a context there is nothing to show
}

void PopupDialog::OnClose() {
    // Both callbacks leave their fields before either runs, so closing again from inside one of
    // them can't run them twice.
    const auto whenClosed = std::exchange(closeCallback, nullptr);
    const auto showOnce = std::exchange(showOnceCallback, nullptr);
    if (showOnceToggle->IsActivated()) showOnce();
    whenClosed();
}

void PopupDialog::OnBackButtonPressed() {
    const auto* const popup = GetContext<PopUpDialogContext>();
    if (popup && popup->allowBackButton) ADialog::OnBackButtonPressed();
}

}
