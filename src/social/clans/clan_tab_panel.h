#pragma once

#include <memory>
#include <string>

#include "meta/menu/main_dialog_tab_panel.h"

namespace quintara::meta {
class FixedAsyncImage;
}
namespace quintara::ui {
class BaseButton;
class LocalizedTextComponent;
}

namespace quintara::social {

class ClanIconWidget;
class ClanLogWidget;
class RandomClanBannerIconAnimator;
struct ClanLogMessage;

// The main dialog's page for the player's clan and its log, or for finding a clan (template menu/clan_tab).
class ClanTabPanel : public meta::MainDialogTabPanel {
public:
    static void Describe(engine::Description<ClanTabPanel>& d);
    meta::EMainDialogTabs TabType() const override { return meta::EMainDialogTabs::Clan; }

protected:
    void InitializeWidget() override;
    void SetupTabBarButton(ui::TabBarButton& button) override;
    void OnBecomeVisible() override;
    void OnBecomeInvisible() override;

private:
    // Which view is shown: `locked` until clans are unlocked, then `noClan` until the player has one.
    struct Views {
        static void Describe(engine::Description<Views>& d);
        engine::Ref<engine::SceneObject> locked, noClan, clan;
    };

    void UpdateUI();
    void UpdateBadge();
    void UpdateOnlineCount();
    void OnClanJoined();
    void OnClanLeft();

    void OnSendMessage();
    void SendText(bool isConfirmed, const std::string& input);
    void OnSendEmote();
    void OnShowClanDetails();
    void OnMessageAdded(const std::shared_ptr<ClanLogMessage>& message, int);
    void OnMessageRemoved(const std::shared_ptr<ClanLogMessage>& message);

    Views views;
    engine::Ref<ui::BaseButton> searchButton, createButton;  // in the view `noClan`
    engine::Ref<RandomClanBannerIconAnimator> iconAnimator;  // shows examples of banners
    engine::Ref<meta::FixedAsyncImage> clanIllustration;     // behind the examples
    engine::Ref<ui::BaseButton> clanSearchButton, clanDetailsButton, sendMessageButton, sendEmoteButton;
    engine::Ref<ui::BaseButton> clanTrainingButton;
    engine::Ref<ClanIconWidget> clanBannerWidget;
    engine::Ref<ClanLogWidget> clanLogWidget;
    engine::Ref<ui::LocalizedTextComponent> clanNameTxt, onlineCountTxt, clanScoreTxt;
    std::string unsentText;  // which the player finds again the next time he writes
};

}
