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
    engine::Callback<> buttonCallback;  // may be none
    bool isSecondary = false;           // it looks quieter than the others, as Cancel and Quit always do
};

// A message that needs an answer:
//
//     auto popup = std::make_shared<PopUpDialogContext>("ClanService-Kicked");
//     popup->headerText = LocalizedText("label_header_kicked");
//     popup->messageText = LocalizedText("label_message_kicked", PlayerText(clan.name));
//     popup->AddButton(DefaultPopUpButtonLabels::Ok);
//     OpenDialog(popup);
//
// There is one popup at a time: a new one takes the place of the one that is open, of which nothing is called any more.
class PopUpDialogContext : public DialogContext<PopupDialog> {
public:
    explicit PopUpDialogContext(std::string debugName = "") : debugName(std::move(debugName)) {}
    static void Describe(engine::Description<PopUpDialogContext>& d);
    void AddButton(SharedText label, engine::Callback<> callback = nullptr) {
        buttons.push_back({std::move(label), std::move(callback)});
    }

    std::string debugName;  // for the log: the class that asks, and why
    SharedText headerText, messageText;
    SharedText codeText;  // of an error
    bool allowBackButton = true;
    bool closeAutomatically = true;       // when a button was pressed, before its callback
    engine::Callback<> showOnceCallback;  // the player never wants to see it again; without one he isn't asked
    engine::Callback<> closeCallback;
    std::vector<PopUpDialogButtonVO> buttons;
};

// A popup that only needs to be read.
void ShowNotice(std::string debugName, SharedText headerText, SharedText messageText);

namespace DefaultPopUpButtonLabels {

extern const SharedText Ok, Retry, Cancel, Update, Reload, Quit, Collect;

}

}
