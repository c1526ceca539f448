#pragma once

#include <string>

#include "engine/component.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::ui {

// Is part of the root templates dialogs/modal and dialogs/full_screen, and has the settings that differ between
// dialogs:
//
//     {
//       "name": "HelpDialog",
//       "template": "dialogs/modal",
//       "components": [{"type": "HelpDialog"}, {"type": "DialogFrame", "titleKey": "label_header_help"}],
//       "children": [{"name": "Panel", "children": [ ... ]}]
//     }
//
// The modal "Panel" stacks its children and grows with them. The children of a fullscreen dialog belong into "Safe
// area/Content", which fills the screen below the title. If code sets the title, the dialog refers to "@Header".
class DialogFrame : public engine::Component {
public:
    static void Describe(engine::Description<DialogFrame>& d);

    bool IsModal() const { return isModal; }  // if true, its dialog is not fullscreen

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
