#pragma once

#include <string>
#include <vector>

#include "engine/callback.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

class PopupDialog;

struct PopUpDialogButtonVO {
    static void Describe(engine::Description<PopUpDialogButtonVO>& d);

    SharedText buttonLabelKey;
    engine::Callback<> buttonCallback;  // optional
    bool isSecondary = false;           // looks less prominent; Cancel and Quit always do
};

// A message that needs an answer:
//
//     auto popup = std::make_shared<PopUpDialogContext>("ClanService-Kicked");
//     popup->headerText = LocalizedText("label_header_kicked");
//     popup->messageText = LocalizedText("label_message_kicked", PlayerText(clan.name));
//     popup->AddButton(DefaultPopUpButtonLabels::Ok);
//     OpenDialog(popup);
//
// Only one popup is open at a time. A new one replaces it, and the callbacks of the replaced one are never called.
class PopUpDialogContext : public DialogContext<PopupDialog> {
public:
    explicit PopUpDialogContext(std::string debugName = "") : debugName(std::move(debugName)) {}
    static void Describe(engine::Description<PopUpDialogContext>& d);
    void AddButton(SharedText label, engine::Callback<> callback = nullptr) {
        buttons.push_back({std::move(label), std::move(callback)});
    }

    std::string debugName;  // for the log: the class that opens the popup, and the reason
    SharedText headerText, messageText;
    SharedText codeText;  // number of an error
    bool allowBackButton = true;
    bool closeAutomatically = true;  // closes after a button was pressed, before the button's callback
    // Called if the player never wants to see this popup again; if it is null, there is no such option.
    engine::Callback<> showOnceCallback;
    engine::Callback<> closeCallback;
    std::vector<PopUpDialogButtonVO> buttons;
};

// Shows a popup that only needs to be read.
void ShowNotice(std::string debugName, SharedText headerText, SharedText messageText);

namespace DefaultPopUpButtonLabels {

extern const SharedText Ok, Retry, Cancel, Update, Reload, Quit, Collect;

}

}
