/*
 * Compares the given state with each of its three values, so that SetState activates one visual
 * and switches off the other two.
 */
#include "meta/profile/online_status_widget.h"

namespace quintara::meta {

void OnlineStatusWidget::Describe(engine::Description<OnlineStatusWidget>& d) {
    using D = OnlineStatusWidget;
    d.Base<Component>().Fields<&D::noneVisuals, &D::onlineVisuals, &D::offlineVisuals>();
}

void OnlineStatusWidget::SetState(States state) {
    noneVisuals->SetActive(state == States::None);
    onlineVisuals->SetActive(state == States::Online);
    offlineVisuals->SetActive(state == States::Offline);
}

}
