#pragma once

#include <string>

#include "engine/component.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::ui {

// Stands on the root templates dialogs/modal and dialogs/full_screen, and takes what differs from dialog to dialog:
//
//     {
//       "name": "HelpDialog",
//       "template": "dialogs/modal",
//       "components": [{"type": "HelpDialog"}, {"type": "DialogFrame", "titleKey": "label_header_help"}],
//       "children": [{"name": "Panel", "children": [ ... ]}]
//     }
//
// The modal "Panel" stacks its children and grows with them. A full-screen dialog's go into "Safe area/Content", which
// fills the screen below the title. A dialog whose code sets the title refers to "@Header".
class DialogFrame : public engine::Component {
public:
    static void Describe(engine::Description<DialogFrame>& d);

    bool IsModal() const { return isModal; }  // then its dialog is not full-screen

protected:
    void OnCreated() override;

private:
    void OnCloseTapped();
    void OnShadeTapped();

    std::string titleKey;
    bool hasCloseButton = true;
    bool closesOnShade = true;

    // Set by the root templates.
    bool isModal = false;
    engine::Ref<LocalizedTextComponent> titleTxt;
    engine::Ref<engine::SceneObject> closeButton;
};

}
