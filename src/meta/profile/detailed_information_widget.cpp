/*
 * Passes the given texts and sprite on to the child components in one call and keeps no copy of
 * its own.
 */
#include "meta/profile/detailed_information_widget.h"

namespace quintara::meta {

void DetailedInformationWidget::Describe(engine::Description<DetailedInformationWidget>& d) {
    using D = DetailedInformationWidget;
    d.Base<AWidget>().Fields<&D::headerTxt, &D::messageTxt, &D::icon, &D::iconContainer>();
}

void DetailedInformationWidget::SetData(ui::SharedText header, ui::SharedText message, const engine::Sprite& picture) {
    headerTxt->SetText(std::move(header));
    messageTxt->SetText(std::move(message));
    icon->SetSprite(picture);
    // A default Sprite has no picture, so leaving out the argument hides the icon's container.
    iconContainer->SetActive(picture.picture != nullptr);
}

}
