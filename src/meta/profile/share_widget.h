/*
 * Declares a popup that offers three ways to share and leaves the sharing to its owner. The owner
 * sets the texts and callbacks before a button can be tapped; each handler passes its own callback
 * to Share, which calls it and closes the popup.
 */
#pragma once

#include "engine/callback.h"
#include "meta/widgets/popup_widget.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// A forward declaration is enough for the Ref members; code that calls the buttons needs the full
// type, as in the source file.
class LabelButton;

// A popup with several ways to share something (template widgets/share). The callbacks of its owner do the sharing.
class ShareWidget : public PopupWidget {
public:
    static void Describe(engine::Description<ShareWidget>& d);

    void SetHeaderText(ui::SharedText text) { headerTxt->SetText(std::move(text)); }
    void SetClanShareEnabled(bool isEnabled);
    void SetClanShareCallback(engine::Callback<> callback) { clanShareCallback = std::move(callback); }
    void SetSocialFeedShareCallback(engine::Callback<> callback) { socialFeedCallback = std::move(callback); }
    void SetLinkShareCallback(engine::Callback<> callback) { linkShareCallback = std::move(callback); }

protected:
    void InitializeWidget() override;

private:
    void OnClanShare() { Share(clanShareCallback); }
    void OnPublishInSocialFeed() { Share(socialFeedCallback); }
    void OnLinkShare() { Share(linkShareCallback); }
    void Share(engine::Callback<> callback);

    engine::Ref<ui::LocalizedTextComponent> headerTxt;
    engine::Ref<LabelButton> clanShareButton, socialFeedShareButton, linkShareButton;
    // They stay set after a tap, so the popup can be shown again without setting them anew.
    engine::Callback<> clanShareCallback, socialFeedCallback, linkShareCallback;
};

}
