/*
 * Applies a frame's settings when it is created, and turns taps on the close button or the shade
 * into a close request to its dialog.
 */
#include "ui/dialogs/dialog_frame.h"

#include "ui/dialogs/adialog.h"

namespace quintara::ui {

void DialogFrame::Describe(engine::Description<DialogFrame>& d) {
    using D = DialogFrame;
    d.Base<Component>()
        .Fields<&D::titleKey, &D::hasCloseButton, &D::closesOnShade, &D::isModal, &D::titleTxt, &D::closeButton>()
        .Call<&D::OnCloseTapped>("OnCloseTapped")
        .Call<&D::OnShadeTapped>("OnShadeTapped");
}

void DialogFrame::OnCreated() {
    // Without a key, the title keeps whatever the template or other code gives it.
    if (!titleKey.empty()) titleTxt->SetKey(titleKey);
    closeButton->SetActive(hasCloseButton);
}

void DialogFrame::OnCloseTapped() { engine::Ref(Object().Get<ADialog>())->RequestClose(); }

void DialogFrame::OnShadeTapped() {
    if (closesOnShade) OnCloseTapped();
}

}
