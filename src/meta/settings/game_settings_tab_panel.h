/*
 * Declares the settings tab of the player settings dialog, with the controls for name, language,
 * device switches, logins and support. Control reaches it through its own visibility hooks and
 * through PlayerSettingsDialog, which scrolls it to the top on opening and forwards its own return
 * to the foreground. The private update methods refresh what is shown, and the click handlers
 * answer the buttons.
 */
#pragma once

#include <string>

#include "meta/menu/localized_tab_panel.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/widgets/base_button.h"
#include "ui/widgets/scrolling.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::meta {

class LabelButton;
class LabeledIconButton;

// The settings of the device and the account. A SoundsOptionWidget below it has the sound settings.
class GameSettingsTabPanel : public LocalizedTabPanel {
public:
    static void Describe(engine::Description<GameSettingsTabPanel>& d);

    // The reference comes straight from the field, so the scroller must be set before
    // PlayerSettingsDialog opens and scrolls it.
    ui::ScrollRectScroller& Scroller() const { return *scroller; }
    void OnBecomeForeground();  // called by the dialog

protected:
    void InitializeWidget() override;
    void OnBecomeVisible() override;
    void OnBecomeInvisible() override;

private:
    // The parameters have the shape that SetPlayerNameDialog uses for its PlayerNameUpdatedSignal
    // listener.
    void UpdatePlayerName(bool isUserRequest, const std::string& oldName, const std::string& newName);
    void UpdateSelectedLanguage();
    void ShowLanguage();
    void UpdateSupportBadge();
    void UpdateLoginButtons();

    void OnSetPlayerNameClicked();
    void OnSetLanguageClicked();
    void ToggleFacebookLogin();
    void ToggleGameServiceLogin();

    engine::Ref<ui::BaseButton> setPlayerNameButton, setLanguageButton;
    engine::Ref<ui::LocalizedTextComponent> currentNameLabel, currentLanguage, accountHintTxt;
    engine::Ref<engine::Transform> renamePivot, languagePivot;  // where their dialogs open
    engine::Ref<ui::ToggleWidget> highFrameRateToggle, vibrationAllowedToggle;
    engine::Ref<LabelButton> facebookLoginButton;
    engine::Ref<LabeledIconButton> gameServicesLoginButton;
    std::string facebookLoginLoca, facebookLogoutLoca, gameServicesLoginLoca, gameServicesLogoutLoca;
    engine::Ref<LabelButton> supportButton, privacyPolicyButton, termsOfServiceButton;
    engine::Ref<ui::NotificationBadge> supportNotificationBadge;
    engine::Ref<ui::ScrollRectScroller> scroller;
};

}
