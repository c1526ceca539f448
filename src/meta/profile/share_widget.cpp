/*
 * Labels the three share buttons and connects each to its handler. A tap runs the owner's callback
 * and then hides the popup.
 */
#include "meta/profile/share_widget.h"

#include "meta/widgets/buttons.h"

namespace quintara::meta {

void ShareWidget::Describe(engine::Description<ShareWidget>& d) {
    using D = ShareWidget;
    d.Base<PopupWidget>().Fields<&D::headerTxt, &D::clanShareButton, &D::socialFeedShareButton, &D::linkShareButton>();
}

void ShareWidget::InitializeWidget() {
    PopupWidget::InitializeWidget();
    clanShareButton->SetLabel(ui::LocalizedText("button_shareWithClan_shareWidget"));
    clanShareButton->AddListener(engine::Bind<&ShareWidget::OnClanShare>(this));
    socialFeedShareButton->SetLabel(ui::LocalizedText("button_publishInSocialFeed_shareWidget"));
    socialFeedShareButton->AddListener(engine::Bind<&ShareWidget::OnPublishInSocialFeed>(this));
    linkShareButton->SetLabel(ui::LocalizedText("button_shareLink_shareWidget"));
    linkShareButton->AddListener(engine::Bind<&ShareWidget::OnLinkShare>(this));
}

void ShareWidget::SetClanShareEnabled(bool isEnabled) { clanShareButton->SetInteractable(isEnabled); }

// Takes the callback as a copy, so the running one stays intact even if the owner sets another
// during the call. The popup is hidden only after the callback has returned.
void ShareWidget::Share(engine::Callback<> callback) {
    callback();
    Hide(false);
}

}
